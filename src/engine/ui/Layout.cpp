/*
 * Lays out a tree of rectangles one axis at a time, through a short-lived Layout that collects
 * whose size changed. Wish stores in _wish what a rectangle asks for; SetSizes then shares out a
 * parent's room as anchors, a group, a grid, a row or a column demand. Rows, columns and grids
 * only note a slot, which SetHeights turns into a position once both sizes hold. The flag
 * _needsLayout steers the passes: Resize raises it where a size really changes, and SetHeights,
 * the last pass, lowers it.
 */
#include "engine/ui/Layout.h"

#include <algorithm>
#include <cmath>

#include "engine/Log.h"
#include "engine/scene/GuardedOnce.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutGroup.h"

namespace {

// Along the axis 0 places count from the left, along the axis 1 from the top.

float& At(Vector2& v, int axis) { return axis == 0 ? v.x : v.y; }
float At(const Vector2& v, int axis) { return axis == 0 ? v.x : v.y; }

float Lead(const BoxStyle& style, int axis) { return axis == 0 ? style.paddingLeft : style.paddingTop; }
float Padding(const BoxStyle& style, int axis) {
  return axis == 0 ? style.paddingLeft + style.paddingRight : style.paddingTop + style.paddingBottom;
}
// Not a number stands for a size that the style leaves open; callers test for that before they use
// it.
float Wished(const BoxStyle& style, int axis) { return axis == 0 ? style.width : style.height; }
float Least(const BoxStyle& style, int axis) {
  const float least = axis == 0 ? style.minWidth : style.minHeight;
  return std::isnan(least) ? 0 : least;
}

/// The axis along which the children stand one after the other; none for stacks and grids.
int LineAxis(const BoxStyle& style) {
  return style.layout == LayoutKind::ROW ? 0 : style.layout == LayoutKind::COLUMN ? 1 : -1;
}

template <class F>
void ForActive(const RectTransform& rect, F&& call) {
  const SceneObject& object = rect.GetObject();
  for (size_t i = 0; i < object.ChildCount(); ++i) {
    if (SceneObject& child = object.Child(i); child.IsActiveSelf()) {
      call(child.GetRect());
    }
  }
}

std::vector<RectTransform*> InFlow(const RectTransform& rect) {
  std::vector<RectTransform*> children;
  children.reserve(rect.GetObject().ChildCount());
  ForActive(rect, [&](RectTransform& child) {
    if (!child.Style().isFloating) {
      children.push_back(&child);
    }
  });
  return children;
}

// By column, the children fill a column downward before the next begins: with two rows, child 3
// stands in column 1, row 1. Otherwise they fill row after row: with three columns, child 4 stands
// in column 1, row 1.
struct Cells {
  int columns = 1;
  int rows = 1;
  bool isByColumn = false;

  int Column(int i) const { return isByColumn ? i / rows : i % columns; }
  int Row(int i) const { return isByColumn ? i % rows : i / columns; }
};

// Given rows win over given columns, and divisions round up: five children in two rows need three
// columns.
Cells CellsOf(const BoxStyle& style, int count, float widest, float room) {
  Cells cells;
  if (style.rows > 0) {
    cells = {(count + style.rows - 1) / style.rows, style.rows, true};
  } else if (style.columns > 0) {
    cells.columns = style.columns;
  } else {
    const float step = widest + style.spacing.x;
    // The last column has no gap behind it, so one spacing is added to the room: 320 wide with
    // cells of 100 and gaps of 10 gives 330 / 110 = 3. The small addition keeps a rounding error
    // from losing a column that just fits.
    cells.columns = step > 0 ? static_cast<int>((room + style.spacing.x + 0.001f) / step) : count;
  }
  cells.columns = std::max(1, cells.columns);
  if (!cells.isByColumn) {
    cells.rows = (count + cells.columns - 1) / cells.columns;
  }
  return cells;
}

float Sum(const std::vector<float>& sizes, float gap) {
  float sum = sizes.empty() ? 0 : gap * static_cast<float>(sizes.size() - 1);
  for (const float size : sizes) {
    sum += size;
  }
  return sum;
}

// Alignments other than CENTER and END begin at the leading edge. If the room is negative, CENTER
// lets the child stick out equally on both sides.
float Free(Align align, float room) {
  return align == Align::CENTER ? room / 2 : align == Align::END ? room : 0;
}

}  // namespace

