/*
 * Sends the player's requests about duels and turns the server's answers and pushes into model
 * changes and events. One path serves the opponent who is looked at: his duel and both players'
 * skills are fetched, then he can be attacked or paid off. The other follows the announced duel,
 * whether pushed or asked for, and puts a waiting DuelCombat in place of the shown fight. In both,
 * the model is changed before the event that tells of the change, since listeners read it at once.
 */
#include "competition/duels/DuelController.h"

#include "competition/duels/AttackDeclinedDialogWindow.h"
#include "competition/duels/DuelCombat.h"
#include "data/cost/Payer.h"
#include "data/player/ProtoCastExt.h"
#include "data/player/UserData.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/CombatErrors.h"
#include "net/errors/CraftErrors.h"
#include "net/services/DuelService.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/DicContests.pb.h"
#include "protocol/ModDuel.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/combat/CombatManager.h"
#include "session/state/ClientStateManager.h"
#include "session/user/UserManager.h"

using namespace protocol::duel;
using ExpectedErrorsHandler::HandleErrorChain;

DuelController::DuelController(Ref<DuelModel> model, Ref<::DuelEvents> events, Ref<IGame> game)
    : AbstractController(std::move(model), std::move(events)),
      _game(std::move(game)),
      _duelService(ServiceFactory::GetService<DuelService>()),
      _mainService(ServiceFactory::GetService<MainService>()) {}
DuelController::~DuelController() = default;

void DuelController::HandleRun() {
  Listen(_duelService, &DuelService::NewDuelEvent, {this, &DuelController::HandleDuelState});
  Listen(_duelService, &DuelService::PaidOffEvent, {this, &DuelController::HandlePaidOffEvent});
}

/// What was pushed meanwhile isn't repeated, and an attacked player can't close his window.
void DuelController::HandleLoggedInAgain() { GetDuelStateInfo(); }

// The duel that is looked at

void DuelController::RequestNecessaryUserInfos() {
  const uint64_t opponentId = Model()->OpponentId();
  _duelService->UnsubscribeOpponent(opponentId);
  AddRequestToken(_duelService->GetDuelsInfo(opponentId), {this, &DuelController::RequestNecessaryUserInfos})
      ->AddResultHandler({this, &DuelController::HandleDuelsInfo, opponentId});
  const uint64_t ownId = Model()->User()->UserId();
  GetUserSkills(ownId);
  GetUserSkills(opponentId);
  // The server is asked for their shields, too, though nothing shows them.
  _duelService->GetUserInfo({ownId, opponentId});
}

void DuelController::HandleDuelsInfo(AnswerToken<ProtoGetDuelsInfoAns>& token, uint64_t opponentId) {
  const auto& answer = token.Result();
  // The opponent may have been changed since the request, so an answer about an earlier one is
  // dropped, and so is one without duels.
  if (opponentId == Model()->OpponentId() && answer->duels_size()) {
    // The pointer to the first duel shares ownership of the whole answer, which keeps the duel
    // alive after the token is gone. The event below is raised even if the duel's kind was not
    // found, so listeners must check CurrentDuel.
    Model()->CreateDuel(Shared<const ProtoGetDuelsInfoAns::DuelInfo>(answer, &answer->duels(0)));
    Events()->DuelInfoRequestedEvent();
  }
}

void DuelController::GetUserSkills(uint64_t userId) {
  AddRequestToken(_mainService->GetUserSkills(userId), {this, &DuelController::RequestNecessaryUserInfos})
      ->AddResultHandler({this, &DuelController::HandleSkills, userId});
}

void DuelController::HandleSkills(AnswerToken<protocol::main::ProtoGetUserSkillsAns>& token,
                                  uint64_t userId) {
  const auto model = Model();
  // Whatever isn't the player's own is tried as the opponent's and then checked by id. With player
  // 7 and opponent 9, a late answer about 8 lands on Opponent, doesn't match 9 and is dropped.
  auto& player = userId == model->User()->UserId() ? model->Player : model->Opponent;
  if (!player.Data || player.Data->UserId() != userId) {
    return;
  }
  UserSkillsData skills;
  skills.SetRawData(ProtoGetUserSkillsAnsExt::ToSkillChangedEvt(*token.Result()));
  player.Skills = UserSkillUtils::GetUserSkills(skills.TotalAbsoluteSkills());
  // The two answers may come in either order, and the first one alone raises nothing. When both
  // are asked for again, each answer raises the event, as the earlier skills still stand.
  if (model->Player.Skills && model->Opponent.Skills) {
    Events()->SkillsRequestedEvent();
  }
}

void DuelController::AttackUser() {
  // The kind of duel to attack with comes from the server's offer, so before that offer is known
  // nothing is sent.
  if (Model()->CurrentDuel) {
    const auto payer = _game->Get<UserManager>()->Payer();
    payer->Await(_duelService->Attack(Model()->OpponentId(), Model()->CurrentDuel->DuelTypeDic->type_id()))
        ->AddResultHandler({this, &DuelController::HandleAttacked});
  }
}

