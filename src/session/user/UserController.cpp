/*
 * Keeps the player's data in the model in step with the server. HandleRun subscribes to pushed
 * changes, and RequestFirstData asks for the present state. One chain of requests has a fixed
 * order: balance, own clan, user info, then energy status; the user info answer completes the
 * initialisation. Professions, stats and skills arrive beside it in no set order. Between messages
 * from the server, energy grows through a local routine that builds a balance message and passes
 * it to the same handler as the server's. After a renewed login the requests are repeated.
 */
#include "session/user/UserController.h"

#include <algorithm>

#include "data/caches/UserCacheBasicInfo.h"
#include "data/clans/ClanData.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/ProtoCastExt.h"
#include "data/player/UserData.h"
#include "data/SharedRecords.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/Completed.h"
#include "framework/Debug.h"
#include "framework/LocalProps.h"
#include "framework/time/BackTime.h"
#include "framework/TriggersAccumulator.h"
#include "net/errors/BillingErrors.h"
#include "net/services/AuthService.h"
#include "net/services/BalanceService.h"
#include "net/services/ClansService.h"
#include "net/services/CraftService.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "net/services/ServicesService.h"
#include "net/services/TreeService.h"
#include "net/services/WorldService.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModAuth.pb.h"
#include "protocol/ModBalance.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModCraft.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModServices.pb.h"
#include "protocol/ModTree.pb.h"
#include "protocol/ModWorld.pb.h"

using namespace protocol;

namespace {

// The changes hold new totals, not differences, and -1 marks a resource that hasn't changed. With
// 50 game money and 10 energy, a change of -1 and 12 gives 50 and 12. Without a purse the merge
// starts from an empty set.
ResourceSet Merge(const Shared<const ResourceSet>& money, const NullableResourceSet& changes) {
  ResourceSet merged = money ? *money : ResourceSet();
  for (const auto resource : NullableResourceSetExt::GetResourcesesIds(changes, -1)) {
    ResourceSetExt::SetValue(merged, resource, NullableResourceSetExt::GetValue(changes, resource));
  }
  return merged;
}

}  // namespace

void UserController::HandleRun() {
  const auto user = Model()->User();
  // The level at the start counts as reached, so NoteLevel doesn't announce it to the player as
  // new.
  _reachedLevel = user->Level();
  Listen(user, &UserData::OnUserLevelChangedEvent, {this, &UserController::HandleLevelChanged});
  const auto main = ServiceFactory::GetService<MainService>();
  const auto clans = ServiceFactory::GetService<ClansService>();
  Listen(main, &MainService::TriggersChangedEvent, {this, &UserController::HandleTriggersChanged});
  Listen(main, &MainService::ExpChangedEvent, {this, &UserController::HandleExpChanged});
  Listen(main, &MainService::NewLevelEvent, {this, &UserController::HandleNewLevel});
  Listen(main, &MainService::SkillsChangedEvent, {this, &UserController::HandleSkillsChanged});
  Listen(ServiceFactory::GetService<WorldService>(), &WorldService::UserAprChangedEvent,
         {this, &UserController::HandleUserAprChanged});
  Listen(clans, &ClansService::UserLeftClanEvent, {this, &UserController::HandleUserLeftClan});
  Listen(clans, &ClansService::ClanUnregisteredEvent, {this, &UserController::HandleClanUnregistered});
  Listen(ServiceFactory::GetService<AuthService>(), &AuthService::BanStatusChangedEvent,
         {this, &UserController::HandleBanStatusChanged});
  Listen(main, &MainService::TakeOffMedalsEvent, {this, &UserController::HandleTakeOffMedals});
  Listen(ServiceFactory::GetService<TreeService>(), &TreeService::RegenTree,
         {this, &UserController::HandleTreeRegen});
  Listen(ServiceFactory::GetService<BalanceService>(), &BalanceService::BalanceChangedEvent,
         {this, &UserController::HandleBalanceChanged});
  Listen(ServiceFactory::GetService<CraftService>(), &CraftService::ProfessionChangedEvent,
         {this, &UserController::HandleProfessionChanged});
}

