#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

/// Takes presses on the area of its object's sprite, and logs them.
class PointerClickTest final : public Component, public IPointerClickHandler, public IPointerDownHandler {
 public:
  void Awake() override;
  void OnPointerClick(PointerData& data) override;
  void OnPointerDown(PointerData& data) override;
};
