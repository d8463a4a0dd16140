/*
 * Drives a clan fight from joining it to its result. A fighter goes straight to the view, while a
 * watcher first asks for the fight, and news that arrives before his scene is ready is queued and
 * raised again once it is. Stepping in takes two requests in a row, after which the watched rows
 * are emptied and the new join info is applied with view mode off. Changes of the rows go through
 * the model first and are then announced by the events. The fight ends by its own completion or by
 * that of the war.
 */
#include "clans/fight/ClanCombatController.h"

#include <algorithm>

#include "clans/wars/ClanWarsManager.h"
#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/bus/ClansScope.h"
#include "framework/EventBus.h"
#include "framework/time/BackTime.h"
#include "net/errors/ClanErrors.h"
#include "net/errors/CraftErrors.h"
#include "net/services/ClanWarsService.h"
#include "protocol/Common.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "protocol/ModCombat.pb.h"
#include "session/requirements/RequirementsManager.h"

using namespace protocol::combat;
using ExpectedErrorsHandler::HandleErrorChain;
using protocol::clanWar::ProtoClanWarCompleteEvt;
using protocol::clanWar::ProtoJoinClanCombatAns;

namespace {

// Comes from no server answer: `TryRequestCombat` hands it to the error handling itself when the
// requirement isn't met.
constexpr int32_t REQUIREMENT_NOT_MET = -1000;

// The info points into the answer and shares its ownership, so the whole message lives as long as
// the info is held. Null if the message carries no answer.
Shared<JoinToCombatInfo> InfoOf(const Shared<ProtoJoinToCombatAns>& answer) {
  return answer->has_answer() ? Shared<JoinToCombatInfo>(answer, answer->mutable_answer())
                              : Shared<JoinToCombatInfo>();
}
// A code of zero or above without an answer counts as a failure: 0 becomes `TECHNICAL`, while -5
// stays -5. Whoever has passed this code on without an error may therefore use the answer.
int32_t CodeOf(const ProtoJoinToCombatAns& answer) {
  return answer.error_code() >= 0 && !answer.has_answer() ? TECHNICAL : answer.error_code();
}

}  // namespace

ClanCombatController::ClanCombatController(Ref<ClanCombatModel> model, Ref<ClanCombatEvents> events,
                                           Ref<ICombatService> service, Ref<ClanWarsService> clanWarsService)
    : ModeController(std::move(model), std::move(events), std::move(service)),
      _clanWarsService(std::move(clanWarsService)) {}

// To the edge of the field

void ClanCombatController::RequestFight() {
  if (!Model()->IsViewMode) {
    // The server runs it already.
    PrepareView();
  } else if (const auto war = Model()->ActiveWar()) {
    AddRequestToken(_clanWarsService->JoinCombatAsViewer(war->war_info().war_id()))
        ->AddResultHandler({this, &ClanCombatController::HandleWatched});
  } else {
    Exit();
  }
}

void ClanCombatController::HandleWatched(AnswerToken<ProtoJoinToCombatAns>& token) {
  const auto answer = token.Result();
  if (IsDisposed() || TryHandleJoinError(CodeOf(*answer))) {
    return;
  }
  // The server has let the watcher in by now. If the state can't be set up, he leaves instead of
  // staying half joined, and the exception goes on to the caller.
  try {
    SetGlobalTimeout(answer->answer());
    // Listening begins before the info is applied and the view is prepared, so that news from this
    // moment on isn't lost.
    KeepNews();
    SetJoinToCombatInfo(InfoOf(answer));
    PrepareView();
  } catch (...) {
    Leave();
    throw;
  }
}

