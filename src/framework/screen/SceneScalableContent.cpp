/*
 * Hands a scene's authored cameras and canvases to the `GameScaler` when the scene starts, and
 * takes the same ones out again when it is destroyed. `Start` keeps its own lists of what it
 * added, and `OnDestroy` works from those alone.
 */
#include "framework/screen/SceneScalableContent.h"

#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "framework/Debug.h"
#include "framework/screen/GameScaler.h"

COMPONENT(SceneScalableContent);

void SceneScalableContent::Start() {
  const auto scaler = GameScaler::Instance();
  if (!scaler) {
    Debug::LogWarning("The scene of {0} can't be fitted to the screen: there is no GameScaler",
                      GetObject().Name());
    // Both lists stay empty then, so `OnDestroy` has nothing to take out.
    return;
  }
  _addedCameras = _cameras.All();
  _addedCanvases = _canvases.All();
  for (const auto& camera : _addedCameras) {
    scaler->AddCamera(camera);
  }
  for (const auto& canvas : _addedCanvases) {
    scaler->AddCanvas(canvas);
  }
}

void SceneScalableContent::OnDestroy() {
  // The scene's objects are going too, so the authored fields may read none by now.
  const auto cameras = std::exchange(_addedCameras, {});
  const auto canvases = std::exchange(_addedCanvases, {});
  // Asked for again rather than kept from `Start`, since the scaler may be gone by now.
  if (const auto scaler = GameScaler::Instance()) {
    for (const auto& camera : cameras) {
      scaler->RemoveCamera(camera);
    }
    for (const auto& canvas : canvases) {
      scaler->RemoveCanvas(canvas);
    }
  }
}
