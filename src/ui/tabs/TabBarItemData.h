#pragma once

#include <string>

#include "engine/Event.h"
#include "engine/Object.h"

/// What a tab shows. `TabBarItemData<BankTab>` also carries what it stands for; `TabBarItemData<>` is any
/// tab. Features may derive their own.
template <class T = void>
class TabBarItemData;

template <>
class TabBarItemData<void> : public Object {
 public:
  /// Chooses among the looks that the tab's template has.
  enum class State : int32_t { UNKNOWN_STATE = 0, DEFAULT = 1, CUSTOM = 2 };

  explicit TabBarItemData(std::string_view title = {}, uint32_t id = 0) : Title(title), Id(id) {}

  /// With the new count.
  Event<int> OnCountChangedEvent;

  /// How many things wait behind the tab.
  int Count() const { return _count; }
  void SetCount(int count) {
    if (_count != count) {
      _count = count;
      OnCountChangedEvent(count);
    }
  }

  std::string Title;
  /// By which the hint guide knows the tab.
  uint32_t Id = 0;
  State TabBarState = State::UNKNOWN_STATE;

 private:
  int _count = 0;
};

template <class T>
class TabBarItemData : public TabBarItemData<> {
 public:
  explicit TabBarItemData(std::string_view title = {}, T data = {}, uint32_t id = 0)
      : TabBarItemData<>(title, id), Data(std::move(data)) {}

  T Data;
};
