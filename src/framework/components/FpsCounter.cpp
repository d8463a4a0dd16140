/*
 * Averages the frame rate over an interval and hands it to the derived class, which shows it or
 * raises an event.
 */
#include "framework/components/FpsCounter.h"

#include "engine/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

COMPONENT(FpsCounter);
COMPONENT(FpsStats);

void AbstractFpsCounter::Update() {
  HandleUpdate();
  ++_totalFrames;
  _timePassed += Time::Delta();
  // The test for time above 0 avoids a division by zero with an interval of 0. 30 frames in 0.5
  // seconds give 60.
  if (_timePassed > 0 && _timePassed >= _refreshInterval) {
    const float fps = std::exchange(_totalFrames, 0.0f) / std::exchange(_timePassed, 0.0f);
    HandleFpsCalculated(fps);
  }
}

void FpsCounter::HandleUpdate() {
  constexpr float DEGREES_PER_SECOND = 500;
  SceneObject& image = _image->GetObject();
  image.SetLocalRotation(image.LocalRotation() + DEGREES_PER_SECOND * Time::Delta());
}

void FpsCounter::HandleFpsCalculated(float fps) { _label->SetText(std::to_string(static_cast<int>(fps))); }
