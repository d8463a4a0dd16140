/*
 * Takes the wheels through a spin: they all start together, a timer or a call to StopSpin begins
 * the stopping, and they halt one by one. A filled _result is what marks a spin, so it stays until
 * End clears it. AbortSpin may cut in at any stage and leaves through End too.
 */
#include "liveops/smallgames/SlotWheelsView.h"

#include <algorithm>

#include "framework/Collections.h"
#include "session/audio/PlaySound.h"

namespace {

using Symbol = SlotsWheelAnimationBase::SlotsWheelState;

constexpr float STOP_SPIN_DELAY = 2;
/// A wheel rolls on for a moment before it rests.
constexpr float ROLLS_ON = 0.35f;
/// From the stop of one to that of the next. The prize is told while the last one still rolls.
constexpr float PAUSES[] = {0.7f, 1.2f, 0.1f};

/// One that both machines have.
Symbol AnySymbol() { return static_cast<Symbol>(1 + Random::Below(5)); }

// An id of 0, or one past OnyxChest, gets a random symbol instead.
Symbol SymbolOf(uint32_t id) {
  return id >= 1 && id <= static_cast<uint32_t>(Symbol::OnyxChest) ? static_cast<Symbol>(id) : AnySymbol();
}

}  // namespace

void SlotWheelsView::Init() {
  AbortSpin();
  for (const auto& wheel : _wheels.All()) {
    wheel->Init(AnySymbol());
  }
}

void SlotWheelsView::StartSpinning(const std::vector<uint32_t>& resultSlotIds) {
  AbortSpin();
  for (size_t i = 0; i < _wheels.Count(); ++i) {
    _result.push_back(SymbolOf(ValueAt(resultSlotIds, static_cast<int64_t>(i))));
    _wheels[i]->Spin();
  }
  if (IsLive()) {
    PlaySound(Sounds::WHEELS_TURN);
    _routine = StartRoutine(StopLater());
  } else {
    // Another window covers them.
    AbortSpin();
  }
}

Task<> SlotWheelsView::StopLater() {
  co_await Seconds(STOP_SPIN_DELAY);
  StopSpin();
}

void SlotWheelsView::StopSpin() {
  if (IsSpinning() && !_isStopping) {
    _isStopping = true;
    // The timer's routine may itself be calling this, so Stop() takes its place before the old one
    // is stopped.
    const auto waiting = std::exchange(_routine, StartRoutine(Stop()));
    waiting->Stop();
    StoppingEvent();
  }
}

Task<> SlotWheelsView::Stop() {
  for (size_t i = 0; i < _wheels.Count(); ++i) {
    _wheels[i]->Stop(_result[i]);
    StartRoutine(Rest());
    // Three wheels wait 0.7, 1.2 and 0.1 seconds; any further one would use the last pause again.
    co_await Seconds(PAUSES[std::min(i, std::size(PAUSES) - 1)]);
  }
  End();
}

Task<> SlotWheelsView::Rest() {
  co_await Seconds(ROLLS_ON);
  PlaySound(Sounds::WHEEL_STOP);
}

void SlotWheelsView::AbortSpin() {
  if (!IsSpinning()) {
    return;
  }
  if (_routine) {
    _routine->Stop();
  }
  for (size_t i = 0; i < _wheels.Count(); ++i) {
    _wheels[i]->Reset(_result[i]);
  }
  End();
}

// The state is cleared before the event, so listeners already find IsSpinning() false.
void SlotWheelsView::End() {
  _routine = nullptr;
  _isStopping = false;
  _result.clear();
  WheelsStoppedSpinningEvent();
}

COMPONENT(SlotWheelsView);
