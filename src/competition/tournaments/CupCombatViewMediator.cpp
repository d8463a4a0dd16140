/*
 * Shows the end of a cup round and then takes the player back to his tournament. Battle results
 * arrive through the cup's events, and those of other fighters are dropped. A round that has been
 * set up goes through AppendGameOver, and HandleGameOver plays the ending before a delayed return;
 * one that hasn't returns at once.
 */
#include "competition/tournaments/CupCombatViewMediator.h"

#include "combat/scene/FightCover.h"
#include "data/player/UserData.h"
#include "framework/app/IGame.h"
#include "protocol/ModTournaments.pb.h"
#include "session/audio/IGameAudio.h"
#include "session/combat/CombatManager.h"

using namespace protocol::tournaments;

namespace {

/// For the winner's cheer and the loser's fall.
constexpr float END_SECONDS = 1.5f;

}  // namespace

void CupCombatViewMediator::Dispose() {
  // The delayed return would otherwise still be pending when the mediator is disposed of.
  _leaving.Kill();
  ModeMediator::Dispose();
}

void CupCombatViewMediator::SetupEvents(const Ref<::CombatEvents>& events) {
  using Mediator = CupCombatViewMediator;
  ModeMediator::SetupEvents(events);
  Listen(Events(), &CupCombatEvents::CurrentBattleCompletedEvent,
         {this, &Mediator::HandleCurrentBattleCompleted});
  Listen(Events(), &CupCombatEvents::FinalBattleCompletedEvent,
         {this, &Mediator::HandleFinalBattleCompleted});
}

void CupCombatViewMediator::HandleCurrentBattleCompleted(
    const Shared<ProtoCurrentTnmCombatCompleteEvt>& message) {
  HandleBattleComplete(message->loser_id(), message->winner_id(), message->tnm_type(), false);
}

void CupCombatViewMediator::HandleFinalBattleCompleted(
    const Shared<ProtoFinalTnmCombatCompleteEvt>& message) {
  HandleBattleComplete(message->loser_id(), message->winner_id(), message->tnm_type(), true);
}

void CupCombatViewMediator::HandleBattleComplete(uint64_t loserId, uint64_t winnerId, uint32_t tournamentType,
                                                 bool isFinal) {
  const uint64_t userId = Model()->User()->UserId();
  // The cup reports battles between other fighters too, and those must not end this one.
  if (loserId != userId && winnerId != userId) {
    return;
  }
  _loserId = loserId;
  _tournamentType = tournamentType;
  // Once final, it stays final, even if the ordinary message for the same battle comes afterwards.
  _isFinal = _isFinal || isFinal;
  if (Controller()->IsInit()) {
    Controller()->AppendGameOver(loserId);
  } else {
    ReturnToTournament();
  }
}

bool CupCombatViewMediator::IsWon() const {
  // The fight itself may have ended before the cup has heard of it.
  return _loserId ? _loserId != Model()->User()->UserId() : Model()->GameOver && Model()->GameOver->IsWin;
}

void CupCombatViewMediator::HandleGameOver() {
  const auto view = View();
  const auto& gameOver = Model()->GameOver;
  view->LeftPlayerChat().Stop();
  view->RightPlayerChat().Stop();
  view->GameField().ShowEndAnimation(*gameOver);
  for (const auto& player : Model()->Players()) {
    if (const auto panel = PlayerView(player)) {
      // Everyone but the recorded loser cheers, so if LoosePlayer is null all panels play WIN.
      panel->Play(player == gameOver->LoosePlayer ? FighterMove::LOSE : FighterMove::WIN);
    }
  }
  if (const auto audio = Dependencies()->Audio) {
    audio->StopMusic();
  }
  PlayResultSound();
  _leaving = DelayedCall(END_SECONDS, {this, &CupCombatViewMediator::ReturnToTournament});
}

void CupCombatViewMediator::ReturnToTournament() {
  // Leaving may drop the last other reference to this mediator, so it is kept alive until the
  // method returns.
  const Ref<Object> alive(this);
  const auto game = Dependencies()->Game;
  // Who never came to his round is somewhere else by now.
  const auto wayBack = Model()->AreScenesUnloaded ? WayBack() : Callback<void()>();
  // The way back has been worked out above, while the round was still in place. The callback below
  // captures only `game` and `wayBack`, so it doesn't need the mediator when the clouds part.
  Dependencies()->CombatWrapper->Leave();
  if (wayBack) {
    FightCover::WhenParted([game, wayBack] {
      // The next round may have begun behind the clouds.
      if (!game->Get<CombatManager>()->ShownCombat()) {
        wayBack();
      }
    });
  }
}
