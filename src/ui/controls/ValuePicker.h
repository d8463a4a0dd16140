#pragma once

#include <algorithm>
#include <functional>

#include "engine/ui/Button.h"
#include "ui/controls/ValuePickerScrollSpinner.h"

/// Lets the player choose one of a few values from a wheel of labels.
///
///     _picker->Init({1, 5, 10}, [](int count) { return std::to_string(count); });
///     _picker->ScrollTo(5);                       // `SelectionChangedEvent` follows while it turns
///
/// Each type of value has a class of its own, derived from this one.
template <class T>
class ValuePicker : public Component {
 public:
  Event<T> SelectionChangedEvent;

  void Init(std::vector<T> data, const std::function<std::string(const T&)>& getLabelMethod) {
    // A wheel needs enough rows to go round.
    while (!data.empty() && data.size() < 4) {
      const std::vector<T> once = data;
      data.insert(data.end(), once.begin(), once.end());
    }
    _rawData = std::move(data);
    std::vector<std::string> labels;
    std::transform(_rawData.begin(), _rawData.end(), std::back_inserter(labels), getLabelMethod);
    _spinner->Data().ResetItems(std::move(labels));
  }
  /// Turns to the value, or to the first one if there is no such value.
  void ScrollTo(const T& item) {
    const auto found = std::find(_rawData.begin(), _rawData.end(), item);
    _spinner->TurnTo(found == _rawData.end() ? 0 : static_cast<int>(found - _rawData.begin()));
  }

  /// Who overrides it calls it too.
  void Awake() override {
    Listen(_minButton, &Button::ClickedEvent, {this, &ValuePicker::ScrollToFirst});
    Listen(_maxButton, &Button::ClickedEvent, {this, &ValuePicker::ScrollToLast});
    Listen(_spinner, &ValuePickerScrollSpinner::CurrentSelectedIndexChangedEvent,
           {this, &ValuePicker::HandleSelected});
  }

 private:
  int Count() const { return static_cast<int>(_rawData.size()); }
  void ScrollToFirst() { Choose(0); }
  void ScrollToLast() { Choose(Count() - 1); }
  /// The player needn't wait for the wheel.
  void Choose(int index) {
    if (_spinner->TurnTo(index)) {
      HandleSelected(index);
    }
  }
  void HandleSelected(int index) { SelectionChangedEvent(_rawData[static_cast<size_t>(index)]); }

  Authored<ValuePickerScrollSpinner> _spinner{"_spinner"};
  Authored<Button> _minButton{"_minButton"};
  Authored<Button> _maxButton{"_maxButton"};
  std::vector<T> _rawData;
};

class IntegerValuePicker final : public ValuePicker<int> {};
