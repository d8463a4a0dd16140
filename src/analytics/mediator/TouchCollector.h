#pragma once

#include <vector>

#include "engine/Subscriptions.h"
#include "engine/ui/Input.h"

/// Writes down where fingers touch the screen while a step of the first session is open. Places are shares of
/// the screen, times milliseconds since the step began.
class TouchCollector final : public Object {
 public:
  TouchCollector();

  bool IsActive() const { return _isActive; }
  /// Looks at the fingers, in every frame.
  void Update() { Compare(Input::Get().Touches()); }
  /// Lifts the fingers that are still down, and tells all touches as JSON:
  /// `[{"id":1,"p":["b:0.5000_0.2500:1520","e:0.5000_0.2500:1610"]}]`
  std::string StopCollect();

 private:
  struct Tap {
    int32_t touchId;
    int id;  // the lowest that was free, from 1 to 10
    Vector2 position;
    std::vector<std::string> phases;
  };
  void OnMade() override;
  void Compare(const std::vector<Input::Touch>& touches);
  void Begin(const Input::Touch& touch, Vector2 position);
  void End(Tap tap);
  void AddPhase(Tap& tap, char phase, Vector2 position) const;

  const int64_t _startTime;
  Subscriptions _press;
  bool _isActive = true;
  std::vector<Tap> _activeTaps;
  std::vector<Tap> _tapsArchive;
};