void UserController::RequestFirstData() {
  AddRequestToken(ServiceFactory::GetService<BalanceService>()->GetUserBalance())
      ->AddResultHandler({this, &UserController::HandleUserBalance});
  AddRequestToken(ServiceFactory::GetService<CraftService>()->GetUserProfessions())
      ->AddResultHandler({this, &UserController::HandleProfessions});
  // The player's record has them, but what changed while the rest of it was on its way was told to nobody.
  const auto main = ServiceFactory::GetService<MainService>();
  const uint64_t userId = Model()->User()->UserId();
  AddRequestToken(main->GetUserStats(userId))->AddResultHandler({this, &UserController::HandleUserStats});
  AddRequestToken(main->GetUserSkills(userId))->AddResultHandler({this, &UserController::HandleUserSkills});
}

void UserController::HandleLoggedInAgain() {
  // What the server has told meanwhile is lost.
  if (IsInit()) {
    RequestFirstData();
    const auto user = Model()->User();
    // The cached record is dropped first, so that GetData has to fetch a new one. The nick is
    // passed along as it is now, for HandleOwnRecord to compare with the new one.
    Model()->UserCache()->Reset({user->UserId()});
    Model()->UserCache()->GetData({this, &UserController::HandleOwnRecord, user->Nick()}, {user->UserId()});
  }
}

void UserController::HandleOwnRecord(int64_t /*index*/, const std::vector<Ref<UserData>>& /*users*/,
                                     const std::string& nick) {
  if (IsDisposed()) {
    return;
  }
  // The record itself is new already, but nobody has heard of it.
  const auto user = Model()->User();
  const auto dictionaries = Model()->Dictionaries();
  user->SetApr(dictionaries->WrappersStorage()->AprDicStorage->GetWrapper(user->UserInfo()->apr_id()));
  if (const auto cult = DictExt::GetCult(dictionaries->D(), user->CultId())) {
    user->SetCult(cult);
  }
  if (user->Nick() != nick) {
    user->OnUserNickChangedEvent();
  }
}

// A waiting recovery would otherwise go on to change the purse after the stop.
void UserController::HandleStop() { StopEnergyRecovery(); }

void UserController::HandleUserBalance(AnswerToken<balance::ProtoGetUserBalanceAns>& token) {
  Model()->User()->SetMoney(token.Result()->balance());
  // The rest of the chain starts here, after the purse is set, because HandleEnergyRegenStatus
  // reads Money without checking it.
  AddRequestToken(ServiceFactory::GetService<ClansService>()->GetOwnClanInfo())
      ->AddResultHandler({this, &UserController::HandleOwnClanInfo});
}

// Has a handler of its own that ends at the purse; HandleUserBalance would also ask for the clan
// and the user info again.
void UserController::RefreshBalance() {
  // After a lost line all of it is asked for again.
  AddRequestToken(ServiceFactory::GetService<BalanceService>()->GetUserBalance())
      ->AddResultHandler({this, &UserController::HandleRefreshedBalance});
}

void UserController::HandleRefreshedBalance(AnswerToken<balance::ProtoGetUserBalanceAns>& token) {
  Model()->User()->SetMoney(token.Result()->balance());
}

void UserController::HandleOwnClanInfo(AnswerToken<clans::ProtoGetOwnClanInfoAns>& token) {
  const auto& answer = *token.Result();
  // 0 stands for no open request to join; the clan id of an actual member isn't kept here.
  Model()->RequestedClanId = answer.i_is_request() ? answer.i_clan_id() : 0;
  UpdateUserInfo();
}

void UserController::UpdateUserInfo() {
  AddRequestToken(ServiceFactory::GetService<MainService>()->GetUserInfo())
      ->AddResultHandler({this, &UserController::HandleUserInfo});
}

void UserController::HandleUserInfo(AnswerToken<main::ProtoGetUserInfoAns>& token) {
  const auto& answer = *token.Result();
  const auto user = Model()->User();
  user->AdditionalUserIds.assign(answer.additional_user_ids().begin(), answer.additional_user_ids().end());
  // The level can only rise here: if a pushed event has already brought 12, a late answer with 11
  // leaves it at 12.
  if (answer.level() > user->Level()) {
    SetLevel(answer.level());
  }
  user->SetExperience(static_cast<int64_t>(answer.exp_curr()));
  user->SetLicenseCount(answer.license_count());
  user->SetTreeLevel(answer.tree_level());
  user->Accounts()->SetAccounts(answer.accounts());
  AddRequestToken(ServiceFactory::GetService<BalanceService>()->GetEnergyRegenStatus())
      ->AddResultHandler({this, &UserController::HandleEnergyRegenStatus});
  Events()->UserInfoUpdateCompleteEvent();
  // Later updates stop before this. The level's row is set here because an unchanged level doesn't
  // pass through SetLevel above. The energy status may still be on its way when the initialisation
  // completes.
  if (!IsInit()) {
    user->LevelDic = DictExt::GetUserLevelDic(Model()->Dictionaries()->D(), user->Level());
    user->PremiumExpMinLevel = Model()->PremiumExpMinLevel();
    CompleteInit();
  }
}

