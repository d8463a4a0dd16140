#pragma once

#include <fmt/format.h>

#include <functional>
#include <iterator>
#include <ranges>
#include <stdexcept>
#include <string>

#include "engine/Random.h"

// What the standard library leaves out.

/// The element with this key in a list sorted by it; null if there is none. Every table is searched by these
/// very steps, so that one that isn't sorted, or has a key twice, gives the same row everywhere.
template <std::ranges::random_access_range List, class Key, class GetKey>
auto* BinarySearch(List& list, const Key& key, GetKey getKey) {
  auto low = std::ranges::begin(list);
  for (auto count = std::ranges::distance(list); count > 0;) {
    // The middle, or the one before it.
    const auto middle = low + (count - 1) / 2;
    const auto& found = std::invoke(getKey, *middle);
    if (found == key) {
      return &*middle;
    }
    const auto before = middle - low;
    if (found > key) {
      count = before;
    } else {
      low = middle + 1;
      count -= before + 1;
    }
  }
  return static_cast<decltype(&*low)>(nullptr);
}

/// What stands at a position that the server or the static data names; 0 or an empty value beyond the end.
template <class List>
auto ValueAt(const List& list, int64_t index) {
  using Value = std::ranges::range_value_t<List>;
  return index >= 0 && index < std::ranges::ssize(list) ? Value(*std::ranges::next(list.begin(), index))
                                                        : Value();
}

/// One of them; throws if there is none.
template <std::ranges::random_access_range List>
auto& GetRandom(List& list) {
  if (std::ranges::empty(list)) {
    throw std::out_of_range("nothing to choose from");
  }
  return *std::ranges::next(std::ranges::begin(list),
                            Random::Below(static_cast<int32_t>(std::ranges::size(list))));
}

/// "{key=value, other=value}", for the log.
template <class Map>
std::string ToDebugString(const Map& map) {
  std::string text;
  for (const auto& [key, value] : map) {
    text += fmt::format("{}{}={}", text.empty() ? "" : ", ", key, value);
  }
  return "{" + text + "}";
}
