/*
 * Keeps the player's own clan in step with the server and sends the requests that change its
 * membership. An answer on which clan he is in runs from RequestOwnClan through HandleOwnClan and
 * BindClan to HandleIsle, and TellInit then lets the others know. News pushed by the services
 * either changes the model in place or starts that path again. The clan may change while a request
 * is under way, so loading requests carry the clan's id, and their handlers compare it with the
 * model's before they touch anything.
 */
#include "clans/office/ClansController.h"

#include "clans/office/ClanOfficeWindow.h"
#include "data/caches/CacheManager.h"
#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/bus/ClansScope.h"
#include "framework/bus/UserScope.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/TriggersAccumulator.h"
#include "net/errors/ClanErrors.h"
#include "net/PlayerNotices.h"
#include "net/services/ChatService.h"
#include "net/services/ClanIsleService.h"
#include "net/services/ClansService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/ModChat.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "protocol/ModClans.pb.h"
#include "session/combat/CombatManager.h"
#include "session/managers/ClansManager.h"
#include "session/managers/WorldAxisManager.h"
#include "session/popups/PopupScheduleManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

using ExpectedErrorsHandler::HandleErrorChain;
using protocol::clanIsle::ProtoGetIsleInfoAns;
using protocol::clans::ProtoClanLeaderChangedEvt;
using protocol::clans::ProtoGetClanTreasuryAns;
using protocol::clans::ProtoGetOwnClanInfoAns;
using protocol::clans::ProtoGetShortClansInfoAns;
using protocol::clans::ProtoKickMemberAns;
using protocol::clans::ProtoTreasuryChangedEvt;
using protocol::clans::ProtoUnregisterClanAns;
using protocol::clans::ProtoUserLeftClanEvt;

namespace {

constexpr uint32_t NEED_CLAN_HEAD_USER_INFO = 2;

}  // namespace

ClansController::ClansController(Ref<ClansModel> model, Ref<ClansEvents> events, Ref<IGame> game)
    : AbstractController(std::move(model), std::move(events)),
      _game(std::move(game)),
      _clansService(ServiceFactory::GetService<ClansService>()),
      _isleService(ServiceFactory::GetService<ClanIsleService>()) {}

void ClansController::HandleRun() {
  using Controller = ClansController;
  Listen(_clansService, &ClansService::TreasuryChangedEvent, {this, &Controller::HandleTreasuryChanged});
  Listen(_clansService, &ClansService::ClanLeaderChangedEvent, {this, &Controller::HandleLeaderChanged});
  Listen(_clansService, &ClansService::UserLeftClanEvent, {this, &Controller::HandleUserLeftClan});
  Listen(ServiceFactory::GetService<ChatService>(), &ChatService::UserInfoChangedEvent,
         {this, &Controller::HandleUserInfoChanged});
  const auto user = Model()->User();
  // The id that the user already carries is the starting point: BindClan loads by the model's id,
  // with no need to ask first which clan it is.
  Model()->SetClanId(user->ClanId());
  Listen(user->Triggers(), &TriggersAccumulator::UpdateEvent, {this, &Controller::HandleTriggersChanged});
}

void ClansController::RequestFirstData() { BindClan(); }

// Dropped requests bring no answers, and it is the answers' handlers that clear these two. Left as
// they were, _isAsking would block every later RequestOwnClan, and KickMember would go on ignoring
// the members in _kicked.
void ClansController::HandleRequestsDropped() {
  _isAsking = false;
  _kicked.clear();
}

void ClansController::HandleLoggedInAgain() {
  // What was told meanwhile is lost: he may have been sent away, or taken in.
  if (IsInit()) {
    RequestOwnClan();
  }
}

// Which clan it is

void ClansController::AssignNewClanToUser() { RequestOwnClan(); }

void ClansController::DissociateClanFromUser() { RequestOwnClan(); }

void ClansController::RequestOwnClan() {
  // The exchange sets the flag and yields its old value, so the first call sends and further ones
  // do nothing until the answer comes or the requests are dropped.
  if (!std::exchange(_isAsking, true)) {
    AddRequestToken(_clansService->GetOwnClanInfo())
        ->AddResultHandler({this, &ClansController::HandleOwnClan});
  }
}

