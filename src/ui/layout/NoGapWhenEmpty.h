#pragma once

#include "engine/scene/Component.h"

/// In a row or column its object takes no gap either while nothing of it is there to be seen.
class NoGapWhenEmpty final : public Component {
 public:
  void Awake() override;

 private:
  void HandleSizeChanged();
};
