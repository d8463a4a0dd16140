#pragma once

#include <limits>

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

/// As high as its one child, which hangs from its top, but never higher than `maxHeight`: then all of the
/// child is shown smaller, as it is if it is wider than `maxWidth`. With `keepsHeight` it doesn't shrink
/// again, so that what stands below stays where it is.
class FitHeight final : public Component {
 public:
  void SetMaxHeight(float height);

  void Awake() override;

 private:
  void Fit();

  Authored<float> _maxHeight{"_maxHeight"};
  Authored<float> _maxWidth{"_maxWidth", std::numeric_limits<float>::max()};
  Authored<bool> _keepsHeight{"_keepsHeight"};
  float _height = 0;
};