void ClansController::HandleOwnClan(AnswerToken<ProtoGetOwnClanInfoAns>& token) {
  // Has to come before the branch that dissociates: that one asks again, and RequestOwnClan would
  // ignore it while the flag is still set.
  _isAsking = false;
  const auto& answer = *token.Result();
  // A clan that he has merely asked to join counts as none: the id becomes 0 then, whatever the
  // answer holds in i_clan_id.
  const uint64_t clanId = answer.i_is_request() ? 0 : answer.i_clan_id();
  const uint64_t oldId = Model()->OwnClanId();
  // A change of clan is taken in two steps. If the model has 7 and the answer says 9, clan 7 is
  // let go of first; the next answer, 9 again, then meets an old id of 0 and is treated as a new
  // membership.
  if (oldId && clanId != oldId) {
    // Asks once more, as somebody without a clan.
    _game->Get<ClansManager>()->DissociateClanFromUser();
    return;
  }
  // From no clan to some clan. The flag waits for HandleIsle, where the clan's title is at hand
  // for the message. His request to join is settled by this, so its id is cleared.
  if (clanId && !oldId) {
    _isNewcomer = true;
    _game->Get<UserManager>()->Model()->RequestedClanId = 0;
  }
  // Reached with an unchanged id too, for example 7 and 7 after a new login: the clan is then
  // loaded afresh.
  Model()->SetClanId(clanId);
  BindClan();
}

void ClansController::BindClan() {
  const uint64_t clanId = Model()->OwnClanId();
  // Without a clan there is nothing to load, but those who wait for the first data must still be
  // told.
  if (!clanId) {
    TellInit();
    return;
  }
  // The two answers may come in either order. The isle's one leads to TellInit and doesn't wait
  // for the treasury, so the model may be initialised while Treasury() is still empty.
  AddRequestToken(_isleService->GetClanIsleInfo(clanId, NEED_CLAN_HEAD_USER_INFO))
      ->AddResultHandler({this, &ClansController::HandleIsle, clanId});
  AddRequestToken(_clansService->GetClanTreasury())
      ->AddResultHandler({this, &ClansController::HandleTreasury, clanId});
}

void ClansController::HandleIsle(AnswerToken<ProtoGetIsleInfoAns>& token, uint64_t clanId) {
  if (Model()->OwnClanId() != clanId) {
    // He has been sent away before the answer came.
    return;
  }
  const auto answer = token.Result();
  if (!answer->has_clan_isle_info()) {
    // There is no such clan any more.
    Model()->DissociateClanFromUser();
    TellInit();
    return;
  }
  // The pointer aims at a part of the answer but shares ownership of the whole, so the message
  // lives as long as somebody holds the isle's information.
  AssignClanIsleToUser({answer, answer->mutable_clan_isle_info()});
  IApp::Instance().PopupController().Close<ClanOfficeWindow>(WindowCloseReason::unknown);
  // Taking the flag back here makes the message appear once per joining; a later reload of the
  // same clan finds it false. IsHead is asked after the isle's information has gone into the
  // model.
  if (std::exchange(_isNewcomer, false)) {
    Tell(Model()->IsHead() ? "CLANS/OFFICE/FOUNDED" : "CLANS/OFFICE/TAKEN_IN",
         answer->clan_isle_info().clan_info().title());
  }
  TellInit();
}

// Puts the isle into the model and builds the user's ClanData from it. The short form of the clan,
// which the user's own info carries, comes by a separate request and may arrive after TellInit.
void ClansController::AssignClanIsleToUser(const Shared<ClansModel::IsleInformation>& info) {
  Model()->SetOwnClanIsleInfo(info);
  const uint64_t clanId = Model()->OwnClanId();
  AddRequestToken(_clansService->GetShortClansInfo({clanId}))
      ->AddResultHandler({this, &ClansController::HandleShortClan, clanId});
  // Shares ownership with the isle's information, and through it with the whole answer, instead of
  // copying the clan.
  const auto clan =
      world::ClanData::Create(Shared<protocol::ClanInfo>(info, info->mutable_clan_info()), Model()->Dict());
  Model()->User()->ClanData = clan;
  // The head's info is optional in the answer. When it is there, his data comes from the cache of
  // users.
  if (info->has_clan_owner_info()) {
    clan->HeadUser = _game->Get<CacheManager>()->UsersBasic()->GetData(
        Shared<protocol::UserInfo>(info, info->mutable_clan_owner_info()));
  }
  clan->Golem = Model()->GolemUserData();
}

