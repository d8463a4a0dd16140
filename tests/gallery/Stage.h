#pragma once

#include "engine/draw/Surface.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/TestEngine.h"

/// Draws a sample. What belongs on a canvas is seen over the evening valley, as a player would see it; the
/// rest by a camera. Gives what is to be destroyed afterwards.
Ref<SceneObject> ShowSample(const SceneObject& original, TestEngine& engine, Surface& surface);
