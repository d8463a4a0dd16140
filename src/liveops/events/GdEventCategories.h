#pragma once

#include <string>
#include <vector>

#include "engine/Object.h"

class ICurrentTimeProvider;

namespace liveevents {

class GdEventData;

/// The captions over a countdown.
struct TimerStrings {
  std::string Start;
  std::string Left;
  std::string WillStartSoon;
  std::string WillEndSoon;
};

class ITimeOffsetProvider {
 public:
  /// So many milliseconds before an event starts or ends, its countdown gives way to "soon".
  virtual int64_t Offset() const = 0;

 protected:
  ~ITimeOffsetProvider() = default;
};

enum class Category { UNKNOWN, CURRENT, UP_COMING };

/// Events that are listed together, and what is told of their time. The server's flag alone says where an
/// event belongs.
class AbstractGdEventCatData : public Object {
 public:
  /// Both providers outlive it.
  AbstractGdEventCatData(std::string title, const ICurrentTimeProvider& time,
                         const ITimeOffsetProvider& offset, liveevents::TimerStrings timerStrings);
  void Dispose() override { ResetItems(); }

  const std::string& Title() const { return _title; }
  /// In the order in which they are shown.
  const std::vector<Ref<GdEventData>>& Items() const { return _items; }
  const liveevents::TimerStrings& TimerStrings() const { return _timerStrings; }
  const ITimeOffsetProvider& TimeOffsetProvider() const { return _offset; }

  /// False if it is there already. It has to leave its old category first.
  bool TryAdd(const Ref<GdEventData>& evt);
  bool TryRemove(const Ref<GdEventData>& evt);
  void ResetItems() { _items.clear(); }

  virtual liveevents::Category Category() const = 0;
  virtual bool IsFit(const GdEventData& evt) const = 0;
  /// In seconds; below 0 when it has run out.
  virtual float GetBackTime(const GdEventData& evt) const = 0;
  /// Whether the countdown is shown, or only its caption.
  virtual bool IsBackTimeAvail(const GdEventData& evt) const = 0;
  /// One of the captions, or none.
  virtual std::string GetBackTimeTitle(const GdEventData& evt,
                                       const liveevents::TimerStrings& strings) const = 0;

 protected:
  virtual void Sort(std::vector<Ref<GdEventData>>& items) const = 0;
  uint64_t Now() const;

 private:
  const std::string _title;
  const ICurrentTimeProvider& _time;
  const ITimeOffsetProvider& _offset;
  const liveevents::TimerStrings _timerStrings;
  std::vector<Ref<GdEventData>> _items;
};

/// Those that run, the latest first.
class CurrentCategory final : public AbstractGdEventCatData {
 public:
  using AbstractGdEventCatData::AbstractGdEventCatData;

  liveevents::Category Category() const override { return liveevents::Category::CURRENT; }
  bool IsFit(const GdEventData& evt) const override;
  float GetBackTime(const GdEventData& evt) const override;
  bool IsBackTimeAvail(const GdEventData& evt) const override;
  std::string GetBackTimeTitle(const GdEventData& evt,
                               const liveevents::TimerStrings& strings) const override;

 private:
  void Sort(std::vector<Ref<GdEventData>>& items) const override;
};

/// Those that don't run yet, or no more.
class UpcomingCategory final : public AbstractGdEventCatData {
 public:
  using AbstractGdEventCatData::AbstractGdEventCatData;

  liveevents::Category Category() const override { return liveevents::Category::UP_COMING; }
  bool IsFit(const GdEventData& evt) const override;
  float GetBackTime(const GdEventData& evt) const override;
  bool IsBackTimeAvail(const GdEventData& evt) const override;
  std::string GetBackTimeTitle(const GdEventData& evt,
                               const liveevents::TimerStrings& strings) const override;

 private:
  void Sort(std::vector<Ref<GdEventData>>& items) const override;
};

}  // namespace liveevents
