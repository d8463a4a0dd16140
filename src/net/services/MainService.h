/*
 * Offers the player's profile, inventory, drops and rewards as typed requests, together with the
 * events that report changes to them. A method returns a token for its own answer; the events fire
 * when the module pushes a change, whether or not this client asked for anything. Nothing is
 * cached between calls, so whoever needs the current state has to keep it from the answers and
 * update it from the events. `SetLevel` is the exception to the request pattern, since it raises
 * an event directly.
 */
#pragma once

#include <string>
#include <vector>

#include "net/services/AbstractService.h"

namespace protocol {
class ProtoDefaultAns;
class ProtoEmptyAns;
}  // namespace protocol
namespace protocol::main {
// Declared with its underlying type so that the drop methods can take it by value without the
// generated header. Callers that name one of its values need `ModMain.pb.h`.
enum DropTypes : int;
class ProtoDictionariesUpdatedEvt;
class ProtoExperienceChangedEvt;
class ProtoGetClientStateAns;
class ProtoGetEventMilestonesRewardsInfoAns;
class ProtoGetExtUsersInfoAns;
class ProtoGetGameEventRewardsInfoAns;
class ProtoGetLastDropAns;
class ProtoGetUserArtifactsAns;
class ProtoGetUserInfoAns;
class ProtoGetUserLevelRewardAns;
class ProtoGetUserMedalsAns;
class ProtoGetUserSkillsAns;
class ProtoGetUserStatsAns;
class ProtoInitCompleteAns;
class ProtoInventoryChangedEvt;
class ProtoNewLevelEvt;
class ProtoNewMedalsEvt;
class ProtoPingAns;
class ProtoSkillsChangedEvt;
class ProtoStackableChangesAns;
class ProtoSwapSlotsAns;
class ProtoTakeAllArtifactsFromDropAns;
class ProtoTakeOffMedalsEvt;
class ProtoTriggersChangedEvt;
}  // namespace protocol::main

/// Profiles, the inventory and the drops that wait for the player, the client's state, and the rewards of
/// live events and levels.
class MainService final : public AbstractService {
 public:
  MainService();

  Ref<AnswerToken<protocol::main::ProtoPingAns>> Ping();
  Ref<AnswerToken<protocol::main::ProtoGetClientStateAns>> GetClientState();
  Ref<AnswerToken<protocol::ProtoDefaultAns>> SetUserId(uint64_t userId);
  /// The client has started, or is back on the line.
  Ref<AnswerToken<protocol::main::ProtoInitCompleteAns>> InitComplete();
  Ref<AnswerToken<protocol::main::ProtoStackableChangesAns>> UserSettingsSave(const std::string& settings);

  Ref<AnswerToken<protocol::main::ProtoGetUserInfoAns>> GetUserInfo();
  // Takes many users in one request, while the skills, artifacts, stats and medals below are asked
  // for one user at a time.
  Ref<AnswerToken<protocol::main::ProtoGetExtUsersInfoAns>> GetShortUserInfo(
      const std::vector<uint64_t>& ids);
  Ref<AnswerToken<protocol::main::ProtoGetUserSkillsAns>> GetUserSkills(uint64_t userId);
  Ref<AnswerToken<protocol::main::ProtoGetUserArtifactsAns>> GetUserArtifacts(uint64_t userId);
  Ref<AnswerToken<protocol::main::ProtoGetUserStatsAns>> GetUserStats(uint64_t userId);
  Ref<AnswerToken<protocol::main::ProtoGetUserMedalsAns>> GetUserMedals(uint64_t userId);
  Ref<AnswerToken<protocol::ProtoEmptyAns>> SetMedalsVisibility(bool hideMedals, bool hideAprs);

  // Slot ids are signed here and in `SwapSlots`, but unsigned in the merge, split and drop
  // methods. A negative slot passed on to those converts silently: -1 becomes 4294967295.
  Ref<AnswerToken<protocol::ProtoDefaultAns>> SellArtifact(int32_t slotId);
  Ref<AnswerToken<protocol::main::ProtoSwapSlotsAns>> SwapSlots(int32_t slotIdFrom, int32_t slotIdTo);
  // Shares its answer type with `SplitStackableItems`, `TakeArtifactFromDrop` and
  // `UserSettingsSave`, so one piece of code can apply the changes from all four.
  Ref<AnswerToken<protocol::main::ProtoStackableChangesAns>> MergeAllStackableItems(uint32_t slotId);
  Ref<AnswerToken<protocol::main::ProtoStackableChangesAns>> SplitStackableItems(uint32_t slotId,
                                                                                 uint32_t quantity);
  Ref<AnswerToken<protocol::ProtoEmptyAns>> ChangeFavoriteArtifact(uint64_t artifactId, bool favorite);

  Ref<AnswerToken<protocol::main::ProtoGetLastDropAns>> GetLastDrop(protocol::main::DropTypes dropType);
  Ref<AnswerToken<protocol::main::ProtoStackableChangesAns>> TakeArtifactFromDrop(
      protocol::main::DropTypes dropType, uint32_t startSlotId, const std::vector<uint64_t>& artifactIds);
  Ref<AnswerToken<protocol::main::ProtoTakeAllArtifactsFromDropAns>> TakeAllDrop(
      protocol::main::DropTypes dropType);
  // Names the artifacts alone, with no drop type, whereas `SellAllFromDrop` takes the type and no
  // ids.
  Ref<AnswerToken<protocol::ProtoEmptyAns>> SellArtifactFromDrop(const std::vector<uint64_t>& artifactIds);
  Ref<AnswerToken<protocol::ProtoEmptyAns>> SellAllFromDrop(protocol::main::DropTypes dropType);

  Ref<AnswerToken<protocol::main::ProtoGetGameEventRewardsInfoAns>> GetGameEventsRewardsInfo(
      uint32_t eventId);
  // Unlike `GetGameEventsRewardsInfo`, which needs just the event, this also takes the milestones
  // wanted. An empty list is passed on as it is.
  Ref<AnswerToken<protocol::main::ProtoGetEventMilestonesRewardsInfoAns>> GetEventMilestonesRewardsInfo(
      uint32_t eventId, const std::vector<uint32_t>& milestoneNumbers);
  Ref<AnswerToken<protocol::main::ProtoGetUserLevelRewardAns>> GetUserLevelReward();

  /// Raises the level on this client alone, as if the server had; for developers.
  void SetLevel(const Shared<protocol::main::ProtoNewLevelEvt>& message) { NewLevelEvent(message); }

  Event<Shared<protocol::main::ProtoTriggersChangedEvt>> TriggersChangedEvent;
  // Raised from two places, the server's `NEW_LEVEL` push and `SetLevel`. Handlers get the same
  // message type from both and can't tell them apart, so they mustn't take it as proof that the
  // server knows of the level.
  Event<Shared<protocol::main::ProtoNewLevelEvt>> NewLevelEvent;
  Event<Shared<protocol::main::ProtoExperienceChangedEvt>> ExpChangedEvent;
  Event<Shared<protocol::main::ProtoDictionariesUpdatedEvt>> DictionariesUpdatedEvent;
  Event<Shared<protocol::main::ProtoInventoryChangedEvt>> InventoryChangedEvent;
  Event<Shared<protocol::main::ProtoNewMedalsEvt>> NewMedalsEvent;
  Event<Shared<protocol::main::ProtoTakeOffMedalsEvt>> TakeOffMedalsEvent;
  Event<Shared<protocol::main::ProtoSkillsChangedEvt>> SkillsChangedEvent;
};
