/*
 * Makes the requests of the main module: session, profile, inventory, drops and rewards. The
 * constructor connects the module's pushes to the public events, and each method then passes its
 * arguments to `Request` and returns the typed token, without checking them or keeping the result.
 * Some commands also carry a text built from the arguments, either a fixed name or a fmt pattern,
 * and those arguments are still passed separately as the request's data. Changing the text
 * therefore leaves the data as it was.
 */
#include "net/services/MainService.h"

#include <fmt/ranges.h>

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModMain.pb.h"

using namespace protocol;
using namespace protocol::main;

MainService::MainService() : AbstractService(consts::MAIN) {
  // The events are members of this class, so they exist only once the base constructor has
  // finished. That is why they are connected in this body and can't be by `AbstractService`
  // itself.
  RaiseOn(DICTIONARIES_UPDATED, DictionariesUpdatedEvent);
  RaiseOn(TRIGGERS_CHANGED, TriggersChangedEvent);
  RaiseOn(INVENTORY_CHANGED, InventoryChangedEvent);
  RaiseOn(EXP_CHANGED, ExpChangedEvent);
  RaiseOn(NEW_LEVEL, NewLevelEvent);
  RaiseOn(NEW_MEDALS, NewMedalsEvent);
  RaiseOn(TAKE_OFF_MEDALS, TakeOffMedalsEvent);
  RaiseOn(SKILLS_CHANGED, SkillsChangedEvent);
}

Ref<AnswerToken<ProtoPingAns>> MainService::Ping() { return Request<ProtoPingAns>(PING); }

Ref<AnswerToken<ProtoGetClientStateAns>> MainService::GetClientState() {
  return Request<ProtoGetClientStateAns>(GET_CLIENT_STATE);
}

Ref<AnswerToken<ProtoDefaultAns>> MainService::SetUserId(uint64_t userId) {
  return Request<ProtoDefaultAns>(SET_USER_ID, userId);
}

Ref<AnswerToken<ProtoInitCompleteAns>> MainService::InitComplete() {
  return Request<ProtoInitCompleteAns>(INIT_COMPLETE);
}

Ref<AnswerToken<ProtoStackableChangesAns>> MainService::UserSettingsSave(const std::string& settings) {
  return Request<ProtoStackableChangesAns>(USER_SETTINGS_SAVE, settings);
}

Ref<AnswerToken<ProtoGetUserInfoAns>> MainService::GetUserInfo() {
  return Request<ProtoGetUserInfoAns>(ServiceCommand::Named(GET_USER_INFO, "MainService.GetUserInfo"));
}

Ref<AnswerToken<ProtoGetExtUsersInfoAns>> MainService::GetShortUserInfo(const std::vector<uint64_t>& ids) {
  // The ids are used twice, as text and as data: for 5 and 7 the pattern gives " 5,7", while the
  // request gets the vector itself. An empty vector isn't stopped here; it gives a lone space and
  // the request is still made. `fmt::join` only refers to `ids` and doesn't copy them, so the text
  // must be formatted while the caller's vector is alive.
  return Request<ProtoGetExtUsersInfoAns>({GET_SHORT_USERS_INFO, " {}", fmt::join(ids, ",")}, ids);
}

Ref<AnswerToken<ProtoGetUserSkillsAns>> MainService::GetUserSkills(uint64_t userId) {
  // The braces build the command with its text, here " 42" for user 42; the second `userId` is the
  // argument that is sent.
  return Request<ProtoGetUserSkillsAns>({GET_USER_SKILLS, " {}", userId}, userId);
}

Ref<AnswerToken<ProtoGetUserArtifactsAns>> MainService::GetUserArtifacts(uint64_t userId) {
  return Request<ProtoGetUserArtifactsAns>(GET_USER_ARTIFACTS, userId);
}

Ref<AnswerToken<ProtoGetUserStatsAns>> MainService::GetUserStats(uint64_t userId) {
  return Request<ProtoGetUserStatsAns>({GET_USER_STATS, " {}", userId}, userId);
}

Ref<AnswerToken<ProtoGetUserMedalsAns>> MainService::GetUserMedals(uint64_t userId) {
  return Request<ProtoGetUserMedalsAns>({GET_USER_MEDALS, " {}", userId}, userId);
}

Ref<AnswerToken<ProtoEmptyAns>> MainService::SetMedalsVisibility(bool hideMedals, bool hideAprs) {
  return Request<ProtoEmptyAns>(SET_MEDALS_VISIBILITY, hideMedals, hideAprs);
}

