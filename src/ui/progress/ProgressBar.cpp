/*
 * The bars here all move through Fill and differ in when they call it: at once, from a one-second
 * tween, or each frame from a timer routine. The timer's bar ignores SetValue and SetText, so it
 * writes through the protected Fill and Write instead.
 */
#include "ui/progress/ProgressBar.h"

#include "engine/Time.h"
#include "engine/ui/FillBar.h"
#include "engine/ui/Text.h"
#include "framework/text/TimeUtils.h"

float ProgressBar::Value() const { return _bar->Value(); }

void ProgressBar::Fill(float value) {
  _bar->SetValue(value);
  if (_edge) {
    RectTransform& edge = _edge->GetRect();
    // Equal anchors pin the edge to one point: at a value of 0.25 it stands a quarter along the
    // bar and halfway up.
    edge.SetAnchors({_bar->Value(), 0.5f}, {_bar->Value(), 0.5f});
  }
}

const std::string& ProgressBarWithText::Text() const { return _text->GetText(); }
void ProgressBarWithText::SetText(const std::string& text) { Write(text); }
void ProgressBarWithText::Write(const std::string& text) { _text->SetText(text); }

void ProgressBarLiquidWithEdge::SetValue(float value) {
  _flow.Kill();
  _flow = Tween::Number(this, Value(), value, 1, &ProgressBarLiquidWithEdge::Fill);
}

void ProgressBarWithTimer::Init(uint64_t durationMs, std::chrono::system_clock::time_point end) {
  const auto endMillis =
      std::chrono::duration_cast<std::chrono::milliseconds>(end.time_since_epoch()).count();
  // Both times are in milliseconds, so an end 1500 ms ahead gives 1.5 seconds. An end in the past
  // gives a negative number, which Run shows as zero.
  Start(durationMs, static_cast<double>(endMillis - Time::UtcMillis()) / 1000);
}

void ProgressBarWithTimer::Start(uint64_t durationMs, double secondsLeft) {
  // Stops the timer of an earlier Init, or two routines would write to the same bar.
  OnDestroy();
  const double duration = static_cast<double>(durationMs) / 1000;
  if (durationMs == 0) {
    // A span without length is shown as finished: 0 left of 1 fills the bar, and Show doesn't
    // divide by zero.
    Show(0, 1);
    return;
  }
  // On the steady clock: the device's own may jump.
  const double end = Time::SinceStart() + secondsLeft;
  _timerRoutine = Routine::Start(Run(Weak<ProgressBarWithTimer>(this), duration, end));
}

Task<> ProgressBarWithTimer::Run(Weak<ProgressBarWithTimer> bar, double duration, double end) {
  while (bar) {
    const double left = end - Time::SinceStart();
    bar->Show(std::max(left, 0.0), duration);
    // Tested after drawing, so the full bar and the zero are shown before the routine ends.
    if (left <= 0) {
      break;
    }
    co_await NextFrame();
  }
}

void ProgressBarWithTimer::Show(double left, double duration) {
  Write(TimeUtils::Format(left));
  // With 30 seconds left of 120 the bar stands at 0.75.
  Fill(static_cast<float>(1 - left / duration));
}

void ProgressBarWithTimer::OnDestroy() {
  if (auto routine = std::exchange(_timerRoutine, {})) {
    routine->Stop();
  }
}

COMPONENT(ProgressBar);
COMPONENT(ProgressBarWithText);
COMPONENT(ProgressBarLiquidWithEdge);
COMPONENT(ProgressBarWithTimer);
