/*
 * Turns what is typed into a number, a bounded amount or a search text, and raises an event with
 * the result. The two number fields write their value back silently, since an ordinary change
 * would call their handlers again.
 */
#include "ui/inputs/ValueInputs.h"

#include <optional>

#include "engine/text/ParseNumber.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Utf8.h"

namespace {

/// None if the text is anything but a number that fits. Spaces around it, which a paste brings along, don't
/// count.
template <class T>
std::optional<T> Parse(std::string_view text) {
  // For a text of spaces alone the search finds nothing, and `min` then cuts off the whole text.
  // In the next line the not-found value plus 1 wraps to 0, which is right for an empty text.
  text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
  text.remove_suffix(text.size() - (text.find_last_not_of(' ') + 1));
  return ParseNumber<T>(text);
}

}  // namespace

void NumbersInput::Awake() { _input->ChangedEvent += {this, &NumbersInput::HandleChanged}; }

void NumbersInput::HandleChanged(const std::string& text) {
  _currentValue = Parse<int32_t>(text).value_or(0);
  _input->SetTextSilently(_currentValue == 0 ? "" : std::to_string(_currentValue));
  InputChangedEvent(_currentValue);
}

void ClampedNumberInput::Awake() {
  _input->ChangedEvent += {this, &ClampedNumberInput::HandleChanged};
  Validate();
}

void ClampedNumberInput::Init(const std::string& iconAssetId) {
  _validationRenderer->SetIconAssetId(iconAssetId);
}

void ClampedNumberInput::UpdateLowerBound(int64_t minValue) {
  _lowerBound = minValue;
  Validate();
}

void ClampedNumberInput::UpdateUpperBound(int64_t maxValue) {
  _upperBound = maxValue;
  Validate();
}

void ClampedNumberInput::SetValue(int64_t value) {
  // The lower bound is applied last: 5 between 10 and 3 becomes 3, then 10. `HandleChanged` still
  // caps the result at `_maxValue`.
  HandleChanged(std::to_string(std::max(std::min(value, _upperBound), _lowerBound)));
}

void ClampedNumberInput::HandleChanged(const std::string& text) {
  // Text that can't be read keeps the last value, so "12a" turns back into 12. Only `_maxValue`
  // limits typing; the bounds just set the mark, so with a lower bound of 10 the 5 of 50 can be
  // typed.
  if (const auto value = Parse<int64_t>(text)) {
    _currentValue = std::min(*value, _maxValue);
  } else if (text.empty()) {
    _currentValue = 0;
  }
  _input->SetTextSilently(std::to_string(_currentValue));
  if (_currentValue == 0) {
    _input->SetCaret(1);  // else what is typed next stands before the 0, ten times as much
  }
  Validate();
  InputChangedEvent(_currentValue);
}

void ClampedNumberInput::Validate() {
  _validationRenderer->SetIsOk(_lowerBound <= _currentValue && _currentValue <= _upperBound);
}

void SearchInput::Awake() { _input->ChangedEvent += {this, &SearchInput::HandleChanged}; }

bool SearchInput::Counts(const std::string& text) const {
  // Counts UTF-16 units, not bytes: "é" is one, most emoji are two or more.
  return utf8::Utf16Length(text) >= _filterMinNumSymbols;
}

std::string SearchInput::FilterValue() const { return Counts(_currentValue) ? _currentValue : std::string(); }

void SearchInput::ResetValue() {
  _currentValue.clear();
  _input->SetTextSilently("");
}

void SearchInput::HandleChanged(const std::string& text) {
  // Judged before the old text is replaced. With a minimum of 3, "abc" to "ab" still raises the
  // event, so listeners can drop their filter; "ab" to "a" doesn't.
  const bool counted = Counts(_currentValue);
  _currentValue = text;
  if (counted || Counts(text)) {
    InputChangedEvent(text);
  }
}

COMPONENT_INTERFACE(IPriceLine);
COMPONENT(NumbersInput);
COMPONENT(ClampedNumberInput);
COMPONENT(SearchInput);
