/*
 * Keeps a number within two limits, shows it by the anchors of fill and handle, and lets the
 * pointer change it. Pointer, callers and new limits all go through Set, which places the parts
 * and raises the event only if the value differs. Place turns the value into a share of the track,
 * and Follow does the reverse.
 */
#include "engine/ui/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/PointerData.h"
#include "engine/ui/RectTransform.h"

void Slider::Set(float value, bool tells) {
  value = std::isnan(value) ? 0 : value;
  // Rounded before the limits are applied, so a limit that isn't whole wins: 2.7 becomes 3, then
  // 2.5 if that is the maximum.
  value = _whole ? std::nearbyint(value) : value;
  // If the limits are crossed, the minimum wins; std::clamp would be undefined there.
  value = std::max(*_min, std::min(value, *_max));
  if (_value != value) {
    _value = value;
    Place();
    if (tells) {
      ChangedEvent(value);
    }
  }
}

void Slider::SetMin(float min) {
  _min = min;
  Set(_value, true);
  Place();
}

void Slider::SetMax(float max) {
  _max = max;
  Set(_value, true);
  // Needed even if the value stays: 5 stands at 0.5 of 0 to 10, but at 0.25 of 0 to 20.
  Place();
}

void Slider::Place() {
  // Limits that are equal or crossed give 0 and avoid a division by 0.
  const float share = _max > _min ? (_value - _min) / (_max - _min) : 0;
  if (_fill) {
    RectTransform& fill = _fill->GetRect();
    fill.SetAnchors({0, fill.AnchorMin().y}, {share, fill.AnchorMax().y});
    // It begins where the track does, not where the handle can stand.
    const float lead = GetRect().Style().paddingLeft;
    fill.SetOffsets({-lead, fill.OffsetMin().y}, {0, fill.OffsetMax().y});
  }
  if (_handle) {
    RectTransform& handle = _handle->GetRect();
    handle.SetAnchors({share, handle.AnchorMin().y}, {share, handle.AnchorMax().y});
  }
}

void Slider::Follow(const PointerData& data) {
  const BoxStyle& style = GetRect().Style();
  const Rect rect = GetRect().LocalRect();
  const float width = rect.width - style.paddingLeft - style.paddingRight;
  if (IsUsable() && width > 0) {
    // Counted from the inner edge of the left padding. With width 200 and paddings of 10, a touch
    // 100 from the left is 90 of 180, so half way; Set limits touches outside.
    const float place = GetRect().FromScreen(data.position).x - rect.x - style.paddingLeft;
    SetValue(_min + place / width * (_max - _min));
  }
}

void Slider::OnPointerDown(PointerData& data) {
  Control::OnPointerDown(data);
  Follow(data);
}

void Slider::OnDrag(PointerData& data) { Follow(data); }
void Slider::Awake() { Place(); }

void Slider::ShowState() {
  Control::ShowState();
  // Its track doesn't shrink under the finger.
  DrawEffect effect = GetRect().Effect();
  effect.scale = 1;
  GetRect().SetEffect(effect);
}

COMPONENT(Slider);
OPERATION(Slider, SetValue);
