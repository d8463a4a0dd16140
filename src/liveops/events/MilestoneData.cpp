/*
 * Turns the ids in a milestone's row into the things that its views can show. The `TryGet` methods
 * hand their ids to `MakeContent` with a function that looks one up, and get none back if nothing
 * is left. Artikuls, medals, collections and monsters are kept after the first success, while
 * avatars and gifts are built at each call. Activities take another path: they are matched against
 * the dictionary and grouped by type.
 */
#include "liveops/events/MilestoneData.h"

#include <algorithm>

#include "data/collections/CollectionData.h"
#include "data/items/ArtikulData.h"
#include "data/monsters/MonsterData.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "engine/text/Format.h"
#include "framework/text/StringExt.h"
#include "liveops/events/GdEventCategories.h"
#include "liveops/events/GdEventData.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "session/looks/AprData.h"
#include "ui/elements/IArtifactView.h"

using protocol::dic::SocialGiftDic;

namespace liveevents {

const std::string& GameActivityData::Uri() const { return _activity->uri(); }

std::string GameActivityData::ToString() const {
  return StringExt::Format("{0}: {1}, {2}: {3}",
                           {"Dict", Dict->ShortDebugString(), "_activity", _activity->ShortDebugString()});
}

template <class T>
InteractiveBehavior StageContentData<T>::InteractiveMode() const {
  // The event may be gone by now. That counts as not running, so the content can't be pressed.
  const Ref<GdEventData> evt = Evt;
  return evt && evt->IsActive() ? InteractiveBehavior::Default : InteractiveBehavior::NonInteractable;
}
// The template's body is in this file only, so a new content type needs its own line here or other
// files won't link.
template class StageContentData<Ref<ArtikulData>>;
template class StageContentData<Ref<MedalDicWrapper>>;
template class StageContentData<Ref<AprDicWrapper>>;
template class StageContentData<Ref<CollectionData>>;
template class StageContentData<Ref<MonsterData>>;
template class StageContentData<Row<SocialGiftDic>>;

MilestoneData::MilestoneData(Ref<GdEventData> owner, Row<protocol::dic::GameEventDic_Milestone> milestoneDic)
    : _owner(owner), _milestoneDic(std::move(milestoneDic)) {}
MilestoneData::~MilestoneData() = default;

uint32_t MilestoneData::Number() const { return _milestoneDic->milestone_number(); }

// Counts the ids in the row and not what they lead to: two artikuls and one medal give 3, even if
// the medal is no longer in the dictionary. Activities aren't included.
int32_t MilestoneData::GetContentStageCount() const {
  const auto& row = *_milestoneDic;
  return row.artikuls_size() + row.avatars_size() + row.collections_size() + row.gifts_size() +
         row.medals_size() + row.monsters_size();
}

namespace {

/// None without ids. What an id no longer stands for is left out: `make` answers with none.
template <class T, class Ids, class F>
Ref<StageContentData<T>> MakeContent(const Ref<GdEventData>& owner, const Ids& ids, const F& make) {
  std::vector<T> items;
  for (const auto& id : ids) {
    if (T item = make(id)) {
      items.push_back(std::move(item));
    }
  }
  // Two ids that both lead to nothing give none, just like a row without ids, so callers have one
  // case to check.
  return items.empty() ? nullptr : Make<StageContentData<T>>(owner, std::move(items));
}

}  // namespace

MilestoneData::Content<Ref<ArtikulData>> MilestoneData::TryGetArtikuls(const IDictProvider& provider) {
  // Only a found result is kept. After none, the next call looks everything up again.
  if (!_artikuls) {
    _artikuls = MakeContent<Ref<ArtikulData>>(Owner(), _milestoneDic->artikuls(),
                                              [&](uint32_t id) { return ArtikulData::Create(id, provider); });
  }
  return _artikuls;
}

MilestoneData::Content<Ref<MedalDicWrapper>> MilestoneData::TryGetMedals(const IDictProvider& provider) {
  if (!_medals) {
    _medals = MakeContent<Ref<MedalDicWrapper>>(Owner(), _milestoneDic->medals(), [&](uint32_t id) {
      const auto medal = provider.WrappersStorage()->MedalsDicStorage->GetWrapper(id);
      // The test is on the wrapper's row, as a wrapper alone doesn't show that the dictionary has
      // the medal.
      return medal->Data() ? medal : nullptr;
    });
  }
  return _medals;
}

// Not kept, because the choice depends on the player's data, which may be different at the next
// call.
MilestoneData::Content<Ref<AprDicWrapper>> MilestoneData::TryGetAvatars(const IDictProvider& provider) const {
  return MakeContent<Ref<AprDicWrapper>>(Owner(), _milestoneDic->avatars(), [&](uint32_t id) {
    const auto apr = provider.WrappersStorage()->AprDicStorage->GetWrapper(id);
    return aprs::AprData::IsAppropriateApr(*apr->Data(), *Owner()->User()) ? apr : nullptr;
  });
}

MilestoneData::Content<Ref<CollectionData>> MilestoneData::TryGetCollections(const IDictProvider& provider) {
  // The second check spares making the factory when the row has no collections.
  if (!_collections && !_milestoneDic->collections().empty()) {
    const CollectionDataFactory factory(provider.D());
    _collections =
        MakeContent<Ref<CollectionData>>(Owner(), _milestoneDic->collections(), [&](const auto& id) {
          const auto collection =
              factory.Create(DictExt::GetCollectionsDic(provider.D(), id.collection_id()));
          // The rank has to be set before the check: a collection that has no such rank ends up
          // without a current one and is left out.
          collection->SetRank(id.rank());
          return collection->CurrentRank() ? collection : nullptr;
        });
  }
  return _collections;
}

MilestoneData::Content<Ref<MonsterData>> MilestoneData::TryGetMonster(const IDictProvider& provider) {
  if (!_monsters) {
    _monsters = MakeContent<Ref<MonsterData>>(Owner(), _milestoneDic->monsters(), [&](uint32_t id) {
      const auto monster = MonsterData::Create(id, {}, provider);
      return monster->HasMonster() ? monster : nullptr;
    });
  }
  return _monsters;
}

// Not kept either, as the result changes when the event starts or ends. The stub takes the place
// of a gift, so the count holds: of three ids with one gift disabled, a running event shows two
// gifts and one stub, and an event that isn't running shows three stubs.
MilestoneData::Content<Row<SocialGiftDic>> MilestoneData::TryGetGifts(const IDictProvider& provider,
                                                                      const Row<SocialGiftDic>& stub) const {
  return MakeContent<Row<SocialGiftDic>>(Owner(), _milestoneDic->gifts(), [&](uint32_t id) {
    const auto gift = Owner()->IsActive() ? DictExt::GetGiftDic(provider.D(), id) : nullptr;
    return gift && gift->enabled() ? gift : stub;
  });
}

const std::vector<Ref<ActivityGroupData>>& MilestoneData::GetActivities(const IDictProvider& provider) {
  // The groups are built once and then stay as they are, even if the provider has newer data
  // later. An empty result is worked out again at each call.
  if (!_activity.empty()) {
    return _activity;
  }
  const Dicts& dicts = provider.D();
  // The dictionary's types set the order of the groups, and the milestone's row sets the order
  // within each. If activities 5 and 8 are both of type 2, they make one group of two.
  for (const auto& type : dicts->activity_types()) {
    const auto group = Make<ActivityGroupData>();
    group->ActivityTypeDic = PartOf(dicts, type);
    for (const auto& activity : _milestoneDic->activities()) {
      const auto row = std::ranges::find_if(dicts->game_activities(), [&](const auto& each) {
        // Both ids must match, so an activity is found only under its own type. One that the
        // dictionary doesn't have appears in no group.
        return each.type_id() == type.type_id() && each.activity_id() == activity.activity_id();
      });
      if (row != dicts->game_activities().end()) {
        group->Items.push_back(Make<GameActivityData>(PartOf(dicts, *row), PartOf(_milestoneDic, activity)));
      }
    }
    // Types that the milestone has no activity for would otherwise show as empty groups.
    if (!group->Items.empty()) {
      _activity.push_back(group);
    }
  }
  return _activity;
}

}  // namespace liveevents
