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
  void AddGameProcessEventsHandlers() override;
  void HandleFieldInteraction() override;
  /// The script tells of stones and health at once; a fighter is hit once the stones have burst.
  void HandleUserSkillsChangedEvent(const CombatEvents::Players& players) override;
  void ResetView(const Ref<AbstractCombatView>& view) override;
  void HandleGameOver() override;
  void UpdateExperience() override;

 private:
  void HandleStonesDestroyed();
  void StrikeWhenBurst();
  void Strike();

  CombatEvents::Players _struck;
  int _bursts = 0;
  Tween _strike;
};
