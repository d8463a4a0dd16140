#pragma once

#include "engine/scene/Authored.h"
#include "engine/ui/PointerHandlers.h"

class SoftMask;

/// Lets its object be hit only where the shapes of a mask show it. A mask without shapes shows everything.
class MaskShapeHitTestFilter final : public Component, public IHitFilter {
 public:
  bool IsHitAllowed(Vector2 screenPoint) const override;

 private:
  Authored<SoftMask> _mask{"_mask"};
  /// How much of a shape's alpha counts as covered.
  Authored<float> _threshold{"_threshold", 0.01f};
};
