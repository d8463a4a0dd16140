#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/Component.h"

/// What the hint guide can point at. A view that hosts one enables it only while a step means this very view.
class IGuideTarget {
 public:
  virtual Component& GetComponent() = 0;
  /// Whether a step points at a target with these numbers, such as the id of a tab.
  virtual bool CheckParams(const std::vector<int64_t>& values) const = 0;

 protected:
  ~IGuideTarget() = default;
};
