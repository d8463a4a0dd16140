#pragma once

#include "engine/ui/ItemSizes.h"

/// Where the items of a list stand along it, counted from its start.
///
/// Items stand in slots. In an endless list the slots go on in both directions, and the item of a slot is
/// found by its remainder; elsewhere slot and item are the same.
class ListPlaces {
 public:
  /// Each with the gap behind it.
  ItemSizes sizes;
  float gap = 0;
  /// The padding at the start and at the end.
  float lead = 0;
  float trail = 0;
  /// The length of what is seen.
  float view = 0;
  bool loops = false;

  int Count() const { return sizes.Count(); }
  /// It loops only if its items fill the view.
  bool IsEndless() const;
  /// How far it can be scrolled; infinite if it is endless.
  float Length() const;
  int ItemOf(int slot) const;
  float PlaceOf(int slot) const;
  float LengthOf(int slot) const { return sizes.Size(ItemOf(slot)) - gap; }
  bool IsSeen(int slot, float position) const;
  /// The slot that covers a place.
  int SlotAt(float place) const;
  /// The position that brings a place of the item to a place of the view (shares from 0 to 1), in an endless
  /// list the one nearest to `position`.
  float PositionFor(int item, float placeInView, float placeInItem, float position) const;
};
