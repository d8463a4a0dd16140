#pragma once

#include "engine/scene/Component.h"

/// Where toasts stand as long as this is on the screen, in a scene whose top belongs to something else:
/// `<Stack with="ToastPlace" at="top left" y="106" size="350 0"/>`. They get its width.
class ToastPlace final : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;
};
