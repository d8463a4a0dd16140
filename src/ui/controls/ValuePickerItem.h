#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"

class CanvasGroup;
class Text;

/// A value that can be picked; it lights up while it is the chosen one.
class ValuePickerItem final : public Component {
 public:
  void SetText(std::string_view text);
  void SetSelected(bool selected);

 private:
  Authored<CanvasGroup> _selectedImage{"_selectedImage"};
  Authored<Text> _label{"_label"};
  Authored<Color> _colorSelected{"_colorSelected", WHITE};
  Authored<Color> _color{"_color", WHITE};
};
