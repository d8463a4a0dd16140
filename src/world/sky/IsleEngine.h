#pragma once

#include <vector>

#include "framework/pools/SceneObjectPool.h"
#include "world/sky/IsleObject.h"
#include "world/sky/WorldMovement.h"
#include "world/sky/WorldObjectEngine.h"

namespace world {

/// The isles of one level of the sky, and the camera's way among them. Within a level an isle is known by its
/// id.
class IsleEngine final : public WorldObjectEngine {
 public:
  /// The origin for one that isn't in the sky.
  Vector3 GetIslePosition(const Ref<IIsle>& isle) const;
  /// One that is there already keeps its place, also if the server has told of it anew.
  void SetIsland(const Ref<IIsle>& isle, Vector3 place);
  /// May arrive inside the call. A flight that is cancelled never arrives.
  void MoveToIsland(const Ref<IIsle>& isle, WorldMovementTypes type, Callback<void()> arrived);
  /// To the level above or below, which is then entered from its other side.
  void MoveVertically(bool isUp, Callback<void()> arrived);
  void CancelCurrentMovement();

  /// Takes away all but these.
  void ClearViewedIsles(const std::vector<Ref<IIsle>>& validIsles);
  void Clear() { ClearViewedIsles({}); }
  const std::vector<Ref<IsleObject>>& CurrentIsles() const { return _isles; }
  Ref<IsleObject> Find(const Ref<IIsle>& isle) const;

  /// Whether the lights on the isles are on.
  void SetLit(bool isLit);

  void OnResetPositions(Vector3 shift) override;
  void OnDestroy() override { CancelCurrentMovement(); }

 protected:
  void OnInit() override;

 private:
  void HandleArrived();
  void HandleLevelReached(bool isUp);

  Template<IsleObject> _isle{"_isle"};
  /// So many are made in advance, behind the loading screen.
  Authored<int> _ready{"_ready", 0};

  Ref<SceneObjectPool<IsleObject>> _pool;
  std::vector<Ref<IsleObject>> _isles;
  WorldMovement _movement;
  Callback<void()> _arrived;
  bool _isLit = false;
};

}  // namespace world
