/*
 * Darkens the screen and leaves holes in the shade, either several fixed ones through `Show` or a
 * single moving one through `StartDraw`. The moving hole is always the first; `Follow` compares
 * its target with the last aim and size and starts tweens for what has changed. Both ways begin
 * with `Clear`, which stops all motion and hides holes and outline, to be used again later. A hole
 * that takes hits stops presses, except where `IsHitAllowed` says no.
 */
#include "ui/guide/ShapePointer.h"

#include <cmath>

#include "framework/Debug.h"

namespace {

constexpr float MOVE_DURATION = 0.5f;
constexpr float CHANGE_SIZE_DURATION = 0.7f;
constexpr float OUTLINE_START_DELAY = 0.5f;
/// Far larger than the screen: from there a hole closes in.
constexpr Vector2 IDLE_SIZE{4000, 4000};
/// Smaller changes of a target's size are how it breathes.
constexpr float NOTICEABLE = 1;

// A round hole has to reach the corners, so its diameter is the diagonal: a target of 30 by 40
// gets 50, and 60 with both scales at 1.2.
Vector2 SizeOfHole(const TargetPointerConfig& config, Vector2 target) {
  const bool isRound =
      config.Shape == TargetPointerShape::CIRCLE || config.Shape == TargetPointerShape::CIRCLE_BLURRY;
  const float diagonal = std::hypot(target.x, target.y);
  return (isRound ? Vector2{diagonal, diagonal} : target) * Vector2{config.ScaleX, config.ScaleY};
}

bool IsNear(Vector2 a, Vector2 b) {
  return std::abs(a.x - b.x) < NOTICEABLE && std::abs(a.y - b.y) < NOTICEABLE;
}

}  // namespace

void ShapePointer::Show(const std::vector<Hole>& holes, float alpha) {
  GetObject().SetActive(true);
  Clear();
  _overlap->SetCurrentState(OverlapType::BLACK_SHADE);
  _overlap->SetShadeAlpha(alpha);
  Place(holes);
}

// Holes beyond the given ones stay as they are; hiding them is up to `Clear`.
void ShapePointer::Place(const std::vector<Hole>& holes) {
  for (size_t i = 0; i < holes.size(); ++i) {
    MaskShape& shape = HoleAt(i);
    shape.GetImage().SetSprite(holes[i].Sprite);
    // The first hole may still take hits from an earlier `StartDraw`.
    shape.GetImage().SetTakesHits(false);
    shape.GetRect().SetSize(holes[i].Size);
    shape.GetRect().SetAnchoredPosition(holes[i].Position);
  }
}

void ShapePointer::StartDraw(const TargetPointerConfig& config, const Rect& target,
                             const Ref<::Sprite>& shape) {
  GetObject().SetActive(true);
  Clear();
  _config = config;
  const auto* look = _looks.Find([&](const auto& each) { return each.Shape == config.Shape; });
  // Without a hole nothing may be dimmed.
  _overlap->GetObject().SetActive(look);
  if (!look) {
    Debug::LogError("ShapePointer: no config for {0} found", EnumName(config.Shape));
  }
  _overlap->SetCurrentState(config.OverlapType);
  if (look && config.OverlapType == OverlapType::BLACK_SHADE) {
    _overlap->SetShadeAlpha(config.ShadeAlpha);
    MaskShape& hole = HoleAt(0);
    hole.GetImage().SetSprite(shape ? shape : *look->Sprite);
    hole.SetRadius(look->Radius);
    hole.GetImage().SetTakesHits(true);
    hole.GetRect().SetSize(IDLE_SIZE);
    // Timed apart from `_resize`, which starts anew whenever the target's size changes; presses
    // would otherwise be held back each time.
    _closingIn = DelayedCall(CHANGE_SIZE_DURATION, {this, &ShapePointer::HandleClosedIn}).Link(*this);
  }
  MoveTo({});
  // Comes before `Follow`, whose `CloseIn` gives the size to the current outline and starts its
  // animation.
  if (look && !config.OutlineDisabled) {
    ShowOutline(*look);
  }
  Follow(target);
}

