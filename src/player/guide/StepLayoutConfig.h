#pragma once

#include "ui/guide/MessageBubbleView.h"
#include "ui/guide/ShapePointer.h"

class JsonFields;

namespace guide {

struct GraphicPointerConfig {
  /// Of the static data's hands.
  uint32_t GraphicPointerId = 1;
  /// Degrees, counterclockwise.
  float Angle = 0;
  /// From the middle of the hole, in halves of its size: x = 1 is its right edge.
  Vector2 Offset;
  Vector2 Scale{1, 1};
};

/// At which side of the description block the portrait stands.
enum class AprLayout { UNKNOWN, LEFT, RIGHT };

/// How a step looks. The static data has it as JSON.
struct StepLayoutConfig {
  /// Below 1 the text stands in the description block, else in the speech bubble.
  int32_t Revision = 0;
  /// Whose portrait stands in the description block; 0 is nobody.
  uint32_t AprId = 0;
  guide::AprLayout AprLayout = guide::AprLayout::LEFT;
  MessageBubbleViewArgs BubbleMessageArgs;
  /// Of the description block: a share of the free height from above, and of its own width from the middle.
  float BlockY = 0.5f;
  float BlockX = 0;
  TargetPointerConfig TargetPointer;
  guide::GraphicPointerConfig GraphicPointerConfig;

  void Fields(JsonFields& json);
};

}  // namespace guide