void UserController::HandleProfessions(AnswerToken<craft::ProtoGetUserProfessionsAns>& token) {
  const auto professions = ShareRecords(token.Result(), *token.Result()->mutable_professions());
  Model()->Profession = professions.empty() ? Shared<craft::UserProfession>() : professions[0];
}

void UserController::HandleProfessionChanged(const Shared<craft::UserProfession>& message) {
  Shared<const craft::UserProfession>& profession = Model()->Profession;
  // The model keeps one profession: a change to another one is ignored, unless there is none yet.
  if (!profession || profession->profession_id() == message->profession_id()) {
    profession = message;
  }
}

// The purse and energy

void UserController::SetBalance(const NullableResourceSet& value) {
  const auto user = Model()->User();
  user->SetMoney(Merge(user->Money(), value));
}

void UserController::HandleBalanceChanged(const Shared<balance::ProtoResourcesChangedEvt>& message) {
  const auto user = Model()->User();
  // Without a first full balance, a partial change would pass for the whole purse.
  if (!user->Money()) {
    return;
  }
  const ResourceSet money = Merge(user->Money(), message->current_value());
  // A message without a timer leaves the present energy status and its routine as they are. With
  // one, the maximum is taken over from the present status, because the message doesn't carry it.
  if (message->energy_backtimer()) {
    InstallEnergyRegenStatus(
        money.energy(),
        Make<EnergyRegenStatus>(money.energy(), Model()->CurrentEnergyRegenStatus()->MaxEnergy(),
                                message->energy_backtimer(), Model()->Regeneration()));
  }
  // The purse comes last, so those who hear of it find the new energy status. For the same reason
  // InstallEnergyRegenStatus is given the energy as an argument: the user still has the old value
  // then.
  user->SetMoney(money);
}

void UserController::HandleEnergyRegenStatus(AnswerToken<balance::ProtoGetEnergyRegenStatusAns>& token) {
  const auto& answer = *token.Result();
  const double energy = Model()->User()->Money()->energy();
  InstallEnergyRegenStatus(energy,
                           Make<EnergyRegenStatus>(energy, answer.max_energy(), answer.energy_backtimer(),
                                                   Model()->Regeneration()));
}

void UserController::InstallEnergyRegenStatus(double energy, Ref<EnergyRegenStatus> status) {
  // Both values are read before the status is moved into the model.
  const float seconds = status->EnergyRecoveryBacktime()->Backtime();
  const bool isMissing = status->MaxEnergy() > energy;
  Model()->SetEnergyRegenStatus(std::move(status));
  // Two routines at once would add the energy twice.
  StopEnergyRecovery();
  if (isMissing && seconds > 0) {
    _energyRecovery = Routine::Start(RecoverEnergy(seconds));
  }
  Events()->EnergyRegenStatusChangedEvent();
}

void UserController::StopEnergyRecovery() {
  if (const auto routine = std::exchange(_energyRecovery, {})) {
    routine->Stop();
  }
}

// Does one step of recovery after the wait. With a step of 1 and a maximum of 100, 98 becomes 99
// and 99 becomes 100, while 120 stays 120: the minimum gives 100, and the larger of 120 and 100 is
// kept.
Task<> UserController::RecoverEnergy(double seconds) {
  co_await Seconds(seconds);
  const double maximum = Model()->CurrentEnergyRegenStatus()->MaxEnergy();
  const double before = Model()->User()->Money()->energy();
  // A new level may have brought more than the maximum.
  const double energy = std::max(before, std::min(before + Model()->EnergyRecoveryStep(), maximum));
  const auto message = std::make_shared<balance::ProtoResourcesChangedEvt>();
  auto& value = *message->mutable_current_value();
  // Merge passes over -1, so energy is the one value that changes.
  value.set_money_game(-1);
  value.set_money_real(-1);
  value.set_energy(energy);
  value.set_new_resource(-1);
  value.set_colossus_fragments(-1);
  // Below the maximum a full interval is set, which makes HandleBalanceChanged install a new
  // status and start the next step. At the maximum, 0 starts no further routine.
  message->set_energy_backtimer(energy < maximum ? Model()->Regeneration().IntervalMillis : 0);
  // This has to stay the last step: with a timer set it leads to StopEnergyRecovery, which stops
  // this very routine before the next one starts.
  HandleBalanceChanged(message);
}

