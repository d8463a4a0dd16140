#pragma once

#include <vector>

#include "engine/draw/SpriteRenderer.h"
#include "framework/pools/SceneObjectPool.h"
#include "world/sky/WorldObjectEngine.h"

namespace world {

/// The sea of clouds: strips across the view, one behind the other at even steps. Those that fall behind the
/// camera come back in the distance.
class CloudsWorldObjectEngine final : public WorldObjectEngine {
 public:
  void UpdateSprites(const Ref<SpriteAtlas>& atlas);
  /// Those in use, the nearest first.
  const std::vector<Ref<SpriteRenderer>>& Strips() const { return _strips; }

  void OnLateUpdate() override;
  void OnResetPositions(Vector3 shift) override;

 protected:
  void OnInit() override;

 private:
  void SpawnClouds();
  Ref<SpriteRenderer> SpawnCloud(float depth, const Ref<SpriteRenderer>& next);
  void Shade(SpriteRenderer& strip) const;
  void Place(SpriteRenderer& strip, float x) const;

  Authored<SceneObject> _tiledCloudsContainer{"_tiledCloudsContainer"};
  Template<SpriteRenderer> _tiledCloud{"_tiledCloud"};
  Authored<std::vector<Ref<Sprite>>> _tiledSprites{"_tiledSprites"};
  Authored<float> _cloudStepDistance{"_cloudStepDistance", 500};
  /// Flat clouds look farther away.
  Authored<float> _flatness{"_flatness", 1};
  /// What is near takes these colours, by day and with an atlas; it turns white towards `_nearEnd`.
  Authored<Color> _nearColor{"_nearColor"};
  Authored<Color> _nearStyledColor{"_nearStyledColor"};
  Authored<float> _nearEnd{"_nearEnd", 3000};
  /// To the left, in units a second; what is near seems faster.
  Authored<float> _wind{"_wind", 0};

  std::vector<Ref<SpriteRenderer>> _strips;
  Ref<SceneObjectPool<SpriteRenderer>> _pool;
  Ref<SpriteAtlas> _atlas;
};

}  // namespace world
