#pragma once

#include <map>

#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "liveops/events/GdEventCategories.h"
#include "liveops/events/GdEventData.h"

class IGame;

namespace liveevents {

/// Ids of events that are kept on the device: those that have begun and that the player hasn't opened.
class GdEventIdsPrefs final {
 public:
  explicit GdEventIdsPrefs(std::string name);

  bool Contains(uint32_t id) const;
  // Whether that changed something. It is stored by `Commit`.

  bool TryAdd(uint32_t id);
  bool TryRemove(uint32_t id);
  void Clear() { _values.clear(); }
  void Commit();

 private:
  const std::string _name;
  std::vector<uint32_t> _values;
};

/// The live events, those that run and those to come.
class GdEventsModel final : public AbstractModel, public ITimeOffsetProvider {
 public:
  using Categories = std::vector<Ref<AbstractGdEventCatData>>;

  GdEventsModel(Ref<IGame> game, Ref<UserData> user);
  ~GdEventsModel() override;
  void Dispose() override;

  const Ref<IGame>& Game() const { return _game; }
  Ref<IDictProvider> DictProvider() const;
  int64_t Offset() const override;

  /// The events that run.
  const Ref<AbstractGdEventCatData>& MainCategory() const { return _categories.front(); }
  const Categories& AllCategories() const { return _categories; }

  /// One for each event: a newer row replaces that of the old one.
  Ref<GdEventData> GetEvent(const Row<protocol::dic::GameEventDic>& row);
  /// Disposes it.
  bool RemoveEvent(uint32_t eventId);
  liveevents::RewardProvider& RewardProvider() const { return *_rewardProvider; }
  GdEventIdsPrefs& IdsPrefs() { return _idsPrefs; }
  /// Shown in place of a gift that can't be sent now.
  const Row<protocol::dic::SocialGiftDic>& DefaultGiftData() const { return _defaultGiftData; }

  /// The one whose window is open, or none.
  Ref<GdEventData> CurrentEvent;

 private:
  Ref<IGame> _game;
  const Ref<liveevents::RewardProvider> _rewardProvider;
  GdEventIdsPrefs _idsPrefs;
  Row<protocol::dic::SocialGiftDic> _defaultGiftData;
  Categories _categories;
  std::map<uint32_t, Ref<GdEventData>> _events;
};

class GdEventsEvents final : public AbstractMVCEvents {
 public:
  /// An event has come, gone or changed its category.
  Event<> CategoriesContentChangedEvent;
  /// The one whose window was open, and the one whose window opens; either may be none.
  Event<const Ref<GdEventData>&, const Ref<GdEventData>&> CurrentEventChangedEvent;
  /// There is newer static data.
  Event<> ContentChangedEvent;
  /// Of the selected milestone.
  Event<const Ref<MilestoneData>&> CurrentMilestoneRewardUpdatedEvent;
  Event<const Ref<GdEventData>&> CurrentEventRewardUpdatedEvent;
};

}  // namespace liveevents
