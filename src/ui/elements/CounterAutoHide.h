#pragma once

#include <limits>

#include "engine/scene/Authored.h"

class Text;

/// A badge that tells how many things wait. It hides itself at 0 and shortens large numbers.
class CounterAutoHide : public Component {
 public:
  int Value() const { return _value; }
  void SetValue(int value);
  int MaxValueToCrop() const { return _maxValueToCrop; }
  const std::string& DisplayedStringWhenCrop() const { return *_displayedStringWhenCrop; }

  void OnEnable() override { HandleValueChanged(); }

 protected:
  virtual void HandleValueChanged();
  virtual void DisplayValue(int value);

 private:
  /// From this number on the other text is shown.
  Authored<int> _maxValueToCrop{"_maxValueToCrop", 100};
  Authored<std::string> _displayedStringWhenCrop{"_displayedStringWhenCrop", "99+"};
  Authored<Text> _textField{"_textField", Field::MAY_MISS};
  int _value = std::numeric_limits<int>::max();
};
