/*
 * Declares a component that holds the marker and a mediator that decides whether it shows.
 */
#pragma once

#include "engine/scene/Authored.h"
#include "framework/AbstractViewMediator.h"
#include "session/bank/BankController.h"

/// Marks the way to the bank while an ad pays for something there.
class AdOptionInBankValidatorView final : public Component {
 public:
  SceneObject& AdMarker() const { return *_adMarker; }

  void Start() override;
  void OnDestroy() override;

 private:
  Authored<SceneObject> _adMarker{"_adMarker"};
  // Typed as Object because the mediator's class is declared only further down. It stays empty if
  // no bank was running at Start.
  Ref<Object> _mediator;
};

class AdOptionInBankValidatorViewMediator final
    : public AbstractCozyViewMediator<bank::BankModel, bank::BankEvents, bank::BankController,
                                      AdOptionInBankValidatorView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<AdOptionInBankValidatorView>& view) override;
  void Validate();
};