void ClanCombatController::NotifyShowViewProcessComplete() {
  if (!Model()->IsViewMode) {
    CombatController::NotifyShowViewProcessComplete();
    return;
  }
  // The news told below may end the fight and release the controller; this reference keeps it
  // alive until the method returns.
  const Ref<Object> alive(this);
  // Queueing has to stop before the replay. The news is raised on the same service events, and
  // `HandleEarlyNews` would otherwise queue it once more.
  _early.Clear();
  ValidateInit();
  // The queue is taken out of the member first, so the loop walks a list that nothing else
  // changes. One piece of news may dispose the controller, and the rest is then skipped.
  for (const auto& tell : std::exchange(_earlyNews, {})) {
    if (!IsDisposed()) {
      tell();
    }
  }
  if (!IsDisposed()) {
    Listen(Game::Instance()->Get<ClanWarsManager>()->Events(), &ClanWarsEvents::WarStateChangedEvent,
           {this, &ClanCombatController::HandleWarChanged});
    // The war may have ended before the listener above was added, so its state is checked once by
    // hand.
    HandleWarChanged();
  }
}

void ClanCombatController::HandleWarChanged() {
  // He still sees how a fight has ended.
  if (!IsDisposed() && Model()->IsViewMode && !Model()->GameOver && !Model()->ActiveWar()) {
    Exit();
  }
}

template <auto EVENT, class News>
void ClanCombatController::HandleEarlyNews(const News& news) {
  // The closure holds the service and the news, so both outlast this call. Raising the event later
  // reaches those who listen at that time.
  _earlyNews.push_back([service = CombatService(), news] { ((*service).*EVENT)(news); });
}
template <auto EVENT>
void ClanCombatController::Keep() {
  // The type of the news is deduced from the member pointer, which saves naming it beside each
  // event in `KeepNews`.
  const auto listen = [this]<class News>(Event<News> ICombatService::*event) {
    _early.Listen(CombatService(), event, {this, &ClanCombatController::HandleEarlyNews<EVENT, News>});
  };
  listen(EVENT);
}
void ClanCombatController::KeepNews() {
  // All eight events share one queue, so the replay keeps their order across kinds: a player who
  // was added before a turn switch is added before it again.
  Keep<&ICombatService::PlayerAddedEvent>();
  Keep<&ICombatService::PlayerRemovedEvent>();
  Keep<&ICombatService::SwitchTurnEvent>();
  Keep<&ICombatService::FieldChangedEvent>();
  Keep<&ICombatService::PlayersActionEvent>();
  Keep<&ICombatService::SkillsChangedEvent>();
  Keep<&ICombatService::EffectsChangedEvent>();
  Keep<&ICombatService::CombatCompleteEvent>();
}

void ClanCombatController::SetGlobalTimeout(const JoinToCombatInfo& info) {
  // The division is done in floating point, so 90500 becomes 90.5 and no fraction is cut off.
  Model()->GlobalTimeout = Make<BackTime>(static_cast<float>(info.global_time_out()) / 1000);
}

void ClanCombatController::Exit() {
  const Ref<Object> alive(this);
  _clanWarsService->UnjoinCombatAsViewer();
  Leave();
}

// Into the fight

void ClanCombatController::TryRequestCombat() {
  const auto war = Model()->ActiveWar();
  // Nothing is sent without a war, for somebody who fights already, or while an earlier request is
  // still under way.
  if (!war || !Model()->IsViewMode || Model()->IsJoinProcess) {
    return;
  }
  if (!Model()->JoinAvail()) {
    const auto requirements = Model()->Dependencies()->Game->Get<RequirementsManager>();
    ExpectedRequirementsErrors(Model()->User(),
                               requirements->GetRequirementDic(Model()->JointRequirementId()))
        .Handle(REQUIREMENT_NOT_MET);
    return;
  }
  // Stays set across both requests, so that a second call can't start another pair between them.
  Model()->IsJoinProcess = true;
  AddRequestToken(_clanWarsService->RequestClanCombat(war->war_info().war_id()))
      ->AddResultHandler({this, &ClanCombatController::HandleAllowedIn});
}

// If the flag stayed set after the requests are dropped, `TryRequestCombat` would return early
// from then on.
void ClanCombatController::HandleRequestsDropped() { Model()->IsJoinProcess = false; }

