/*
 * Rechecks after each scene load and unload whether a main camera exists, and switches its own
 * camera and the stub on or off together.
 */
#include "framework/screen/FlickerFixer.h"

#include "engine/draw/Camera.h"
#include "engine/scene/SceneLoader.h"

COMPONENT_INTERFACE(ISkinResolver);
COMPONENT(FlickerFixer);

void FlickerFixer::Awake() {
  SceneLoader::Get().LoadedEvent += {this, &FlickerFixer::HandleScenesChanged};
  SceneLoader::Get().UnloadedEvent += {this, &FlickerFixer::HandleScenesChanged};
}

void FlickerFixer::OnDestroy() {
  SceneLoader::Get().LoadedEvent -= {this, &FlickerFixer::HandleScenesChanged};
  SceneLoader::Get().UnloadedEvent -= {this, &FlickerFixer::HandleScenesChanged};
}

void FlickerFixer::HandleScenesChanged(const std::string&) {
  // Switched off first, so that it doesn't take itself for the main camera.
  _camera->SetEnabled(false);
  const bool isNeeded = !Camera::Main();
  _camera->SetEnabled(isNeeded);
  _stub->SetActive(isNeeded);
  // Runs on each change, also when the stub has just been hidden.
  _skinResolver->Resolve();
}
