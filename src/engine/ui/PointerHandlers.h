#pragma once

#include "engine/Geometry.h"

struct PointerData;

// What a component implements to hear of a finger (or a mouse) on its object. Such a component makes the
// whole rectangle of its object catch the pointer. Press, click and drag go to the nearest object upward that
// handles them; there all live components are told, in order. Enter and exit go to all objects upward.

class IPointerDownHandler {
 public:
  virtual void OnPointerDown(PointerData& data) = 0;

 protected:
  ~IPointerDownHandler() = default;
};

/// Told to whoever got the press, wherever the finger is by then.
class IPointerUpHandler {
 public:
  virtual void OnPointerUp(PointerData& data) = 0;

 protected:
  ~IPointerUpHandler() = default;
};

/// The press and the release came over the same object.
class IPointerClickHandler {
 public:
  virtual void OnPointerClick(PointerData& data) = 0;

 protected:
  ~IPointerClickHandler() = default;
};

class IPointerEnterHandler {
 public:
  virtual void OnPointerEnter(PointerData& data) = 0;

 protected:
  ~IPointerEnterHandler() = default;
};

class IPointerExitHandler {
 public:
  virtual void OnPointerExit(PointerData& data) = 0;

 protected:
  ~IPointerExitHandler() = default;
};

/// A drag begins once the finger has moved some way; its release doesn't click.
class IDragHandler {
 public:
  /// A press on the object or on something below it, before anybody else hears of it.
  virtual void OnPotentialDrag(PointerData&) {}
  virtual void OnBeginDrag(PointerData&) {}
  virtual void OnDrag(PointerData& data) = 0;
  virtual void OnEndDrag(PointerData&) {}
  /// Whether it wants a drag in this direction; else the next one above is asked.
  virtual bool TakesDrag(const PointerData&) const { return true; }

 protected:
  ~IDragHandler() = default;
};

/// The wheel of a mouse, in notches: y up, x to the right.
class IWheelHandler {
 public:
  virtual void OnWheel(PointerData& data, float x, float y) = 0;

 protected:
  ~IWheelHandler() = default;
};

class ISelectHandler {
 public:
  virtual void OnSelect() = 0;

 protected:
  ~ISelectHandler() = default;
};

class IDeselectHandler {
 public:
  /// `data` is the press that took the selection away; none if code did.
  virtual void OnDeselect(PointerData* data) = 0;

 protected:
  ~IDeselectHandler() = default;
};

/// Refuses hits at some points of an object and of everything below it.
class IHitFilter {
 public:
  /// `screenPoint` is in pixels from the lower left corner.
  virtual bool IsHitAllowed(Vector2 screenPoint) const = 0;

 protected:
  ~IHitFilter() = default;
};