void ShapePointer::Follow(const Rect& target) {
  const RectTransform& own = GetRect();
  const Vector2 low = own.FromScreen(target.Min());
  const Vector2 high = own.FromScreen(target.Max());
  const Vector2 size = SizeOfHole(_config, high - low);
  // Compared with the last size acted on, so small steps add up: from 100, a change to 100.6 does
  // nothing, but 101.2 then counts.
  if (!IsNear(size, _size)) {
    CloseIn(size);
  }
  const Vector2 aim = (low + high) / 2 + _config.Offset;
  if (aim != _aim) {
    _aim = aim;
    // The new tween sets out from where the hole is now, so a target that keeps moving causes no
    // jump.
    _move.Kill();
    _move = Tween::To(this, &ShapePointer::HolePosition, &ShapePointer::MoveTo, aim, MOVE_DURATION)
                .Ease(Ease::OUT_QUAD);
  }
}

void ShapePointer::CloseIn(Vector2 size) {
  _size = size;
  if (_currentOutline) {
    _currentOutline->HandleSizeChanged(size * _config.OutlineScale);
    _currentOutline->StartAnimation(OUTLINE_START_DELAY);
  }
  // Hidden holes stay in the list, so a transparent step may find one here that isn't in use.
  if (!_holes.empty() && _holes[0]->GetObject().IsActive()) {
    _resize.Kill();
    _resize = Tween::Size(_holes[0], size, CHANGE_SIZE_DURATION).Ease(Ease::OUT_QUAD);
  }
}

// With an open place the hole goes on taking hits, and `IsHitAllowed` lets through those inside
// the place. Without one it stops taking them, and the whole hole is open.
void ShapePointer::HandleClosedIn() { _holes[0]->GetImage().SetTakesHits(_openPlace.has_value()); }

void ShapePointer::SetOpenPlace(const std::optional<Rect>& place) {
  // While the hole closes in it has to take hits; `HandleClosedIn` then applies whatever place is
  // set by that time.
  if (_openPlace.has_value() != place.has_value() && !_holes.empty() && !IsResizeProcessNow()) {
    _holes[0]->GetImage().SetTakesHits(place.has_value());
  }
  _openPlace = place;
}

bool ShapePointer::IsHitAllowed(Vector2 screenPoint) const {
  return !_openPlace || IsResizeProcessNow() || !_openPlace->Contains(screenPoint);
}

void ShapePointer::MoveTo(Vector2 position) {
  _position = position;
  if (!_holes.empty()) {
    _holes[0]->GetRect().SetAnchoredPosition(position);
  }
  if (_currentOutline) {
    _currentOutline->GetRect().SetAnchoredPosition(position);
  }
}

void ShapePointer::Hide() {
  Clear();
  GetObject().SetActive(false);
}

void ShapePointer::Clear() {
  _move.Kill();
  _resize.Kill();
  _closingIn.Kill();
  if (const auto outline = std::exchange(_currentOutline, {})) {
    outline->StopAnimation();
    outline->GetObject().SetActive(false);
  }
  for (const auto& hole : _holes) {
    hole->GetObject().SetActive(false);
  }
  // `StartDraw` may have turned the shade off for a shape without a look.
  _overlap->GetObject().SetActive(true);
  _openPlace.reset();
  _size = {};
  _aim = {UNSET, UNSET};
}

MaskShape& ShapePointer::HoleAt(size_t index) {
  while (_holes.size() <= index) {
    _holes.push_back(_hole.Make(*_overlap));
  }
  _holes[index]->GetObject().SetActive(true);
  return *_holes[index];
}

void ShapePointer::ShowOutline(const ShapeLook& look) {
  // A reference into the map, so that a new outline is kept for the next step of the same shape.
  Ref<AbstractGuideOutline>& outline = _outlines[look.Shape];
  if (!outline) {
    outline = look.Outline.Make(_outlineContainer.Get());
  }
  outline->GetObject().SetActive(true);
  _currentOutline = outline;
}

COMPONENT(ShapePointer);
