#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/EnumNames.h"

class EventProperties;

/// An enum's value with its name, which is what most analytics services are sent.
struct EnumProperty {
  std::string name;  // empty if the value has none
  int64_t value = 0;

  template <class E>
  static EnumProperty Of(E value) {
    return {std::string(EnumName(value)), static_cast<int64_t>(value)};
  }
  bool operator==(const EnumProperty&) const = default;
};

using EventProperty = std::variant<std::monostate, bool, int32_t, uint32_t, int64_t, uint64_t, float, double,
                                   std::string, EnumProperty, std::shared_ptr<const EventProperties>>;

/// What an event tells analytics: values by name, in the order in which they were set, each of the kind it
/// was set as.
class EventProperties {
 public:
  using Entry = std::pair<std::string, EventProperty>;

  EventProperties() = default;
  EventProperties(std::initializer_list<Entry> entries) : _entries(entries) {}

  /// A name that is there already keeps its place.
  void Set(std::string_view name, EventProperty value) {
    auto found = std::ranges::find(_entries, name, &Entry::first);
    if (found != _entries.end()) {
      found->second = std::move(value);
    } else {
      _entries.emplace_back(name, std::move(value));
    }
  }
  const EventProperty* Find(std::string_view name) const {
    auto found = std::ranges::find(_entries, name, &Entry::first);
    return found == _entries.end() ? nullptr : &found->second;
  }

  bool IsEmpty() const { return _entries.empty(); }
  auto begin() const { return _entries.begin(); }
  auto end() const { return _entries.end(); }
  bool operator==(const EventProperties&) const = default;

 private:
  std::vector<Entry> _entries;
};