Ref<AnswerToken<ProtoDefaultAns>> MainService::SellArtifact(int32_t slotId) {
  return Request<ProtoDefaultAns>(SELL_ARTIFACT, slotId);
}

Ref<AnswerToken<ProtoSwapSlotsAns>> MainService::SwapSlots(int32_t slotIdFrom, int32_t slotIdTo) {
  return Request<ProtoSwapSlotsAns>(SWAP_SLOTS, slotIdFrom, slotIdTo);
}

Ref<AnswerToken<ProtoStackableChangesAns>> MainService::MergeAllStackableItems(uint32_t slotId) {
  return Request<ProtoStackableChangesAns>(MERGE_ALL_STACKABLE_ITEMS, slotId);
}

Ref<AnswerToken<ProtoStackableChangesAns>> MainService::SplitStackableItems(uint32_t slotId,
                                                                            uint32_t quantity) {
  return Request<ProtoStackableChangesAns>(SPLIT_STACKABLE_ITEMS, slotId, quantity);
}

Ref<AnswerToken<ProtoEmptyAns>> MainService::ChangeFavoriteArtifact(uint64_t artifactId, bool favorite) {
  return Request<ProtoEmptyAns>(CHANGE_FAVORITE_ARTIFACT, artifactId, favorite);
}

Ref<AnswerToken<ProtoGetLastDropAns>> MainService::GetLastDrop(DropTypes dropType) {
  // Drop commands put the name of the drop type in their text, with no leading space in the
  // pattern, and pass the enum value itself as the argument.
  return Request<ProtoGetLastDropAns>({GET_LAST_DROP, "{}", ProgramName(dropType)}, dropType);
}

Ref<AnswerToken<ProtoStackableChangesAns>> MainService::TakeArtifactFromDrop(
    DropTypes dropType, uint32_t startSlotId, const std::vector<uint64_t>& artifactIds) {
  // The request takes the arguments in the reverse order of the signature: artifact ids, then the
  // first slot, then the drop type. Only the type shows in the command's text, so two calls for
  // different artifacts of the same drop type have the same text.
  return Request<ProtoStackableChangesAns>({TAKE_ARTIFACT_FROM_DROP, "{}", ProgramName(dropType)},
                                           artifactIds, startSlotId, dropType);
}

Ref<AnswerToken<ProtoTakeAllArtifactsFromDropAns>> MainService::TakeAllDrop(DropTypes dropType) {
  return Request<ProtoTakeAllArtifactsFromDropAns>({TAKE_ALL_DROP, "{}", ProgramName(dropType)}, dropType);
}

Ref<AnswerToken<ProtoEmptyAns>> MainService::SellArtifactFromDrop(const std::vector<uint64_t>& artifactIds) {
  // The vector is formatted as a whole here, which is what `fmt/ranges.h` allows, so fmt adds its
  // own delimiters around the ids, unlike the bare joined list in `GetShortUserInfo`.
  return Request<ProtoEmptyAns>({SELL_ARTIFACT_FROM_DROP, " {}", artifactIds}, artifactIds);
}

Ref<AnswerToken<ProtoEmptyAns>> MainService::SellAllFromDrop(DropTypes dropType) {
  return Request<ProtoEmptyAns>({SELL_ALL_FROM_DROP, "{}", ProgramName(dropType)}, dropType);
}

Ref<AnswerToken<ProtoGetGameEventRewardsInfoAns>> MainService::GetGameEventsRewardsInfo(uint32_t eventId) {
  return Request<ProtoGetGameEventRewardsInfoAns>(GET_GAME_EVENTS_REWARDS_INFO, eventId);
}

Ref<AnswerToken<ProtoGetEventMilestonesRewardsInfoAns>> MainService::GetEventMilestonesRewardsInfo(
    uint32_t eventId, const std::vector<uint32_t>& milestoneNumbers) {
  // The milestone numbers go as one list in a single request, so asking for several of them costs
  // no extra calls.
  return Request<ProtoGetEventMilestonesRewardsInfoAns>(GET_EVENT_MILESTONES_REWARDS_INFO, eventId,
                                                        milestoneNumbers);
}

Ref<AnswerToken<ProtoGetUserLevelRewardAns>> MainService::GetUserLevelReward() {
  return Request<ProtoGetUserLevelRewardAns>(ServiceCommand::Named(GET_USER_LEVEL_REWARD, ""));
}
