#pragma once

#include <string>
#include <vector>

#include "data/tables/DictWrappers.h"

class ArtikulData;
class CollectionData;
class MonsterData;
enum class InteractiveBehavior;
namespace protocol::dic {
class ActivityTypeDic;
class GameActivityDic;
class GameActivityDic_URI;
class GameEventDic_Milestone;
class SocialGiftDic;
}  // namespace protocol::dic

namespace liveevents {

class GdEventData;

/// Something to do in the game, and the link that leads there.
class GameActivityData final : public Object {
 public:
  GameActivityData(Row<protocol::dic::GameActivityDic> dict, Row<protocol::dic::GameActivityDic_URI> activity)
      : Dict(std::move(dict)), _activity(std::move(activity)) {}

  const std::string& Uri() const;
  /// For the log.
  std::string ToString() const;

  const Row<protocol::dic::GameActivityDic> Dict;

 private:
  const Row<protocol::dic::GameActivityDic_URI> _activity;
};

/// The activities of one type.
class ActivityGroupData final : public Object {
 public:
  Row<protocol::dic::ActivityTypeDic> ActivityTypeDic;
  std::vector<Ref<GameActivityData>> Items;
};

/// What a milestone brings of one kind.
template <class T>
class StageContentData final : public Object {
 public:
  StageContentData(Ref<GdEventData> evt, std::vector<T> items) : Items(std::move(items)), Evt(evt) {}

  /// Only what a running event brings can be pressed.
  InteractiveBehavior InteractiveMode() const;

  const std::vector<T> Items;
  const Weak<GdEventData> Evt;
};

enum class MilestoneProgressState { UNKNOWN, IN_PROGRESS, COMPLETE };

/// One stop on the way through an event. What it brings is made when it is first asked for; none if it brings
/// nothing of that kind.
class MilestoneData final : public Object {
 public:
  template <class T>
  using Content = Ref<StageContentData<T>>;

  MilestoneData(Ref<GdEventData> owner, Row<protocol::dic::GameEventDic_Milestone> milestoneDic);
  ~MilestoneData() override;

  const Row<protocol::dic::GameEventDic_Milestone>& MilestoneDic() const { return _milestoneDic; }
  uint32_t Number() const;
  /// None once its event is gone.
  Ref<GdEventData> Owner() const { return _owner; }

  /// Of all kinds, without activities.
  int32_t GetContentStageCount() const;
  Content<Ref<ArtikulData>> TryGetArtikuls(const IDictProvider& provider);
  Content<Ref<MedalDicWrapper>> TryGetMedals(const IDictProvider& provider);
  /// Those that suit the player.
  Content<Ref<AprDicWrapper>> TryGetAvatars(const IDictProvider& provider) const;
  Content<Ref<CollectionData>> TryGetCollections(const IDictProvider& provider);
  Content<Ref<MonsterData>> TryGetMonster(const IDictProvider& provider);
  /// The stub stands for each gift that can't be sent now.
  Content<Row<protocol::dic::SocialGiftDic>> TryGetGifts(const IDictProvider& provider,
                                                         const Row<protocol::dic::SocialGiftDic>& stub) const;
  /// By their types.
  const std::vector<Ref<ActivityGroupData>>& GetActivities(const IDictProvider& provider);

  /// The event's `SelectedMilestone`.
  bool Selected = false;

 private:
  const Weak<GdEventData> _owner;
  const Row<protocol::dic::GameEventDic_Milestone> _milestoneDic;
  Content<Ref<ArtikulData>> _artikuls;
  Content<Ref<MedalDicWrapper>> _medals;
  Content<Ref<CollectionData>> _collections;
  Content<Ref<MonsterData>> _monsters;
  std::vector<Ref<ActivityGroupData>> _activity;
};

}  // namespace liveevents
