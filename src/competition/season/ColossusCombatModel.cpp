/*
 * Adapts the vortex fight to colossi: its own combat type, parameters and waiting texts, and a
 * result completed with the season's rewards. The controller alters the message first and then
 * lets the base class handle it.
 */
#include "competition/season/ColossusCombatModel.h"

#include "data/cost/ResourceSetExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicColossus.pb.h"
#include "protocol/ModPartyCombat.pb.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

ColossusCombatRewards ColossusCombatModel::Rewards() const {
  return ColossusCombatRewards(Dependencies()->DictProvider->D());
}

protocol::combat::CombatTypes ColossusCombatModel::CombatType() const {
  return protocol::combat::COLOSSUS_COMBAT;
}

std::vector<int64_t> ColossusCombatModel::CombatParams() const {
  // Without a known colossus the list is empty, rather than holding an id of 0.
  return Colossus ? std::vector<int64_t>{Colossus->colossus_id()} : std::vector<int64_t>();
}

VortexCombatModel::AwaitText ColossusCombatModel::GetAwaitText() const {
  return {GetValue("AWAIT_COMBAT/COLOSSUS/TITLE"), GetValue("AWAIT_COMBAT/COLOSSUS/DESCRIPTION")};
}

void ColossusCombatController::HandleJoinToCombatInfoChanged() {
  IApp::Instance().PopupController().CloseAllForce();
  ModeController::HandleJoinToCombatInfoChanged();
}

void ColossusCombatController::HandleComplete(
    const Shared<protocol::partycombat::ProtoCombatCompleteEvt>& message) {
  const ColossusCombatRewards rewards = Model()->Rewards();
  // Changes the message itself, so the base class sees the new profit. Handling one message twice
  // would add the reward twice.
  auto& resources = *message->mutable_player_profit()->mutable_resources();
  if (message->is_win()) {
    ResourceSetExt::Add(resources, rewards.GetResources());
  } else {
    // A defeat discards whatever profit the message held: with a take-off of 100 fragments, -100
    // is left.
    resources.Clear();
    resources.set_colossus_fragments(-rewards.CombatWinTakeOff().colossus_fragments());
  }
  ModeController::HandleComplete(message);
}
