/*
 * Moves the list by changing the position in `_motion` and then calling Show, which brings the
 * visible items in line with it. Jumps end at once, while a glide keeps its goal in `_glide` and
 * is carried on by Glide with the time passed. Grip, pull and release of a finger go to `_motion`.
 * A release or a turn of the wheel also sets `_isLoose`, which lets Snap start one glide to a
 * resting place once the list is slow enough.
 */
#include <algorithm>
#include <cmath>

#include "engine/ui/PointerData.h"
#include "engine/ui/ScrollList.h"

// How a list moves: by call, under a finger, by itself.

namespace {

/// Units for one notch of a mouse wheel.
constexpr float NOTCH = 60;
/// Slower than this, in units per second, it looks for its place to rest.
constexpr float SNAP_SPEED = 160;
constexpr float SNAP_SECONDS = 0.25f;

}  // namespace

void ScrollList::ScrollTo(int index, float placeInView, float placeInItem) {
  if (index < 0 || index >= ItemCount()) {
    return;
  }
  StopMovement();
  // What comes into sight is measured on the way, which may move the target.
  _isJumping = true;
  // Show can change measured lengths and with them the target, so it is asked for again, at most
  // four times. The first pass moves and shows even if the list already stands there; later ones
  // end once the target is less than 0.01 away.
  for (int i = 0; i < 4; ++i) {
    TakeStyle();
    const float target = _places.PositionFor(index, placeInView, placeInItem, _motion.Position());
    if (i > 0 && std::abs(target - _motion.Position()) < 0.01f) {
      break;
    }
    _motion.SetPosition(target);
    Show();
  }
  _isJumping = false;
}

bool ScrollList::SmoothScrollTo(int index, float seconds, float placeInView, float placeInItem,
                                bool replaces) {
  if (index < 0 || index >= ItemCount() || (_glide.isRunning && !replaces)) {
    return false;
  }
  if (seconds <= 0) {
    ScrollTo(index, placeInView, placeInItem);
    return true;
  }
  _motion.Stop();
  // Keeps the item and not its position, since Glide asks for the target again in each step.
  _glide = {true, index, placeInView, placeInItem, _motion.Position(), seconds, 0};
  return true;
}

// Ends the swing and the glide, but leaves a grip and `_isLoose` as they are.
void ScrollList::StopMovement() {
  _motion.Stop();
  _glide.isRunning = false;
}

float ScrollList::NormalizedPosition() const {
  const float length = _motion.Length();
  // Runs from 1 at the start to 0 at the end: position 100 of length 400 gives 0.75. An empty or
  // endless list gives 1.
  return length > 0 && length != ScrollMotion::ENDLESS ? 1 - _motion.Position() / length : 1;
}

void ScrollList::SetNormalizedPosition(float position) {
  StopMovement();
  if (ItemCount() > 0 && position >= 1) {
    ScrollTo(0);
  } else if (ItemCount() > 0 && position <= 0) {
    // Aligns the end of the last item with the end of the view. Going by item lets ScrollTo
    // correct the target while lengths are still being measured.
    ScrollTo(ItemCount() - 1, 1, 1);
  } else if (_motion.Length() != ScrollMotion::ENDLESS) {
    _motion.SetPosition((1 - position) * _motion.Length());
    Show();
  }
}

void ScrollList::Glide(float seconds) {
  _glide.passed += seconds;
  const float share = std::min(1.0f, _glide.passed / _glide.seconds);
  // Starts fast and slows to a stop: after half the time it has covered 0.5 * 1.5 = 0.75 of the
  // way.
  const float eased = share * (2 - share);
  _isJumping = true;
  const float target =
      _places.PositionFor(_glide.index, _glide.placeInView, _glide.placeInItem, _motion.Position());
  _motion.SetPosition(_glide.from + (target - _glide.from) * eased);
  Show();
  _isJumping = false;
  if (share >= 1) {
    _glide.isRunning = false;
    // The last Show may have moved the target once more, so ScrollTo settles it.
    ScrollTo(_glide.index, _glide.placeInView, _glide.placeInItem);
  }
}

void ScrollList::Snap() {
  // Not a number in `_snapsTo` turns snapping off.
  if (std::isnan(*_snapsTo) || _visible.empty() || _motion.IsHeld() || !_isLoose ||
      std::abs(_motion.Velocity()) > SNAP_SPEED) {
    return;
  }
  // Cleared before the glide starts, so its end doesn't set off another snap.
  _isLoose = false;
  // The line in the view that items are drawn to. With position 1000, view 600 and `_snapsTo` 0.5
  // it is 1300; an item at 1180 of length 200 has its middle at 1280 and is 20 away.
  const float line = _motion.Position() + _places.view * _snapsTo;
  const auto distance = [&](const Ref<ListHolder>& holder) {
    return std::abs(_places.PlaceOf(holder->_slot) + _places.LengthOf(holder->_slot) * _snapsTo - line);
  };
  const auto nearest = std::min_element(_visible.begin(), _visible.end(), [&](const auto& a, const auto& b) {
    return distance(a) < distance(b);
  });
  SmoothScrollTo((*nearest)->_itemIndex, SNAP_SECONDS, _snapsTo, _snapsTo);
}

void ScrollList::OnPotentialDrag(PointerData& data) {
  // A touch that stops it means nothing else.
  data.isEligibleForClick = data.isEligibleForClick && !_motion.IsFast();
  // Must follow IsFast, since it sets the speed to 0.
  StopMovement();
}

bool ScrollList::TakesDrag(const PointerData& data) const {
  const Vector2 way = data.position - data.pressPosition;
  // Takes only drags along its own axis; an exact diagonal counts as vertical.
  return _horizontal == (std::abs(way.x) > std::abs(way.y));
}

void ScrollList::OnBeginDrag(PointerData&) {
  StopMovement();
  _motion.Grip();
}

void ScrollList::OnDrag(PointerData& data) {
  // Both points are converted before subtracting, so the way is in the list's own units and not in
  // those of the screen.
  const Vector2 way = GetRect().FromScreen(data.position) - GetRect().FromScreen(data.position - data.delta);
  _motion.Pull(_horizontal ? -way.x : way.y, _places.view);
  Show();
}

void ScrollList::OnEndDrag(PointerData&) {
  _motion.Release();
  _isLoose = true;
}

void ScrollList::OnWheel(PointerData&, float x, float y) {
  StopMovement();
  // A horizontal list also obeys the vertical wheel: y of -1 moves either kind 60 units towards
  // the end.
  const float target = _motion.Position() + (_horizontal ? x - y : -y) * NOTCH;
  // The wheel stops at the ends, where a finger could pull beyond them.
  _motion.SetPosition(_motion.Length() == ScrollMotion::ENDLESS ? target
                                                                : std::clamp(target, 0.0f, _motion.Length()));
  _isLoose = true;
  Show();
}
