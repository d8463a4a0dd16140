#pragma once

#include "engine/scene/Authored.h"

/// Cuts everything below its object off at the object's rectangle, with soft edges on request.
class RectMask : public Component {
 public:
  Vector2 Softness() const { return _softness; }
  /// Over how many units it fades out at the sides, and at top and bottom.
  void SetSoftness(Vector2 softness);

  void OnEnable() override;
  void OnDisable() override;

 private:
  Authored<Vector2> _softness{"_softness"};
};
