/*
 * Scrolls one content object inside a clipped view by drag, wheel, bar or momentum. Two motions,
 * one per axis, hold the scroll state, but the content's own position has the last word:
 * ReadContent copies it into them before a step, a grip or a wheel notch, and MoveContent writes
 * the result back and raises the event. Both motions count from the upper left, so x has the
 * opposite sign of the content's x, while y has the same sign.
 */
#include "engine/ui/ScrollArea.h"

#include <algorithm>
#include <cmath>

#include "engine/Time.h"
#include "engine/ui/PointerData.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Scrollbar.h"

namespace {

/// Units for one notch of a mouse wheel.
constexpr float NOTCH = 60;

/// Over how many units the content fades out where it goes on.
constexpr float FADE = 16;

}  // namespace

RectTransform& ScrollArea::Content() const {
  return _content ? _content->GetRect() : GetObject().Child(0).GetRect();
}

bool ScrollArea::HasContent() const { return _content || GetObject().ChildCount() > 0; }

void ScrollArea::SetContent(SceneObject* content) {
  // The old content must be let go before `_content` changes, because Content() answers with the
  // new one afterwards.
  if (HasContent()) {
    Content().SizeChangedEvent -= {this, &ScrollArea::HandleResized};
  }
  _content.Set(content);
  HangContent();
}

void ScrollArea::HangContent() {
  BoxStyle& style = GetRect().Style();
  style.clips = true;
  style.layout = LayoutKind::STACK;
  // Only a softness of zero on both axes is replaced; an authored one stays.
  if (style.softness == Vector2()) {
    style.softness = {_horizontal ? FADE : 0, _vertical ? FADE : 0};
  }
  if (!HasContent()) {
    return;
  }
  // At the upper left; across the direction it fills the view.
  RectTransform& content = Content();
  const Vector2 anchor = content.AnchoredPosition();
  // An upright area gives pivot (0.5, 1) and anchors (0, 1) to (1, 1): the content hangs from the
  // top edge and takes its width from the view. Scrolling both ways pins it to the corner (0, 1).
  content.SetPivot({_horizontal ? 0 : 0.5f, _vertical ? 1 : 0.5f});
  content.SetAnchors({0, _vertical ? 1.0f : 0.0f}, {_horizontal ? 0.0f : 1.0f, 1});
  content.SetAnchoredPosition(_isHung ? anchor : Vector2());
  _isHung = true;
  // Removed first, so that hanging the same content again leaves one subscription.
  content.SizeChangedEvent -= {this, &ScrollArea::HandleResized};
  content.SizeChangedEvent += {this, &ScrollArea::HandleResized};
}

void ScrollArea::HandleResized() {
  if (IsLive() && HasContent()) {
    ReadContent();
    ShowEnds();
  }
}

Vector2 ScrollArea::ViewSize() const {
  const BoxStyle& style = GetRect().Style();
  return GetRect().Size() -
         Vector2{style.paddingLeft + style.paddingRight, style.paddingTop + style.paddingBottom};
}

Vector2 ScrollArea::Hidden() const {
  const Vector2 hidden = Content().Size() - ViewSize();
  return {std::max(0.0f, hidden.x), std::max(0.0f, hidden.y)};
}

Vector2 ScrollArea::NormalizedPosition() const {
  const Vector2 hidden = Hidden();
  const Vector2 place = Content().AnchoredPosition();
  // Where nothing is hidden this answers the upper left, (0, 1), instead of dividing by zero. With
  // 400 units hidden and the content at y 100 the result is 1 - 100 / 400 = 0.75.
  return {hidden.x > 0 ? -place.x / hidden.x : 0, hidden.y > 0 ? 1 - place.y / hidden.y : 1};
}

void ScrollArea::SetNormalizedPosition(Vector2 position) {
  const Vector2 hidden = Hidden();
  StopMovement();
  Vector2 place = Content().AnchoredPosition();
  if (_horizontal) {
    place.x = -hidden.x * position.x;
  }
  if (_vertical) {
    place.y = hidden.y * (1 - position.y);
  }
  MoveContent(place);
}

void ScrollArea::SetHorizontalPosition(float x) { SetNormalizedPosition({x, VerticalPosition()}); }
void ScrollArea::SetVerticalPosition(float y) { SetNormalizedPosition({HorizontalPosition(), y}); }

void ScrollArea::StopMovement() {
  _x.Stop();
  _y.Stop();
}

void ScrollArea::MoveContent(Vector2 place) {
  if (Content().AnchoredPosition() != place) {
    Content().SetAnchoredPosition(place);
    ScrolledEvent(NormalizedPosition());
  }
}