void ClansController::HandleShortClan(AnswerToken<ProtoGetShortClansInfoAns>& token, uint64_t clanId) {
  const auto& clans = token.Result()->clans_info();
  // One id was asked for, so the first entry is the clan meant. It is copied into the user's info,
  // since the answer isn't kept. A late or an empty answer changes nothing and raises no event.
  if (Model()->OwnClanId() == clanId && !clans.empty()) {
    *Model()->User()->UserInfo()->mutable_clan_info() = clans[0];
    Events()->UserClanStatusChangedEvent();
  }
}

void ClansController::TellInit() {
  // The handlers of these events may let go of the last reference to the controller, so it holds
  // itself until the end. The user is fetched beforehand as well, and the publishing below needs
  // nothing from the model.
  const Ref<Object> alive(this);
  const auto user = Model()->User();
  // The first pass completes the initialisation; later ones, after a change of clan or a reload,
  // raise InitEvent instead.
  if (IsInit()) {
    Events()->InitEvent();
  } else {
    CompleteInit();
  }
  // Goes out in both cases, and also when he turns out to have no clan.
  EventBus::Instance().UserScope->UserClanUpdatedEvent.Publish([&](auto& args) { args.UserData = user; });
}

// The treasury

void ClansController::HandleTreasury(AnswerToken<ProtoGetClanTreasuryAns>& token, uint64_t clanId) {
  // An answer for a clan that he has left meanwhile must not become the treasury of his present
  // one.
  if (Model()->OwnClanId() != clanId) {
    return;
  }
  // A new object replaces the old one here, while HandleUpdatedTreasury and HandleTreasuryChanged
  // change the existing one. Whoever keeps a reference to it has to fetch it again after a reload.
  Model()->SetTreasury(Make<TreasuryData>(*token.Result()));
  Events()->ClanTreasuryChangedEvent();
}

void ClansController::UpdateClanTreasury() {
  if (const uint64_t clanId = Model()->OwnClanId()) {
    AddRequestToken(_clansService->GetClanTreasury())
        ->AddResultHandler({this, &ClansController::HandleUpdatedTreasury, clanId});
  }
}

void ClansController::HandleUpdatedTreasury(AnswerToken<ProtoGetClanTreasuryAns>& token, uint64_t clanId) {
  // An update needs the object that HandleTreasury makes. If that answer hasn't come yet, this one
  // is dropped.
  if (Model()->OwnClanId() == clanId && Model()->Treasury()) {
    Model()->Treasury()->UpdateTreasury(*token.Result());
  }
}

void ClansController::HandleTreasuryChanged(const Shared<ProtoTreasuryChangedEvt>& news) {
  if (!Model()->OwnClanId()) {
    // That is how somebody without a clan learns that he has one now.
    RequestOwnClan();
    return;
  }
  // News that overtakes the first full answer finds no treasury and is passed over.
  if (const auto treasury = Model()->Treasury()) {
    treasury->ChangeTreasury(*news);
    Events()->ClanTreasuryChangedEvent();
  }
}

// News

void ClansController::HandleUserLeftClan(const Shared<ProtoUserLeftClanEvt>& news) {
  const uint64_t userId = Model()->User()->UserId();
  // The news also tells of other members, who are no concern of this handler.
  if (news->user_id() != userId) {
    return;
  }
  const auto isle = Model()->TryGetOwnClanIsleInfo();
  // He is told when somebody else sent him away. With a kicker's id of 0 or his own he left by
  // himself, and no message appears. The title is read before the dissociation, while the model
  // still has the isle.
  if (isle && news->kicker_id() && news->kicker_id() != userId) {
    Tell("CLANS/OFFICE/SENT_AWAY", isle->clan_info().title());
  }
  _game->Get<ClansManager>()->DissociateClanFromUser();
}

void ClansController::HandleLeaderChanged(const Shared<ProtoClanLeaderChangedEvt>& news) {
  // The check for 0 matters: without it, news with an empty clan id would match a player who has
  // no clan.
  if (!Model()->OwnClanId() || news->clan_id() != Model()->OwnClanId()) {
    return;
  }
  Model()->SetHead(news->new_leader());
  // ClanData is made when the isle's answer comes, so it may be missing here even though the
  // clan's id is known.
  if (const auto clan = Model()->User()->ClanData) {
    clan->HeadUser = _game->Get<CacheManager>()->UsersBasic()->GetData(
        Shared<protocol::UserInfo>(news, news->mutable_new_leader()));
  }
}