void Layout::Run(RectTransform& root) {
  // Who hears of a new size may change something again; a ring of such answers ends after a few rounds.
  for (int round = 0; round < 4 && root._needsLayout; ++round) {
    Layout layout;
    layout.WishWidth(root);
    // A topmost rectangle without a size takes what its content wishes. Its height is looked at
    // again below, because wished heights are known only after the widths are set.
    if (!root.Parent() && root._size == Vector2()) {
      root._size = root._wish;
    }
    layout.SetWidths(root);
    layout.WishHeight(root);
    if (!root.Parent() && root._size.y == 0) {
      root._size.y = root._wish.y;
    }
    layout.SetHeights(root);
    layout.Tell();
  }
}

void Layout::Settle(RectTransform& child) {
  Layout layout;
  layout.WishWidth(child);
  // The width comes before SetWidths, since a change raises the flag without which the passes
  // below would skip the child. The same holds for the height before SetHeights.
  layout.ResizeAnchored(child, 0);
  layout.SetWidths(child);
  layout.WishHeight(child);
  layout.ResizeAnchored(child, 1);
  layout.SetHeights(child);
  // SetHeights resolves the positions of what is below the child but not the child's own, so that
  // is done here, with both sizes final.
  child.Resolve();
  layout.Tell();
}

void Layout::Tell() {
  for (const auto& object : _resized) {
    Guarded([&] { object->GetRect().SizeChangedEvent(); });
  }
}

// Children go first, since the parent's wish is made from theirs. An unflagged child keeps its
// _wish from the last time, and the parent still reads it. A change further down is found only if
// each rectangle on the way to it is flagged.
void Layout::WishWidth(RectTransform& rect) {
  if (rect._needsLayout) {
    ForActive(rect, [&](RectTransform& child) { WishWidth(child); });
    Wish(rect, 0);
  }
}

// This reaches more than WishWidth did: a child whose width changed in SetWidths was flagged
// there, so its height is asked for anew.
void Layout::WishHeight(RectTransform& rect) {
  if (rect._needsLayout) {
    ForActive(rect, [&](RectTransform& child) { WishHeight(child); });
    Wish(rect, 1);
  }
}

void Layout::Wish(RectTransform& rect, int axis) {
  const BoxStyle& style = rect._style;
  float wish = Wished(style, axis);
  // A size given by the style settles the wish, and neither group nor graphics are asked.
  // Otherwise the content is asked, and the largest answer counts.
  if (std::isnan(wish)) {
    const float width = std::max(0.0f, rect._size.x - Padding(style, 0));
    if (const LayoutGroup* group = rect._group) {
      wish = 0;
      GuardedOnce(*group,
                  [&] { wish = axis == 0 ? group->PreferredWidth() : group->PreferredHeight(rect._size.x); });
    } else {
      wish = WishOfChildren(rect, axis) + Padding(style, axis);
    }
    for (const Graphic* graphic : rect._graphics) {
      float own = UNSET;
      // A graphic is asked with the width inside the padding: 300 wide with 10 on each side asks
      // for the height at 280. A group gets the full width instead and has to deal with the
      // padding itself. A graphic that answers UNSET has no say.
      GuardedOnce(*graphic,
                  [&] { own = axis == 0 ? graphic->PreferredWidth() : graphic->PreferredHeight(width); });
      wish = std::isnan(own) ? wish : std::max(wish, own + Padding(style, axis));
    }
  }
  // The minimum comes last, so it holds even against a given size: width 20 with minWidth 50
  // wishes 50.
  At(rect._wish, axis) = std::max(wish, Least(style, axis));
}

