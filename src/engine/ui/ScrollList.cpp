#include "engine/ui/ScrollList.h"

#include <algorithm>
#include <cmath>

#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/ui/Layout.h"
#include "engine/ui/PointerData.h"
#include "engine/ui/Scrollbar.h"

namespace {

/// Units for one notch of a mouse wheel.
constexpr float NOTCH = 60;
/// Slower than this, in units per second, it looks for its place to rest.
constexpr float SNAP_SPEED = 160;
constexpr float SNAP_SECONDS = 0.25f;

/// Over how many units the rows fade out where the list goes on.
constexpr float FADE = 16;

int Wrapped(int slot, int count) { return ((slot % count) + count) % count; }
int Round(int slot, int count) { return (slot - Wrapped(slot, count)) / count; }

}  // namespace

// Items stand in slots. In an endless list the slots go on in both directions, and the item of a slot is
// found by its remainder; elsewhere slot and item are the same.

float ScrollList::Gap() const {
  return _horizontal ? GetRect().Style().spacing.x : GetRect().Style().spacing.y;
}
float ScrollList::Lead() const {
  return _horizontal ? GetRect().Style().paddingLeft : GetRect().Style().paddingTop;
}
float ScrollList::Trail() const {
  return _horizontal ? GetRect().Style().paddingRight : GetRect().Style().paddingBottom;
}
float ScrollList::View() const { return _horizontal ? GetRect().Size().x : GetRect().Size().y; }

float ScrollList::PlaceOf(int slot) const {
  const int count = ItemCount();
  return Lead() + _sizes.Before(Wrapped(slot, count)) +
         _sizes.Total() * static_cast<float>(Round(slot, count));
}

int ScrollList::SlotAt(float place) const {
  place -= Lead();
  const float total = _sizes.Total();
  const int round = IsEndless() && total > 0 ? static_cast<int>(std::floor(place / total)) : 0;
  return _sizes.At(place - total * static_cast<float>(round)) + round * ItemCount();
}

bool ScrollList::IsEndless() const { return _loops && _sizes.Total() >= View() + _sizes.Size(0); }

void ScrollList::FitLength() {
  const float length = ItemCount() == 0 ? 0 : Lead() + _sizes.Total() - Gap() + Trail() - View();
  _motion.SetLength(ItemCount() > 0 && IsEndless() ? ScrollMotion::ENDLESS : length);
}

void ScrollList::Init() {
  if (_isInitialized || !GetObject().IsAlive()) {
    return;
  }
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
  _sizes.SetExpected((_rowSize > 0 ? *_rowSize : 50) + Gap());
  _viewSize = GetRect().Size();
  GetRect().SizeChangedEvent += {this, &ScrollList::TakeView};
  OnViewKnown();
  OnInitialized();
  InitializedEvent();
}

void ScrollList::ResetItems(int count, bool keepsVelocity) {
  _glide.isRunning = false;
  if (!keepsVelocity) {
    _motion.Stop();
  }
  for (const auto& holder : _visible) {
    holder->_isBound = false;
  }
  _sizes.Reset(count);
  Show();
}

void ScrollList::InsertItems(int index, int count, Anchor anchor) {
  const float before = index < ItemCount() ? PlaceOf(index) : 0;
  const bool isAbove = index < ItemCount() && before < _motion.Position();
  _sizes.Insert(index, count);
  for (const auto& holder : _visible) {
    if (holder->_itemIndex >= index) {
      holder->_itemIndex += count;
      holder->_slot += count;
      OnIndexChanged(*holder);
    }
  }
  if (anchor == Anchor::END) {
    _motion.SetPosition(_motion.Position() + _sizes.Before(index + count) - _sizes.Before(index));
  } else if (anchor == Anchor::VIEW && isAbove) {
    _motion.SetPosition(_motion.Position() + PlaceOf(index + count) - PlaceOf(index));
  }
  Show();
}

