#pragma once

#include "engine/ui/LayoutGroup.h"

/// A grid whose last line, if it isn't full, is aligned on its own: two items under a row of three stand in
/// its middle.
class DynamicGridLayoutGroup final : public GridLayoutGroup {
 public:
  void SetLayoutVertical() override;
};
