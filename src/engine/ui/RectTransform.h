#pragma once

#include <cstdint>
#include <limits>
#include <string>

#include "engine/Event.h"
#include "engine/Geometry.h"

class SceneObject;

/// How an object arranges its children.
enum class LayoutKind : uint8_t { NONE, ROW, COLUMN, GRID, STACK };
enum class Align : uint8_t { AUTO, START, CENTER, END, STRETCH, BETWEEN };

inline constexpr float UNSET = std::numeric_limits<float>::quiet_NaN();

/// What templates say about an object's box; code may change it and then calls
/// `RectTransform::MarkForRebuild`.
struct BoxStyle {
  LayoutKind layout = LayoutKind::NONE;
  float width = UNSET;  // wished sizes; unset = what the content needs
  float height = UNSET;
  float minWidth = UNSET;
  float minHeight = UNSET;
  float grow = 0;  // share of the room that the parent has left
  float paddingTop = 0, paddingRight = 0, paddingBottom = 0, paddingLeft = 0;
  Vector2 spacing;              // between columns, between rows
  int columns = 0;              // of a grid; 0 = as many as fit
  int rows = 0;                 // of a grid that grows to the right
  Align align = Align::AUTO;    // children across the direction: rows centre, columns stretch, stacks fill
  Align justify = Align::AUTO;  // children along the direction
  Align self = Align::AUTO;     // this one across the parent's direction, instead of the parent's `align`
  bool isFloating = false;      // placed by its anchors, out of the parent's row, column or grid
  bool clips = false;
  std::string look;
  float alpha = 1;
};

/// The rectangle of an object on the canvas, x to the right and y up.
///
/// Anchors are shares of the parent's size from its lower left; the rectangle hangs on them by its offsets.
/// The anchored position is the pivot seen from the anchors, the size delta the size less what the anchors
/// span. A parent that lays out its children (a row, column or grid) sets the place and size of those that
/// don't float.
class RectTransform final {
 public:
  explicit RectTransform(SceneObject& object) : _object(object) {}
  RectTransform(const RectTransform&) = delete;
  RectTransform& operator=(const RectTransform&) = delete;

  SceneObject& GetObject() const { return _object; }
  /// The enclosing rectangle; none for a canvas and for an object outside of one.
  RectTransform* Parent() const;

  Vector2 Pivot() const { return _pivot; }
  void SetPivot(Vector2 pivot);
  Vector2 AnchorMin() const { return _anchorMin; }
  Vector2 AnchorMax() const { return _anchorMax; }
  void SetAnchors(Vector2 min, Vector2 max);
  Vector2 AnchoredPosition() const { return _anchoredPosition; }
  void SetAnchoredPosition(Vector2 position);
  Vector2 SizeDelta() const { return _sizeDelta; }
  void SetSizeDelta(Vector2 delta);
  Vector2 OffsetMin() const { return _anchoredPosition - _sizeDelta * _pivot; }
  Vector2 OffsetMax() const { return _anchoredPosition + _sizeDelta * (Vector2{1, 1} - _pivot); }
  void SetOffsets(Vector2 min, Vector2 max);
  /// Anchors at the parent's corners, no offsets.
  void FillParent();

  Vector2 Size() const { return _size; }
  /// Sets the size, whatever the anchors span.
  void SetSize(Vector2 size);
  /// Seen from the pivot, in the object's own units.
  Rect LocalRect() const { return {-_pivot.x * _size.x, -_pivot.y * _size.y, _size.x, _size.y}; }
  /// The rectangle around it in the world: on the overlay canvas in pixels of the screen.
  Rect WorldRect() const;

  const BoxStyle& Style() const { return _style; }
  BoxStyle& Style() { return _style; }

  /// Sizes and places are final on return, without the dead, the inactive and those that ignore layout.
  void RebuildNow();
  /// Layout runs before the next drawing.
  void MarkForRebuild();

  /// Raised during layout, when the size has changed.
  Event<> SizeChangedEvent;

  /// Keeps the anchored position in step when code has moved the object itself.
  void MoveBy(Vector2 delta);
  /// Takes over everything that templates set.
  void CopyFrom(const RectTransform& original);

 private:
  friend class Layout;

  void Resolve();

  SceneObject& _object;
  Vector2 _pivot{0.5f, 0.5f};
  Vector2 _anchorMin{0.5f, 0.5f};
  Vector2 _anchorMax{0.5f, 0.5f};
  Vector2 _anchoredPosition;
  Vector2 _sizeDelta;
  Vector2 _size;
  BoxStyle _style;
};
