#pragma once

#include <map>

#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "liveops/inbox/GameEventData.h"

class IDictProvider;
class IGame;
namespace protocol {
class ClanShortInfo;
}
namespace protocol::dic {
class EventCategoriesDic;
}

/// The player's letters.
class GameEventsModel final : public AbstractModel {
 public:
  using Category = GameEventData::Category;
  using EventList = std::vector<Ref<GameEventData>>;

  GameEventsModel(Ref<IGame> game, Ref<UserData> user);
  ~GameEventsModel() override;
  void Dispose() override;

  const Ref<IGame>& Game() const { return _game; }
  Ref<IDictProvider> DictProvider() const;
  /// In the order in which they are shown.
  const std::vector<Row<protocol::dic::EventCategoriesDic>>& AvaliableCategories() const {
    return _categories;
  }

  const std::map<uint64_t, Ref<GameEventData>>& Events() const { return _events; }
  /// The latest first, unless the server gives others more weight.
  EventList GetEvents(Category category) const;
  /// A letter that is there already takes the newer record. None for one that we can't read.
  Ref<GameEventData> AddEvent(const Shared<GameEventData::EventInfo>& info);
  void RemoveEvent(uint64_t id) { _events.erase(id); }
  /// The senders are known by now.
  void ForgetTitles();
  /// What was taken out of letters lies elsewhere by now.
  void ForgetArtifacts();

  /// How many letters the player hasn't seen in the list.
  int32_t GetNotViewedEventCount(Category category) const;
  void SetNotViewedEventCount(Category category, int32_t value) { _notViewedCounts[category] = value; }
  int32_t TotalNotViewedEventCount() const;

  // Who has written letters, once that is known.

  std::map<uint64_t, Ref<UserData>> SourcesUsers;
  std::map<uint64_t, Shared<protocol::ClanShortInfo>> SourcesClans;

  /// The open letter.
  Ref<GameEventData> CurrentReadEvent;
  /// That the list opens with; none: where there is something to take.
  std::optional<Category> DefaultCategory;
  bool IsListEventsViewShown = false;
  /// Letters whose answer has led the player away.
  EventList EventsTheActionWhichRequestCloseWindow;

 private:
  Ref<IGame> _game;
  const std::vector<Row<protocol::dic::EventCategoriesDic>> _categories;
  std::map<uint64_t, Ref<GameEventData>> _events;
  std::map<Category, int32_t> _notViewedCounts;
};

class GameEventsEvents final : public AbstractMVCEvents {
 public:
  using Category = GameEventsModel::Category;
  using EventList = GameEventsModel::EventList;

  /// Of all categories.
  Event<int32_t> NotViewedEventCountChangedEvent;
  Event<Category, int32_t> NotViewedEventInCategoryCountChangedEvent;
  /// Another letter is open, or none.
  Event<const Ref<GameEventData>&> CurrentReadEventChangedEvent;
  Event<const Ref<GameEventData>&> GetRewardCompleteEvent;
  /// Refused, or the line was lost: it may be tried again.
  Event<const Ref<GameEventData>&> GetRewardFailedEvent;
  /// A letter has been read and put away.
  Event<const Ref<GameEventData>&> EventProcessCompleteEvent;
  /// The player has gone elsewhere.
  Event<> CloseRequestEvent;
  /// The list is to be shown, with the model's `DefaultCategory`.
  Event<> OpenRequestEvent;
  /// Also with letters that were there and have a newer record.
  Event<const EventList&> EventsHasBeenAddedEvent;
  /// Their time has run out.
  Event<const EventList&> EventsHasBeenDeletedEvent;
};
