/*
 * Points an arrow at the side whose turn it is and counts down the seconds left. SetTurnState
 * fades the arrows when the state changes and sets a new deadline; a single routine reads that
 * deadline about once a second, until Stop ends it.
 */
#include "competition/vortex/TurnStatePointerArrows.h"

#include <fmt/format.h>

#include "engine/motion/Tween.h"
#include "engine/Rounding.h"
#include "framework/locale/GameLocalization.h"
#include "framework/time/BackTime.h"
#include "protocol/ModCombat.pb.h"
#include "session/audio/IGameAudio.h"

using namespace protocol::combat;

COMPONENT(TurnStatePointerArrows);

void TurnStatePointerArrows::Awake() {
  for (const auto* pointer : {&_leftTurnView, &_rightTurnView}) {
    (*pointer)->Arrow->SetAlpha(0);
  }
}

void TurnStatePointerArrows::SetTurnState(TurnStates state, float timeout) {
  if (state != std::exchange(_turnState, state)) {
    HandleTurnStateChanged();
  }
  // Renewed even if the state is the same. A running routine picks up the new deadline on its next
  // round, so a second one is not started.
  _backTime = Make<BackTime>(timeout);
  if (!_timeDisplayRoutine || _timeDisplayRoutine->IsEnded()) {
    _timeDisplayRoutine = StartRoutine(ShowTime());
  }
}

void TurnStatePointerArrows::Stop() {
  if (const auto routine = std::exchange(_timeDisplayRoutine, {})) {
    routine->Stop();
  }
}

void TurnStatePointerArrows::HandleTurnStateChanged() {
  // The player's own turn is shown on the left, the opponent's on the right.
  SetVisible(*_leftTurnView, _turnState == LEFT_PLAYER || _turnState == MY_TURN);
  SetVisible(*_rightTurnView, _turnState == RIGHT_PLAYER || _turnState == OPPONENT_TURN);
  TurnStateChangedEvent();
}

void TurnStatePointerArrows::SetVisible(const TurnPointerElements& pointer, bool isVisible) const {
  const std::string* key = _localizes.Find(_turnState);
  // The title of an arrow that fades out is left alone, so it doesn't change its words while still
  // in sight.
  if (key && isVisible) {
    pointer.Title->SetText(GameLocalization::GetValue(*key));
  }
  Tween::KillAll(*pointer.Arrow);
  Tween::Alpha(pointer.Arrow, isVisible ? 1 : 0, _fadeInOutDuration);
}

Task<> TurnStatePointerArrows::ShowTime() {
  for (;;) {
    // Halves go to the even number, so 4.5 shows as 04. The warning below uses this rounded value:
    // with a limit of 5, 4.5 sounds and 4.6, shown as 05, does not.
    const auto seconds = ToWhole<int64_t>(RoundToEven(_backTime->Backtime()));
    const std::string text = fmt::format("{:02}", seconds);
    _leftTurnView->TimeoutField->SetText(text);
    _rightTurnView->TimeoutField->SetText(text);
    if (static_cast<float>(seconds) < _timeLeftWarningValue && _turnState == MY_TURN && _gameAudio) {
      _gameAudio->PlaySound(Sounds::TIMER_TEASER);
    }
    if (_backTime->Backtime() <= 0) {
      // The loop goes on after this, so the event is raised again each round until a new deadline
      // is set or the routine is stopped.
      TimeOutEvent();
      co_await NextFrame();
    }
    co_await RealSeconds(1);
  }
}