void ClansController::HandleUserInfoChanged(const Shared<protocol::chat::ProtoUserInfoChangedEvt>& news) {
  const auto& info = news->user_info().user_info();
  const auto user = Model()->User();
  // His info now comes without a clan while he still has ClanData, so he must have lost it. This
  // catches a loss that UserLeftClanEvent hasn't told of.
  if (info.user_id() == user->UserId() && user->ClanData && !info.has_clan_info()) {
    _game->Get<ClansManager>()->DissociateClanFromUser();
  }
}

void ClansController::HandleTriggersChanged() { Events()->UserTriggersChangedEvents(); }

void ClansController::Tell(std::string_view key, const std::string& clan) const {
  // The text is composed now and captured by value, so it can be shown later without the
  // controller or the clan, which may be gone by then. The title is escaped because players' text
  // must not act as markup in the toast.
  const auto tell =
      [text = StringExt::Replacer(GameLocalization::GetValue(key), {{"clan", EscapeMarkup(clan)}})] {
        PlayerNotices::Get().ShowToast(ToastTheme::Info, text);
      };
  // Outside a fight the toast appears at once; otherwise the same closure goes to the popup
  // schedule.
  if (!_game->Get<CombatManager>()->ShownCombat()) {
    tell();
    return;
  }
  // In a fight nothing is shown: he reads it behind that.
  const auto news = Make<PopupScheduleManager::Args>(PopupScheduleManager::FORCE_RUN |
                                                     PopupScheduleManager::WORLD_MOVEMENT |
                                                     PopupScheduleManager::POPUP_COUNT_CHANGED);
  news->RepeatTimes = 1;
  news->OpenAction = tell;
  _game->Get<PopupScheduleManager>()->ScheduleOpenWindow(news, {});
}

// Who belongs to it

void ClansController::KickMember(const Ref<UserData>& member) {
  // The insertion succeeds for an id that isn't in the set yet, so a second click on the same
  // member sends nothing.
  if (_kicked.insert(member->UserId()).second) {
    _clansService->KickMember(Model()->OwnClanId(), member->UserId())
        ->AddResultHandler({this, &ClansController::HandleMemberKicked, member->UserId()});
  }
}

bool ClansController::IsKicking(const UserData& member) const { return _kicked.contains(member.UserId()); }

void ClansController::HandleMemberKicked(AnswerToken<ProtoKickMemberAns>& token, uint64_t memberId) {
  // Erased whatever the result is, so that after a refusal the same member can be tried again.
  _kicked.erase(memberId);
  const int32_t code = token.Result()->error_code();
  HandleErrorChain(code, ExpectedKickMemberErrors());
  // This refusal also opens the clan equipment of the member in question, whose id was bound when
  // the request was sent.
  if (code == ProtoKickMemberAns::USER_DOLL_DRESSED) {
    Game::Instance()->Get<WorldAxisManager>()->ShowClanEquipmentWindow(memberId);
  }
}

void ClansController::LeaveClan() {
  const auto user = Model()->User();
  // The clan is bound now: by the time of the answer, UserLeftClanEvent may already have taken it
  // from the user.
  AddRequestToken(_clansService->LeaveClan(user->ClanId()))
      ->AddResultHandler({this, &ClansController::HandleClanLeft, user->ClanData});
}

void ClansController::HandleClanLeft(AnswerToken<ProtoKickMemberAns>& token,
                                     const Ref<world::ClanData>& clan) {
  // A handled error means that he is still in the clan, and nothing is published. After a success
  // the model isn't touched here; HandleUserLeftClan does that when the news comes.
  if (!HandleErrorChain(token.Result()->error_code(), ExpectedKickMemberErrors())) {
    EventBus::Instance().ClansScope->LeaveClanEvent.Publish([&](auto& args) { args.ClanData = clan; });
  }
}

void ClansController::DisbandClan(const Ref<world::ClanData>& clan) {
  AddRequestToken(_clansService->UnregisterClan())
      ->AddResultHandler({this, &ClansController::HandleClanDisbanded, clan});
}

void ClansController::HandleClanDisbanded(AnswerToken<ProtoUnregisterClanAns>& token,
                                          const Ref<world::ClanData>& clan) {
  if (HandleErrorChain(token.Result()->error_code(), ExpectedUnregisterClanErrors())) {
    return;
  }
  // The news of his leaving may have come before this answer and done the same already.
  if (Model()->OwnClanId()) {
    _game->Get<ClansManager>()->DissociateClanFromUser();
  }
  // Published after the dissociation, with the clan that was bound to the request, since the user
  // may have none by now.
  EventBus::Instance().ClansScope->DissolveClanEvent.Publish([&](auto& args) { args.ClanData = clan; });
}
