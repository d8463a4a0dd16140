#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <vector>

#include "engine/Event.h"
#include "engine/Geometry.h"

class CanvasGroup;
class Graphic;
class LayoutGroup;
class SceneObject;
class ShapeMask;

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
  bool isRaised = false;        // drawn over its siblings, wherever it stands among them
  bool clips = false;
  Vector2 softness;  // over how many units it fades out at the sides, and at top and bottom, if it clips
  std::string look;  // of the style file; several lie on top of each other
  float alpha = 1;
};

/// What changes the picture of an object and everything below it, but neither layout nor hits.
struct DrawEffect {
  float alpha = 1;
  float grey = 0;
  float light = 1;  // below 1 darker, above brighter
  float scale = 1;  // about the middle

  bool operator==(const DrawEffect&) const = default;
};

/// The rectangle of an object on the canvas, x to the right and y up.
///
/// Anchors are shares of the parent's size from its lower left; the rectangle hangs on them by its offsets.
/// The anchored position is the pivot seen from the anchors, the size delta the size less what the anchors
/// span. Where both anchors meet, the object is as large as its style says, or as its content needs.
///
/// A parent that lays out its children (a row, column or grid) sets the place and size of those that don't
/// float. A stack lets its children hang on their anchors inside its padding; those that were given none fill
/// it.
class RectTransform final {
 public:
  explicit RectTransform(SceneObject& object) : _object(object) {}
  RectTransform(const RectTransform&) = delete;
  RectTransform& operator=(const RectTransform&) = delete;

  SceneObject& GetObject() const { return _object; }
  /// The enclosing rectangle; none for a canvas and for an object outside of one.
  RectTransform* Parent() const;

  Vector2 Pivot() const { return _pivot; }
  /// The rectangle stays where it is.
  void SetPivot(Vector2 pivot);
  Vector2 AnchorMin() const { return _anchorMin; }
  Vector2 AnchorMax() const { return _anchorMax; }
  void SetAnchors(Vector2 min, Vector2 max);
  Vector2 AnchoredPosition() const { return _anchoredPosition; }
  void SetAnchoredPosition(Vector2 position);
  Vector2 SizeDelta() const;
  void SetSizeDelta(Vector2 delta);
  Vector2 OffsetMin() const { return _anchoredPosition - SizeDelta() * _pivot; }
  Vector2 OffsetMax() const { return _anchoredPosition + SizeDelta() * (Vector2{1, 1} - _pivot); }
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
  /// From a point of the screen to the object's own units, seen from the pivot.
  Vector2 FromScreen(Vector2 screenPoint) const;

  const BoxStyle& Style() const { return _style; }
  BoxStyle& Style() { return _style; }
  /// Another look, without a layout.
  void SetLook(std::string_view look);

  /// Lets what is cut off reach over an edge, from the lower left and from the upper right: a list fades out
  /// only where it goes on.
  void SetClipReach(Vector2 low, Vector2 high);

  /// What controls and groups do to the picture; each has its own part of it.
  const DrawEffect& Effect() const { return _effect; }
  void SetEffect(const DrawEffect& effect);

  /// Sizes and places are final on return, without the dead, the inactive and those that ignore layout.
  void RebuildNow();
  /// Layout runs before the next drawing.
  void MarkForRebuild();

  /// Raised at the end of a layout that has changed the size.
  Event<> SizeChangedEvent;

  /// Brings the anchored position in step when code has moved or turned the object itself.
  void FollowObject();
  /// Takes over everything that templates set.
  void CopyFrom(const RectTransform& original);

 private:
  friend class Canvas;
  friend class Canvases;
  friend class CanvasGroup;
  friend class Control;
  friend class Graphic;
  friend class Layout;
  friend class LayoutGroup;
  friend class MaskShape;
  friend class ShapeMask;

  /// The part of the parent on which the anchors lie, seen from the parent's pivot.
  Rect AnchorArea() const;
  /// Brings size and position in step with the anchors, as far as they alone decide.
  void Resolve();
  void Place(Vector2 position);

  SceneObject& _object;
  Vector2 _pivot{0.5f, 0.5f};
  Vector2 _anchorMin{0.5f, 0.5f};
  Vector2 _anchorMax{0.5f, 0.5f};
  Vector2 _anchoredPosition;
  Vector2 _sizeDelta;
  Vector2 _size;
  BoxStyle _style;
  DrawEffect _effect;
  Vector2 _reachLow;
  Vector2 _reachHigh;

  // Kept by Layout.
  std::vector<Graphic*> _graphics;
  LayoutGroup* _group = nullptr;
  ShapeMask* _mask = nullptr;
  CanvasGroup* _canvasGroup = nullptr;
  /// What it would like; the height holds for the present width.
  Vector2 _wish;
  Vector2 _toldSize;
  /// Where a row, column or grid has put it, from the parent's upper left, and the position that came of it.
  /// What code does to the position later stays until that changes.
  Vector2 _slot;
  Vector2 _slotPosition{UNSET, UNSET};
  /// Something here or below has changed since the last layout.
  bool _needsLayout = true;
  bool _isAnchored = false;
  /// It only opens a mask.
  bool _isMaskShape = false;
};