float Layout::WishOfChildren(const RectTransform& rect, int axis) {
  const BoxStyle& style = rect._style;
  if (style.layout == LayoutKind::GRID) {
    const Children children = InFlow(rect);
    return axis == 0 ? GridWidth(rect, children) : Sum(GridHeights(rect, children), style.spacing.y);
  }
  const bool isAlong = LineAxis(style) == axis;
  float sum = 0;
  float largest = 0;
  int count = 0;
  ForActive(rect, [&](const RectTransform& child) {
    if (child._style.isFloating) {
      return;
    }
    float wish = At(child._wish, axis);
    if (LineAxis(style) < 0) {
      const float span = At(child._anchorMax, axis) - At(child._anchorMin, axis);
      const bool fills = span > 0 || (style.layout == LayoutKind::STACK && !child._isAnchored);
      const auto isBackdrop = [](const Graphic* graphic) { return graphic->IsBackdrop(); };
      // A childless part that would fill its parent anyway and shows nothing but backdrops, or
      // nothing at all, has no say in the parent's size. It takes whatever size the others bring
      // about.
      if (fills && std::isnan(Wished(child._style, axis)) && child.GetObject().ChildCount() == 0 &&
          std::all_of(child._graphics.begin(), child._graphics.end(), isBackdrop)) {
        return;
      }
      if (child._isAnchored && span > 0) {
        // This turns the sum in ResizeAnchored around, to find the parent's size that gives the
        // child its wish: a wish of 100 with a size delta of -20 and a span of 0.5 needs 240, as
        // 240 * 0.5 - 20 = 100.
        wish = (wish - At(child._sizeDelta, axis)) / span;
      }
    }
    sum += wish;
    largest = std::max(largest, wish);
    ++count;
  });
  return isAlong && count > 0 ? sum + At(style.spacing, axis) * static_cast<float>(count - 1) : largest;
}

void Layout::Resize(RectTransform& rect, int axis, float size) {
  size = std::max(0.0f, size);
  // Only a real change raises the flag, so a subtree whose sizes stay the same is skipped by the
  // passes that follow.
  if (At(rect._size, axis) != size) {
    At(rect._size, axis) = size;
    rect._needsLayout = true;
  }
}

void Layout::ResizeAnchored(RectTransform& rect, int axis) {
  const RectTransform* parent = rect.Parent();
  if (parent && parent->_style.layout == LayoutKind::STACK && !rect._isAnchored && !rect._style.isFloating) {
    // A part of a stack that was given no anchors fills it, or stands in its middle with the size it was
    // given.
    const bool fills = std::isnan(Wished(rect._style, axis));
    At(rect._anchorMin, axis) = fills ? 0 : 0.5f;
    At(rect._anchorMax, axis) = fills ? 1 : 0.5f;
    At(rect._sizeDelta, axis) = 0;
  }
  const float span = At(rect._anchorMax, axis) - At(rect._anchorMin, axis);
  // Without a span the wish is the size, and the delta is made to match it. With one, the area
  // counts: 400 wide, a span of 0.5 and a delta of -20 give 180. The parent's size along this axis
  // must be set before.
  if (span == 0) {
    Resize(rect, axis, At(rect._wish, axis));
    At(rect._sizeDelta, axis) = At(rect._size, axis);
  } else {
    Resize(rect, axis, At(rect.AnchorArea().Size(), axis) * span + At(rect._sizeDelta, axis));
  }
}

void Layout::SetWidths(RectTransform& rect) {
  if (!rect._needsLayout) {
    return;
  }
  // The children get their widths before the descent, because that may flag them, and only flagged
  // ones are entered.
  SetSizes(rect, 0);
  ForActive(rect, [&](RectTransform& child) { SetWidths(child); });
}