void ClanCombatController::HandleAllowedIn(AnswerToken<ProtoJoinClanCombatAns>& token) {
  if (IsDisposed()) {
    return;
  }
  // After a refusal he goes on watching and may ask again. Otherwise this is merely the
  // permission: the state of the fight comes with the second request.
  if (HandleErrorChain(token.Result()->error_code(), ExpectedClanWarErrors())) {
    Model()->IsJoinProcess = false;
    return;
  }
  AddRequestToken(CombatService()->JoinToCombat())
      ->AddResultHandler({this, &ClanCombatController::HandleSteppedIn});
}

void ClanCombatController::HandleSteppedIn(OpToken<>& token) {
  // The token comes as its base type. A token of another kind would make this cast throw, as it is
  // a cast to a reference.
  const auto answer = dynamic_cast<AnswerToken<ProtoJoinToCombatAns>&>(token).Result();
  if (!IsDisposed() && !TryHandleJoinError(CodeOf(*answer))) {
    Join(InfoOf(answer));
  }
}

void ClanCombatController::Join(const Shared<JoinToCombatInfo>& info) {
  Model()->IsJoinProcess = false;
  // Walks over a copy, because each removal changes the players of the model.
  for (const auto& player : std::vector(Model()->Players())) {
    RemovePlayer(player->UserId());
  }
  // Cleared before the new info is applied, so that `MyPlayer`, `GetTurnState` and
  // `GetSpellsEnabled` already answer for a fighter when they are asked on account of it.
  Model()->IsViewMode = false;
  SetGlobalTimeout(*info);
  SetJoinToCombatInfo(info);
  // This message is made here, not received: it holds a single event with nothing but its id, and
  // takes the way of the worked skills.
  const auto greeting = std::make_shared<ProtoCombatEventsEvt>();
  greeting->add_events()->set_event_id(JOIN_TO_CLAN_COMBAT);
  Events()->SkillsWorkedEvents(Shared<ProtoCombatEventsEvt>(greeting));
  Events()->Joint();
  if (!IsDisposed()) {
    // The present turn is applied again, since `GetTurnState` reported `LEFT_PLAYER` in place of
    // `MY_TURN` as long as he watched.
    SwitchTurn(Model()->CurrentTurn->user_id());
  }
}

void ClanCombatController::HandleJoinToCombatInfoChanged() {
  // A fighter hasn't passed through `HandleWatched` or `Join`, so his timeout is set here. For the
  // others it exists already and isn't started anew.
  if (!Model()->GlobalTimeout) {
    SetGlobalTimeout(*Model()->JoinToCombatInfo());
  }
  EventBus::Instance().ClansScope->ClanCombatStartedEvent.Publish(
      [&](auto& args) { args.OpponentClanInfo = EnemyClan(); });
}

// Null as long as no enemy golem has been created, or if he has no clan data. The started and
// finished events then go out without an opponent's clan.
Shared<protocol::ClanInfo> ClanCombatController::EnemyClan() const {
  const auto& golem = Model()->EnemyGolem();
  const auto clan = golem ? golem->User()->ClanData : Ref<world::ClanData>();
  return clan ? clan->ClanInfo() : Shared<protocol::ClanInfo>();
}

// The rows

void ClanCombatController::AddCombatServiceEventsHandlers() {
  using Self = ClanCombatController;
  Hear(CombatService(), &ICombatService::PlayerAddedEvent, {this, &Self::HandlePlayerAdded});
  Hear(CombatService(), &ICombatService::PlayerRemovedEvent, {this, &Self::HandlePlayerRemoved});
  Hear(_clanWarsService, &ClanWarsService::ClanWarCompletedEvent, {this, &Self::HandleClanWarComplete});
  CombatController::AddCombatServiceEventsHandlers();
}

void ClanCombatController::HandlePlayerAdded(const Shared<ProtoPlayerAddedEvt>& news) {
  Events()->PlayerAdded(Model()->AddPlayer(Shared<PlayerInfo>(news, news->mutable_player())));
}
void ClanCombatController::HandlePlayerRemoved(const Shared<protocol::ProtoDefaultUserCmd>& news) {
  RemovePlayer(news->user_id());
}
void ClanCombatController::RemovePlayer(uint64_t userId) {
  if (const auto player = Model()->RemovePlayer(userId)) {
    Events()->PlayerRemoved(player);
  }
}

