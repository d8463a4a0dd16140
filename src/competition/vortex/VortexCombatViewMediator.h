/*
 * Declares the link between the model, events, controller and view of a squad fight, whose
 * concrete types are fixed through the template base. The overridden steps extend the common
 * course of a fight, from the wait through the start to the end, and the private handlers answer
 * what only this mode has: turns of single mages, the switch for numbers, and clicks on panels.
 */
#pragma once

#include "combat/core/AbstractCombatViewMediator.h"
#include "competition/vortex/VortexCombatController.h"
#include "competition/vortex/VortexCombatView.h"

/// Shows both squads round the field. A spell for a mage is aimed at his panel.
class VortexCombatViewMediator
    : public ModeMediator<AbstractCombatViewMediator, VortexCombatModel, VortexCombatEvents,
                          VortexCombatController, VortexCombatView> {
 public:
  using ModeMediator::ModeMediator;

 protected:
  void SetupView(const Ref<AbstractCombatView>& view) override;
  Ref<CombatWaitingWindowComponent> ShowAwaitCombatWindow(const Ref<BackTime>& backTime) override;
  void HandleInitEvent() override;
  void AddGameProcessEventsHandlers() override;
  void HandleTerminate(protocol::combat::TerminateReason reason) override;
  void HandleSelectedSpell(const Ref<CombatSpellData>& spell) override;
  void HandleSpellAppliedEvent(const Ref<CombatPlayer>& owner, const Ref<CombatSpellData>& spell,
                               const CombatEvents::Players& targets) override;
  void HandleUserSkillsChangedEvent(const CombatEvents::Players& players) override;
  void HandleGameOver() override;
  Callback<void()> NextCombat() override;

 private:
  void HandleTurn();
  void HandleClickShowHideSkillsNumbers(bool isOn);
  // Gets the clicked panel itself, whose glow tells whether the click counts.
  void HandleClickOnPlayer(VortexCombatPlayerView& panel);
};
