#pragma once

#include "engine/ui/Graphic.h"

/// How far something is: a look that covers a share of the object's rectangle, from the left.
class FillBar : public Graphic {
 public:
  FillBar() : Graphic(false) {}

  float Value() const { return _value; }
  /// From 0 to 1.
  void SetValue(float value);
  void SetFill(std::string_view look);

  void Draw(Painter& painter) override;

 private:
  Authored<float> _value{"_value", 0};
  Authored<std::string> _fill{"_fill", "barFill"};
  /// The room between the track's edge and the fill.
  Authored<float> _inset{"_inset", 3};
};
