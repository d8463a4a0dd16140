#pragma once

#include <cstdint>

/// The clocks of the running engine. All time is kept in whole microseconds, so that equal spans end
/// together.
namespace Time {

/// Scaled time since the start; constant within a frame.
double Game();
/// What this frame adds to the game time.
float Delta();
float UnscaledDelta();
/// Steady, unscaled, read anew at each call. Counts on while the device sleeps, unlike the frames.
double SinceStart();
int32_t Frame();

float Scale();
void SetScale(float scale);

/// Milliseconds since 1970, from the device's clock.
int64_t UtcMillis();

int64_t GameMicros();
int64_t RealMicros();
/// The real time at which this frame began. Spans counted from it end together, whatever the frame does.
int64_t FrameRealMicros();
int64_t ToMicros(double seconds);

}  // namespace Time
