#pragma once

#include "combat/core/AbstractCombatViewMediator.h"
#include "combat/tutorial/TutorialCombatController.h"
#include "combat/tutorial/TutorialCombatView.h"

class TutorialCombatViewMediator final
    : public ModeMediator<OneOnOneCombatViewMediator, TutorialCombatModel, TutorialCombatEvents,
                          TutorialCombatController, TutorialCombatView> {
 public:
  using ModeMediator::ModeMediator;

 protected:
  void HandleFieldInteraction() override;
  void HandleGameOver() override;
  void UpdateExperience() override;
};
