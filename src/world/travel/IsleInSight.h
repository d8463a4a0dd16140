#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"
#include "world/sky/IIslePart.h"

namespace world {

/// Lets the player fly to an isle by a press on its ground, unless he is on it.
class IsleInSight final : public Component, public IIslePart, public IPointerClickHandler {
 public:
  void ShowIsle(const Ref<IIsle>& isle) override { _isle = isle; }
  void HideIsle() override { _isle = nullptr; }
  void OnPointerClick(PointerData& data) override;

 private:
  Ref<IIsle> _isle;
};

}  // namespace world
