/*
 * Drives the sky's engines each frame and then wraps the camera back towards the origin once its z
 * is more than a chunk away. The engines get the same shift as the camera, so the distances
 * between them stay.
 */
#include "world/sky/CloudObjectsEngineController.h"

#include <algorithm>
#include <cmath>

COMPONENT(world::CloudObjectsEngineController);
COMPONENT_INTERFACE(world::WorldObjectEngine);

namespace world {

float CloudObjectsEngineController::CloudDistance() const {
  return std::min<float>(_cloudDistance, _camera->FarLimit());
}

void CloudObjectsEngineController::Awake() {
  _camera->SetFarLimit(std::max<float>(_camera->FarLimit(), _cloudDistance));
  // The far limit has to be raised first, because CloudDistance is capped by it.
  _widthCamera = _camera->ExtentAt(CloudDistance()).x;
  for (const auto& engine : _engines.All()) {
    engine->Init(*this);
  }
}

void CloudObjectsEngineController::LateUpdate() {
  for (size_t i = 0; i < _engines.Count(); ++i) {
    _engines[i]->OnLateUpdate();
  }
  if (std::abs(_camera->GetObject().Position().z) > static_cast<float>(_chunkSize)) {
    ResetPositions();
  }
}

void CloudObjectsEngineController::ResetPositions() {
  if (_isResetBlocked) {
    return;
  }
  const auto chunk = static_cast<float>(std::max<int>(_chunkSize, 1));
  const Vector3 before = _camera->GetObject().Position();
  // With a chunk of 1000, x 300 and z 1200 become 300 and 200, and the engines are shifted by
  // -1000 in z.
  const Vector3 after{std::fmod(before.x, chunk), before.y, std::fmod(before.z, chunk)};
  if (after == before) {
    return;
  }
  _camera->GetObject().SetPosition(after);
  for (const auto& engine : _engines.All()) {
    engine->OnResetPositions(after - before);
  }
}

}  // namespace world