void ScrollList::RemoveItems(int index, int count, Anchor anchor) {
  const float from = PlaceOf(index);
  const float to = from + _sizes.Before(index + count) - _sizes.Before(index);
  for (const auto& holder : _visible) {
    if (holder->_itemIndex >= index + count) {
      holder->_itemIndex -= count;
      holder->_slot -= count;
      OnIndexChanged(*holder);
    } else if (holder->_itemIndex >= index) {
      holder->_isBound = false;
    }
  }
  _sizes.Remove(index, count);
  if (anchor == Anchor::END) {
    _motion.SetPosition(_motion.Position() - (to - from));
  } else if (anchor == Anchor::VIEW && from < _motion.Position()) {
    _motion.SetPosition(_motion.Position() - (std::min(to, _motion.Position()) - from));
  }
  Show();
}

void ScrollList::Refresh() {
  for (const auto& holder : _visible) {
    holder->_isBound = false;
  }
  Show();
}

void ScrollList::ScheduleMeasuring() {
  for (const auto& holder : _visible) {
    holder->Root().GetRect().MarkForRebuild();
  }
}

Ref<ListHolder> ScrollList::TakeHolder(int slot) {
  const int index = Wrapped(slot, ItemCount());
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
  rect.Style().isFloating = true;
  rect.SetPivot({0.5f, 0.5f});
  rect.SetAnchors(_horizontal ? Vector2{0, 0} : Vector2{0, 1}, _horizontal ? Vector2{0, 1} : Vector2{1, 1});
  return holder;
}

void ScrollList::Bind(ListHolder& holder) {
  holder._isBound = true;
  const Ref<ListHolder> alive(&holder);
  Guarded([&] { UpdateViewsHolder(holder); });
  if (_rowSize <= 0 || !_sizes.IsMeasured(holder._itemIndex)) {
    Measure(holder);
  }
}

bool ScrollList::Measure(ListHolder& holder) {
  RectTransform& rect = holder.Root().GetRect();
  const BoxStyle& style = GetRect().Style();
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
  const Vector2 size = holder.Root().GetRect().Size();
  const float length = (_horizontal ? size.x : size.y) + Gap();
  const int index = holder._itemIndex;
  const float change = length - _sizes.Size(index);
  if (change == 0 && _sizes.IsMeasured(index)) {
    return false;
  }
  // What lies above the view grows upward, so that the view stands still.
  const bool isAbove = PlaceOf(holder._slot) < _motion.Position() && !_isJumping;
  _sizes.SetSize(index, length);
  if (change != 0 && isAbove) {
    _motion.SetPosition(_motion.Position() + change);
  }
  if (change != 0) {
    OnSizeChanged(holder);
  }
  return change != 0;
}

void ScrollList::Show() {
  if (!_isInitialized || _isShowing || !IsLive() || View() <= 0) {
    return;
  }
  _isShowing = true;
  FitLength();
  if (!_motion.IsHeld() && _motion.Velocity() == 0) {
    _motion.SetPosition(_motion.Position() - _motion.Beyond());
  }
  const std::vector<Ref<ListHolder>> before = std::exchange(_visible, {});
  std::vector<Ref<ListHolder>> kept;
  const auto isInView = [&](int slot) {
    const float place = PlaceOf(slot);
    return place + _sizes.Size(Wrapped(slot, ItemCount())) > _motion.Position() &&
           place < _motion.Position() + View();
  };
  for (const auto& holder : before) {
    if (ItemCount() > 0 && holder->_itemIndex < ItemCount() && holder->_itemIndex >= 0 &&
        isInView(holder->_slot) && CanServe(*holder, holder->_itemIndex)) {
      kept.push_back(holder);
    } else {
      Guarded([&] { OnBeforeRecycle(*holder); });
      holder->_isBound = false;
      _free.push_back(holder);
    }
  }
  if (ItemCount() > 0) {
    const int last = IsEndless() ? std::numeric_limits<int>::max() : ItemCount();
    for (int slot = SlotAt(_motion.Position()); slot < last && PlaceOf(slot) < _motion.Position() + View();
         ++slot) {
      const auto found =
          std::find_if(kept.begin(), kept.end(), [&](const auto& holder) { return holder->_slot == slot; });
      const Ref<ListHolder> holder = found != kept.end() ? *found : TakeHolder(slot);
      holder->_slot = slot;
      _visible.push_back(holder);
      if (!holder->_isBound) {
        Bind(*holder);
      }
    }
    // Rows that were smaller than expected leave room above the first one.
    while (!_visible.empty() && PlaceOf(_visible.front()->_slot) > _motion.Position() &&
           (IsEndless() || _visible.front()->_slot > 0)) {
      const int slot = _visible.front()->_slot - 1;
      const auto found =
          std::find_if(kept.begin(), kept.end(), [&](const auto& holder) { return holder->_slot == slot; });
      const Ref<ListHolder> holder = found != kept.end() ? *found : TakeHolder(slot);
      holder->_slot = slot;
      _visible.insert(_visible.begin(), holder);
      if (!holder->_isBound) {
        Bind(*holder);
      }
    }
  }
  for (const auto& holder : kept) {
    if (std::find(_visible.begin(), _visible.end(), holder) == _visible.end()) {
      _free.push_back(holder);
    }
  }
  for (const auto& holder : _free) {
    holder->Root().SetActive(false);
  }
  FitLength();
  Place();
  _isShowing = false;
}