void DuelController::HandleAttacked(AnswerToken<ProtoAttackUserAns>& token) {
  const auto model = Model();
  const auto& answer = *token.Result();
  // The model may be gone when the answer comes, and the requirement for the error handlers is
  // read from it.
  if (!model) {
    return;
  }
  HandleErrorChain(answer.error_code(), ExpectedBillingErrors(), ExpectedAttackErrors(),
                   ExpectedRequirementsErrors(model->User(), model->RequirementOf(DuelState::ATTACKER)));
  // The flags are looked at apart from the error code, so the reasons can be shown whatever the
  // code says.
  if (answer.state_flags() > 0) {
    AttackDeclinedDialogWindow::ShowReasons(model->Dict(), answer.state_flags());
  }
}

void DuelController::PayOff() {
  _game->Get<UserManager>()
      ->Payer()
      ->Await(_duelService->PayOff(Model()->OpponentId()))
      ->AddResultHandler({this, &DuelController::HandlePaidOff});
}

void DuelController::HandlePaidOff(AnswerToken<ProtoPayOffAns>& token) {
  if (const auto model = Model()) {
    HandleErrorChain(token.Result()->error_code(), ExpectedBillingErrors(),
                     ExpectedRequirementsErrors(model->User(), model->RequirementOf(DuelState::DEFENDER)),
                     ExpectedPayoffErrors());
  }
}

// The duel that is announced

void DuelController::GetDuelStateInfo() {
  AddRequestToken(_duelService->GetDuelStateInfo())
      ->AddResultHandler({this, &DuelController::HandleStateInfo});
}

void DuelController::HandleStateInfo(AnswerToken<ProtoGetDuelStateInfoAns>& token) {
  const auto& answer = token.Result();
  if (answer->has_duel_info()) {
    // This pointer, too, keeps the whole answer alive. From here on an announcement that was asked
    // for goes the same way as a pushed one.
    HandleDuelState(Shared<DuelStateInfo>(answer, answer->mutable_duel_info()));
  } else {
    Model()->Announced = nullptr;
    Events()->DuelOverEvent();
    // It may have begun while the game was still starting, and nobody has heard the call.
    const auto states = _game->Get<ClientStateManager>();
    if (const auto& state = states->CurrentState(); state && state->state() == protocol::main::DUEL) {
      states->RequestClientState();
    }
  }
}

void DuelController::HandleDuelState(const Shared<DuelStateInfo>& state) {
  // The old window is closed first and AttackedEvent comes last, so that its listeners find
  // Announced and Backtimer already set and their new window isn't closed again.
  Events()->CloseViewEvent();
  const bool isDefender = state->defender() == Model()->User()->UserId();
  Model()->Announced = state;
  // The server counts in milliseconds and BackTime in seconds: 12500 becomes 12.5.
  Model()->Backtimer = Make<BackTime>(static_cast<float>(state->backtimer()) / 1000);
  AwaitCombat(isDefender);
  if (isDefender) {
    Events()->AttackedEvent(state);
  }
}

bool DuelController::IsCombatAwaited() const {
  // No fight at all, a fight of another kind and a duel without a running countdown all count as
  // not awaited.
  const auto duel = As<DuelCombat>(_game->Get<CombatManager>()->ShownCombat());
  return duel && duel->IsWaiting();
}

void DuelController::AwaitCombat(bool isDefender) {
  // A duel that is already counting down is kept, with its own countdown; any other fight is left
  // before the new one is run.
  if (IsCombatAwaited()) {
    return;
  }
  if (const auto shown = _game->Get<CombatManager>()->ShownCombat()) {
    shown->Leave();
  }
  const auto user = Model()->User();
  // The rival is known only if the opponent looked at is the one attacked. If player 7 attacks 9
  // whom he looks at, 9 is passed on; if 7 is attacked himself, the defender is 7 and no rival is
  // given.
  const bool isKnown = Model()->OpponentId() == Model()->Announced->defender();
  RunOrLeave(Make<DuelCombat>(_game, user, user, Make<BackTime>(Model()->Backtimer->Backtime()), isDefender,
                              isKnown ? Model()->Opponent.Data : Ref<UserData>()));
}

void DuelController::StartCombatImmediately() {
  const auto user = Model()->User();
  // Without a countdown IsWaiting is false from the start, so a later announcement doesn't take
  // this fight for a waiting one.
  RunOrLeave(Make<DuelCombat>(_game, user, user, Ref<BackTime>(), false));
}

void DuelController::HandlePaidOffEvent() {
  // Only the announcement and the windows are dealt with here. The controller of a running
  // DuelCombat listens to the same service event and leaves by itself.
  Model()->Announced = nullptr;
  Events()->CloseViewEvent();
}
