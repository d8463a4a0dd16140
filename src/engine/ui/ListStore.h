/*
 * Keeps the items of a `ScrollList` in a vector and passes on each change as an index and a count.
 * The vector changes first and the list is told afterwards, so whatever it asks for during the
 * call finds the new items. The shorter methods all end in `InsertItems` or `RemoveItems`.
 */
#pragma once

#include <vector>

#include "engine/ui/ScrollList.h"

/// The items of a list; every change tells the list.
template <class T>
class ListStore {
 public:
  explicit ListStore(ScrollList& list, bool keepsVelocity = true)
      : _list(list), _keepsVelocity(keepsVelocity) {}

  int Count() const { return static_cast<int>(_items.size()); }
  // Throws if the index is out of range.
  const T& operator[](int index) const { return _items.at(static_cast<size_t>(index)); }
  auto begin() const { return _items.begin(); }
  auto end() const { return _items.end(); }

  void ResetItems(std::vector<T> items) {
    _items = std::move(items);
    _list.ResetItems(Count(), _keepsVelocity);
  }
  void InsertItems(int index, const std::vector<T>& items,
                   ScrollList::Anchor anchor = ScrollList::Anchor::START) {
    // `index` may run from 0 to `Count()`; the latter appends.
    _items.insert(_items.begin() + index, items.begin(), items.end());
    _list.InsertItems(index, static_cast<int>(items.size()), anchor);
  }
  void InsertItemsAtStart(const std::vector<T>& items) { InsertItems(0, items); }
  void InsertItemsAtEnd(const std::vector<T>& items) { InsertItems(Count(), items); }
  void InsertOneAtEnd(const T& item) { InsertItemsAtEnd({item}); }
  void RemoveItems(int index, int count, ScrollList::Anchor anchor = ScrollList::Anchor::START) {
    // The whole range must lie within the items; nothing is clamped.
    _items.erase(_items.begin() + index, _items.begin() + index + count);
    _list.RemoveItems(index, count, anchor);
  }
  void RemoveItemsFromStart(int count) { RemoveItems(0, count); }
  // Of 10 items, removing 3 starts at index 7.
  void RemoveItemsFromEnd(int count) { RemoveItems(Count() - count, count); }
  void RemoveOne(int index) { RemoveItems(index, 1); }

 private:
  // Not owned; it must be alive at every change.
  ScrollList& _list;
  std::vector<T> _items;
  bool _keepsVelocity;
};