void ClanCombatController::HandleSwitchTurn(const Shared<ProtoSwitchTurnEvt>& message) {
  // The rows turn first: it is the next ones' turn.
  if (message->is_round_changed()) {
    const auto moved = Model()->MovePlayers();
    // Empty if neither row has more than one fighter, and then there is no move to announce.
    if (!moved.empty()) {
      Events()->PlayersMoved(moved);
    }
  }
  CombatController::HandleSwitchTurn(message);
}

// Compares with the logged-in user and not with `MyPlayer`, which is the front fighter of the clan
// in view mode. To a watcher, that fighter's actions are those of another player.
bool ClanCombatController::IsOtherPlayer(const ProtoPlayerActionEvt& action) const {
  return action.user_id() != Model()->LoggedUser()->UserId();
}

// The end

void ClanCombatController::HandleGameOver(const Shared<ProtoCombatCompleteEvt>& message) {
  const auto gameOver = Make<clans::GameOverData>();
  gameOver->IsWin = message->is_win();
  gameOver->OpponentId = message->opponent_id();
  gameOver->MyPlayer = Model()->FighterOf(true);
  const auto enemy = Model()->TryGetPlayer(message->opponent_id());
  // The opponent may have been removed before this message. Then whoever stands in front of the
  // enemy row takes his place, or the last who fell there.
  gameOver->EnemyPlayer = enemy ? enemy : Model()->FighterOf(false);
  gameOver->LoosePlayer = gameOver->IsWin ? gameOver->EnemyPlayer : gameOver->MyPlayer;
  // Points into the message and shares its ownership, so the profit stays valid as long as the
  // result does.
  gameOver->PlayerProfit.Data = Shared<const PlayerProfit>(message, &message->drop());
  Model()->RequestUpdateActiveWar();
  SetGameOver(gameOver);
  if (!IsDisposed()) {
    // The end of the war that follows from it isn't another end of the fight.
    RemoveCombatServiceEventsHandlers();
  }
}

void ClanCombatController::HandleClanWarComplete(const Shared<ProtoClanWarCompleteEvt>& news) {
  if (IsDisposed() || Model()->IsViewMode) {
    // `HandleWarChanged` sees to it.
    return;
  }
  const bool isTie = news->end_reason() == protocol::clanWar::WAR_FINISHED_ON_TIMEOUT;
  const auto gameOver = Make<clans::GameOverData>();
  gameOver->Reason = news->end_reason();
  gameOver->IsWin = news->is_win();
  gameOver->MyPlayer = Model()->FighterOf(true);
  const auto& golem = Model()->EnemyGolem();
  // In a decided war the golem stands for the enemy, whoever is in front. After a timeout, or if
  // no golem is known, it is the enemy's present or last fighter.
  gameOver->EnemyPlayer = isTie || !golem ? Model()->FighterOf(false) : golem;
  gameOver->OpponentId = gameOver->EnemyPlayer ? gameOver->EnemyPlayer->UserId() : 0;
  // A tie has no loser, so `LoosePlayer` stays unset.
  if (!isTie) {
    gameOver->LoosePlayer = gameOver->IsWin ? gameOver->EnemyPlayer : gameOver->MyPlayer;
  }
  gameOver->PlayerProfit.Data = Shared<const PlayerProfit>(news, &news->drop());
  SetGameOver(gameOver);
}

void ClanCombatController::HandleGameOverInfoChanged(const GameOverData& gameOver) {
  // Both `HandleGameOver` and `HandleClanWarComplete` create this type, which the cast depends on:
  // any other would throw.
  const auto& ended = dynamic_cast<const clans::GameOverData&>(gameOver);
  EventBus::Instance().ClansScope->ClanCombatFinishedEvent.Publish([&](auto& args) {
    args.OpponentClanInfo = EnemyClan();
    // Listeners get the very object that describes the result, not a copy.
    args.GameOverData = Ref<clans::GameOverData>(const_cast<clans::GameOverData*>(&ended));
  });
}
