#pragma once

#include "engine/scene/SceneObject.h"

/// Fills a copy of a template. One that can't be filled goes again, so that nobody sees half of it; the fault
/// goes on to the caller.
template <class F>
void FillCopy(SceneObject& copy, F fill) {
  const Ref<SceneObject> alive(&copy);
  try {
    fill();
  } catch (...) {
    copy.Destroy();
    throw;
  }
}
