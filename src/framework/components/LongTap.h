#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

/// Tells of long presses on its object, in two stages: a quarter of a second starts one, a little later it is
/// there. A press that has reached the first stage doesn't click any more. Moving the finger changes nothing;
/// a second one takes the place of the first.
class LongTap final : public Component, public IPointerDownHandler, public IPointerUpHandler {
 public:
  /// From the press to the start, in seconds of game time.
  static inline float TimeOfStartDetect = 0.25f;
  /// From there to the long press, in seconds of real time.
  static inline float TimeOfDetect = 0.6f;

  Event<LongTap&> StartLongTapEvent;
  Event<LongTap&> LongTapEvent;
  /// The release after a long press.
  Event<LongTap&> FinishLongTapEvent;
  /// A release between the stages.
  Event<LongTap&> CancelLongTapEvent;

  // Since the last press.

  int CurrentStartLongTapDetectionCount() const { return _startCount; }
  int CurrentLongTapDetectionCount() const { return _longCount; }
  /// Where it was, on the screen.
  Vector2 StartTouchPosition() const { return _startPosition; }

  void OnPointerDown(PointerData& data) override;
  void OnPointerUp(PointerData& data) override;
  void OnDestroy() override { Dispose(); }
  /// Forgets the press under way and who listens to `LongTapEvent`.
  void Dispose() override;

 private:
  Task<> DetectStart();
  Task<> DetectLong();
  void Detect(Task<> detection);
  void EndPress();
  void StopDetection();

  std::vector<Ref<Routine>> _detectRoutines;
  Vector2 _startPosition;
  int _startCount = 0;
  int _longCount = 0;
  bool _isPressed = false;
};
