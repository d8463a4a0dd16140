/*
 * Shows a long list through a few row holders that wander between `_visible` and `_free`.
 * `_places` knows where each item lies, `_motion` how far the list is scrolled, and a slot is a
 * place along the list that ItemOf maps to an item. Changes to items, view or position end in
 * Show, which does nothing before Init or while the list isn't live. It picks the rows in sight,
 * binds and measures those that need it, and then places them; a measured size can shift the
 * scroll position and the length, so it may take several rounds.
 */
#include "engine/ui/ScrollList.h"

#include <algorithm>
#include <cmath>

#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Scrollbar.h"

namespace {

/// Over how many units the rows fade out where the list goes on.
constexpr float FADE = 16;

}  // namespace

void ScrollList::TakeStyle() {
  const BoxStyle& style = GetRect().Style();
  _places.gap = _horizontal ? style.spacing.x : style.spacing.y;
  _places.lead = _horizontal ? style.paddingLeft : style.paddingTop;
  _places.trail = _horizontal ? style.paddingRight : style.paddingBottom;
  _places.view = _horizontal ? GetRect().Size().x : GetRect().Size().y;
  _places.loops = _loops;
}

void ScrollList::Init() {
  if (_isInitialized || !GetObject().IsAlive()) {
    return;
  }
  // Set before any hook runs, so that a hook that resets items, and with them calls Init again,
  // doesn't start over.
  _isInitialized = true;
  BoxStyle& style = GetRect().Style();
  style.clips = true;
  if (style.softness == Vector2()) {
    style.softness = _horizontal ? Vector2{FADE, 0} : Vector2{0, FADE};
  }
  if (!_horizontal && !_loops && !_scrollbar && !_thumb->empty()) {
    _scrollbar.Set(Scrollbar::Along(GetObject(), *_thumb).Get());
  }
  if (_scrollbar) {
    _scrollbar->ChangedEvent += {this, &ScrollList::SetNormalizedPosition};
  }
  // How much is in sight, and how many cells fit, must be known from now on.
  GetRect().RebuildNow();
  TakeStyle();
  // Sizes include the gap behind the row. Without a fixed row size, 50 is the estimate until a row
  // has been measured.
  _places.sizes.SetExpected((_rowSize > 0 ? *_rowSize : 50) + _places.gap);
  // Remembered before TakeView is subscribed, which ignores a size it already knows.
  _viewSize = GetRect().Size();
  GetRect().SizeChangedEvent += {this, &ScrollList::TakeView};
  OnViewKnown();
  OnInitialized();
  InitializedEvent();
  Show();
}

void ScrollList::ResetItems(int count, bool keepsVelocity) {
  _glide.isRunning = false;
  if (!keepsVelocity) {
    _motion.Stop();
  }
  for (const auto& holder : _visible) {
    holder->_isBound = false;
  }
  _places.sizes.SetCount(count);
  Show();
}

void ScrollList::InsertItems(int index, int count, Anchor anchor) {
  // Asked before the insertion, which would move the place of this index. Items added behind the
  // last one are never above the view.
  const bool isAbove = index < ItemCount() && _places.PlaceOf(index) < _motion.Position();
  _places.sizes.Insert(index, count);
  MoveIndices(index, count);
  if (anchor == Anchor::END || (anchor == Anchor::VIEW && isAbove)) {
    // Moves on by the length of the new items, so that what lay behind them stays where it was on
    // the screen.
    _motion.SetPosition(_motion.Position() + _places.sizes.Before(index + count) -
                        _places.sizes.Before(index));
  }
  Show();
}

void ScrollList::RemoveItems(int index, int count, Anchor anchor) {
  if (count <= 0) {
    return;
  }
  // Place and length must be read while the items still exist.
  const float from = _places.PlaceOf(index);
  const float length = _places.sizes.Before(index + count) - _places.sizes.Before(index);
  for (const auto& holder : _visible) {
    // A holder of a removed item keeps its index, which soon belongs to the item that moves up, so
    // it has to be bound again.
    holder->_isBound =
        holder->_isBound && (holder->_itemIndex < index || holder->_itemIndex >= index + count);
  }
  if (_glide.index >= index && _glide.index < index + count) {
    // Where it was going is gone.
    _glide.isRunning = false;
  }
  _places.sizes.Remove(index, count);
  MoveIndices(index + count, -count);
  if (anchor == Anchor::END) {
    _motion.SetPosition(_motion.Position() - length);
  } else if (anchor == Anchor::VIEW && from < _motion.Position()) {
    // Takes off only what was removed above the start of the view: items from 100 to 400 with the
    // view at 250 give min(300, 150), and the position becomes 100.
    _motion.SetPosition(_motion.Position() - std::min(length, _motion.Position() - from));
  }
  Show();
}

