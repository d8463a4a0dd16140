/*
 * Runs a press through two timed routines, where the first starts the second, and counts the
 * stages reached. The release and a new press both go through EndPress, which stops the timers and
 * reports how the press ended.
 */
#include "framework/components/LongTap.h"

#include "engine/ui/PointerData.h"

COMPONENT(LongTap);

void LongTap::OnPointerDown(PointerData& data) {
  EndPress();
  _isPressed = true;
  _startCount = 0;
  _longCount = 0;
  _startPosition = data.position;
  Detect(DetectStart());
}

void LongTap::OnPointerUp(PointerData& data) {
  // The counts outlive the press and are reset by the next one.
  if (_startCount || _longCount) {
    data.isEligibleForClick = false;
  }
  EndPress();
}

void LongTap::EndPress() {
  // The flag is cleared before any event goes out, so a handler that leads back here doesn't
  // report the same press twice.
  if (!std::exchange(_isPressed, false)) {
    return;
  }
  StopDetection();
  if (_startCount && !_longCount) {
    CancelLongTapEvent(*this);
  }
  // A handler of the cancellation may have counted one meanwhile.
  if (_longCount) {
    FinishLongTapEvent(*this);
  }
}

void LongTap::Dispose() {
  StopDetection();
  LongTapEvent.Clear();
}

Task<> LongTap::DetectStart() {
  co_await Seconds(TimeOfStartDetect);
  ++_startCount;
  StartLongTapEvent(*this);
  Detect(DetectLong());
}

Task<> LongTap::DetectLong() {
  co_await RealSeconds(TimeOfDetect);
  ++_longCount;
  LongTapEvent(*this);
}

void LongTap::Detect(Task<> detection) {
  if (auto routine = StartRoutine(std::move(detection))) {
    _detectRoutines.push_back(std::move(routine));
  }
}

void LongTap::StopDetection() {
  for (const auto& routine : std::exchange(_detectRoutines, {})) {
    routine->Stop();
  }
}
