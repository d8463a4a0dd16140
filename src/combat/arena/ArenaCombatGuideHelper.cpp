/*
 * Waits a moment after the start, then follows the turn pointer until it is the player's turn. At
 * that point it stops listening and switches the guide target of each spell button on or off by
 * its spell id.
 */
#include "combat/arena/ArenaCombatGuideHelper.h"

#include "combat/core/CombatSpellData.h"
#include "combat/scene/AbstractCombatView.h"
#include "protocol/ModCombat.pb.h"
#include "ui/IGuideTarget.h"

namespace {

/// Until the fight has shown itself.
constexpr float DELAY = 1;

}  // namespace

void ArenaCombatGuideHelper::Start() {
  _combatView = Get<OneOnOneCombatView>();
  DelayedCall(DELAY, {this, &ArenaCombatGuideHelper::Begin}).RealTime().Link(*this);
}

void ArenaCombatGuideHelper::Begin() {
  Listen(_combatView->TurnStatePointer(), &ITurnStatePointer::TurnStateChangedEvent,
         {this, &ArenaCombatGuideHelper::CheckTurn});
  // The player's turn may have begun during the delay, and no change would then report it.
  CheckTurn();
}

void ArenaCombatGuideHelper::CheckTurn() {
  ITurnStatePointer& pointer = _combatView->TurnStatePointer();
  if (pointer.TurnState() != protocol::combat::MY_TURN) {
    return;
  }
  // Once is enough: later turns leave the targets as they were set here.
  pointer.TurnStateChangedEvent -= {this, &ArenaCombatGuideHelper::CheckTurn};
  for (const auto& button : _combatView->Spells()) {
    if (const auto target = button->Get<IGuideTarget>()) {
      target->GetComponent().SetEnabled(target->CheckParams({button->Data()->Id()}));
    }
  }
}

COMPONENT(ArenaCombatGuideHelper);
