#pragma once

#include <vector>

#include "engine/Log.h"
#include "engine/scene/Component.h"

/// The live components of an object that implement `H`, in their order.
template <class H>
std::vector<Ref<H>> LiveHandlers(const SceneObject& object) {
  std::vector<Ref<H>> handlers;
  for (Component* component : object.Components()) {
    if (component->IsLive() && component->IsAlive()) {
      if (auto* handler = dynamic_cast<H*>(component)) {
        handlers.push_back(handler);
      }
    }
  }
  return handlers;
}

/// The nearest object upward with a live component that implements one of these; none if there is none.
template <class... H>
Ref<SceneObject> NearestWith(SceneObject* object) {
  while (object && (LiveHandlers<H>(*object).empty() && ...)) {
    object = object->Parent();
  }
  return object;
}

/// Calls the live ones that stand there now, each in its own fault boundary.
template <class H, class... Params, class... Args>
void TellHandlers(SceneObject& object, void (H::*method)(Params...), Args&&... args) {
  for (const Ref<H>& handler : LiveHandlers<H>(object)) {
    Guarded([&] { (handler.Get()->*method)(args...); });
  }
}
