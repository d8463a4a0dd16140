/*
 * Turns key presses into a number, with the text of the indicator as the only store of what is
 * typed. Empty text stands for 0. Each key reads the number, changes it and writes it back through
 * SetValue.
 */
#include "items/windows/NumpadView.h"

#include <algorithm>

#include "engine/scene/Operation.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"

int NumpadView::Value() const {
  const std::string& typed = _indicator->GetText();
  return typed.empty() ? 0 : std::stoi(typed);
}
void NumpadView::SetValue(int value) {
  _indicator->SetText(value < 1 ? "" : std::to_string(value));
  if (_readyMark) {
    _readyMark->SetActive(value > 0);
  }
}

void NumpadView::SetActive(bool active) {
  _contentCanvasGroup->SetInteractable(active);
  _disableBlend->SetActive(!active);
}

void NumpadView::OnButtonClick(const std::string& value) {
  if (value == "back") {
    // Whole division drops the last digit: 42 becomes 4, and 4 becomes 0, which clears the text.
    SetValue(Value() / 10);
  } else if (value == "ok") {
    Confirm();
  } else {
    InputNumber(std::stoi(value));
  }
}

void NumpadView::InputNumber(int digit) {
  // Too large a number becomes the limit: with a limit of 9, a 2 after a 4 makes 42 and shows 9.
  // The sum is done in 64 bits so that it cannot overflow before it is cut.
  SetValue(static_cast<int>(std::min<int64_t>(int64_t{Value()} * 10 + digit, _max)));
}

void NumpadView::Confirm() {
  if (const int value = Value(); value > 0) {
    // Listeners run first, and one of them may switch the pad off, as a moved slider does in the
    // split window; the pad is cleared and switched on afterwards, ready for the next number.
    OnOk(value);
    SetValue(0);
    SetActive(true);
  }
}

COMPONENT(NumpadView);
OPERATION(NumpadView, OnButtonClick);
OPERATION(NumpadView, SetActive);