void ScrollList::MoveIndices(int from, int by) {
  _glide.index += _glide.index >= from ? by : 0;
  // A copy, because OnIndexChanged may lead to a change of the visible rows.
  for (const auto& holder : std::vector<Ref<ListHolder>>(_visible)) {
    if (holder->_itemIndex >= from) {
      holder->_itemIndex += by;
      holder->_slot += by;
      OnIndexChanged(*holder);
    }
  }
}

void ScrollList::Refresh() {
  for (const auto& holder : _visible) {
    holder->_isBound = false;
  }
  Show();
}

Ref<ListHolder> ScrollList::TakeHolder(int slot) {
  const int index = _places.ItemOf(slot);
  // From the back, so that the holder freed last is tried first.
  for (size_t i = _free.size(); i-- > 0;) {
    const Ref<ListHolder> holder = _free[i];
    if (CanServe(*holder, index)) {
      _free.erase(_free.begin() + static_cast<std::ptrdiff_t>(i));
      holder->_itemIndex = index;
      holder->Root().SetActive(true);
      return holder;
    }
  }
  Ref<ListHolder> holder = CreateViewsHolder(index);
  holder->_itemIndex = index;
  // Across the list it fills the room between the paddings.
  RectTransform& rect = holder->Root().GetRect();
  // Keeps the row out of the automatic layout, since Place positions it. The centred pivot below
  // matches the middle that Place computes, and lets a card shrink around its centre.
  rect.Style().isFloating = true;
  rect.SetPivot({0.5f, 0.5f});
  rect.SetAnchors(_horizontal ? Vector2{0, 0} : Vector2{0, 1}, _horizontal ? Vector2{0, 1} : Vector2{1, 1});
  return holder;
}

void ScrollList::Bind(ListHolder& holder) {
  // Set before the hook, so that a Refresh from inside it can clear the flag again and the row
  // counts as unbound.
  holder._isBound = true;
  const Ref<ListHolder> alive(&holder);
  Guarded([&] { UpdateViewsHolder(holder); });
  // With a fixed row size one measurement per item is enough; otherwise new content may mean a new
  // length at each binding.
  if (_rowSize <= 0 || !_places.sizes.IsMeasured(holder._itemIndex)) {
    Measure(holder);
  }
}

bool ScrollList::Measure(ListHolder& holder) {
  RectTransform& rect = holder.Root().GetRect();
  const BoxStyle& style = GetRect().Style();
  // Across the list the anchors stretch the row, so its delta is minus the paddings: 10 and 20 in
  // a view of 400 leave a row of 370.
  Vector2 delta = rect.SizeDelta();
  (_horizontal ? delta.y : delta.x) =
      _horizontal ? -style.paddingTop - style.paddingBottom : -style.paddingLeft - style.paddingRight;
  if (_rowSize > 0) {
    (_horizontal ? delta.x : delta.y) = *_rowSize;
  }
  if (rect.SizeDelta() != delta) {
    rect.SetSizeDelta(delta);
  }
  Layout::Settle(rect);
  return TakeSize(holder);
}

bool ScrollList::TakeSize(ListHolder& holder) {
  const int index = holder._itemIndex;
  // The hook that bound the row may have removed its item.
  if (index >= ItemCount()) {
    return false;
  }
  ItemSizes& sizes = _places.sizes;
  const Vector2 size = holder.Root().GetRect().Size();
  const float length = (_horizontal ? size.x : size.y) + _places.gap;
  const float change = length - sizes.Size(index);
  if (change == 0 && sizes.IsMeasured(index)) {
    return false;
  }
  // What lies above the view grows upward, so that the view stands still.
  const bool isAbove = _places.PlaceOf(holder._slot) < _motion.Position() && !_isJumping;
  sizes.SetSize(index, length);
  if (change != 0 && isAbove) {
    _motion.SetPosition(_motion.Position() + change);
  }
  if (change != 0) {
    Guarded([&] { OnSizeChanged(holder); });
  }
  return change != 0;
}

