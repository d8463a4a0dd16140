/*
 * Makes a cup round wait for its call, and carries the cup's battle results into the model and on
 * to listeners.
 */
#include "competition/tournaments/CupCombatController.h"

#include "data/player/UserData.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModTournaments.pb.h"

void CupCombatController::RequestFight() { WaitForCall(); }

void CupCombatController::HandleCurrentBattleComplete(
    const Shared<protocol::tournaments::ProtoCurrentTnmCombatCompleteEvt>& message) {
  // The model is written before the event goes out, so listeners already find the new ids there.
  Model()->LoserId = message->loser_id();
  Model()->WinnerId = message->winner_id();
  Events()->CurrentBattleCompletedEvent(message);
}

void CupCombatController::HandleFinalBattleComplete(
    const Shared<protocol::tournaments::ProtoFinalTnmCombatCompleteEvt>& message) {
  Model()->LoserId = message->loser_id();
  Model()->WinnerId = message->winner_id();
  Events()->FinalBattleCompletedEvent(message);
}

void CupCombatController::AppendGameOver(uint64_t loserId) {
  const auto model = Model();
  // What the fight itself has told comes first.
  if (!model->GameOver) {
    const auto gameOver = Make<GameOverData>();
    // If the loser is 7 and the user is 7, this is a loss; for any other loser it counts as a win.
    gameOver->IsWin = loserId != model->User()->UserId();
    gameOver->OpponentId = model->OpponentId();
    gameOver->LoosePlayer = model->TryGetPlayer(loserId);
    gameOver->CombatType = model->JoinToCombatInfo()->type();
    // An empty profit instead of a null pointer, so readers can dereference it.
    gameOver->PlayerProfit.Data = std::make_shared<const protocol::combat::PlayerProfit>();
    model->GameOver = gameOver;
  }
  TryAppendGameOverToCombatEvents();
}