// The level

void UserController::BuyNextLevel() {
  // The request isn't passed to AddRequestToken, and its handler checks for disposal itself.
  ServiceFactory::GetService<ServicesService>()->BuyNextLevel()->AddResultHandler(
      {this, &UserController::HandleNextLevel});
}

void UserController::HandleNextLevel(AnswerToken<ProtoDefaultAns>& token) {
  const auto& answer = *token.Result();
  if (answer.error_code() < 0) {
    Debug::Log("UserManager: buy next level error: {0} - {1}", answer.error_code(), answer.error_message());
  } else if (!IsDisposed()) {
    // A code that isn't negative is the new level: 8 sets level 8.
    SetLevel(static_cast<uint32_t>(answer.error_code()));
  }
}

void UserController::HandleNewLevel(const Shared<main::ProtoNewLevelEvt>& message) {
  SetLevel(message->level());
}

// NoteLevel goes first, so LevelDic already fits when SetLevel tells the listeners. If
// HandleLevelChanged then calls NoteLevel again, the level is already noted and nothing is stored
// twice.
void UserController::SetLevel(uint32_t level) {
  NoteLevel(level);
  Model()->User()->SetLevel(level);
}

void UserController::HandleLevelChanged() {
  // A newer record may have brought it, as after a lost line.
  NoteLevel(Model()->User()->Level());
}

void UserController::NoteLevel(uint32_t level) {
  // With 7 reached, 8 is stored once; a second 8 or a late 7 stores nothing. The row below is
  // looked up in either case.
  if (_reachedLevel < level) {
    _reachedLevel = level;
    // The main screen tells the player, maybe after a restart.
    Model()
        ->LocalProps()
        ->SetProp(LocalProps::Scopes::User, LocalProps::Names::ReceivedNewUserLevelForNotify, int64_t{level})
        ->Commit();
  }
  // Who hears of the level reads its row.
  Model()->User()->LevelDic = DictExt::GetUserLevelDic(Model()->Dictionaries()->D(), level);
}

void UserController::HandleExpChanged(const Shared<main::ProtoExperienceChangedEvt>& message) {
  Model()->User()->SetExperience(static_cast<int64_t>(message->current_value()));
}

void UserController::HandleSkillsChanged(const Shared<main::ProtoSkillsChangedEvt>& message) {
  Model()->User()->SetRawUserSkills(*message);
}

void UserController::HandleTriggersChanged(const Shared<main::ProtoTriggersChangedEvt>& message) {
  Model()->User()->Triggers()->Update(ShareRecords(message, *message->mutable_triggers()));
}

void UserController::HandleUserStats(AnswerToken<main::ProtoGetUserStatsAns>& token) {
  Model()->User()->Triggers()->Update(ShareRecords(token.Result(), *token.Result()->mutable_triggers()));
}

void UserController::HandleUserSkills(AnswerToken<main::ProtoGetUserSkillsAns>& token) {
  // The answer is turned into the form of the pushed event, so both ways use one setter.
  Model()->User()->SetRawUserSkills(ProtoGetUserSkillsAnsExt::ToSkillChangedEvt(*token.Result()));
}

// Takes off one worn medal per id in the message and passes over ids that aren't worn. The search
// starts afresh each time, because erasing makes the old iterator invalid.
void UserController::HandleTakeOffMedals(const Shared<main::ProtoTakeOffMedalsEvt>& message) {
  auto& medals = Model()->User()->Medals;
  for (const auto& taken : message->medals()) {
    const auto worn =
        std::ranges::find(medals, taken.medal_id(), [](const auto& medal) { return medal->medal_id(); });
    if (worn != medals.end()) {
      medals.erase(worn);
    }
  }
}

// The change may concern another player, so the record is looked up by the user id in the message.
// The new apr id travels with the callback, which may come later.
void UserController::HandleUserAprChanged(const Shared<protocol::world::ProtoUserAprChangedEvt>& message) {
  Model()->UserCache()->GetData({this, &UserController::HandleUserOfApr, message->apr_id()},
                                {message->user_id()});
}

