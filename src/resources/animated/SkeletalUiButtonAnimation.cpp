/*
 * Chooses a button's animation from a few flags. Setters and pointer events change a flag and call
 * PlayCurrentState, which does the choosing. A click plays "on" and holds other changes back until
 * HandlePressed clears _isPressing and chooses again. In demo mode an idle button also runs a
 * routine that switches between "idle" and "over".
 */
#include "resources/animated/SkeletalUiButtonAnimation.h"

#include "framework/Debug.h"

namespace {

constexpr std::string_view IDLE = "idle";
constexpr std::string_view NON_ACTIVE = "non_active";
constexpr std::string_view ON = "on";
constexpr std::string_view OVER = "over";

bool Has(const FigurePlayer& player, std::string_view state) {
  return player.GetFigure() && player.GetFigure()->Find(state);
}

}  // namespace

void SkeletalUiButtonAnimation::SetButtonEnabled(bool isEnabled) {
  if (_isButtonEnabled != isEnabled) {
    _isButtonEnabled = isEnabled;
    PlayCurrentState();
  }
}

void SkeletalUiButtonAnimation::SetDemoMode(bool demoMode) {
  if (_demoMode != demoMode) {
    _demoMode = demoMode;
    PlayCurrentState();
  }
}

void SkeletalUiButtonAnimation::StopDemo() {
  // The member is emptied before the routine is stopped, so a second call finds nothing to do.
  if (const auto demo = std::exchange(_demo, {})) {
    demo->Stop();
  }
}

// The demo is stopped first, so two of them never alternate at once. A disabled button takes
// precedence over the pointer, and the pointer over the demo. Changes during a press only stay in
// the flags; HandlePressed picks them up.
void SkeletalUiButtonAnimation::PlayCurrentState() {
  StopDemo();
  if (!GetObject().IsActive() || _isPressing) {
    return;
  }
  if (!_isButtonEnabled) {
    if (Has(Player(), NON_ACTIVE)) {
      Play(NON_ACTIVE, true);
    } else {
      Debug::LogWarning(
          "SkeletalUiButtonAnimation trying play {0} animation, but there is no such state in animation {1}",
          NON_ACTIVE, GetObject().Name());
    }
    return;
  }
  Play(_isOver ? OVER : IDLE, true);
  if (!_isOver && _demoMode) {
    _demo = StartRoutine(ShowDemo());
  }
}

Task<> SkeletalUiButtonAnimation::ShowDemo() {
  // Has no end of its own and runs until StopDemo. It waits first because "idle" has just been
  // started; with the default durations it shows 5 seconds of "idle", then 2 of "over".
  for (;;) {
    co_await Seconds(_demoModeIdleDuration);
    Play(OVER, true);
    co_await Seconds(_demoModeOverDuration);
    Play(IDLE, true);
  }
}

void SkeletalUiButtonAnimation::OnPointerClick(PointerData&) {
  // Without an "on" animation the press is skipped, as _isPressing is cleared only by the
  // completion of that animation.
  if (!Has(Player(), ON)) {
    return;
  }
  StopDemo();
  _isPressing = true;
  CompleteEvent.AddOnce({this, &SkeletalUiButtonAnimation::HandlePressed});
  Play(ON, false);
}

void SkeletalUiButtonAnimation::HandlePressed(IGameAnimation&) {
  CompleteEvent -= {this, &SkeletalUiButtonAnimation::HandlePressed};
  _isPressing = false;
  PlayCurrentState();
}

void SkeletalUiButtonAnimation::OnPointerEnter(PointerData&) {
  _isOver = true;
  PlayCurrentState();
}

void SkeletalUiButtonAnimation::OnPointerExit(PointerData&) {
  _isOver = false;
  PlayCurrentState();
}

COMPONENT(SkeletalUiButtonAnimation);
