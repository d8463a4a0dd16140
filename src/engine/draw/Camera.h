#pragma once

#include <optional>
#include <vector>

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

/// Looks into the world along z, from its object's place. Screen points count in pixels from the lower left.
class Camera final : public Component {
 public:
  /// The live camera with the highest depth among those tagged "MainCamera", or among all if none is. There
  /// may be none.
  static Ref<Camera> Main();
  /// The live ones, by their depth.
  static const std::vector<Camera*>& All() { return _all; }

  bool IsOrthographic() const { return _orthographic; }
  void SetOrthographic(bool isOrthographic) { _orthographic = isOrthographic; }
  /// Half the height that an orthographic camera sees, in units.
  float OrthographicSize() const { return _orthographicSize; }
  void SetOrthographicSize(float halfHeight) { _orthographicSize = halfHeight; }
  /// From top to bottom, in degrees.
  float FieldOfView() const { return _fieldOfView; }
  void SetFieldOfView(float degrees) { _fieldOfView = degrees; }
  /// Nothing farther is seen.
  float FarLimit() const { return _farLimit; }
  void SetFarLimit(float distance) { _farLimit = distance; }
  /// Who comes later covers what came before.
  void SetDepth(float depth);

  /// Half the width and half the height of what is seen at a distance.
  Vector2 ExtentAt(float distance) const;
  /// z is the distance from the camera.
  Vector3 ToScreen(Vector3 world) const;
  /// z of the screen point is the distance from the camera.
  Vector3 ToWorld(Vector3 screen) const;
  /// From the plane at the world's `z` to the screen; none if it can't be seen.
  std::optional<Affine> ViewOf(float z) const;

  void OnEnable() override;
  void OnDisable() override;

 private:
  bool IsTaggedMain() const;

  Authored<bool> _orthographic{"_orthographic", true};
  Authored<float> _orthographicSize{"_orthographicSize", 360.0f};
  Authored<float> _fieldOfView{"_fieldOfView", 60.0f};
  /// On a screen that is narrower than this shape (its width by its height) the field opens: as much is seen
  /// from left to right as there.
  Authored<float> _leastShape{"_leastShape", 0.0f};
  /// On an upright screen so many units are seen from left to right, whatever its size: 1280 as on a canvas.
  Authored<float> _uprightWidth{"_uprightWidth", 0.0f};
  Authored<float> _nearLimit{"_nearLimit", 0.3f};
  Authored<float> _farLimit{"_farLimit", 10000.0f};
  Authored<float> _depth{"_depth", 0.0f};
  static inline std::vector<Camera*> _all;
};
