#pragma once

#include <set>

#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "framework/time/DelayedCall.h"
#include "liveops/inbox/GameEventsModel.h"

class ArtifactData;
class EventsService;
namespace protocol::events {
class ProtoGetEventRewardAns;
class ProtoGetEventsListAns;
class ProtoProcessEventAns;
}  // namespace protocol::events
namespace protocol::main {
enum DropTypes : int;
}

/// Keeps the letters as the server has them, and does what the player does with them.
class GameEventsController final : public AbstractController<GameEventsModel, GameEventsEvents> {
 public:
  using Category = GameEventsModel::Category;
  using EventList = GameEventsModel::EventList;

  GameEventsController(Ref<GameEventsModel> model, Ref<GameEventsEvents> events);
  ~GameEventsController() override;
  void Dispose() override;

  /// `OpenRequestEvent` follows as soon as it is known who has written the letters.
  void RequestOpenListView(std::optional<Category> category = {});
  /// Opens this letter in place of the one before, or closes it.
  void SetCurrentReadEvent(const Ref<GameEventData>& letter);
  /// Does nothing while it waits for an answer.
  void GetReward(const Ref<GameEventData>& letter);
  /// All that the player has selected.
  void HandleEventActions(const Ref<GameEventData>& letter);
  /// Puts it away for good.
  void Read(const Ref<GameEventData>& letter);
  void Delete(const EventList& letters);
  void NotifyEventHasBeenViewed(GameEventData& letter);

 private:
  using Answer = protocol::events::ProtoGetEventsListAns;
  using RewardAnswer = protocol::events::ProtoGetEventRewardAns;
  using ProcessAnswer = protocol::events::ProtoProcessEventAns;
  using DropTypes = protocol::main::DropTypes;

  void OnMade() override;
  void HandleRun() override;
  void RequestFirstData() override;
  void HandleStop() override;
  void HandleRequestsDropped() override;
  void HandleLoggedInAgain() override;

  void HandleEventsList(AnswerToken<Answer>& token);
  void HandleThereIsNewEvent(const Shared<Answer>& news);
  Task<> SetEvents(Shared<Answer> answer);
  void AddEvents(const Shared<Answer>& answer);

  Task<> OpenListView();
  /// Until it is known who has written the letters.
  Task<> WarmSourceInfo(std::vector<Shared<GameEventData::EventInfo>> infos);
  void HandleUsers(int64_t index, const std::vector<Ref<UserData>>& users);
  void HandleClans(int64_t index, const std::vector<Shared<protocol::ClanShortInfo>>& clans);

  void ChangeNotViewedCount(GameEventData& letter, int32_t by);
  void RemoveEvent(const Ref<GameEventData>& letter);
  /// And comes back when the next one is due.
  void RemoveExpiredEvents();

  void HandleReward(AnswerToken<RewardAnswer>& token, const Ref<GameEventData>& letter);
  void HandleArtifactDropRemoved(DropTypes dropType, const Ref<ArtifactData>& artifact);
  void HandleDropRemoved(DropTypes dropType);

  void SendProcessed(uint64_t id);
  void HandleProcessed(AnswerToken<ProcessAnswer>& token, uint64_t id);
  void SendDeleted(const std::vector<uint64_t>& ids);
  void HandleDeleted(const std::vector<uint64_t>& ids);
  Task<> TellProcessed(Ref<GameEventData> letter);

  const Ref<EventsService> _service;
  Ref<BackTime::DelayedCall> _expirationScheduler;
  bool _isOpening = false;
  /// Letters whose gifts are on their way.
  EventList _rewardRequests;
  /// Whatever has gone since the game began doesn't come back with a later list.
  std::set<uint64_t> _removed;

  // What the server hasn't confirmed, to be told again if the line is lost.

  struct Processed {
    std::vector<uint32_t> Actions;
    /// The first answer may be lost: "read already" is no fault then.
    bool IsSentAgain = false;
  };
  std::map<uint64_t, Processed> _processed;
  std::set<uint64_t> _deleted;
};
