/*
 * Compares the fingers now on the screen with those already followed, and notes each change as a
 * phase: `b` for a new finger, `m` for a move, `e` for one that is gone. A tap lives in
 * `_activeTaps` until its finger lifts, then goes to `_tapsArchive`, which `StopCollect` prints.
 * The archive is therefore in the order of lifting.
 */
#include "analytics/mediator/TouchCollector.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>

#include "engine/device/Device.h"
#include "engine/Time.h"
#include "framework/Debug.h"

namespace {

/// A finger that moves less has rested.
constexpr float MOVE_THRESHOLD = 0.01f;
constexpr int MOST_TAPS = 10;
/// The id of a finger too many.
constexpr int UNRECORDED = 0;

Vector2 ConvertToViewPosition(Vector2 pixels) {
  const ScreenSize screen = Device::Get().Screen();
  return {pixels.x / static_cast<float>(screen.width), pixels.y / static_cast<float>(screen.height)};
}

}  // namespace

TouchCollector::TouchCollector() : _startTime(Time::RealMicros()) {}

void TouchCollector::OnMade() {
  // A quick tap is over before the next frame.
  InputAction& press = Input::Get().Action("Press");
  press.SetEnabled(true);
  _press.Listen(press, &InputAction::StartedEvent, {this, &TouchCollector::Update});
}

void TouchCollector::AddPhase(Tap& tap, char phase, Vector2 position) const {
  // Stored even for an unrecorded finger, because `Compare` measures the next move from here.
  tap.position = position;
  if (tap.id == UNRECORDED) {
    Debug::LogError("Tap with touchId {0} wasn't began.", tap.touchId);
    return;
  }
  tap.phases.push_back(fmt::format("{}:{:.4f}_{:.4f}:{}", phase, position.x, position.y,
                                   (Time::RealMicros() - _startTime) / 1000));
}

void TouchCollector::Compare(const std::vector<Input::Touch>& touches) {
  for (const Input::Touch& touch : touches) {
    const Vector2 position = ConvertToViewPosition(touch.position);
    const auto tap = std::ranges::find(_activeTaps, touch.id, &Tap::touchId);
    if (tap == _activeTaps.end()) {
      Begin(touch, position);
    } else if ((position - tap->position).Length() >= MOVE_THRESHOLD) {
      // The distance counts from the last place written down, not from the last frame, so a slow
      // drift adds up: of three moves by 0.004 one way, the third is noted, at 0.012.
      AddPhase(*tap, 'm', position);
    }
  }
  for (size_t i = 0; i < _activeTaps.size();) {
    const int32_t id = _activeTaps[i].touchId;
    if (std::ranges::find(touches, id, &Input::Touch::id) == touches.end()) {
      End(std::move(_activeTaps[i]));
      // The next tap slides into place `i`, which is why the index only grows in the other branch.
      _activeTaps.erase(_activeTaps.begin() + static_cast<std::ptrdiff_t>(i));
    } else {
      ++i;
    }
  }
}

void TouchCollector::Begin(const Input::Touch& touch, Vector2 position) {
  int id = 1;
  // With 1 and 3 in use a new finger gets 2. Numbers are used again once their finger has lifted.
  while (std::ranges::find(_activeTaps, id, &Tap::id) != _activeTaps.end()) {
    ++id;
  }
  if (id > MOST_TAPS) {
    Debug::LogError("Can't received index for tap.");
    // It is followed all the same, or `Compare` would take it for a new finger at every look.
    _activeTaps.push_back({touch.id, UNRECORDED, position, {}});
    return;
  }
  Tap tap{touch.id, id, {}, {}};
  AddPhase(tap, 'b', position);
  _activeTaps.push_back(std::move(tap));
}

void TouchCollector::End(Tap tap) {
  AddPhase(tap, 'e', tap.position);
  if (tap.id != UNRECORDED) {
    _tapsArchive.push_back(std::move(tap));
  }
}

std::string TouchCollector::StopCollect() {
  // No fingers at all means that each active tap has ended. It must come before the archive is
  // read.
  Compare({});
  _press.Clear();
  // Ends the loop that calls `Update` in every frame.
  _isActive = false;
  std::vector<std::string> taps;
  for (const Tap& tap : _tapsArchive) {
    taps.push_back(fmt::format(R"({{"id":{},"p":["{}"]}})", tap.id, fmt::join(tap.phases, "\",\"")));
  }
  return fmt::format("[{}]", fmt::join(taps, ","));
}
