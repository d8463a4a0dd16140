#pragma once

#include "engine/scene/Component.h"

/// Turns its object clockwise for ever: loading marks.
class ImageRotator : public Component {
 public:
  void Update() override;
};

class LoadingImageRotator final : public ImageRotator {};