void Layout::SetHeights(RectTransform& rect) {
  if (!rect._needsLayout) {
    return;
  }
  SetSizes(rect, 1);
  const Rect own = rect.LocalRect();
  // Groups, rows, columns and grids place their children by slots; in the other layouts, and for
  // floating children, the anchors decide.
  const bool isPlaced =
      rect._group || (rect._style.layout != LayoutKind::NONE && rect._style.layout != LayoutKind::STACK);
  ForActive(rect, [&](RectTransform& child) {
    if (isPlaced && !child._style.isFloating) {
      child._anchorMin = child._anchorMax = {0, 1};
      child._sizeDelta = child._size;
      // Slots count downward from the top left corner, positions upward and to the pivot. With x
      // at 0 and the top at 200, a slot of (10, 20) for a size of 100 by 40 with its pivot in the
      // middle becomes (60, 160).
      const Vector2 position{own.x + child._slot.x + child._pivot.x * child._size.x,
                             own.Top() - child._slot.y - (1 - child._pivot.y) * child._size.y};
      // The comparison is with the last position the slot gave, not with where the child is now.
      // So a child that was moved by other means isn't pulled back until its slot changes.
      if (child._slotPosition != position) {
        child._slotPosition = position;
        child.Place(position);
        child.FollowObject();
      }
    } else {
      child.Resolve();
    }
    SetHeights(child);
  });
  rect._needsLayout = false;
  // Compared with the size told last, a size that changed between passes and came back is no news.
  // Graphics hear of it at once, listeners of the event only in Tell, when the whole tree has been
  // laid out.
  if (std::exchange(rect._toldSize, rect._size) != rect._size) {
    for (Graphic* graphic : rect._graphics) {
      GuardedOnce(*graphic, [&] { graphic->OnResized(); });
    }
    if (!rect.SizeChangedEvent.IsEmpty()) {
      _resized.push_back(&rect._object);
    }
  }
}

void Layout::SetSizes(RectTransform& rect, int axis) {
  ForActive(rect, [&](RectTransform& child) {
    // Floating children follow their anchors in every layout, even below a group. A group goes
    // before the layout of the style.
    if (child._style.isFloating || (!rect._group && (rect._style.layout == LayoutKind::NONE ||
                                                     rect._style.layout == LayoutKind::STACK))) {
      ResizeAnchored(child, axis);
    }
  });
  if (rect._group) {
    LayoutGroup& group = *rect._group;
    GuardedOnce(group, [&] { axis == 0 ? group.SetLayoutHorizontal() : group.SetLayoutVertical(); });
  } else if (rect._style.layout == LayoutKind::GRID) {
    axis == 0 ? PutGridWidths(rect) : PutGridHeights(rect);
  } else if (const int line = LineAxis(rect._style); line >= 0) {
    line == axis ? PutAlong(rect, axis) : PutAcross(rect, axis);
  }
}

void Layout::Put(RectTransform& child, int axis, float place, float size) {
  Resize(child, axis, size);
  At(child._slot, axis) = place;
}

// A share in growing always means yes, and a given size without one means no. A row or column asks
// its children only along its own line, so one wrapping text deep inside can make a whole chain of
// rows yield.
bool Layout::Yields(const RectTransform& rect, int axis) {
  const BoxStyle& style = rect._style;
  if (style.grow > 0 || !std::isnan(Wished(style, axis))) {
    return style.grow > 0;
  }
  const Children children = LineAxis(style) == axis ? InFlow(rect) : Children();
  return style.clips ||
         std::any_of(rect._graphics.begin(), rect._graphics.end(),
                     [](const Graphic* graphic) { return graphic->Yields(); }) ||
         std::any_of(children.begin(), children.end(),
                     [&](const RectTransform* child) { return Yields(*child, axis); });
}

