#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"

class SpriteAtlas;

namespace world {

/// A layer of clouds that sweeps past when the camera rises or sinks to another level.
class CloudsVerticalMovementAnimation final : public Component {
 public:
  void Animate(bool toUp);
  void SetAtlas(const Ref<SpriteAtlas>& atlas);

  void Awake() override;
  void OnDestroy() override { _sweep.Kill(); }

 private:
  Authored<SceneObject> _cloudsContainer{"_cloudsContainer"};
  Authored<int> _distance{"_distance"};
  Authored<float> _duration{"_duration"};
  Authored<float> _delay{"_delay", 0};
  Authored<Ease> _ease{"_ease", Ease::LINEAR};
  Tween _sweep;
};

}  // namespace world
