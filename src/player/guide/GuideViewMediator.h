/*
 * Declares the link through which the guide view follows the model and reports back to the
 * controller.
 */
#pragma once

#include "framework/AbstractViewMediator.h"
#include "player/guide/GuideController.h"

namespace guide {

class GuideView;

class GuideViewMediator final
    : public AbstractCozyViewMediator<GuideModel, GuideEvents, GuideController, GuideView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

  /// None if the running game has no guide.
  static Ref<GuideViewMediator> TryMake(GuideView& view);

 private:
  void SetupView(const Ref<GuideView>& view) override;
  void ShowStep();
  void ShowEditor();
  // Comes for a resolved target and for a click on the shade alike.
  void HandleResolved(const Ref<GuideConfig>& config) { Controller()->Resolve(config); }
};

}  // namespace guide
