#include "engine/Clock.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <thread>

#include "engine/Time.h"

namespace {
Clock* current = nullptr;
}

void ClockSource::Sleep(int64_t micros) {
  std::this_thread::sleep_for(std::chrono::microseconds(std::min<int64_t>(micros, 500)));
}

Clock::Clock(ClockSource& source)
    : _source(source), _start(source.SteadyMicros()), _lastingStart(source.LastingMicros()), _last(_start) {
  current = this;
}
Clock::~Clock() { current = nullptr; }
Clock& Clock::Get() { return *current; }

void Clock::BeginFrame() {
  const int64_t now = _source.SteadyMicros();
  _unscaledDelta = now - _last;
  _last = now;
  _delta = _scale == 1 ? _unscaledDelta : std::llround(static_cast<double>(_unscaledDelta) * _scale);
  _game += _delta;
  ++_frame;
}

namespace Time {

double Game() { return static_cast<double>(GameMicros()) / 1e6; }
float Delta() { return static_cast<float>(static_cast<double>(current->DeltaMicros()) / 1e6); }
float UnscaledDelta() {
  return static_cast<float>(static_cast<double>(current->UnscaledDeltaMicros()) / 1e6);
}
double SinceStart() { return static_cast<double>(RealMicros()) / 1e6; }
int32_t Frame() { return current->Frame(); }
float Scale() { return current->Scale(); }
void SetScale(float scale) { current->SetScale(scale); }
int64_t UtcMillis() { return current->Source().UtcMillis(); }
int64_t GameMicros() { return current->GameMicros(); }
int64_t RealMicros() { return current->RealMicros(); }
int64_t FrameRealMicros() { return current->FrameRealMicros(); }
int64_t ToMicros(double seconds) {
  // Enough for thirty thousand years, and the sum of two still fits.
  constexpr double LIMIT = 1e18;
  return std::isnan(seconds) ? 0 : std::llround(std::clamp(seconds * 1e6, -LIMIT, LIMIT));
}

}  // namespace Time
