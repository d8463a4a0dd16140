/*
 * Holds the live events by id, the two categories they are sorted into, and the ids of those not
 * yet opened, which are kept in the preferences. The controller goes through `GetEvent` for each
 * row, so an event stays the same object while its row is replaced. Changes to the stored ids stay
 * in memory until `Commit`.
 */
#include "liveops/events/GdEventsModel.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "framework/app/IGame.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/login/ServerTimeManager.h"

using GameLocalization::GetValue;

namespace liveevents {

namespace {

// Gives the bare list a named field for the JSON: ids 3 and 7 are stored as `Values` in an object.
struct ValuesWrapper {
  void Fields(JsonFields& json) { json("Values", Values); }
  std::vector<uint32_t> Values;
};

// Made here and not read from the dictionary, so it has a title and an icon and none of a real
// gift's other fields.
Row<protocol::dic::SocialGiftDic> MakeGiftStub(const Dicts& dicts) {
  const auto gift = std::make_shared<protocol::dic::SocialGiftDic>();
  auto& title = *gift->add_messages();
  title.set_content_string_id(protocol::dic::SocialGiftDic::TITLE);
  title.set_message(GetValue("GD_EVENTS/MILESTONE/CONTENT/GIFTS/NO_AVAIL_STUB_TEXT"));
  auto& icon = *gift->add_assets();
  icon.set_content_resource_id(protocol::dic::SocialGiftDic::ICON);
  icon.set_asset_id(
      DictExt::GetUIResourceAssetId(dicts, "GD_EVENTS/MILESTONE/CONTENT/GIFTS/NO_AVAIL_STUB_ICON"));
  return gift;
}

}  // namespace

GdEventIdsPrefs::GdEventIdsPrefs(std::string name) : _name(std::move(name)) {
  ValuesWrapper stored;
  FromJson(Preferences::Get().GetText(_name), stored);
  _values = std::move(stored.Values);
}

bool GdEventIdsPrefs::Contains(uint32_t id) const { return std::ranges::find(_values, id) != _values.end(); }

// Keeps each id in the list at most once.
bool GdEventIdsPrefs::TryAdd(uint32_t id) {
  if (Contains(id)) {
    return false;
  }
  _values.push_back(id);
  return true;
}

bool GdEventIdsPrefs::TryRemove(uint32_t id) { return std::erase(_values, id) > 0; }

void GdEventIdsPrefs::Commit() {
  Preferences::Get().SetText(_name, ToJson(ValuesWrapper{_values}));
  Preferences::Get().Save();
}

// The stub gift reads the dictionary through `_game`, so `_game` must stay declared ahead of it.
GdEventsModel::GdEventsModel(Ref<IGame> game, Ref<UserData> user)
    : AbstractModel(std::move(user)),
      _game(std::move(game)),
      _rewardProvider(Make<liveevents::RewardProvider>()),
      _idsPrefs("gd_events_notviewed_ids"),
      _defaultGiftData(MakeGiftStub(DictProvider()->D())) {
  const liveevents::TimerStrings strings{GetValue("GD_EVENTS/TIMERS/START"),
                                         GetValue("GD_EVENTS/TIMERS/LEFT"),
                                         GetValue("GD_EVENTS/TIMER_STUB/EVENT_WILL_START_SOON"),
                                         GetValue("GD_EVENTS/TIMER_STUB/EVENT_WILL_END_SOON")};
  const auto& time = _game->Get<ServerTimeManager>()->CurrentTime();
  // The running events must stay first: `MainCategory` takes the front of this list.
  _categories = {
      Make<CurrentCategory>(GetValue("GD_EVENTS/CATEGORIES/CURRENT_LABEL"), time, *this, strings),
      Make<UpcomingCategory>(GetValue("GD_EVENTS/CATEGORIES/UPCOMMING_LABEL"), time, *this, strings)};
}
GdEventsModel::~GdEventsModel() = default;

void GdEventsModel::Dispose() {
  // Set directly and not through the controller, so no change is told.
  CurrentEvent = nullptr;
  // The map is emptied before its events are disposed, so a call back into the model finds none
  // that is half gone.
  for (const auto& [id, evt] : std::exchange(_events, {})) {
    evt->Dispose();
  }
  for (const auto& category : _categories) {
    category->Dispose();
  }
  _rewardProvider->Clear();
  // `DictProvider` and `Offset` go through the game and must not be called after this.
  _game = nullptr;
  AbstractModel::Dispose();
}

Ref<IDictProvider> GdEventsModel::DictProvider() const { return _game->Get<IDictProvider>(); }

int64_t GdEventsModel::Offset() const {
  return DictExt::GetLongParameter(DictProvider()->D(), "game_event_state_time_offset");
}

Ref<GdEventData> GdEventsModel::GetEvent(const Row<protocol::dic::GameEventDic>& row) {
  // An unknown id gets an empty entry here, which is filled below. For a known one only the row
  // changes, so windows and cards that hold the event see the newer data.
  auto& evt = _events[row->event_id()];
  if (evt) {
    evt->SetGameEventDic(row);
  } else {
    evt = Make<GdEventData>(row, _rewardProvider, User());
  }
  return evt;
}

bool GdEventsModel::RemoveEvent(uint32_t eventId) {
  const auto found = _events.find(eventId);
  if (found == _events.end()) {
    return false;
  }
  // Whoever still holds the event is left with a disposed one, so the controller takes it out of
  // its category and of `CurrentEvent` first.
  found->second->Dispose();
  _events.erase(found);
  return true;
}

}  // namespace liveevents
