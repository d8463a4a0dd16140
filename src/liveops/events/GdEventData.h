#pragma once

#include "liveops/events/MilestoneData.h"
#include "liveops/events/RewardProvider.h"

class BackTime;
class UserData;
class ValueRow;
namespace protocol::dic {
class GameEventDic;
}

namespace liveevents {

class AbstractGdEventCatData;

/// A live event of the static data, with how far the player has come in it. His counters alone tell that.
class GdEventData final : public Object {
 public:
  using Milestone = protocol::dic::GameEventDic_Milestone;

  GdEventData(Row<protocol::dic::GameEventDic> gameEventDic, Ref<RewardProvider> rewards, Ref<UserData> user);
  ~GdEventData() override;
  void Dispose() override;

  /// The newest row.
  const Row<protocol::dic::GameEventDic>& GameEventDic() const { return _gameEventDic; }
  void SetGameEventDic(Row<protocol::dic::GameEventDic> row) { _gameEventDic = std::move(row); }
  uint32_t Id() const { return _id; }
  bool IsActive() const;
  std::string Title() const;
  /// None for an event that is gone.
  const Ref<UserData>& User() const { return _user; }
  const IRewardProvider& RewardProvider() const { return *_rewards; }

  /// Made once, so that the selection stays. The first one is selected then.
  const std::vector<Ref<MilestoneData>>& GetMilestones();
  void ResetMilestones();
  const Ref<MilestoneData>& SelectedMilestone() const { return _selectedMilestone; }
  void SetSelectedMileStone(const Ref<MilestoneData>& milestone);

  /// From 0 to 1.
  float GetProgress(const Milestone& milestone) const;
  /// 100 only when it is complete, 1 as soon as something is done.
  float GetRoundedPercentage(const Milestone& milestone) const;
  /// Unknown before it has begun, and in an event that doesn't run.
  MilestoneProgressState GetProgressState(const MilestoneData& milestone) const;
  /// How many milestones are complete.
  Ref<ValueRow> GetProgress() const;

  /// The list that it stands in, or none.
  Ref<AbstractGdEventCatData> Category() const { return _category; }
  void SetCategory(const Ref<AbstractGdEventCatData>& category) { _category = category; }
  /// To what its category counts down.
  const Ref<::BackTime> BackTime;
  /// It has begun, and the player hasn't opened it.
  bool IsNewestInMainCategory = false;

 private:
  const uint32_t _id;
  Row<protocol::dic::GameEventDic> _gameEventDic;
  const Ref<liveevents::RewardProvider> _rewards;
  Ref<UserData> _user;
  Weak<AbstractGdEventCatData> _category;
  std::vector<Ref<MilestoneData>> _milestones;
  Ref<MilestoneData> _selectedMilestone;
};

}  // namespace liveevents
