#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

#include "engine/Object.h"

/// An order that a list offers to the player.
template <class T>
class AbstractGameDataComparer : public Object {
 public:
  /// Below, equal to or above 0.
  virtual int Compare(const T& a, const T& b) const = 0;
  /// What the menu of orders shows.
  virtual std::string Title() const = 0;

  bool IsDescending = false;
};

/// Sorts by what `getKey` makes of the items. Equal ones keep their order, in both directions.
template <class Item, class T, class GetKey = std::identity>
void SortGameData(std::vector<Item>& items, const AbstractGameDataComparer<T>& comparer, GetKey getKey = {}) {
  std::ranges::stable_sort(
      items,
      [&](const T& a, const T& b) {
        return (comparer.IsDescending ? comparer.Compare(b, a) : comparer.Compare(a, b)) < 0;
      },
      getKey);
}