void Layout::PutAlong(RectTransform& rect, int axis) {
  const BoxStyle& style = rect._style;
  const Children children = InFlow(rect);
  // Without this, the number of gaps below, an unsigned size less one, would wrap around for no
  // children.
  if (children.empty()) {
    return;
  }
  float gap = At(style.spacing, axis);
  float free = At(rect._size, axis) - Padding(style, axis) - gap * static_cast<float>(children.size() - 1);
  float grow = 0;
  for (const RectTransform* child : children) {
    const float wish = At(child->_wish, axis);
    free -= wish;
    grow += child->_style.grow;
  }
  float yielding = 0;
  for (const RectTransform* child : children) {
    yielding += free < 0 && Yields(*child, axis) ? At(child->_wish, axis) : 0;
  }
  // Shares that add up to less than 1 take only that part of the free room: of 90, a single child
  // with grow 0.5 gets 45, and justify deals with the rest.
  const float spread = free > 0 && grow > 0 ? free / std::max(1.0f, grow) : 0;
  // What is lacking is taken from the yielding children in proportion to their wishes. Wishes of
  // 200 and 100 in a room of 240, where only the first yields, give a cut of 60 / 200 = 0.3 and
  // sizes of 140 and 100.
  const float cut = free < 0 && yielding > 0 ? std::min(1.0f, -free / yielding) : 0;
  // When there is too little room nothing is left to distribute, so the children start at the
  // leading edge and run over the far end, whatever justify says.
  free = free > 0 ? free - spread * grow : 0;
  if (style.justify == Align::BETWEEN && children.size() > 1) {
    gap += free / static_cast<float>(children.size() - 1);
  }
  float place = Lead(style, axis) + Free(style.justify, free);
  for (RectTransform* child : children) {
    float size = At(child->_wish, axis) + spread * child->_style.grow;
    if (cut > 0 && Yields(*child, axis)) {
      // A minimum may hold a child above its cut size; the others don't make up for it, and the
      // line then stays too long.
      size = std::max(size * (1 - cut), Least(child->_style, axis));
    }
    Put(*child, axis, place, size);
    place += size + gap;
  }
}

void Layout::PutAcross(RectTransform& rect, int axis) {
  const BoxStyle& style = rect._style;
  const float room = std::max(0.0f, At(rect._size, axis) - Padding(style, axis));
  // Axis 1 is across a row, whose children are centered unless told otherwise; axis 0 is across a
  // column, whose children are stretched.
  const Align usual = style.align != Align::AUTO ? style.align : axis == 1 ? Align::CENTER : Align::STRETCH;
  const Children children = InFlow(rect);
  for (RectTransform* child : children) {
    const Align align = child->_style.self != Align::AUTO ? child->_style.self : usual;
    const bool isGiven = !std::isnan(Wished(child->_style, axis));
    const float wish = At(child->_wish, axis);
    // A given size is kept even if it is larger than the room, while a mere wish is limited to it.
    const float size = isGiven                   ? wish
                       : align == Align::STRETCH ? std::max(room, Least(child->_style, axis))
                                                 : std::min(wish, room);
    Put(*child, axis, Lead(style, axis) + Free(align, room - size), size);
  }
  if (axis == 0 || style.align != Align::AUTO) {
    return;
  }
  // Texts of different sizes stand on one line, that of the largest.
  float lowest = 0;
  for (const RectTransform* child : children) {
    // LineOf answers UNSET for what isn't plain text. That must stay the second argument: a
    // comparison with it is false, so max keeps the first. For the same reason such children
    // aren't moved below.
    lowest = std::max(lowest, LineOf(*child));
  }
  for (RectTransform* child : children) {
    if (const float line = LineOf(*child); line < lowest) {
      // With lines at 4 and 7 below the middle, the first text moves down by 3.
      child->_slot.y += lowest - line;
    }
  }
}

float Layout::LineOf(const RectTransform& child) {
  const bool isText =
      child._graphics.size() == 1 && child._style.look.empty() && child._style.self == Align::AUTO;
  return isText ? child._graphics[0]->Baseline() : UNSET;
}

