#pragma once

#include "engine/scene/Authored.h"
#include "session/isles/IIsle.h"

namespace world {

/// An isle in the sky, the root of an isle's template. Its parts show the isle that it is given; see
/// `IIslePart`.
class IsleObject final : public Component {
 public:
  /// Empty while it waits for its next one.
  const Ref<IIsle>& Isle() const { return _isle; }
  /// Where the camera stands to look at it.
  Vector3 CameraPlace() const { return _cameraAnchor->Position(); }

  /// Its lights are on in the evening.
  void SetLit(bool isLit);

  void Show(const Ref<IIsle>& isle, Vector3 place);
  void Reset();

  void OnDestroy() override;

 private:
  Authored<SceneObject> _cameraAnchor{"_cameraAnchor"};
  Authored<SceneObject> _lights{"_lights", Field::MAY_MISS};
  Ref<IIsle> _isle;
};

}  // namespace world