void ScrollList::Place() {
  const BoxStyle& style = GetRect().Style();
  const float view = View();
  for (const auto& holder : _visible) {
    RectTransform& rect = holder->Root().GetRect();
    const float length = _sizes.Size(holder->_itemIndex) - Gap();
    const float middle = PlaceOf(holder->_slot) + length / 2 - _motion.Position();
    rect.SetAnchoredPosition(_horizontal ? Vector2{middle, (style.paddingBottom - style.paddingTop) / 2}
                                         : Vector2{(style.paddingLeft - style.paddingRight) / 2, -middle});
    if (_edgeScale != 1 && view > 0) {
      const float away = std::min(1.0f, std::abs(middle - view / 2) / (view / 2));
      holder->Root().SetLocalScale(1 + (_edgeScale - 1) * away);
    }
  }
  if (_scrollbar) {
    const float whole = view + (_motion.Length() == ScrollMotion::ENDLESS ? 0 : _motion.Length());
    _scrollbar->ShowView(view, whole, NormalizedPosition());
  }
  const float fade = _horizontal ? style.softness.x : style.softness.y;
  const auto reach = [&](float beyond) { return std::clamp(fade - beyond, 0.0f, fade); };
  const bool isEndless = _motion.Length() == ScrollMotion::ENDLESS;
  const float atStart = isEndless ? 0 : reach(_motion.Position());
  const float atEnd = isEndless ? 0 : reach(_motion.Length() - _motion.Position());
  GetRect().SetClipReach(_horizontal ? Vector2{atStart, 0} : Vector2{0, atEnd},
                         _horizontal ? Vector2{atEnd, 0} : Vector2{0, atStart});
}

int ScrollList::FirstVisibleIndex() const { return _visible.empty() ? 0 : _visible.front()->_itemIndex; }

Ref<ListHolder> ScrollList::HolderOf(int index) const {
  for (const auto& holder : _visible) {
    if (holder->_itemIndex == index) {
      return holder;
    }
  }
  return {};
}

float ScrollList::Target(int index, float placeInView, float placeInItem) const {
  if (!IsEndless()) {
    // The first and the last item bring the padding with them.
    if (index == 0 && placeInView == 0 && placeInItem == 0) {
      return 0;
    }
    if (index == ItemCount() - 1 && placeInView == 1 && placeInItem == 1) {
      return _motion.Length();
    }
  }
  int slot = index;
  if (IsEndless()) {
    // The nearest of all places where it stands.
    const float total = _sizes.Total();
    slot += ItemCount() * static_cast<int>(std::lround((_motion.Position() - PlaceOf(index)) / total));
  }
  const float target = PlaceOf(slot) + (_sizes.Size(index) - Gap()) * placeInItem - View() * placeInView;
  return IsEndless() ? target : std::max(0.0f, std::min(target, _motion.Length()));
}

