/*
 * Asks the server for an arena fight and reports its course on the event bus. RequestFight attacks
 * the monster if the model has one and otherwise joins a search; each request has its own answer
 * handler. Refusals go through a chain of expected errors that are given the callback to leave.
 * The start and the end of the fight are published together with both requests, so that listeners
 * can tell what the player had asked for.
 */
#include "combat/arena/ArenaCombatController.h"

#include "data/cost/Payer.h"
#include "framework/app/IGame.h"
#include "framework/bus/CombatScope.h"
#include "framework/EventBus.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/CombatErrors.h"
#include "net/services/WorldService.h"
#include "protocol/ModCombat.pb.h"
#include "session/state/ClientStateManager.h"
#include "session/state/ClientStateResolver.h"
#include "session/user/UserManager.h"

using ExpectedErrorsHandler::HandleErrorChain;

namespace {

/// Another fight was meant, which has just begun and now waits for the player.
Task<> TakeUpOther(Ref<IGame> game) {
  // `game` is taken by value: the coroutine's frame then owns a reference that lasts across the
  // wait, whatever becomes of the controller that started it.
  if (co_await game->Get<ClientStateManager>()->ForceRequestClientState()) {
    game->Get<ClientStateResolver>()->ResumeFight();
  }
}

}  // namespace

ArenaCombatController::ArenaCombatController(Ref<ArenaCombatModel> model, Ref<::CombatEvents> events,
                                             Ref<ICombatService> service, Ref<WorldService> worldService)
    : ModeController(std::move(model), std::move(events), std::move(service)),
      _worldService(std::move(worldService)) {}

ArenaCombatController::~ArenaCombatController() = default;

void ArenaCombatController::RequestFight() {
  const auto payer = Model()->Dependencies()->Game->Get<UserManager>()->Payer();
  // The monster decides, not the search: the model has a search object even in a monster fight,
  // where its type stays unset.
  if (const auto monster = Model()->RequestedMonster) {
    // The call may come before the answer.
    StartAwaitJumpToCombatEvent();
    AddBusyRequestToken(payer->Await(_worldService->AttackMonster(monster->OwnerId())))
        ->AddResultHandler({this, &ArenaCombatController::HandleAttackMonsterServiceRequest});
  } else {
    AddBusyRequestToken(payer->Await(CombatService()->PutJoinRequest(
                            Model()->RequestedArena->RequestedCombatType, protocol::combat::UNKNOWN_COMBAT)))
        ->AddResultHandler({this, &ArenaCombatController::HandlePutJoinServiceRequest});
  }
}

void ArenaCombatController::HandlePutJoinServiceRequest(RequestToken& token) {
  const auto& answer = *token.Result();
  // True means that an error was recognised and dealt with, so the wait for an opponent begins
  // only when the chain finds none.
  if (!HandleErrorChain(answer.error_code(), ExpectedCombatBillingErrors(LeaveCallback()),
                        ExpectedArenaCombatErrors(LeaveCallback()))) {
    HandleFightRequested(answer.time_out());
  }
}

void ArenaCombatController::HandleAttackMonsterServiceRequest(RequestToken& token) {
  const auto game = Model()->Dependencies()->Game;
  // Read before the error chain runs, as its handlers may leave the fight through the callback.
  // The game is fetched above for the same reason.
  const bool isCalled = !Model()->IsAwaitingJump;
  if (HandleErrorChain(token.Result()->error_code(), ExpectedCombatBillingErrors(LeaveCallback()),
                       ExpectedArenaWhitMonsterErrors(LeaveCallback()),
                       ExpectedArenaCombatErrors(LeaveCallback()))) {
    // The attack was refused although the jump is no longer awaited: the fight that was called is
    // another one, and it is taken up instead.
    if (isCalled) {
      Routine::Start(TakeUpOther(game));
    }
  } else {
    // Unlike a search, there is no time-out to pass on here; the wait for the jump was begun
    // before the request was sent.
    EventBus::Instance().CombatScope->AttackMonsterEvent.Publish(
        [&](auto& args) { args.AttackRequestedMonster = Model()->RequestedMonster; });
  }
}

void ArenaCombatController::HandleJoinToCombatInfoChanged() {
  EventBus::Instance().CombatScope->CombatStartedEvent.Publish([&](auto& args) {
    args.CombatType = Model()->JoinToCombatInfo()->type();
    args.ArenaCombatRequested = Model()->RequestedArena;
    args.AttackRequestedMonster = Model()->RequestedMonster;
  });
}

void ArenaCombatController::HandleGameOverInfoChanged(const GameOverData& gameOver) {
  EventBus::Instance().CombatScope->CombatFinishedEvent.Publish([&](auto& args) {
    args.CombatType = gameOver.CombatType;
    args.OpponentId = gameOver.OpponentId;
    args.IsWin = gameOver.IsWin;
    args.ArenaCombatRequested = Model()->RequestedArena;
    args.AttackRequestedMonster = Model()->RequestedMonster;
  });
}
