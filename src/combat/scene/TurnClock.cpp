/*
 * Counts a turn down and shows whose turn it is. Setting a duration starts two routines that read
 * one shared BackTime: one writes the number and reports the end, the other drains the dial. The
 * pointer sets the clock's turn state first, then its duration, and passes the clock's time-out on
 * to its own listeners.
 */
#include "combat/scene/TurnClock.h"

#include <fmt/format.h>

#include "engine/Rounding.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "framework/time/BackTime.h"
#include "protocol/ModCombat.pb.h"
#include "session/audio/IGameAudio.h"

namespace {

constexpr float FULL_ANGLE = 360;
constexpr float REDRAW_RATE = 0.03f;
/// Nobody waits for a day: such a turn has no end, and shows no number.
constexpr int32_t ENDLESS = 24 * 60 * 60;

}  // namespace

// Routines of an earlier turn are stopped first, or they would go on writing to the same dial and
// could report a time-out for it. From 86400 seconds on the dial stays full and nothing runs. With
// 0 the number is written once, and no time-out follows.
void TurnClock::SetDuration(int32_t seconds) {
  Stop();
  const bool isEndless = seconds >= ENDLESS;
  _backtimeField->GetObject().SetActive(!isEndless);
  if (isEndless) {
    _mask->SetFillAmount(1);
    return;
  }
  SetWarningEnabled(static_cast<float>(seconds) <= _thresholdWarningValue);
  Show(static_cast<float>(seconds));
  if (seconds > 0) {
    const auto backTime = Make<BackTime>(static_cast<float>(seconds));
    _edgeRoutine = StartRoutine(Empty(backTime));
    _timerRoutine = StartRoutine(CountSeconds(backTime));
  }
}

void TurnClock::Stop() {
  for (const auto& routine : {std::exchange(_timerRoutine, {}), std::exchange(_edgeRoutine, {})}) {
    if (routine) {
      routine->Stop();
    }
  }
}

Task<> TurnClock::CountSeconds(Ref<BackTime> backTime) {
  while (backTime->Backtime() > 0) {
    SetWarningEnabled(backTime->Backtime() <= _thresholdWarningValue);
    Show(backTime->Backtime());
    if (_warningEnabled) {
      if (TurnState == protocol::combat::MY_TURN && GameAudio) {
        GameAudio->PlaySound(Sounds::TIMER_TEASER);
      }
      // A jump that still runs is ended first, so that each second begins at the full starting
      // size.
      _scaleTween.Kill();
      _backtimeField->GetObject().SetLocalScale(_displayedValueScale);
      _scaleTween = Tween::Scale(_backtimeField, 1, _scaleDuration);
    }
    co_await RealSeconds(1);
  }
  TimeOutEvent();
}

Task<> TurnClock::Empty(Ref<BackTime> backTime) {
  while (backTime->Backtime() > 0) {
    // With 15 of 30 seconds left the share is 0.5: the dial is half full and the edge stands at
    // -180 degrees.
    const float share = backTime->Backtime() / backTime->OriginalValue();
    _mask->SetFillAmount(share);
    _edge->SetLocalRotation(-FULL_ANGLE * share);
    co_await Seconds(REDRAW_RATE);
  }
}

// Minutes are left out: 75 seconds show as 15, and 5 as 05.
void TurnClock::Show(float seconds) {
  _backtimeField->SetText(fmt::format("{:02}", ToWhole<int64_t>(RoundToEven(seconds)) % 60));
}

void TurnClock::SetWarningEnabled(bool value) {
  _warningEnabled = value;
  _backtimeField->SetColor(value ? _thresholdWarningColor : _defaultColor);
}

void TurnStatePointerDefault::Awake() {
  Listen(_clock, &TurnClock::TimeOutEvent, {this, &TurnStatePointerDefault::HandleTimeOut});
  ShowSides();
}

void TurnStatePointerDefault::SetGameAudio(Ref<IGameAudio> audio) { _clock->GameAudio = std::move(audio); }

void TurnStatePointerDefault::SetTurnState(protocol::combat::TurnStates state, float timeout) {
  // The new state is stored before the clock starts, because the countdown reads it to decide on
  // the ticking. The same state sent again restarts the clock but raises no change event.
  const bool isOther = state != std::exchange(_clock->TurnState, state);
  _clock->SetDuration(state == protocol::combat::NO_TURN ? 0 : ToWhole<int32_t>(RoundToEven(timeout)));
  if (isOther) {
    ShowSides();
    TurnStateChangedEvent();
  }
}

void TurnStatePointerDefault::ShowSides() {
  const auto state = TurnState();
  _leftTurnView->SetActive(state == protocol::combat::LEFT_PLAYER || state == protocol::combat::MY_TURN);
  _rightTurnView->SetActive(state == protocol::combat::RIGHT_PLAYER ||
                            state == protocol::combat::OPPONENT_TURN);
}

COMPONENT_INTERFACE(ITurnStatePointer);
COMPONENT(TurnClock);
COMPONENT(TurnStatePointerDefault);
