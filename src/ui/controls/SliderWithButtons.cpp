/*
 * Splits an amount between two labels by the place of a slider. The buttons move only the slider;
 * its change event then leads to HandleValueChanged, which writes both numbers and tells the
 * listeners.
 */
#include "ui/controls/SliderWithButtons.h"

#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

void SliderWithButtons::Awake() {
  Listen(_slider, &Slider::ChangedEvent, {this, &SliderWithButtons::HandleValueChanged});
  Listen(_decrementButton, &Button::ClickedEvent, {this, &SliderWithButtons::Step, -1.0f});
  Listen(_incrementButton, &Button::ClickedEvent, {this, &SliderWithButtons::Step, 1.0f});
}

void SliderWithButtons::Init(int maxValue) {
  _maxValue = maxValue;
  _slider->SetMin(1);
  _slider->SetMax(static_cast<float>(maxValue - 1));
  // The division drops the half: an amount of 5 gives the range 1 to 4 and starts at 2, split into
  // 2 and 3.
  _slider->SetValue(static_cast<float>(maxValue / 2));
  // Called directly, so that the labels take on the new amount even if the slider already stood at
  // this value.
  HandleValueChanged(_slider->Value());
}

int SliderWithButtons::Value() const { return static_cast<int>(_slider->Value()); }
void SliderWithButtons::SetValue(int value) { _slider->SetValue(static_cast<float>(value)); }
void SliderWithButtons::Step(float by) { _slider->SetValue(_slider->Value() + by); }

void SliderWithButtons::HandleValueChanged(float newValue) {
  const int left = static_cast<int>(newValue);
  _leftCount->SetText(std::to_string(left));
  _rightCount->SetText(std::to_string(_maxValue - left));
  OnValueChanged(left);
}

COMPONENT(SliderWithButtons);
