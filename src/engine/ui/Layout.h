#pragma once

#include <vector>

#include "engine/Object.h"
#include "engine/ui/RectTransform.h"

/// Gives rectangles their sizes and places, in four passes: wished widths from below upward, widths from
/// above downward, wished heights upward, heights and places downward. So a text knows its width before it is
/// asked for its height. What has not changed since the last time is skipped.
class Layout {
 public:
  // Both end by telling those whose size has changed.

  /// Everything below the topmost rectangle, which keeps its own size if it has one.
  static void Run(RectTransform& root);
  /// One child and everything below it, as large as its anchors and its content say, in a parent whose size
  /// holds.
  static void Settle(RectTransform& child);

 private:
  using Children = std::vector<RectTransform*>;

  Layout() = default;
  void Tell();

  void WishWidth(RectTransform& rect);
  void SetWidths(RectTransform& rect);
  void WishHeight(RectTransform& rect);
  void SetHeights(RectTransform& rect);

  // The axis is 0 for widths and 1 for heights.

  static void Wish(RectTransform& rect, int axis);
  static float WishOfChildren(const RectTransform& rect, int axis);
  static float GridWidth(const RectTransform& rect, const Children& children);
  static std::vector<float> GridHeights(const RectTransform& rect, const Children& children);
  static float Widest(const Children& children);

  /// Whether it can do with less room than it wishes: a text that wraps, what scrolls or is cut off, and a
  /// row with one of these.
  static bool Yields(const RectTransform& rect, int axis);

  void SetSizes(RectTransform& rect, int axis);
  void Resize(RectTransform& rect, int axis, float size);
  void ResizeAnchored(RectTransform& rect, int axis);
  void Put(RectTransform& child, int axis, float place, float size);
  void PutAlong(RectTransform& rect, int axis);
  void PutAcross(RectTransform& rect, int axis);
  /// Where the letters of a child that is nothing but a line of text stand below its middle.
  static float LineOf(const RectTransform& child);
  void PutGridWidths(RectTransform& rect);
  void PutGridHeights(RectTransform& rect);

  std::vector<Ref<SceneObject>> _resized;
};
