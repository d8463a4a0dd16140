#pragma once

#include <cstdint>

/// Where the engine's time comes from: the device's clocks, or in tests a hand that steps it.
class ClockSource {
 public:
  virtual ~ClockSource() = default;
  /// Steady, in microseconds. It may stand still while the device sleeps: no frame lasts an hour.
  virtual int64_t SteadyMicros() = 0;
  /// The same, but it goes on then too.
  virtual int64_t LastingMicros() { return SteadyMicros(); }
  virtual int64_t UtcMillis() = 0;
  /// A part of the wait for the next frame, which is due after `micros`. Between the parts the loop hears
  /// answers of other threads, so they are half a millisecond at most.
  virtual void Sleep(int64_t micros);
};

/// The times of a frame. `Time` reads them.
class Clock {
 public:
  explicit Clock(ClockSource& source);
  ~Clock();
  static Clock& Get();

  void BeginFrame();

  ClockSource& Source() const { return _source; }
  int64_t GameMicros() const { return _game; }
  int64_t DeltaMicros() const { return _delta; }
  int64_t UnscaledDeltaMicros() const { return _unscaledDelta; }
  int64_t RealMicros() const { return _source.LastingMicros() - _lastingStart; }
  int64_t FrameRealMicros() const { return _last - _start; }
  int32_t Frame() const { return _frame; }
  float Scale() const { return _scale; }
  /// Time doesn't run backwards.
  void SetScale(float scale) { _scale = scale > 0 ? scale : 0; }

 private:
  ClockSource& _source;
  int64_t _start;
  int64_t _lastingStart;
  int64_t _last;
  int64_t _game = 0;
  int64_t _delta = 0;
  int64_t _unscaledDelta = 0;
  int32_t _frame = 0;
  float _scale = 1;
};
