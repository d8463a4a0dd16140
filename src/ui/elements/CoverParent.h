#pragma once

#include "engine/scene/Component.h"

/// Scales its object, which has a size of its own, so that it covers all of its parent, whatever that one's
/// proportions: a painted stage of several pictures behaves like one.
class CoverParent final : public Component {
 public:
  void Awake() override;
  void OnDestroy() override;

 private:
  void Fit();
};
