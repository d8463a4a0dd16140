#pragma once

#include "clans/fight/ClanCombatController.h"
#include "clans/fight/ClanCombatView.h"
#include "combat/core/AbstractCombatViewMediator.h"

/// Shows both clans round the field, and lets the player in or out.
class ClanCombatViewMediator final
    : public ModeMediator<OneOnOneCombatViewMediator, ClanCombatModel, ClanCombatEvents, ClanCombatController,
                          clans::ClanCombatView> {
 public:
  using ModeMediator::ModeMediator;

 private:
  void SetupView(const Ref<AbstractCombatView>& view) override;
  void HandleInitEvent() override;
  void AddGameProcessEventsHandlers() override;
  void HandleUserSkillsChangedEvent(const CombatEvents::Players& players) override;
  void HandleGameOver() override;
  bool HandleGameOverWindowNextCombatRequestEvent(const GameOverViewRef& gameOverView) override;
  Callback<void()> NextCombat() override;

  void HandleJoint();
  void HandleTurn();
  void ShowClans();
  /// Whoever fights now, and what the player can do.
  void ShowFighters();
  void ShowFighter(bool isOwn, const Ref<CombatPlayer>& player);
  void ShowSpells();
  void ShowTurnNames();
};
