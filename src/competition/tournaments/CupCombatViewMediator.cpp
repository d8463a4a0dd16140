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
  HandleBattleComplete(message->loser_id(), message->winner_id());
}

void CupCombatViewMediator::HandleFinalBattleCompleted(
    const Shared<ProtoFinalTnmCombatCompleteEvt>& message) {
  HandleBattleComplete(message->loser_id(), message->winner_id());
}

bool CupCombatViewMediator::IsOwnBattle(uint64_t loserId, uint64_t winnerId) const {
  const uint64_t userId = Model()->User()->UserId();
  return loserId == userId || winnerId == userId;
}

void CupCombatViewMediator::HandleBattleComplete(uint64_t loserId, uint64_t winnerId) {
  if (!IsOwnBattle(loserId, winnerId)) {
    return;
  }
  if (Controller()->IsInit()) {
    Controller()->AppendGameOver(loserId);
  } else {
    ReturnToTournament();
  }
}

void CupCombatViewMediator::HandleGameOver() {
  const auto view = View();
  const auto& gameOver = Model()->GameOver;
  view->LeftPlayerChat().Stop();
  view->RightPlayerChat().Stop();
  view->GameField().ShowEndAnimation(*gameOver);
  for (const auto& player : Model()->Players()) {
    if (const auto panel = PlayerView(player)) {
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
  const Ref<Object> alive(this);
  const auto game = Dependencies()->Game;
  // Who never came to his round is somewhere else by now.
  const auto wayBack = Model()->AreScenesUnloaded ? WayBack() : Callback<void()>();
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
