/*
 * Turns pages in a scroll area by buttons and keeps the buttons in step with the position. The
 * shared code works on one axis, where 0 is the beginning and lower values lie further on; the
 * vertical class swaps the axis by overriding three methods. `Update` checks the ends, while
 * `Invalidate` leads to a later check whether buttons are needed at all.
 */
#include "ui/controls/ScrollWithButtons.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollArea.h"

namespace {

constexpr float MOVE_SECONDS = 0.5f;

}  // namespace

void ScrollWithButtons::Awake() {
  Listen(_scrollToBeginningButton, &Button::ClickedEvent, {this, &ScrollWithButtons::ScrollToBeginning});
  Listen(_scrollToEndButton, &Button::ClickedEvent, {this, &ScrollWithButtons::ScrollToEnd});
}

void ScrollWithButtons::OnDestroy() { _move.Kill(); }

float ScrollWithButtons::AnchoredPositionAxis() const { return _scrollRect->Content().AnchoredPosition().x; }

float ScrollWithButtons::Hidden() const {
  return GetRectAxis(_scrollRect->Content().Size()) - GetRectAxis(_scrollRect->ViewSize());
}

// Whole units: the content comes to rest a little beside its end. Halves go to the even number.
bool ScrollWithButtons::IsAtBeginning() const { return std::nearbyint(AnchoredPositionAxis()) >= 0; }
// Also true at the beginning if everything fits: with -50 hidden, 0 is below 50.
bool ScrollWithButtons::IsAtEnd() const {
  return std::nearbyint(AnchoredPositionAxis()) <= std::nearbyint(-Hidden());
}

void ScrollWithButtons::Scroll(bool toEnd) {
  const float hidden = Hidden();
  // Keeps the bounds of `clamp` in order and the division below from dividing by zero.
  if (hidden <= 0) {
    return;
  }
  const float page = GetRectAxis(_scrollRect->ViewSize());
  // With 1000 of content in a view of 400, 600 are hidden: the first page goes to -400, a share of
  // 0.67, and the second stops at -600, a share of 1.
  const float target = std::clamp(AnchoredPositionAxis() + (toEnd ? -page : page), -hidden, 0.0f);
  // Otherwise two tweens would pull at the same position after a quick second press.
  _move.Kill();
  _move = DoMove(-target / hidden);
}

Tween ScrollWithButtons::DoMove(float scrollPosNormalized) {
  return Tween::To(*_scrollRect, &ScrollArea::HorizontalPosition, &ScrollArea::SetHorizontalPosition,
                   scrollPosNormalized, MOVE_SECONDS)
      .Ease(Ease::OUT_QUAD);
}

void ScrollWithButtons::Update() {
  _scrollToBeginningButton->SetInteractable(!IsAtBeginning());
  _scrollToEndButton->SetInteractable(!IsAtEnd());
}

void ScrollWithButtons::OnEnable() {
  // Makes up for an `Invalidate` that came while this couldn't be seen.
  if (_isInvalid) {
    StartRoutine(ShowButtons());
  }
}

void ScrollWithButtons::Invalidate() {
  _isInvalid = true;
  // Covered by another window, it waits until it is seen again.
  if (IsLive()) {
    StartRoutine(ShowButtons());
  }
}

Task<> ScrollWithButtons::ShowButtons() {
  // By then the new content has its size.
  for (int i = 0; i < 3; ++i) {
    co_await EndOfFrame();
  }
  const bool isNeeded = Hidden() > 0;
  _scrollToBeginningButton->GetObject().SetActive(isNeeded);
  _scrollToEndButton->GetObject().SetActive(isNeeded);
  // Cleared only now, so that an `OnEnable` during the wait starts the check again.
  _isInvalid = false;
}

float ScrollWithButtonsVertical::AnchoredPositionAxis() const {
  // Negated to fit the shared rule that positions further on are below 0.
  return -_scrollRect->Content().AnchoredPosition().y;
}

Tween ScrollWithButtonsVertical::DoMove(float scrollPosNormalized) {
  // The vertical position counts the other way, with 1 at the top: a share of 0.25 becomes 0.75.
  return Tween::To(*_scrollRect, &ScrollArea::VerticalPosition, &ScrollArea::SetVerticalPosition,
                   1 - scrollPosNormalized, MOVE_SECONDS)
      .Ease(Ease::OUT_QUAD);
}

void ScrollWithButtonsObjectives::Update() {
  const bool isAtEnd = IsAtEnd();
  _scrollToBeginningButton->GetObject().SetActive(isAtEnd);
  _scrollToEndButton->GetObject().SetActive(!isAtEnd);
  // At both ends at once everything fits, so the buttons vanish together.
  _buttonsParent->SetActive(!isAtEnd || !IsAtBeginning());
}

COMPONENT(ScrollWithButtons);
COMPONENT(ScrollWithButtonsVertical);
COMPONENT(ScrollWithButtonsObjectives);
