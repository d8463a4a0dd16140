#pragma once

#include "framework/AbstractController.h"
#include "framework/TriggersAccumulator.h"
#include "liveops/events/GdEventsModel.h"

class MainService;
namespace protocol::main {
class ProtoGetEventMilestonesRewardsInfoAns;
class ProtoGetGameEventRewardsInfoAns;
}  // namespace protocol::main

namespace liveevents {

/// Keeps the events as the static data have them, and asks the server what they pay.
class GdEventsController final : public AbstractController<GdEventsModel, GdEventsEvents> {
 public:
  GdEventsController(Ref<GdEventsModel> model, Ref<GdEventsEvents> events);

  /// Opens this one's window in place of the one before, or closes it.
  void SetCurrentEvent(const Ref<GdEventData>& evt);
  void ResetCurrentEvent() { SetCurrentEvent({}); }
  /// Those that have events.
  GdEventsModel::Categories GetCategories() const;

  // What isn't in the model's `RewardProvider`. An event tells when it has come.

  void RequestRewards(const Ref<GdEventData>& evt);
  void RequestRewards(const Ref<GdEventData>& evt, const MilestoneData& milestone);
  /// They are asked for anew.
  void ResetRewards() { Model()->RewardProvider().Clear(); }

 private:
  using RewardsAnswer = protocol::main::ProtoGetGameEventRewardsInfoAns;
  using MilestoneRewardsAnswer = protocol::main::ProtoGetEventMilestonesRewardsInfoAns;

  void HandleRun() override;
  void HandleLoggedInAgain() override;

  void HandleDictProviderChange();
  /// How many there were.
  int32_t RemoveGoneEvents();
  /// Whether it has changed its category.
  bool PlaceEvent(const Ref<GdEventData>& evt);
  void HandleTriggersUpdate(const TriggersAccumulator::Triggers& changes, TriggersAccumulator&);

  void HandleRewards(AnswerToken<RewardsAnswer>& token, const Ref<GdEventData>& evt);
  void HandleMilestoneRewards(AnswerToken<MilestoneRewardsAnswer>& token, const Ref<GdEventData>& evt);

  const Ref<MainService> _service;
};

}  // namespace liveevents
