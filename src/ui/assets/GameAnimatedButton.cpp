/*
 * Passes pointer input from a button on to the animation it shows. The view's animation is looked
 * up anew on each call, because there may be none yet or one of another type, and then the input
 * is dropped. A click raises ClickEvent in either case.
 */
#include "ui/assets/GameAnimatedButton.h"

#include "engine/ui/RawImage.h"
#include "resources/animated/SkeletalUiButtonAnimation.h"

void GameAnimatedButton::Awake() { _gameAnimationView->SetInteractable(false); }

void GameAnimatedButton::SetUseAnimationHitArea(bool use) {
  // Removed first, so that asking twice for true leaves one handler.
  _gameAnimationView->ReadyEvent -= {this, &GameAnimatedButton::HandleReady};
  _useAnimationHitArea = use;
  if (use) {
    _gameAnimationView->ReadyEvent += {this, &GameAnimatedButton::HandleReady};
    // Covers an animation that arrived before this call, whose ReadyEvent has passed.
    FitHitArea();
  }
}

void GameAnimatedButton::HandleReady(IAsyncLoadableContent&) {
  FitHitArea();
  PassEnabled();
}

void GameAnimatedButton::FitHitArea() {
  if (const auto animation = As<IBoundsProvider>(_gameAnimationView->CurrentAnimation())) {
    const Rect bounds = animation->Bounds();
    _rawImage->GetObject().SetLocalPosition(bounds.Center());
    _rawImage->GetRect().SetSize(bounds.Size());
  }
}

Ref<SkeletalUiButtonAnimation> GameAnimatedButton::ButtonAnimation() const {
  return As<SkeletalUiButtonAnimation>(_gameAnimationView->CurrentAnimation());
}

void GameAnimatedButton::PassEnabled() {
  if (const auto animation = ButtonAnimation()) {
    animation->SetButtonEnabled(_isButtonEnabled);
  }
}

void GameAnimatedButton::SetButtonEnabled(bool isEnabled) {
  _isButtonEnabled = isEnabled;
  PassEnabled();
}

void GameAnimatedButton::OnPointerClick(PointerData& data) {
  // A handler may destroy the button, and its members are still read after the event.
  const Ref<GameAnimatedButton> alive(this);
  ClickEvent(*this);
  if (const auto animation = ButtonAnimation(); animation && _isButtonEnabled) {
    animation->OnPointerClick(data);
  }
}

void GameAnimatedButton::OnPointerEnter(PointerData& data) {
  if (const auto animation = ButtonAnimation(); animation && _isButtonEnabled) {
    animation->OnPointerEnter(data);
  }
}

void GameAnimatedButton::OnPointerExit(PointerData& data) {
  if (const auto animation = ButtonAnimation(); animation && _isButtonEnabled) {
    animation->OnPointerExit(data);
  }
}

COMPONENT(GameAnimatedButton);
