#pragma once

#include "engine/scene/Authored.h"

class Button;
class Slider;
class Text;

/// Splits an amount into two parts, each at least 1: a slider, two buttons for single steps, and both parts
/// as numbers.
class SliderWithButtons final : public Component {
 public:
  /// The left part, also when it stays the same after `Init`.
  Event<int> OnValueChanged;

  /// Starts in the middle. The amount is at least 2.
  void Init(int maxValue);
  int MaxValue() const { return _maxValue; }
  int Value() const;
  void SetValue(int value);

  void Awake() override;

 private:
  void HandleValueChanged(float newValue);
  void Step(float by);

  Authored<Slider> _slider{"_slider"};
  Authored<Button> _decrementButton{"_decrementButton"};
  Authored<Button> _incrementButton{"_incrementButton"};
  Authored<Text> _leftCount{"_leftCount"};
  Authored<Text> _rightCount{"_rightCount"};
  int _maxValue = 0;
};