void ScrollList::ScrollTo(int index, float placeInView, float placeInItem) {
  if (index < 0 || index >= ItemCount()) {
    return;
  }
  StopMovement();
  // What comes into sight is measured on the way, which may move the target.
  _isJumping = true;
  for (int i = 0; i < 4; ++i) {
    FitLength();
    const float target = Target(index, placeInView, placeInItem);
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
  _glide = {true, index, placeInView, placeInItem, _motion.Position(), seconds, 0};
  return true;
}

void ScrollList::StopMovement() {
  _motion.Stop();
  _glide.isRunning = false;
}

float ScrollList::NormalizedPosition() const {
  const float length = _motion.Length();
  return length > 0 && length != ScrollMotion::ENDLESS ? 1 - _motion.Position() / length : 1;
}

void ScrollList::SetNormalizedPosition(float position) {
  StopMovement();
  if (ItemCount() > 0 && position >= 1) {
    ScrollTo(0);
  } else if (ItemCount() > 0 && position <= 0) {
    ScrollTo(ItemCount() - 1, 1, 1);
  } else if (_motion.Length() != ScrollMotion::ENDLESS) {
    _motion.SetPosition((1 - position) * _motion.Length());
    Show();
  }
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
  const int count = ItemCount();
  Guarded([&] { OnViewResized(); });
  if (ItemCount() == count) {
    _sizes.Reset(count);
  }
  Refresh();
}

void ScrollList::Glide(float seconds) {
  _glide.passed += seconds;
  const float share = std::min(1.0f, _glide.passed / _glide.seconds);
  const float eased = share * (2 - share);
  _isJumping = true;
  const float target = Target(_glide.index, _glide.placeInView, _glide.placeInItem);
  _motion.SetPosition(_glide.from + (target - _glide.from) * eased);
  Show();
  _isJumping = false;
  if (share >= 1) {
    _glide.isRunning = false;
    ScrollTo(_glide.index, _glide.placeInView, _glide.placeInItem);
  }
}

void ScrollList::Snap() {
  if (std::isnan(*_snapsTo) || _visible.empty() || _motion.IsHeld() || !_isLoose ||
      std::abs(_motion.Velocity()) > SNAP_SPEED) {
    return;
  }
  _isLoose = false;
  const float line = _motion.Position() + View() * _snapsTo;
  const auto distance = [&](const Ref<ListHolder>& holder) {
    return std::abs(PlaceOf(holder->_slot) + (_sizes.Size(holder->_itemIndex) - Gap()) * _snapsTo - line);
  };
  const auto nearest = std::min_element(_visible.begin(), _visible.end(), [&](const auto& a, const auto& b) {
    return distance(a) < distance(b);
  });
  SmoothScrollTo((*nearest)->_itemIndex, SNAP_SECONDS, _snapsTo, _snapsTo);
}

void ScrollList::Update() {
  if (!_isInitialized) {
    return;
  }
  const float seconds = Time::UnscaledDelta();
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
  if (_isInitialized) {
    Refresh();
  }
}

void ScrollList::OnDisable() {
  LayoutGroup::OnDisable();
  StopMovement();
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
    isChanged = (_rowSize <= 0 && holder->_isBound && !_isShowing && TakeSize(*holder)) || isChanged;
  }
  if (isChanged) {
    FitLength();
    Place();
    _needsShowing = true;
  }
}

void ScrollList::OnPointerDown(PointerData&) { StopMovement(); }

bool ScrollList::TakesDrag(const PointerData& data) const {
  const Vector2 way = data.position - data.pressPosition;
  return _horizontal == (std::abs(way.x) > std::abs(way.y));
}

void ScrollList::OnBeginDrag(PointerData&) {
  StopMovement();
  _motion.Grip();
}

void ScrollList::OnDrag(PointerData& data) {
  const Vector2 way = GetRect().FromScreen(data.position) - GetRect().FromScreen(data.position - data.delta);
  _motion.Pull(_horizontal ? -way.x : way.y, View());
  Show();
}

void ScrollList::OnEndDrag(PointerData&) {
  _motion.Release();
  _isLoose = true;
}

void ScrollList::OnWheel(PointerData&, float x, float y) {
  StopMovement();
  const float target = _motion.Position() + (_horizontal ? x - y : -y) * NOTCH;
  _motion.SetPosition(_motion.Length() == ScrollMotion::ENDLESS ? target
                                                                : std::clamp(target, 0.0f, _motion.Length()));
  _isLoose = true;
  Show();
}

COMPONENT_INTERFACE(ScrollList);
