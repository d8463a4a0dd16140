/*
 * Sends the player's requests about one boss to the server, puts answers and news into the model
 * and tells the views by events. The handlers of answers check the error codes first, and a
 * refusal leaves the model as it was. News from the service may concern another boss, so each of
 * their handlers compares the instance id before it does anything. Where the model changes, it is
 * written before the event, because listeners read it from there. After a new login, invites and
 * kicks still without an answer are reported as errors, so that nobody waits for them forever.
 */
#include "clans/bosses/BossInstanceController.h"

#include <algorithm>

#include "clans/chat/ChatTexts.h"
#include "data/player/UserData.h"
#include "data/SharedRecords.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/bus/BossScope.h"
#include "framework/Completed.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "framework/time/BackTime.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/CombatErrors.h"
#include "net/PlayerNotices.h"
#include "net/services/BossService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModBoss.pb.h"

using namespace protocol::boss;
using ExpectedErrorsHandler::HandleErrorChain;
using GameLocalization::GetValue;

namespace boss {
namespace {

template <class Answer>
bool IsRefused(const Answer& answer) {
  return HandleErrorChain(answer.error_code(), ExpectedBossErrors());
}

void Tell(const std::string& text) { PlayerNotices::Get().ShowToast(ToastTheme::Boss, text); }

/// Says of each helper who has come or gone since the last record.
void TellChanges(const TeamData& before, const TeamInfo& now) {
  // Walks through the old list, so a helper who is only in the new record raises no toast.
  for (const auto& assistant : before.Assistants()) {
    if (!assistant->IsInvited() && !assistant->IsReady()) {
      continue;
    }
    const auto found = std::ranges::find(now.mercenaries(), assistant->UserId(),
                                         [](const auto& each) { return each.user_info().user_id(); });
    const bool isGone = found == now.mercenaries().end();
    // A helper who is missing now is told of as gone, whether he was invited or ready. One who was
    // invited and is now ready has accepted. A ready one who is still there raises nothing. isGone
    // is tested first, as found can't be read at the end of the list.
    if (isGone || (assistant->IsInvited() && found->state() == READY)) {
      // A nick is free text, so it is escaped lest the toast take parts of it for markup.
      Tell(chat::FillText(
          GetValue(isGone ? "BOSS/MERCENARY_REFUSE_INVITE_TOAST" : "BOSS/MERCENARY_ACCEPT_INVITE_TOAST"),
          {{"nick", EscapeMarkup(assistant->UserData()->Nick())}}));
    }
  }
}

}  // namespace

BossInstanceController::BossInstanceController(Ref<BossInstanceModel> model, Ref<BossInstanceEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _bossService(ServiceFactory::GetService<BossService>()) {}

void BossInstanceController::HandleRun() {
  using Self = BossInstanceController;
  Listen(_bossService, &BossService::InstanceStateChangedEvent, {this, &Self::HandleInstanceState});
  Listen(_bossService, &BossService::TeamInfoChangedEvent, {this, &Self::HandleTeamInfoChanged});
  Listen(_bossService, &BossService::MercenaryTeamsChangedEvent, {this, &Self::HandleMercenaryTeams});
  Listen(_bossService, &BossService::MercenaryInvitesChangedEvent, {this, &Self::HandleMercenaryInvites});
  Listen(_bossService, &BossService::ActiveTeamArchivedEvent, {this, &Self::HandleTeamArchived});
  Listen(_bossService, &BossService::ActiveTeamTimeoutEvent, {this, &Self::HandleTeamTimeout});
}

void BossInstanceController::HandleLoggedInAgain() {
  // Listeners may let go of this controller while the events run; this reference keeps it until
  // the end of the method.
  const Ref<Object> alive(this);
  // Whoever waits for these answers goes on only now that the next one can be asked for.
  for (const uint64_t userId : std::exchange(_awaited, {})) {
    // The list was emptied before the loop, so a listener that asks again at once adds to the new
    // list and not to the one being walked through.
    Events()->AssistantInviteOrKickErrorEvent(userId);
  }
  Events()->LoggedInAgainEvent();
}

// The player's own team

bool BossInstanceController::CanCreateTeam() const {
  return Model()->Allowed() && Model()->IsAlive() && !Model()->MyTeam();
}

// Ends once the player's place has been fetched and a team has been made, if one could be made at
// all. A failed step starts the round again after the next login. If the team was made but the
// place failed, CanCreateTeam is false in the second round and only the place is asked for.
Task<> BossInstanceController::PrepareTeam() {
  bool isPrepared = false;
  while (!isPrepared) {
    // The place comes second because HandlePlace stores the rating in the team, which has to exist
    // by then.
    isPrepared = (!CanCreateTeam() || co_await Completed(CreateTeam())) && co_await Completed(GetPlace());
    if (!isPrepared) {
      // Without this wait a lost line would turn the loop into an endless run of requests.
      co_await Raised(Events()->LoggedInAgainEvent);
    }
  }
}

Ref<OpToken<>> BossInstanceController::CreateTeam() {
  const auto token = AddRequestToken(_bossService->CreateTeam());
  token->AddResultHandler({this, &BossInstanceController::HandleTeamCreated});
  return token;
}

void BossInstanceController::HandleTeamCreated(AnswerToken<CreateTeamAns>& token) {
  const auto answer = token.Result();
  if (!HandleErrorChain(answer->error_code(), ExpectedBillingErrors(), ExpectedBossErrors())) {
    // The record is a part of the answer and shares its ownership, so the answer lives as long as
    // the team holds the record.
    SetTeam(Shared<TeamInfo>(answer, answer->mutable_team_info()));
  }
}

// An empty record means that there is no team any more; the handlers for an archived team and for
// a timeout pass one.
void BossInstanceController::SetTeam(const Shared<TeamInfo>& record) {
  Model()->SetMyTeam(record);
  Events()->TeamInfoChangedEvent();
}

Ref<OpToken<>> BossInstanceController::GetPlace() {
  const auto token = AddRequestToken(_bossService->GetPlace(Model()->Id()));
  token->AddResultHandler({this, &BossInstanceController::HandlePlace});
  return token;
}

void BossInstanceController::HandlePlace(AnswerToken<GetPlaceAns>& token) {
  const auto answer = token.Result();
  if (IsRefused(*answer)) {
    return;
  }
  // Kept in the model even when the player has no team, since MakeTeam gives this number to the
  // teams of other captains.
  Model()->CaptainsCount = answer->captains_count();
  if (const auto team = Model()->MyTeam()) {
    // The answer gives a bare place, so the rating record is put together here with the player as
    // captain.
    const auto rating = std::make_shared<CaptainRating>();
    rating->set_captain_id(Model()->User()->UserId());
    rating->set_place(answer->place());
    team->CaptainsCount = answer->captains_count();
    team->SetCaptainRating(Shared<CaptainRating>(rating));
  }
}

void BossInstanceController::RequestPossibleMercenaries() {
  AddRequestToken(_bossService->GetPossibleMercenaries(Model()->Id()))
      ->AddResultHandler({this, &BossInstanceController::HandlePossibleMercenaries});
}

void BossInstanceController::HandlePossibleMercenaries(AnswerToken<GetMercenariesAns>& token) {
  const auto answer = token.Result();
  if (!IsRefused(*answer)) {
    Events()->PossibleAssistantsReceivedEvent(
        {answer->mercenary_ids().begin(), answer->mercenary_ids().end()});
  }
}

void BossInstanceController::InviteAssistant(uint64_t userId) {
  // Noted until the answer is there. HandleLoggedInAgain reports whatever is left in this list as
  // an error.
  _awaited.push_back(userId);
  AddRequestToken(_bossService->InviteAssistant(userId))
      ->AddResultHandler({this, &BossInstanceController::HandleInvited, userId});
}

void BossInstanceController::HandleInvited(AnswerToken<InviteMercenaryAns>& token, uint64_t userId) {
  // Crossed off before the event, so that a listener who asks again for the same user doesn't lose
  // the new entry.
  std::erase(_awaited, userId);
  const auto events = Events();
  (IsRefused(*token.Result()) ? events->AssistantInviteOrKickErrorEvent
                              : events->AssistantInvitedEvent)(userId);
}

void BossInstanceController::KickAssistant(uint64_t userId) {
  _awaited.push_back(userId);
  AddRequestToken(_bossService->KickAssistant(Model()->Id(), userId))
      ->AddResultHandler({this, &BossInstanceController::HandleKicked, userId});
}

void BossInstanceController::HandleKicked(AnswerToken<DefaultAns>& token, uint64_t userId) {
  // As in HandleInvited, the id goes first and the event follows; only the event for success
  // differs.
  std::erase(_awaited, userId);
  const auto events = Events();
  (IsRefused(*token.Result()) ? events->AssistantInviteOrKickErrorEvent
                              : events->AssistantKickedEvent)(userId);
}

// Sends the same request as GetCaptainTeams, but the answer goes into the model, and only if the
// captain is the player himself. An answer about anybody else is dropped.
void BossInstanceController::GetCaptainTeamList(uint64_t captainId) {
  AddRequestToken(_bossService->GetCaptainTeamList(Model()->Id(), captainId))
      ->AddResultHandler({this, &BossInstanceController::HandleCaptainTeamList, captainId});
}

void BossInstanceController::HandleCaptainTeamList(AnswerToken<GetCaptainTeamListAns>& token,
                                                   uint64_t captainId) {
  const auto answer = token.Result();
  if (!IsRefused(*answer) && captainId == Model()->User()->UserId()) {
    Model()->TeamsRewardInfo = ShareRecords(answer, *answer->mutable_teams_info());
    Events()->MyTeamsInfoChangedEvent();
  }
}

// Those of other captains

Ref<OpToken<>> BossInstanceController::AcceptInvite(uint64_t captainId) {
  // This token is not handed to AddRequestToken, and the handler is given the model along with the
  // captain's id, so it needn't ask the controller for it when the answer comes.
  const auto token = _bossService->AcceptInvitation(Model()->Id(), captainId);
  token->AddResultHandler({this, &BossInstanceController::HandleInviteAccepted, Model(), captainId});
  return token;
}

void BossInstanceController::HandleInviteAccepted(AnswerToken<DefaultAns>& token,
                                                  Ref<BossInstanceModel> model, uint64_t captainId) {
  if (!IsRefused(*token.Result())) {
    EventBus::Instance().BossScope->AcceptInviteEvent.Publish([&](auto& args) {
      args.BossInstanceModel = model;
      args.CaptainId = captainId;
    });
  }
}

Ref<OpToken<>> BossInstanceController::RefuseInvite(uint64_t captainId) {
  const auto token = AddRequestToken(_bossService->RefuseInvitation(Model()->Id(), captainId));
  token->AddResultHandler({this, &BossInstanceController::HandleInviteRefused});
  return token;
}

void BossInstanceController::HandleInviteRefused(AnswerToken<DefaultAns>& token) {
  // Called for the handling of the error alone. Success changes nothing here; the list of invites
  // is replaced when HandleMercenaryInvites gets the news.
  IsRefused(*token.Result());
}

Ref<AnswerToken<BuyLicenseAns>> BossInstanceController::BuyLicence() {
  const auto token = AddRequestToken(_bossService->BuyLicence());
  token->AddResultHandler({this, &BossInstanceController::HandleLicenceBought});
  return token;
}

void BossInstanceController::HandleLicenceBought(AnswerToken<BuyLicenseAns>& token) {
  const auto answer = token.Result();
  // The answer has two error fields, one for billing and one for the boss. This one is handled
  // ahead of the condition, so that a refusal in the other can't cut it short.
  const bool isUnpaid = HandleErrorChain(answer->ext_error_code(), ExpectedBillingErrors());
  if (!IsRefused(*answer) && !isUnpaid) {
    // The server's count is taken over as it is; nothing is added up here.
    Model()->LicenceCountCurrent = answer->license_count();
    Events()->LicenceCountChangedEvent();
  }
}

void BossInstanceController::GetActiveTeamInfo(uint64_t captainId) {
  _bossService->GetActiveTeamInfo(Model()->Id(), captainId)
      ->AddResultHandler({this, &BossInstanceController::HandleActiveTeamInfo});
}

// Team and rating both point into the answer and keep it alive. The number of captains is taken
// from the model instead, where HandlePlace puts it.
Ref<TeamData> BossInstanceController::MakeTeam(const Shared<GetTeamInfoAns>& answer) const {
  const auto team = Make<TeamData>(Shared<TeamInfo>(answer, answer->mutable_team_info()), Model()->BossInfo(),
                                   *Model()->User());
  team->SetCaptainRating(Shared<CaptainRating>(answer, answer->mutable_captain_rating()));
  team->CaptainsCount = Model()->CaptainsCount;
  return team;
}

void BossInstanceController::HandleActiveTeamInfo(AnswerToken<GetTeamInfoAns>& token) {
  const auto answer = token.Result();
  // The request was sent without AddRequestToken, so the controller may have been disposed before
  // the answer arrives.
  if (!IsRefused(*answer) && !IsDisposed()) {
    Events()->TeamInfoReceivedEvent(MakeTeam(answer));
  }
}

void BossInstanceController::GetCaptainTeams(uint64_t captainId) {
  AddRequestToken(_bossService->GetCaptainTeamList(Model()->Id(), captainId))
      ->AddResultHandler({this, &BossInstanceController::HandleCaptainTeams, captainId});
}

void BossInstanceController::HandleCaptainTeams(AnswerToken<GetCaptainTeamListAns>& token,
                                                uint64_t captainId) {
  const auto answer = token.Result();
  if (IsRefused(*answer)) {
    return;
  }
  std::vector<Ref<TeamRewardData>> teams;
  for (const auto& record : ShareRecords(answer, *answer->mutable_teams_info())) {
    teams.push_back(Make<TeamRewardData>(record, Model()->IsAlive()));
  }
  // The captain's id goes along, so that listeners can tell whose teams these are when several
  // requests are under way.
  Events()->CaptainTeamsReceivedEvent(captainId, teams);
}

void BossInstanceController::GetRating() {
  AddRequestToken(_bossService->GetRating(Model()->Id()))
      ->AddResultHandler({this, &BossInstanceController::HandleRating});
}

void BossInstanceController::HandleRating(AnswerToken<GetRatingAns>& token) {
  const auto answer = token.Result();
  if (IsRefused(*answer)) {
    return;
  }
  std::vector<Ref<BossCaptainRatingData>> rating;
  for (const auto& record : ShareRecords(answer, *answer->mutable_captains_rating())) {
    // The last argument is true for the player's own entry.
    rating.push_back(
        Make<BossCaptainRatingData>(record, Model()->GetTeamIdsForMyCaptain(record->captain_id()),
                                    Model()->IsAlive(), record->captain_id() == Model()->User()->UserId()));
  }
  Events()->RatingReceivedEvent(rating);
}

// The rewards

void BossInstanceController::GetTeamInfoAndRewards(uint64_t teamId) {
  AddRequestToken(_bossService->GetTeamInfo(Model()->Id(), teamId))
      ->AddResultHandler({this, &BossInstanceController::HandleTeamInfo, teamId});
}

void BossInstanceController::HandleTeamInfo(AnswerToken<GetTeamInfoAns>& token, uint64_t teamId) {
  const auto answer = token.Result();
  if (!IsRefused(*answer)) {
    // The rewards are asked for only after the team has come without a refusal. The first answer
    // travels with the second handler, so listeners get both in a single event.
    AddRequestToken(_bossService->GetTeamRewards(Model()->Id(), teamId))
        ->AddResultHandler({this, &BossInstanceController::HandleTeamRewards, answer});
  }
}

void BossInstanceController::HandleTeamRewards(AnswerToken<GetTeamRewardsAns>& token,
                                               Shared<GetTeamInfoAns> team) {
  const auto answer = token.Result();
  if (!IsRefused(*answer)) {
    Events()->TeamAndRewardsDataReceivedEvent(
        Make<TeamAndRewardsData>(MakeTeam(team), ShareRecords(answer, *answer->mutable_team_rewards())));
  }
}

Ref<AnswerToken<DefaultAns>> BossInstanceController::DistributeRewards(uint64_t teamId,
                                                                       const UserRewards& rewards) {
  const auto token = AddRequestToken(_bossService->DistributeRewards(Model()->Id(), teamId, rewards));
  token->AddResultHandler({this, &BossInstanceController::HandleDistributed, teamId});
  return token;
}

void BossInstanceController::HandleDistributed(AnswerToken<DefaultAns>& token, uint64_t teamId) {
  if (IsRefused(*token.Result())) {
    return;
  }
  const auto& teams = Model()->TeamsRewardInfo;
  // The record in the model is marked at once instead of fetching the list again. If the team
  // isn't in the list, for instance because the list is still empty, nothing is marked, but the
  // event is raised all the same.
  const auto found = std::ranges::find(teams, teamId, [](const auto& team) { return team->team_id(); });
  if (found != teams.end()) {
    (*found)->set_state(DISTRUTED);
  }
  Events()->MyTeamsInfoChangedEvent();
}

// News

void BossInstanceController::HandleInstanceState(const Shared<InstanceState>& news) {
  if (news->instance_id() != Model()->Id()) {
    return;
  }
  // Has to stand before SetInstanceState, while IsDead still speaks of the old state. That way the
  // teams are fetched when the boss goes from living to dead, and not again with later news about
  // the same dead boss.
  if (Model()->Allowed() && !Model()->IsDead() && news->current_state() == DEAD) {
    GetCaptainTeamList(Model()->User()->UserId());
  }
  Model()->SetInstanceState(*news);
  Events()->InstanceStateChangedEvent();
}

void BossInstanceController::HandleTeamInfoChanged(const Shared<TeamInfo>& news) {
  if (news->instance_id() != Model()->Id()) {
    return;
  }
  // Compared before SetTeam replaces the old record. Without a team there is nothing to compare,
  // so the first record raises no toasts.
  if (const auto team = Model()->MyTeam()) {
    TellChanges(*team, *news);
  }
  SetTeam(news);
}

void BossInstanceController::HandleMercenaryTeams(const Shared<MercenaryTeamsEvt>& news) {
  if (news->instance_id() != Model()->Id()) {
    return;
  }
  Debug::Log("mercenary teams for instance {0} evt: {1}", news->instance_id(), news->ShortDebugString());
  const auto& teams = Model()->MyCaptainsAllTeams;
  // Fewer teams than before mean that a captain has let the player go: from 3 to 2 raises the
  // toast. Without an earlier list there is none. The comparison must come before the new list is
  // stored, as teams refers to the field in the model.
  if (teams && static_cast<size_t>(news->teams_size()) < teams->size()) {
    Tell(GetValue("BOSS/YOU_KICKED_TOAST"));
  }
  Model()->MyCaptainsAllTeams = ShareRecords(news, *news->mutable_teams());
  Model()->LicenceCountCurrent = news->license_count();
  Events()->LicenceCountChangedEvent();
}

void BossInstanceController::HandleMercenaryInvites(const Shared<MercenaryInvitesEvt>& news) {
  if (news->instance_id() != Model()->Id()) {
    return;
  }
  // Only a greater number raises the toast: from 1 to 2 does, from 2 to 2 or to 1 replaces the
  // list in silence. NumInvites has to be read before SetMyInvites changes it.
  if (news->captain_invites_size() > Model()->NumInvites()) {
    Tell(GetValue("BOSS/YOU_INVITED_TOAST"));
  }
  std::vector<Ref<BossInviteData>> invites;
  for (const auto& invite : news->captain_invites()) {
    invites.push_back(Make<BossInviteData>(invite));
  }
  Model()->SetMyInvites(std::move(invites));
  Events()->CaptainInvitesChangedEvent();
}

// Clears the team without a word to the player, unlike the timeout below.
void BossInstanceController::HandleTeamArchived(const Shared<ActiveTeamArchivedEvt>& news) {
  if (news->instance_id() == Model()->Id()) {
    SetTeam({});
  }
}

void BossInstanceController::HandleTeamTimeout(const Shared<TeamTimeoutEvt>& news) {
  if (news->instance_id() == Model()->Id()) {
    // The team is gone from the model, and listeners know it, before the player reads why.
    SetTeam({});
    Tell(GetValue("BOSS/TEAM_DISPOSED_TOAST"));
  }
}

}  // namespace boss
