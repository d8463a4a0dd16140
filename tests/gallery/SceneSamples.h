#pragma once

#include <string>

#include "engine/scene/SceneObject.h"

namespace samples {

/// A scene of tests/gallery/scenes, as a copy below `parent`.
Ref<SceneObject> ShowScene(const std::string& name, SceneObject& parent);

}  // namespace samples
