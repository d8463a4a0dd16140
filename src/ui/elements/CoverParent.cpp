/*
 * Keeps an object scaled over its parent by listening to the parent's size from Awake to
 * OnDestroy.
 */
#include "ui/elements/CoverParent.h"

#include <algorithm>

#include "engine/ui/RectTransform.h"

void CoverParent::Awake() {
  GetRect().Parent()->SizeChangedEvent += {this, &CoverParent::Fit};
  Fit();
}

void CoverParent::OnDestroy() {
  if (RectTransform* parent = GetRect().Parent()) {
    parent->SizeChangedEvent -= {this, &CoverParent::Fit};
  }
}

void CoverParent::Fit() {
  const Vector2 own = GetRect().Size();
  const Vector2 room = GetRect().Parent()->Size();
  if (own.x > 0 && own.y > 0) {
    // The larger ratio wins: 100 by 50 in a room of 200 by 200 gives 2 and 4, so it grows to 400
    // by 200. The lower limit keeps the scale above zero in an empty parent.
    GetObject().SetLocalScale(std::max({room.x / own.x, room.y / own.y, 0.01f}));
  }
}

COMPONENT(CoverParent);
