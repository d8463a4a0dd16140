#pragma once

#include "combat/battles/BattlesController.h"
#include "framework/AbstractViewMediator.h"
#include "ui/elements/IndexButtonBasic.h"

/// The main screen's button: its counter, and the window that it opens.
class BattlesEntryPointViewMediator final
    : public AbstractCozyViewMediator<BattlesModel, BattlesEvents, BattlesController, IndexButtonBasic> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 protected:
  void SetupView(const Ref<IndexButtonBasic>& view) override;

 private:
  void ShowCount();
  void HandleClicked();
};
