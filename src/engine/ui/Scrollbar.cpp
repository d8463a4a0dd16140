/*
 * Turns a value and a handle size into the anchors of the handle, and a pointer position back into
 * a value. Set and SetSize limit their input to 0 to 1 and call Place only on a change. Place and
 * ShareAt mirror backward directions in the same way, so the rest of the code counts from the end
 * where the value is 0. A press stores `_grip` first, and each drag then subtracts it.
 */
#include "engine/ui/Scrollbar.h"

#include <algorithm>

#include "engine/ui/PointerData.h"
#include "engine/ui/RectTransform.h"

namespace {

constexpr float WIDTH = 5;

/// Not a number counts as 0.
float Share(float value) { return value > 0 ? std::min(value, 1.0f) : 0; }

}  // namespace

void Scrollbar::Set(float value, bool tells) {
  value = Share(value);
  // An equal value ends here, so a listener that sets the same value again causes no loop. The
  // event comes after Place, when value and handle agree.
  if (_value != value) {
    _value = value;
    Place();
    if (tells) {
      ChangedEvent(value);
    }
  }
}

void Scrollbar::SetSize(float size) {
  size = Share(size);
  if (_size != size) {
    _size = size;
    Place();
  }
}

void Scrollbar::SetDirection(ScrollDirection direction) {
  _direction = direction;
  Place();
}

void Scrollbar::ShowView(float view, float whole, float value) {
  // The half unit keeps rounding from showing a bar: a view of 500 hides it for a whole of 500.4.
  GetObject().SetActive(whole > view + 0.5f);
  // Keeps the handle big enough to grip: 600 of 12000 would be 0.05 and becomes 0.08.
  SetSize(whole > 0 ? std::max(0.08f, view / whole) : 1);
  // A position that is merely shown raises no event.
  SetValueSilently(value);
}

Ref<Scrollbar> Scrollbar::Along(SceneObject& object, std::string_view look) {
  const auto bar = SceneObject::New("Scrollbar", &object);
  RectTransform& rect = bar->GetRect();
  rect.Style().isFloating = true;
  rect.SetPivot({1, 0.5f});
  rect.SetAnchors({1, 0}, {1, 1});
  rect.SetSizeDelta({WIDTH, -12});
  rect.SetAnchoredPosition({-2, 0});
  const auto handle = SceneObject::New("Handle", bar.Get());
  handle->GetRect().SetLook(look);
  const auto scrollbar = bar->Add<Scrollbar>();
  scrollbar->_handle.Set(handle.Get());
  // Comes after the handle is set, because it calls Place, which does nothing without one. In this
  // direction a value of 1 puts the handle at the top.
  scrollbar->SetDirection(ScrollDirection::BOTTOM_TO_TOP);
  return scrollbar;
}

RectTransform* Scrollbar::Handle() const { return _handle ? &_handle->GetRect() : nullptr; }

void Scrollbar::Place() {
  if (!_handle) {
    return;
  }
  const bool isAcross =
      _direction == ScrollDirection::LEFT_TO_RIGHT || _direction == ScrollDirection::RIGHT_TO_LEFT;
  const bool isBackward =
      _direction == ScrollDirection::RIGHT_TO_LEFT || _direction == ScrollDirection::TOP_TO_BOTTOM;
  // The value runs only over the part of the track that the handle leaves free. Value 0.25 with
  // size 0.2 covers 0.2 to 0.4, or 0.6 to 0.8 when backward.
  float from = _value * (1 - _size);
  from = isBackward ? 1 - from - _size : from;
  const float to = from + _size;
  _handle->GetRect().SetAnchors(isAcross ? Vector2{from, 0} : Vector2{0, from},
                                isAcross ? Vector2{to, 1} : Vector2{1, to});
}

// Isn't limited: a pointer outside the track gives less than 0 or more than 1, which Set cuts off
// later.
float Scrollbar::ShareAt(const PointerData& data) const {
  const Rect rect = GetRect().LocalRect();
  const Vector2 point = GetRect().FromScreen(data.position) - rect.Min();
  const bool isAcross =
      _direction == ScrollDirection::LEFT_TO_RIGHT || _direction == ScrollDirection::RIGHT_TO_LEFT;
  const float length = isAcross ? rect.width : rect.height;
  const float share = length > 0 ? (isAcross ? point.x : point.y) / length : 0;
  const bool isBackward =
      _direction == ScrollDirection::RIGHT_TO_LEFT || _direction == ScrollDirection::TOP_TO_BOTTOM;
  return isBackward ? 1 - share : share;
}

void Scrollbar::OnPointerDown(PointerData& data) {
  Control::OnPointerDown(data);
  const float from = _value * (1 - _size);
  const float at = ShareAt(data);
  // The handle is gripped where it was touched; a touch of the track brings its middle there.
  _grip = at >= from && at <= from + _size ? at - from : _size / 2;
  // The press counts as a first drag. With value 0.5 and size 0.2 the handle covers 0.4 to 0.6: a
  // touch at 0.45 has a grip of 0.05 and leaves the value at 0.4 / 0.8 = 0.5, while one at 0.9 has
  // a grip of 0.1 and gives 1.
  OnDrag(data);
}

void Scrollbar::OnDrag(PointerData& data) {
  // A handle as long as the track has no way to go, and the division below would be by 0.
  if (IsUsable() && _size < 1) {
    SetValue((ShareAt(data) - _grip) / (1 - _size));
  }
}

void Scrollbar::Awake() { Place(); }

void Scrollbar::ShowState() {
  Control::ShowState();
  DrawEffect effect = GetRect().Effect();
  // Set after the base class has shown its state, so no scale from there remains.
  effect.scale = 1;
  GetRect().SetEffect(effect);
}

COMPONENT(Scrollbar);
OPERATION(Scrollbar, SetValue);
OPERATION(Scrollbar, SetSize);
