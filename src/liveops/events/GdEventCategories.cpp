/*
 * Keeps live events in two sorted lists, those that run and the others, and derives countdown and
 * caption from the dates in their rows. TryAdd and TryRemove change a list, the event's link to it
 * and its countdown together. They don't ask IsFit, so the caller has to choose the category. The
 * countdown is set on adding; caption and visibility are worked out from the current time at each
 * call.
 */
#include "liveops/events/GdEventCategories.h"

#include <algorithm>
#include <compare>

#include "framework/time/BackTime.h"
#include "liveops/events/GdEventData.h"
#include "protocol/DicLiveEvents.pb.h"
#include "session/login/ServerTimeManager.h"

namespace liveevents {

namespace {

enum class Moment { BEFORE_START, RUNNING, AFTER_END, NONE };

// All comparisons are strict, so the very instant of start or end gives NONE. So does a time
// between the two dates if the end lies before the start.
Moment MomentOf(const GdEventData& evt, uint64_t now) {
  const uint64_t start = evt.GameEventDic()->start_date();
  const uint64_t end = evt.GameEventDic()->expiration_date();
  return now < start && now < end   ? Moment::BEFORE_START
         : start < now && now < end ? Moment::RUNNING
         : now > start && now > end ? Moment::AFTER_END
                                    : Moment::NONE;
}

float SecondsUntil(uint64_t moment, uint64_t now) {
  // Both are unsigned, so subtracting them directly would wrap for a moment that has passed. As
  // doubles, 5000 and 6500 give -1500, which becomes -1.5 seconds.
  const double left = static_cast<double>(moment) - static_cast<double>(now);
  return static_cast<float>(static_cast<int64_t>(left)) / 1000;
}

/// The first while there is more time than the offset, then the second.
std::string Choose(uint64_t left, int64_t offset, const std::string& text, const std::string& soon) {
  // The callers pass a difference only when the moment lies ahead, so it can't have wrapped. With
  // an offset of 600000, 700000 left gives text and 500000 gives soon.
  const auto order = left <=> static_cast<uint64_t>(offset);
  return order > 0 ? text : order < 0 ? soon : "";
}

}  // namespace

// What both have in common

AbstractGdEventCatData::AbstractGdEventCatData(std::string title, const ICurrentTimeProvider& time,
                                               const ITimeOffsetProvider& offset,
                                               liveevents::TimerStrings timerStrings)
    : _title(std::move(title)), _time(time), _offset(offset), _timerStrings(std::move(timerStrings)) {}

uint64_t AbstractGdEventCatData::Now() const { return _time.GetUnixTimeMilliseconds(); }

bool AbstractGdEventCatData::TryAdd(const Ref<GdEventData>& evt) {
  if (evt->Category() == this) {
    return false;
  }
  // The event links back weakly while the list holds it strongly, so the two don't keep each other
  // alive.
  evt->SetCategory(this);
  evt->BackTime->SetBacktime(GetBackTime(*evt));
  _items.push_back(evt);
  Sort(_items);
  return true;
}

bool AbstractGdEventCatData::TryRemove(const Ref<GdEventData>& evt) {
  if (!std::erase(_items, evt)) {
    return false;
  }
  // This clears the link whichever category it names. Adding to the new list before removing from
  // the old one would therefore leave the event listed but without a category.
  evt->SetCategory({});
  evt->BackTime->SetBacktime(0);
  Sort(_items);
  return true;
}

// Those that run

bool CurrentCategory::IsFit(const GdEventData& evt) const { return evt.IsActive(); }

float CurrentCategory::GetBackTime(const GdEventData& evt) const {
  return SecondsUntil(evt.GameEventDic()->expiration_date(), Now());
}

bool CurrentCategory::IsBackTimeAvail(const GdEventData& evt) const {
  const uint64_t now = Now();
  switch (MomentOf(evt, now)) {
    case Moment::RUNNING:
      // The end lies ahead in this case, so the unsigned difference is sound.
      return evt.GameEventDic()->expiration_date() - now >=
             static_cast<uint64_t>(TimeOffsetProvider().Offset());
    case Moment::AFTER_END:
      return false;
    default:
      return true;
  }
}

std::string CurrentCategory::GetBackTimeTitle(const GdEventData& evt,
                                              const liveevents::TimerStrings& strings) const {
  const uint64_t now = Now();
  // The flag and the dates can disagree. An event flagged as active counts as running before its
  // start date, and past its end date it keeps the "soon" caption until the flag drops.
  switch (IsFit(evt) ? MomentOf(evt, now) : Moment::NONE) {
    case Moment::BEFORE_START:
      return strings.Left;
    case Moment::RUNNING:
      return Choose(evt.GameEventDic()->expiration_date() - now, TimeOffsetProvider().Offset(), strings.Left,
                    strings.WillEndSoon);
    case Moment::AFTER_END:
      return strings.WillEndSoon;
    default:
      return "";
  }
}

void CurrentCategory::Sort(std::vector<Ref<GdEventData>>& items) const {
  // Events with the same start keep the order they had.
  std::ranges::stable_sort(items, std::ranges::greater(),
                           [](const auto& evt) { return evt->GameEventDic()->start_date(); });
}

// All others

bool UpcomingCategory::IsFit(const GdEventData& evt) const { return !evt.IsActive(); }

float UpcomingCategory::GetBackTime(const GdEventData& evt) const {
  return SecondsUntil(evt.GameEventDic()->start_date(), Now());
}

bool UpcomingCategory::IsBackTimeAvail(const GdEventData& evt) const {
  const uint64_t now = Now();
  // Only a start that lies ahead may be subtracted; the first condition keeps the others away from
  // the unsigned difference.
  return MomentOf(evt, now) != Moment::BEFORE_START ||
         evt.GameEventDic()->start_date() - now >= static_cast<uint64_t>(TimeOffsetProvider().Offset());
}

std::string UpcomingCategory::GetBackTimeTitle(const GdEventData& evt,
                                               const liveevents::TimerStrings& strings) const {
  const uint64_t now = Now();
  return IsFit(evt) && MomentOf(evt, now) == Moment::BEFORE_START
             ? Choose(evt.GameEventDic()->start_date() - now, TimeOffsetProvider().Offset(), strings.Start,
                      strings.WillStartSoon)
             : "";
}

void UpcomingCategory::Sort(std::vector<Ref<GdEventData>>& items) const {
  // What should have begun comes last, whatever its row says.
  std::ranges::stable_sort(items, {}, [now = Now()](const auto& evt) {
    // The time is taken once for the whole sort, so that all events are judged alike. At 100,
    // starts 200 and 150 with order 5 and start 50 with order 1 give 150, 200, 50. Late ones share
    // the key 0 and so follow their sort order alone.
    const auto& row = *evt->GameEventDic();
    const bool isLate = now >= row.start_date();
    return std::tuple(isLate, row.sort_order(), isLate ? 0 : row.start_date());
  });
}

}  // namespace liveevents
