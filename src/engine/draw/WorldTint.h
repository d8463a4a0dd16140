#pragma once

#include "engine/scene/Authored.h"

/// Multiplies the colours of everything in the world below its object, as the light of an evening does.
class WorldTint final : public Component {
 public:
  Color GetColor() const { return _color; }
  void SetColor(Color color) { _color = color; }

 private:
  Authored<Color> _color{"_color"};
};
