#pragma once

#include "combat/arena/ArenaCombatController.h"
#include "combat/core/AbstractCombatViewMediator.h"

class ArenaCombatViewMediator final : public ModeMediator<OneOnOneCombatViewMediator, ArenaCombatModel,
                                                          ::CombatEvents, ArenaCombatController> {
 public:
  using ModeMediator::ModeMediator;

  void Dispose() override;

 protected:
  void SetupEvents(const Ref<::CombatEvents>& events) override;
  Ref<CombatWaitingWindowComponent> ShowAwaitCombatWindow(const Ref<BackTime>& backTime) override;
  Callback<void()> WayBack() override;
  Callback<void()> NextCombat() override;
  void HandleGameOverShown(const GameOverViewRef& gameOverView) override;

 private:
  void ShowOpening();
  void HideOpening();

  /// Turns from the attack to the first thing that shows the fight.
  Ref<SceneObject> _opening;
};