void ScrollList::Show() {
  if (!_isInitialized || !IsLive()) {
    return;
  }
  // Binding a row may change the items: then all is looked at once more, in the next frame.
  if (_isShowing) {
    _needsShowing = true;
    return;
  }
  TakeStyle();
  if (_places.view <= 0) {
    return;
  }
  _isShowing = true;
  _motion.SetLength(_places.Length());
  // Rows that turn out smaller than expected may bring the end nearer than the view is.
  for (int round = 0; round < 4; ++round) {
    // Only a list at rest is put back within its ends at once; a held or moving one may be beyond
    // them. Each round may bind rows and change the length, so the end is checked again, at most
    // four times.
    if (!_motion.IsHeld() && _motion.Velocity() == 0) {
      _motion.SetPosition(_motion.Position() - _motion.Beyond());
    }
    Guarded([&] { ShowRows(); });
    _motion.SetLength(_places.Length());
    if (_motion.IsHeld() || _motion.Velocity() != 0 || _motion.Beyond() == 0) {
      break;
    }
  }
  // Switched off only now, so that a holder freed and taken again in the same pass stays active
  // throughout.
  for (const auto& holder : std::vector<Ref<ListHolder>>(_free)) {
    holder->Root().SetActive(false);
  }
  Place();
  _isShowing = false;
}

void ScrollList::ShowRows() {
  // `_visible` is built anew; rows that are still in sight are taken back from `kept` by their
  // slot, without a new binding if they are bound.
  std::vector<Ref<ListHolder>> kept = std::exchange(_visible, {});
  std::erase_if(kept, [&](const Ref<ListHolder>& holder) {
    const bool isKept = holder->_itemIndex < ItemCount() &&
                        _places.IsSeen(holder->_slot, _motion.Position()) &&
                        CanServe(*holder, holder->_itemIndex);
    if (!isKept) {
      Free(*holder);
    }
    return !isKept;
  });
  const auto take = [&](int slot) {
    const auto found =
        std::find_if(kept.begin(), kept.end(), [&](const auto& row) { return row->_slot == slot; });
    Ref<ListHolder> holder;
    if (found != kept.end()) {
      holder = *found;
      kept.erase(found);
    } else {
      holder = TakeHolder(slot);
    }
    holder->_slot = slot;
    return holder;
  };
  const auto bind = [&](const Ref<ListHolder>& holder) {
    if (!holder->_isBound) {
      Bind(*holder);
    }
  };
  // The condition is worked out anew for each row, as binding can change sizes, position and the
  // number of items. At position 130 in a view of 500, a row placed at 600 is shown and one at 660
  // isn't.
  for (int slot = ItemCount() > 0 ? _places.SlotAt(_motion.Position()) : 0;
       (slot < ItemCount() || _places.IsEndless()) &&
       _places.PlaceOf(slot) < _motion.Position() + _places.view;
       ++slot) {
    _visible.push_back(take(slot));
    // A reference of its own keeps the holder valid while the hooks run.
    bind(Ref<ListHolder>(_visible.back()));
  }
  // Rows that were smaller than expected leave room above the first one.
  while (!_visible.empty() && ItemCount() > 0 && (_visible[0]->_slot > 0 || _places.IsEndless()) &&
         _places.PlaceOf(_visible[0]->_slot) > _motion.Position()) {
    _visible.insert(_visible.begin(), take(_visible[0]->_slot - 1));
    bind(Ref<ListHolder>(_visible[0]));
  }
  // Left over are, for example, second holders for a slot, which arise when items move up into the
  // place of removed ones.
  for (const auto& holder : kept) {
    Free(*holder);
  }
}

void ScrollList::Free(ListHolder& holder) {
  // The hook still sees the index of the item that the row showed.
  Guarded([&] { OnBeforeRecycle(holder); });
  holder._isBound = false;
  _free.push_back(&holder);
}

