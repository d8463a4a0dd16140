/*
 * Converts between slots, items and places along a list. `sizes` holds the running lengths of one
 * round of items; endless lists add whole rounds to it, others stay in round 0.
 */
#include "engine/ui/ListPlaces.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/ScrollMotion.h"

// With a first item of 120, a total of 500 loops in a view of up to 380.
bool ListPlaces::IsEndless() const { return loops && Count() > 0 && sizes.Total() >= view + sizes.Size(0); }

float ListPlaces::Length() const {
  if (IsEndless()) {
    return ScrollMotion::ENDLESS;
  }
  // The last item has no neighbour behind it, so its gap is taken off.
  return Count() == 0 ? 0 : std::max(0.0f, lead + sizes.Total() - gap + trail - view);
}

// The remainder of a negative slot is negative: of 5 items, slot -1 gives -1, then 4. The list
// must not be empty.
int ListPlaces::ItemOf(int slot) const { return (slot % Count() + Count()) % Count(); }

float ListPlaces::PlaceOf(int slot) const {
  const int item = ItemOf(slot);
  return lead + sizes.Before(item) + sizes.Total() * static_cast<float>((slot - item) / Count());
}

bool ListPlaces::IsSeen(int slot, float position) const {
  const float place = PlaceOf(slot);
  return place + sizes.Size(ItemOf(slot)) > position && place < position + view;
}

int ListPlaces::SlotAt(float place) const {
  const float total = sizes.Total();
  // `floor`, not a cast, so that places before the start fall into round -1.
  const int round = IsEndless() ? static_cast<int>(std::floor((place - lead) / total)) : 0;
  return sizes.At(place - lead - total * static_cast<float>(round)) + round * Count();
}

float ListPlaces::PositionFor(int item, float placeInView, float placeInItem, float position) const {
  const float offset = LengthOf(item) * placeInItem - view * placeInView;
  if (IsEndless()) {
    const float total = sizes.Total();
    const float first = PlaceOf(item) + offset;
    // With a total of 500, a first place of 100 and position 900, 1.6 rounds to 2, which gives
    // 1100.
    return first + total * std::round((position - first) / total);
  }
  // The first and the last item bring the padding with them.
  if (item == 0 && placeInView == 0 && placeInItem == 0) {
    return 0;
  }
  if (item == Count() - 1 && placeInView == 1 && placeInItem == 1) {
    return Length();
  }
  return std::clamp(PlaceOf(item) + offset, 0.0f, Length());
}