float Layout::GridWidth(const RectTransform& rect, const Children& children) {
  const BoxStyle& style = rect._style;
  const int count = static_cast<int>(children.size());
  // While the room is still unknown, a grid without given rows or columns wishes for all its
  // children side by side. Five children of at most 80 in two rows with gaps of 10 wish 3 * 80 + 2
  // * 10 = 260.
  const int columns = style.rows > 0      ? (count + style.rows - 1) / style.rows
                      : style.columns > 0 ? style.columns
                                          : count;
  return columns == 0 ? 0
                      : Widest(children) * static_cast<float>(columns) +
                            style.spacing.x * static_cast<float>(columns - 1);
}

float Layout::Widest(const Children& children) {
  float widest = 0;
  for (const RectTransform* child : children) {
    widest = std::max(widest, child->_wish.x);
  }
  return widest;
}

std::vector<float> Layout::GridHeights(const RectTransform& rect, const Children& children) {
  const int count = static_cast<int>(children.size());
  const Cells cells = CellsOf(rect._style, count, Widest(children), rect._size.x - Padding(rect._style, 0));
  // Given rows count even if no child reaches them: they are 0 high, but their gaps remain.
  // Without children there are no rows and so no gaps either.
  std::vector<float> heights(count == 0 ? 0 : static_cast<size_t>(cells.rows));
  for (int i = 0; i < count; ++i) {
    float& height = heights[static_cast<size_t>(cells.Row(i))];
    height = std::max(height, children[static_cast<size_t>(i)]->_wish.y);
  }
  return heights;
}

void Layout::PutGridWidths(RectTransform& rect) {
  const BoxStyle& style = rect._style;
  const Children children = InFlow(rect);
  const int count = static_cast<int>(children.size());
  const float room = rect._size.x - Padding(style, 0);
  float width = Widest(children);
  const Cells cells = CellsOf(style, count, width, room);
  const auto columns = static_cast<float>(cells.columns);
  const float gaps = style.spacing.x * (columns - 1);
  // A given number of columns shares the width, unless the author says where the cells stand.
  if (style.columns > 0 && (style.justify == Align::AUTO || style.justify == Align::STRETCH)) {
    // Four columns with gaps of 10 in a room of 430 become (430 - 30) / 4 = 100 wide each,
    // whatever the children wish.
    width = std::max(0.0f, room - gaps) / columns;
  }
  // Only columns that hold a child are aligned. Two children of 80 in four centered columns with
  // gaps of 10 use 170 of 430 and start 130 behind the padding.
  const float used = std::min(columns, static_cast<float>(count));
  const float start =
      Lead(style, 0) + Free(style.justify, room - width * used - style.spacing.x * std::max(0.0f, used - 1));
  for (int i = 0; i < count; ++i) {
    Put(*children[static_cast<size_t>(i)], 0,
        start + (width + style.spacing.x) * static_cast<float>(cells.Column(i)), width);
  }
}

void Layout::PutGridHeights(RectTransform& rect) {
  const BoxStyle& style = rect._style;
  const Children children = InFlow(rect);
  const int count = static_cast<int>(children.size());
  const Cells cells = CellsOf(style, count, Widest(children), rect._size.x - Padding(style, 0));
  const std::vector<float> heights = GridHeights(rect, children);
  std::vector<float> places;
  float place = Lead(style, 1);
  // The rows are stacked from the top at the heights of their tallest children. They don't share
  // out spare height, which remains below them.
  for (const float height : heights) {
    places.push_back(place);
    place += height + style.spacing.y;
  }
  for (int i = 0; i < count; ++i) {
    RectTransform& child = *children[static_cast<size_t>(i)];
    const auto row = static_cast<size_t>(cells.Row(i));
    const Align align = child._style.self != Align::AUTO ? child._style.self : style.align;
    // Unless the child has a height of its own or is aligned otherwise, it becomes as high as its
    // row, so that the cells of a row match.
    const bool fills = (align == Align::AUTO || align == Align::STRETCH) && std::isnan(child._style.height);
    const float size = fills ? heights[row] : child._wish.y;
    Put(child, 1, places[row] + Free(align, heights[row] - size), size);
  }
}