void UserController::HandleUserOfApr(int64_t /*index*/, const std::vector<Ref<UserData>>& users,
                                     uint32_t aprId) {
  if (!IsDisposed() && !users.empty() && users[0]) {
    users[0]->SetApr(Model()->Dictionaries()->WrappersStorage()->AprDicStorage->GetWrapper(aprId));
  }
}

// The clan

void UserController::HandleUserLeftClan(const Shared<clans::ProtoUserLeftClanEvt>& message) {
  // The event can also name another member, whose leaving doesn't touch the player's own clan
  // data.
  if (message->user_id() == Model()->User()->UserId()) {
    LeaveClan();
  }
}

void UserController::HandleClanUnregistered(const Shared<clans::ProtoUnregisterClanAns>& message) {
  // A negative code means that the clan still exists.
  if (message->error_code() >= 0) {
    LeaveClan();
  }
}

// The clan is held in two places, and both have to be cleared, or the user's record would still
// name it.
void UserController::LeaveClan() {
  const auto user = Model()->User();
  user->ClanData = nullptr;
  user->UserInfo()->clear_clan_info();
}

// The tree

void UserController::HandleTreeRegen() {
  const auto user = Model()->User();
  // A renewed tree brings as many licences as its level: at level 5 the count becomes 5, whatever
  // was left before.
  user->SetLicenseCount(user->TreeLevel());
}

// The caller gets a token of its own, already running, which FinishBuyLicense ends in one of three
// ways: dropped if the request didn't complete, failed with the server's code, or completed with
// true.
Ref<OpToken<bool, int32_t>> UserController::BuyLicense() {
  const auto purchase = Make<OpToken<bool, int32_t>>();
  purchase->Run();
  Routine::Start(FinishBuyLicense(ServiceFactory::GetService<TreeService>()->BuyLicense(), purchase));
  return purchase;
}

Task<> UserController::FinishBuyLicense(Ref<AnswerToken<tree::ProtoBuyLicenseAns>> request,
                                        Ref<OpToken<bool, int32_t>> purchase) {
  if (!co_await Completed(request)) {
    purchase->Drop();
    co_return;
  }
  const int32_t code = request->Result()->error_code();
  if (ExpectedErrorsHandler::HandleErrorChain(code, ExpectedBillingErrors())) {
    purchase->Fail(code);
    co_return;
  }
  if (!IsDisposed()) {
    // Success tells how many licences there are now.
    Model()->User()->SetLicenseCount(static_cast<uint32_t>(code));
    Events()->BuyTreeLicenceSuccessEvent();
  }
  // Outside the check for disposal, so that the caller's token also ends when this controller is
  // gone.
  purchase->Complete(true);
}

// Bans

void UserController::HandleBanStatusChanged(const Shared<auth::ProtoBanStatusChangedEvt>& message) {
  if (message->has_new_ban_info()) {
    // The model has to hold the ban before the window opens: ShowUserBannedWindow is given none,
    // and the BanInfo function in PlayerCalls reads it from the model.
    Model()->BanInfo = PartOf(Row<auth::ProtoBanStatusChangedEvt>(message), message->new_ban_info());
    ExpectedBillingErrors::ShowUserBannedWindow();
  } else {
    Model()->BanInfo = nullptr;
  }
}

void UserController::PayoffBan() {
  AddRequestToken(ServiceFactory::GetService<ServicesService>()->PayoffBan(),
                  {this, &UserController::TellOfBan})
      ->AddResultHandler({this, &UserController::HandlePayoffBan});
}

void UserController::TellOfBan() {
  // If the ban has been lifted meanwhile, there is nothing to tell.
  if (Model()->BanInfo) {
    ExpectedBillingErrors::ShowUserBannedWindow();
  }
}

void UserController::HandlePayoffBan(AnswerToken<services::ProtoPayoffBanAns>& token) {
  const int32_t code = token.Result()->error_code();
  const bool isRefused =
      ExpectedErrorsHandler::HandleErrorChain(code, ExpectedBillingErrors(), ExpectedPayoffBanErrors());
  // The answer that said so may have been lost.
  const bool isOver = !isRefused || code == services::ProtoPayoffBanAns::NO_BAN_FOUND;
  // Any other refusal leaves the ban in the model.
  if (isOver && !IsDisposed()) {
    Model()->BanInfo = nullptr;
  }
}
