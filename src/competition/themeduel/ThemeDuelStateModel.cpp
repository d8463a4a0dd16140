/*
 * Holds the running event with its two countdowns and works out from them what counts right now.
 * The setters compare before they raise, so repeated values from the server stay silent. An event
 * ends either by its countdown, which `CurrentThemeDuel` looks at on each call, or by `Clear`. The
 * price of the next entry is found in the event's own table in two steps, by the player's level
 * and then by the number of the entry.
 */
#include "competition/themeduel/ThemeDuelStateModel.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/Debug.h"
#include "protocol/Common.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/ModThemeDuel.pb.h"

using protocol::dic::ThemeDuelDic;

namespace {

/// Of the rows whose `step` isn't above `wanted` the last one; the first of all if there is none.
template <class Rows, class Step>
auto StepFor(const Rows& rows, uint64_t wanted, Step step) {
  // The rows needn't be sorted. With steps 1, 10 and 20, a wanted 15 gives 10 and a wanted 0 gives
  // 1. Among equal steps the earlier row stays. Without rows this is `end()`, so whoever
  // dereferences the result must pass at least one.
  auto best = rows.begin();
  for (auto row = rows.begin(); row != rows.end(); ++row) {
    const bool isReached = step(*row) <= wanted;
    const bool isBestReached = step(*best) <= wanted;
    if (isReached != isBestReached ? isReached
        : isReached                ? step(*row) > step(*best)
                                   : step(*row) < step(*best)) {
      best = row;
    }
  }
  return best;
}

/// A countdown that was started with as much goes on.
void Restart(Ref<BackTime>& countdown, float seconds) {
  // A new object takes the old one's place, so whoever shows the countdown has to fetch it again.
  if (countdown->OriginalValue() != seconds) {
    countdown = Make<BackTime>(seconds);
  }
}

}  // namespace

ThemeDuelStateModel::ThemeDuelStateModel(Ref<UserData> user, Ref<IDictProvider> dictionaries)
    : AbstractModel(std::move(user)), _dictionaries(std::move(dictionaries)) {}
ThemeDuelStateModel::~ThemeDuelStateModel() = default;

Row<ThemeDuelDic> ThemeDuelStateModel::CurrentThemeDuel() const {
  return _eventBackTime->Backtime() > 0 ? _currentThemeDuel : nullptr;
}

uint32_t ThemeDuelStateModel::ThemeRatingType() const {
  const auto event = CurrentThemeDuel();
  return event ? static_cast<uint32_t>(event->id()) : 0;
}

Shared<protocol::ResourceSet> ThemeDuelStateModel::Price() const {
  const auto event = CurrentThemeDuel();
  if (!event || event->prices().empty()) {
    return {};
  }
  const uint64_t level = StepFor(event->prices(), User()->Level(), [](const auto& row) {
                           return row.user_level();
                         })->user_level();
  std::vector<const protocol::CurrentLevelCountPrice*> ladder;
  for (const auto& row : event->prices()) {
    if (row.user_level() == level) {
      ladder.push_back(&row);
    }
  }
  // After 2 entries the next one is number 3; a ladder with steps 1, 2 and 5 then gives the price
  // of step 2. The ladder is never empty, as `level` was taken from one of the rows.
  const auto entry = static_cast<uint64_t>(EventEntryAttempt()) + 1;
  const auto step = *StepFor(ladder, entry, [](const auto* row) { return row->entry_count(); });
  return std::make_shared<protocol::ResourceSet>(step->price());
}

void ThemeDuelStateModel::SetCurrentThemeDuel(const protocol::themeduel::ThemeduelEventInfo* info,
                                              ThemeDuelStateEvents& events) {
  const uint64_t id = info ? info->current_id() : 0;
  const auto event = id ? DictExt::TryGetThemeDuelDic(_dictionaries->D(), id) : nullptr;
  if (id && !event) {
    Debug::LogError("Can't find ThemeDuel with id {0}", id);
  }
  // `info` can't be null in the second half: without it the id is 0 and no event is found.
  if (!event || (!info->duel_backtimer() && !info->event_backtimer())) {
    Clear(events);
    return;
  }
  // One that had run out here goes on after all.
  const bool isNewsForViews = !HasCurrentThemeDuel();
  // The countdowns are set after the question above, which reads one of them, and before the
  // events, whose listeners may call `CurrentThemeDuel`.
  Restart(_duelBackTime, static_cast<float>(info->duel_backtimer()) / 1000);
  Restart(_eventBackTime, static_cast<float>(info->event_backtimer()) / 1000);
  const bool isSame = _currentThemeDuel && _currentThemeDuel->id() == id;
  _currentThemeDuel = event;
  if (!isSame || isNewsForViews) {
    events.CurrentThemeDuelChanged(event);
  }
  // Points and entries belong to one event and don't carry over to the next.
  if (!isSame) {
    SetEventBalance(0, events);
    SetEventEntryAttempt(0, events);
  }
}

void ThemeDuelStateModel::Clear(ThemeDuelStateEvents& events) {
  _duelBackTime = Make<BackTime>(0);
  _eventBackTime = Make<BackTime>(0);
  // Dropped without an event of their own; listeners learn of the end by
  // `CurrentThemeDuelChanged`.
  _balance.reset();
  _entryAttempt.reset();
  if (std::exchange(_currentThemeDuel, nullptr)) {
    events.CurrentThemeDuelChanged(nullptr);
  }
}

void ThemeDuelStateModel::SetEventBalance(int64_t value, ThemeDuelStateEvents& events) {
  // An unset value differs from 0 too, so the first 0 after `Clear` is announced.
  if (_balance != value) {
    _balance = value;
    events.EventBalanceChanged(value);
  }
}
void ThemeDuelStateModel::SetEventEntryAttempt(int32_t value, ThemeDuelStateEvents& events) {
  if (_entryAttempt != value) {
    _entryAttempt = value;
    events.EventEntryAttemptChanged(value);
  }
}