void ScrollArea::ReadContent() {
  // Code and tweens move the content too.
  const Vector2 place = Content().AnchoredPosition();
  if (_x.Position() != -place.x) {
    _x.SetPosition(-place.x);
  }
  if (_y.Position() != place.y) {
    _y.SetPosition(place.y);
  }
  const Vector2 hidden = Hidden();
  _x.SetLength(hidden.x);
  _y.SetLength(hidden.y);
}

void ScrollArea::OnPotentialDrag(PointerData& data) {
  // A touch that stops it means nothing else.
  data.isEligibleForClick = data.isEligibleForClick && !_x.IsFast() && !_y.IsFast();
  // Must follow the IsFast questions above, which ask about the movement that ends here.
  StopMovement();
}

bool ScrollArea::TakesDrag(const PointerData& data) const {
  const Vector2 way = data.position - data.pressPosition;
  // With one axis on, the larger part of the movement must lie along it: (30, 10) is refused by an
  // upright area. A tie counts as vertical.
  return (_horizontal && _vertical) || (std::abs(way.x) > std::abs(way.y) ? _horizontal : _vertical);
}

void ScrollArea::OnBeginDrag(PointerData&) {
  ReadContent();
  _x.Grip();
  _y.Grip();
}

void ScrollArea::OnDrag(PointerData& data) {
  // The difference of two converted points turns the screen delta into local units.
  const Vector2 way = GetRect().FromScreen(data.position) - GetRect().FromScreen(data.position - data.delta);
  const Vector2 view = GetRect().Size();
  if (_horizontal) {
    _x.Pull(-way.x, view.x);
  }
  if (_vertical) {
    _y.Pull(way.y, view.y);
  }
  MoveContent({-_x.Position(), _y.Position()});
}

void ScrollArea::OnEndDrag(PointerData&) {
  _x.Release();
  _y.Release();
}

void ScrollArea::OnWheel(PointerData&, float x, float y) {
  ReadContent();
  StopMovement();
  // Without vertical scrolling, the vertical wheel moves the content sideways.
  const float along = _vertical ? 0 : -y;
  // Clamped, so that the wheel stops at the ends: from y 100, one notch up gives 40 and the next
  // gives 0 rather than -20.
  MoveContent(
      {_horizontal ? -std::clamp(_x.Position() + (x + along) * NOTCH, 0.0f, _x.Length()) : -_x.Position(),
       _vertical ? std::clamp(_y.Position() - y * NOTCH, 0.0f, _y.Length()) : _y.Position()});
}

void ScrollArea::Awake() {
  GetRect().SizeChangedEvent += {this, &ScrollArea::HandleResized};
  HangContent();
  if (_horizontalBar) {
    _horizontalBar->ChangedEvent += {this, &ScrollArea::SetHorizontalPosition};
  }
  if (_vertical && !_verticalBar && !_thumb->empty()) {
    _verticalBar.Set(Scrollbar::Along(GetObject(), *_thumb).Get());
  }
  if (_verticalBar) {
    _verticalBar->ChangedEvent += {this, &ScrollArea::SetVerticalPosition};
  }
}

void ScrollArea::LateUpdate() {
  if (!HasContent()) {
    return;
  }
  if (!_isHung) {
    HangContent();
  }
  ReadContent();
  // Both axes are stepped before the test; inside the || a moving x would keep y from its step.
  const bool isMovedX = _x.Step(Time::UnscaledDelta());
  const bool isMovedY = _y.Step(Time::UnscaledDelta());
  if (isMovedX || isMovedY) {
    MoveContent({-_x.Position(), _y.Position()});
  }
  ShowEnds();
}

void ScrollArea::ShowEnds() {
  const Vector2 view = GetRect().Size();
  const Vector2 share = NormalizedPosition();
  if (_horizontalBar) {
    _horizontalBar->ShowView(view.x, Content().Size().x, share.x);
  }
  if (_verticalBar) {
    _verticalBar->ShowView(view.y, Content().Size().y, share.y);
  }
  const Vector2 fade = GetRect().Style().softness;
  const Vector2 hidden = Hidden();
  // The full fade at an end, 0 once that much is hidden: with a fade of 16, 5 units beyond the
  // edge give 11 and 20 give 0. Below, the first vector holds left and bottom, the second right
  // and top.
  const auto reach = [](float fade, float beyond) { return std::clamp(fade - beyond, 0.0f, fade); };
  GetRect().SetClipReach({reach(fade.x, _x.Position()), reach(fade.y, hidden.y - _y.Position())},
                         {reach(fade.x, hidden.x - _x.Position()), reach(fade.y, _y.Position())});
}

COMPONENT(ScrollArea);
