/*
 * Takes the end of a fight from the server's message to the screen and to the rest of the game.
 * The result is stored in the model, its drop is handed over, and a GAME_OVER item is queued
 * behind the animations still waiting. Repeated messages and repeated attempts to show the result
 * are expected, so the model's counters and the conveyor's queue are checked first. Collecting the
 * rewards later removes the drop again.
 */
#include <algorithm>

#include "combat/core/CombatController.h"
#include "combat/core/FieldChange.h"
#include "framework/bus/CombatScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/managers/IArtifactDrop.h"

using namespace protocol::combat;

void CombatController::HandleTerminated(const Shared<ProtoCombatTerminatedEvt>& message) {
  // A fight that waits unseen must not throw the player out of another one.
  if (_isUnseen) {
    return;
  }
  Events()->CombatTerminatedEvent(message);
  Leave();
}

void CombatController::HandleGameOver(const Shared<ProtoCombatCompleteEvt>& message) {
  const auto gameOver = Make<GameOverData>();
  gameOver->IsWin = message->is_win();
  gameOver->OpponentId = message->opponent_id();
  // The loser is the opponent after a win and the own player after a defeat.
  gameOver->LoosePlayer =
      message->is_win() ? Model()->TryGetPlayer(message->opponent_id()) : Model()->MyPlayer();
  gameOver->CombatType = Model()->JoinToCombatInfo()->type();
  // Points into the message and shares its ownership, so the profit stays valid as long as the
  // result does.
  gameOver->PlayerProfit.Data = Shared<const PlayerProfit>(message, &message->drop());
  SetGameOver(gameOver);
}

// The old result has to be read before it is overwritten. A repeated message still replaces the
// result and the drop, but does not announce the end again.
void CombatController::SetGameOver(const Ref<GameOverData>& gameOver) {
  // A fight ends once, also if the server says it again.
  const bool isKnown = static_cast<bool>(Model()->GameOver);
  Model()->GameOver = gameOver;
  HandleSetDrop(*gameOver);
  TryAppendGameOverToCombatEvents();
  if (!isKnown) {
    HandleGameOverInfoChanged(*gameOver);
  }
}

void CombatController::HandleSetDrop(const GameOverData& gameOver) {
  const auto drop = Model()->Dependencies()->ArtifactDrop;
  const auto& profit = gameOver.PlayerProfit.Data;
  if (!drop || !profit) {
    return;
  }
  std::vector<Shared<protocol::ArtifactInfo>> items;
  for (const auto& item : profit->drop_items()) {
    // Each item is copied, so the drop does not depend on the message.
    items.push_back(Shared<protocol::ArtifactInfo>(std::make_shared<protocol::ArtifactInfo>(item)));
  }
  drop->SetDrop(protocol::main::DEFAULT_DROP, items);
}

void CombatController::HandleGameOverInfoChanged(const GameOverData& gameOver) {
  EventBus::Instance().CombatScope->CombatFinishedEvent.Publish([&](auto& args) {
    args.CombatType = gameOver.CombatType;
    args.OpponentId = gameOver.OpponentId;
    args.IsWin = gameOver.IsWin;
  });
}

// Called again whenever animations complete or a turn times out, so it refuses once the result has
// been handled or is already queued. True means queued, not shown: a paused conveyor is not
// started.
bool CombatController::TryAppendGameOverToCombatEvents() {
  if (!_conveyor || IsDisposed() || !Model()->GameOver || Model()->HandleGameOverCount != 0) {
    return false;
  }
  const auto isGameOver = [](const auto& item) { return As<CombatFieldChangesConvItem>(item)->IsGameOver(); };
  if (std::ranges::any_of(_conveyor->Queue(), isGameOver)) {
    Debug::LogWarning("!!!!!!!!!!!APPEND GAME_OVER SKIP/ GAME_OVER_EXIST_IN_QUEUE!!!!!!!!!!");
    return false;
  }
  _conveyor->Append(Make<CombatFieldChangesConvItem>(GAME_OVER));
  TryPlayConv(false);
  return true;
}

void CombatController::HandleRewardsGot() {
  // The counter lets the rewards be confirmed and the drop removed once, however often this is
  // called.
  if (!Model()->GameOver || Model()->RewardsGotCount != 0) {
    return;
  }
  _service->RewardsGot();
  if (const auto drop = Model()->Dependencies()->ArtifactDrop) {
    drop->Remove(protocol::main::DEFAULT_DROP);
  }
  ++Model()->RewardsGotCount;
}
