/*
 * Ties the one-on-one view to the arena's model and controller, and overrides the waiting window,
 * the result and the two ways out of it.
 */
#pragma once

#include "combat/arena/ArenaCombatController.h"
#include "combat/core/AbstractCombatViewMediator.h"
#include "combat/scene/RewardToBalanceTweener.h"

class ArenaCombatViewMediator final : public ModeMediator<OneOnOneCombatViewMediator, ArenaCombatModel,
                                                          ::CombatEvents, ArenaCombatController> {
 public:
  using ModeMediator::ModeMediator;

 protected:
  Ref<CombatWaitingWindowComponent> ShowAwaitCombatWindow(const Ref<BackTime>& backTime) override;
  Callback<void()> WayBack() override;
  Callback<void()> NextCombat() override;
  void HandleGameOverShown(const GameOverViewRef& gameOverView) override;

 private:
  // Only the crystals in `gain` matter; the new balance isn't used, as the purse adds up the
  // changes itself.
  void HandleBalanceChanged(const protocol::ResourceSet& balance, const protocol::ResourceSet& gain);

  /// On the fight's result.
  Weak<RewardToBalanceTweener::Balance> _purse;
};
