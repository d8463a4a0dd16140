/*
 * Brings a fight to its result and then out of it. ShowGameOver holds the result back while
 * animations are counted, and a turn that runs out cuts that wait short. Once the result is
 * visible its buttons are listened to, and both ways out go through TryLeaveFor. That one leaves
 * only when no loot is being taken and none is left lying; its bool tells the window whether the
 * fight stays.
 */
#include "combat/animations/CombatAnimation.h"
#include "combat/core/AbstractCombatViewMediator.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "protocol/ModMain.pb.h"
#include "session/audio/IGameAudio.h"
#include "session/managers/ArtifactDropManager.h"
#include "session/managers/InventoryManager.h"
#include "ui/elements/IndexButtonBasic.h"

void AbstractCombatViewMediator::ShowGameOver() {
  if (_animationCounter->Value() > 0) {
    // The end comes again when they are over.
    Debug::Log("GAME_OVER Waite Complete Animations: {0}", _animationCounter->Value());
    return;
  }
  View()->TurnStatePointer().Stop();
  // Counts only the ends that are shown, not those turned away above.
  ++Model()->HandleGameOverCount;
  HandleGameOver();
}

void AbstractCombatViewMediator::HandleTurnStateTimeOutEvent() {
  // Before the end of the fight, or with nothing left to wait for, a turn that runs out changes
  // nothing here.
  if (!Model()->GameOver || _animationCounter->Value() == 0) {
    return;
  }
  // The result waits no longer than the turn would have taken.
  for (const auto& animation : {_spellsAnimation, _combatEventsAnimation}) {
    animation->Stop();
    animation->Reset();
  }
  // ShowGameOver turns back while the count is above 0, so it is reset before the controller hears
  // of the timeout.
  _animationCounter->Reset();
  Controller()->NotifyTurnTimeout();
}

void AbstractCombatViewMediator::HandleGameOver() {
  View()->ShowGameOver(Model(), Model()->GameOver, {this, &AbstractCombatViewMediator::HandleGameOverShown});
}

void AbstractCombatViewMediator::HandleGameOverShown(const GameOverViewRef& gameOverView) {
  using Mediator = AbstractCombatViewMediator;
  // The fight may have been left while the screen grew dark.
  if (_isDisposed) {
    return;
  }
  Listen(gameOverView, &CombatGameOverView::CloseRequestEvent,
         {this, &Mediator::HandleGameOverWindowCloseRequestEvent});
  Listen(gameOverView, &CombatGameOverView::NextCombatRequestEvent,
         {this, &Mediator::HandleGameOverWindowNextCombatRequestEvent});
  Listen(gameOverView->ChestButton(), &IndexButtonBasic::ClickEvent,
         {this, &Mediator::ChestButtonClickedEvent});
  if (const auto audio = Dependencies()->Audio) {
    audio->StopMusic();
  }
  PlayResultSound();
}

void AbstractCombatViewMediator::PlayResultSound() {
  // Needs the result in the model, so it may be called only after the fight has ended.
  PlaySound(Model()->GameOver->IsWin ? Sounds::COMBAT_WIN : Sounds::COMBAT_LOSE);
}

bool AbstractCombatViewMediator::TryLeaveFor(const Callback<void()>& next) {
  const auto drop = Dependencies()->ArtifactDrop;
  if (!drop || !drop->IsUnderWay(protocol::main::DEFAULT_DROP)) {
    // A reminder gives true and the fight stays. With an empty drop LeaveFor runs, and its false
    // says that the fight was left.
    return CheckArtifactsInDrop() || LeaveFor(next);
  }
  // While one wait is running, another press on either button starts nothing: what the first press
  // asked for stands.
  if (!_leaving || _leaving->IsEnded()) {
    _leaving = Routine::Start(LeaveWithLoot(next));
  }
  return true;
}

Task<> AbstractCombatViewMediator::LeaveWithLoot(Callback<void()> next) {
  // Holds the mediator over the wait and the leaving, since its fields are read after each of
  // them.
  const Ref<Object> alive(this);
  const auto drop = Dependencies()->ArtifactDrop;
  // Leaving the fight in some other way ends the wait too; the line after it tells the two cases
  // apart.
  co_await Until([&] { return _isDisposed || !drop->IsUnderWay(protocol::main::DEFAULT_DROP); });
  if (!_isDisposed && !CheckArtifactsInDrop()) {
    LeaveFor(next);
  }
}

bool AbstractCombatViewMediator::CheckArtifactsInDrop() const {
  const auto drop = Dependencies()->ArtifactDrop;
  if (!drop || drop->GetDrop(protocol::main::DEFAULT_DROP).empty()) {
    return false;
  }
  Dependencies()->Game->Get<ArtifactDropManager>()->ShowForgotArtifactWindow(protocol::main::DEFAULT_DROP);
  return true;
}

bool AbstractCombatViewMediator::LeaveFor(const Callback<void()>& next) {
  // Leaving can let go of the mediator, so it is held until next has run.
  const Ref<Object> alive(this);
  Dependencies()->CombatWrapper->Leave();
  // An empty callback means that nothing follows: the fight is just left.
  if (next) {
    next();
  }
  return false;
}

bool AbstractCombatViewMediator::HandleGameOverWindowCloseRequestEvent(const GameOverViewRef&) {
  return TryLeaveFor(WayBack());
}

bool AbstractCombatViewMediator::HandleGameOverWindowNextCombatRequestEvent(const GameOverViewRef&) {
  return TryLeaveFor(NextCombat());
}

void AbstractCombatViewMediator::ChestButtonClickedEvent() {
  Dependencies()->Game->Get<InventoryManager>()->ShowChestWindow();
}
