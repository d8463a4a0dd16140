#pragma once

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"
#include "resources/animated/AnimationTarget.h"

class Image;

/// The chest button: items fly to it on a curve with a trail behind them, and the chest pops up as one lands.
/// Flights may overlap.
class ChestAnimationTarget final : public Component, public IAnimationTarget {
 public:
  float StartAnimation(SceneObject& movable) override;

  void OnEnable() override { AnimationTargets::Get().Add(*this); }
  void OnDisable() override { AnimationTargets::Get().Remove(*this); }

 private:
  class Flight;
  void HandleLanded(Ref<SceneObject> movable, Ref<SceneObject> trail);
  void HideImage();

  Authored<Image> _image{"_image"};
  Template<SceneObject> _particleSystem{"_particleSystem"};
};
