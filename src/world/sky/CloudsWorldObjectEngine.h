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
  Ref<SpriteRenderer> SpawnCloud(float depth);
  void Place(SpriteRenderer& strip, float x) const;

  Authored<SceneObject> _tiledCloudsContainer{"_tiledCloudsContainer"};
  Template<SpriteRenderer> _tiledCloud{"_tiledCloud"};
  Authored<std::vector<Ref<Sprite>>> _tiledSprites{"_tiledSprites"};
  Authored<float> _cloudStepDistance{"_cloudStepDistance", 500};
  /// To the left, in units a second; what is near seems faster.
  Authored<float> _wind{"_wind", 0};

  std::vector<Ref<SpriteRenderer>> _strips;
  Ref<SceneObjectPool<SpriteRenderer>> _pool;
  Ref<SpriteAtlas> _atlas;
  int _lastIndex = 0;
};

}  // namespace world