void ScrollList::Place() {
  const BoxStyle& style = GetRect().Style();
  const float half = _places.view / 2;
  for (const auto& holder : _visible) {
    if (holder->_itemIndex >= ItemCount()) {
      continue;
    }
    // Distance from the start of the view to the middle of the row; upright lists negate it, since
    // y grows upward while the list runs down.
    const float middle =
        _places.PlaceOf(holder->_slot) + _places.LengthOf(holder->_slot) / 2 - _motion.Position();
    holder->Root().GetRect().SetAnchoredPosition(
        _horizontal ? Vector2{middle, (style.paddingBottom - style.paddingTop) / 2}
                    : Vector2{(style.paddingLeft - style.paddingRight) / 2, -middle});
    if (_edgeScale != 1) {
      // Full size in the middle, `_edgeScale` at the edges and beyond: with 0.8 and a half view of
      // 250, a row 125 away from the middle gets 0.9.
      holder->Root().SetLocalScale(1 + (_edgeScale - 1) * std::min(1.0f, std::abs(middle - half) / half));
    }
  }
  const float length = _motion.Length();
  const bool isEndless = length == ScrollMotion::ENDLESS;
  if (_scrollbar) {
    _scrollbar->ShowView(_places.view, _places.view + (isEndless ? 0 : length), NormalizedPosition());
  }
  const float fade = _horizontal ? style.softness.x : style.softness.y;
  // An endless list has more at both sides, so both values are 0. Otherwise a fade of 16 at
  // position 6 leaves 10 at the start. For an upright list the start is the top, hence the swapped
  // vectors.
  const float atStart = std::clamp(fade - (isEndless ? fade : _motion.Position()), 0.0f, fade);
  const float atEnd = std::clamp(fade - (isEndless ? fade : length - _motion.Position()), 0.0f, fade);
  GetRect().SetClipReach(_horizontal ? Vector2{atStart, 0} : Vector2{0, atEnd},
                         _horizontal ? Vector2{atEnd, 0} : Vector2{0, atStart});
}

int ScrollList::FirstVisibleIndex() const { return _visible.empty() ? 0 : _visible.front()->_itemIndex; }

Ref<ListHolder> ScrollList::HolderOf(int index) const {
  // If a looping list shows the item twice, the holder nearer the start is returned.
  for (const auto& holder : _visible) {
    if (holder->_itemIndex == index) {
      return holder;
    }
  }
  return {};
}

void ScrollList::SetLoops(bool loops) {
  if (_loops != loops) {
    _loops = loops;
    Show();
  }
}

void ScrollList::SetPadding(float left, float right, float top, float bottom) {
  BoxStyle& style = GetRect().Style();
  style.paddingLeft = left;
  style.paddingRight = right;
  style.paddingTop = top;
  style.paddingBottom = bottom;
  GetRect().MarkForRebuild();
  Refresh();
}

void ScrollList::TakeView() {
  if (_viewSize == GetRect().Size()) {
    return;
  }
  _viewSize = GetRect().Size();
  Guarded([&] { OnViewResized(); });
  // Even with the same items, a new width can change the length of rows, so they are bound again.
  Refresh();
}

void ScrollList::Update() {
  if (!_isInitialized) {
    return;
  }
  const float seconds = Time::UnscaledDelta();
  // A glide takes the place of the motion's own step, so the two don't move the list in the same
  // frame.
  if (_glide.isRunning) {
    Glide(seconds);
  } else if (_motion.Step(seconds) || _needsShowing) {
    Show();
  }
  _needsShowing = false;
  Snap();
}

void ScrollList::OnEnable() {
  LayoutGroup::OnEnable();
  // Show did nothing while the list was disabled, so what has changed since is caught up here.
  if (_isInitialized) {
    Refresh();
  }
}

void ScrollList::OnDisable() {
  LayoutGroup::OnDisable();
  StopMovement();
  // A drag cut off by disabling would leave the motion held, and Show doesn't bring a held list
  // back within its ends.
  _motion.Release();
}

void ScrollList::OnDestroy() {
  for (const auto* holders : {&_visible, &_free}) {
    for (const auto& holder : *holders) {
      Guarded([&] { OnBeforeDestroy(*holder); });
    }
  }
  _visible.clear();
  _free.clear();
}

void ScrollList::SetLayoutHorizontal() {}

void ScrollList::SetLayoutVertical() {
  // A row whose content has changed may have another size now.
  bool isChanged = false;
  for (const auto& holder : _visible) {
    // TakeSize stands before `|| isChanged`, so that one changed row doesn't keep the others from
    // being measured. Rows of a fixed size are skipped, and so are all during Show, which measures
    // by itself.
    isChanged = (_rowSize <= 0 && holder->_isBound && !_isShowing && TakeSize(*holder)) || isChanged;
  }
  if (isChanged) {
    _motion.SetLength(_places.Length());
    // Moves the present rows at once; which rows are in sight is left to a later Show.
    Place();
    _needsShowing = true;
  }
}

COMPONENT_INTERFACE(ScrollList);
