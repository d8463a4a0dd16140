/*
 * Keeps a player's letters in a map by id and hands them out by category. The categories are read
 * from the tables once, at construction; AddEvent checks each new letter against them, so that it
 * lands where the list can show it. GetEvents sorts its copy at every call, so the map needs no
 * order of display. The counts of unseen letters stand apart from the letters: adding or removing
 * one doesn't change them, they have to be set as well.
 */
#include "liveops/inbox/GameEventsModel.h"

#include <algorithm>
#include <numeric>

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "protocol/Common.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicEvents.pb.h"
#include "protocol/ModEvents.pb.h"

using protocol::dic::EventCategoriesDic;

namespace {

std::vector<Row<EventCategoriesDic>> SortedCategories(const Dicts& dicts) {
  std::vector<Row<EventCategoriesDic>> categories;
  for (const auto& row : dicts->event_categories()) {
    categories.push_back(PartOf(dicts, row));
  }
  // Stable, so rows with the same `sort_order` keep their order from the table.
  std::ranges::stable_sort(categories, {}, [](const auto& row) { return row->sort_order(); });
  return categories;
}

}  // namespace

// Members are set up in the order of the class, not of this list: `_game` must stay declared
// before `_categories`, since DictProvider() reads it here.
GameEventsModel::GameEventsModel(Ref<IGame> game, Ref<UserData> user)
    : AbstractModel(std::move(user)),
      _game(std::move(game)),
      _categories(SortedCategories(DictProvider()->D())) {}
GameEventsModel::~GameEventsModel() = default;

void GameEventsModel::Dispose() {
  CurrentReadEvent = nullptr;
  EventsTheActionWhichRequestCloseWindow.clear();
  _events.clear();
  _game = nullptr;
  AbstractModel::Dispose();
}

Ref<IDictProvider> GameEventsModel::DictProvider() const {
  return _game ? _game->Get<IDictProvider>() : Ref<IDictProvider>();
}

GameEventsModel::EventList GameEventsModel::GetEvents(Category category) const {
  EventList letters;
  for (const auto& [id, letter] : _events) {
    if (letter->EventCategory == category) {
      letters.push_back(letter);
    }
  }
  // Compares weight first, then time, both descending: (1, 200), (1, 100), (0, 500). Letters equal
  // in both keep the ascending ids of the map.
  std::ranges::stable_sort(letters, std::ranges::greater(), [](const Ref<GameEventData>& letter) {
    return std::pair(letter->Info().output_weight(), letter->Info().event_ts());
  });
  return letters;
}

Ref<GameEventData> GameEventsModel::AddEvent(const Shared<GameEventData::EventInfo>& info) {
  // The object stays the same, so whoever holds it, such as `CurrentReadEvent`, sees the newer
  // record. Type and tags aren't looked up again.
  if (const auto known = _events.find(info->event_id()); known != _events.end()) {
    known->second->SetInfo(info);
    return known->second;
  }
  const Dicts dicts = DictProvider()->D();
  const auto type = DictExt::GetEventTypeDic(dicts, info->type_id());
  if (!type) {
    Debug::LogWarning("GameEvents: EventType: {0} Not Found, EventId: {1}", info->type_id(),
                      info->event_id());
    return {};
  }
  auto tags = EventTags::Create(dicts, *type, *info);
  if (!tags) {
    return {};
  }
  const auto letter = Make<GameEventData>(*this, type, info, std::move(*tags));
  // A category without a row moves the letter to the first one by `sort_order`. Without any
  // categories it keeps its own, as front() needs a row.
  const auto isHere = [&](const auto& row) { return row->category_id() == letter->EventCategory; };
  if (std::ranges::none_of(_categories, isHere) && !_categories.empty()) {
    // Else nobody would ever find it.
    letter->EventCategory = _categories.front()->category_id();
  }
  _events[letter->Id()] = letter;
  return letter;
}

void GameEventsModel::ForgetTitles() {
  for (const auto& [id, letter] : _events) {
    letter->ForgetTitle();
  }
}
void GameEventsModel::ForgetArtifacts() {
  for (const auto& [id, letter] : _events) {
    letter->ArtifactsFromRewardCache.clear();
  }
}

int32_t GameEventsModel::GetNotViewedEventCount(Category category) const {
  const auto found = _notViewedCounts.find(category);
  return found == _notViewedCounts.end() ? 0 : found->second;
}
int32_t GameEventsModel::TotalNotViewedEventCount() const {
  return std::accumulate(_notViewedCounts.begin(), _notViewedCounts.end(), 0,
                         [](int32_t sum, const auto& entry) { return sum + entry.second; });
}
