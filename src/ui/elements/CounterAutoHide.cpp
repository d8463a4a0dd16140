/*
 * Shows a number only while it is above 0, and skips the work when the same value is set again.
 */
#include "ui/elements/CounterAutoHide.h"

#include "engine/ui/Text.h"

void CounterAutoHide::SetValue(int value) {
  if (value != _value) {
    _value = value;
    HandleValueChanged();
  }
}

void CounterAutoHide::HandleValueChanged() {
  GetObject().SetActive(_value > 0);
  DisplayValue(_value);
}

void CounterAutoHide::DisplayValue(int value) {
  if (_textField) {
    // With the defaults, 99 is written as it is and 100 becomes "99+".
    _textField->SetText(value < _maxValueToCrop ? std::to_string(value) : *_displayedStringWhenCrop);
  }
}

COMPONENT(CounterAutoHide);
