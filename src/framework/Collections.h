#pragma once

#include <fmt/format.h>

#include <functional>
#include <iterator>
#include <ranges>
#include <stdexcept>
#include <string>

#include "engine/Random.h"

// What the standard library leaves out.

/// The element with this key in a list sorted by it; null if there is none. In a list that isn't sorted it
/// may miss one.
template <std::ranges::random_access_range List, class Key, class GetKey>
auto* BinarySearch(List& list, const Key& key, GetKey getKey) {
  const auto found = std::ranges::lower_bound(list, key, {}, getKey);
  return found != std::ranges::end(list) && std::invoke(getKey, *found) == key ? &*found : nullptr;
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
