/*
 * Runs the life of scene objects: waking, starting, updating and removing them with their
 * components. RefreshActive carries the active flag down the tree, and RefreshLive derives from it
 * whether a component takes part, enters it in the lists of the frame or takes it out, and calls
 * its enable and disable hooks. Hooks may change the tree and these lists at any moment, so flags
 * are set before hooks run, loops go by index and references keep alive what is being called.
 */
#include "engine/scene/World.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/scene/Component.h"
#include "engine/ui/RectTransform.h"

namespace {

World* current = nullptr;

// Parents come before their children, so the first entry is the object itself. The references let
// hooks change the tree while the list is worked through.
void Collect(const SceneObject& object, std::vector<Ref<SceneObject>>& objects) {
  objects.push_back(const_cast<SceneObject*>(&object));
  for (size_t i = 0; i < object.ChildCount(); ++i) {
    Collect(object.Child(i), objects);
  }
}

void ForgetIn(std::vector<Component*>& list, Component& component) {
  // Emptied, not erased: the list may be running.
  std::replace(list.begin(), list.end(), &component, static_cast<Component*>(nullptr));
}

}  // namespace

World::World() {
  current = this;
  _root = SceneObject::NewDetached("World");
  // Set by hand, since RefreshActive never finds an object without a parent active.
  _root->_isActive = true;
}

World::~World() {
  // Comes before `current` is emptied, as hooks that run during it may ask for the world.
  Clear();
  current = nullptr;
}

World& World::Get() { return *current; }

SceneObject& World::MainScene() const {
  // The root stands in if no main scene is set or if it has been destroyed.
  SceneObject* scene = _mainScene.Get();
  return scene && scene->IsAlive() ? *scene : *_root;
}

void World::Clear() {
  _root->DestroyChildren();
  RemoveDestroyed();
  _toStart.clear();
}

void World::RefreshActive(SceneObject& object) {
  const bool isActive =
      object._isActiveSelf && object._parent && object._parent->_isActive && !object._isRemoved;
  if (object._isActive == isActive) {
    return;
  }
  // First all flags, so that every hook sees the same tree; then the hooks, over what changed.
  std::vector<Ref<SceneObject>> changed;
  // A child that is switched off itself is passed over with all below it, since nothing changes
  // there.
  auto mark = [&](auto& self, SceneObject& at) -> void {
    at._isActive = isActive;
    changed.push_back(&at);
    for (const auto& child : at._children) {
      if (child->_isActiveSelf && child->_isActive != isActive) {
        self(self, *child);
      }
    }
  };
  mark(mark, object);
  if (isActive) {
    WakeComponents(changed);
    return;
  }
  for (const auto& at : changed) {
    for (size_t i = 0; i < at->_components.size(); ++i) {
      Component& component = *at->_components[i];
      component.StopRoutines();
      RefreshLive(component);
    }
  }
}

void World::Wake(Component& component) {
  // Keeps the component while its hooks run, even if they destroy it.
  Ref<Component> alive(&component);
  component._isAwake = true;
  Guarded([&] { component.Awake(); });
  RefreshLive(component);
}

void World::WakeComponents(const std::vector<Ref<SceneObject>>& objects) {
  // A hook may deactivate its object: what is still due there then waits for the next activation.
  for (const auto& object : objects) {
    for (size_t i = 0; i < object->_components.size() && object->_isActive; ++i) {
      Component& component = *object->_components[i];
      // The flag is set before the call, so a hook that leads back here doesn't wake the component
      // twice. All objects are awake before the second loop enables the first of them.
      if (!std::exchange(component._isAwake, true)) {
        Guarded([&] { component.Awake(); });
      }
    }
  }
  for (const auto& object : objects) {
    for (size_t i = 0; i < object->_components.size(); ++i) {
      RefreshLive(*object->_components[i]);
    }
  }
}

void World::RefreshLive(Component& component) {
  SceneObject& object = *component._object;
  // The one rule for being live. Callers may call this after any change, since nothing happens if
  // the result is the same.
  const bool isLive = component._isEnabled && component._isAwake && object._isActive && !object._isRemoved;
  if (component._isLive == isLive) {
    return;
  }
  Ref<Component> alive(&component);
  component._isLive = isLive;
  if (!isLive) {
    Forget(component);
    Guarded([&] { component.OnDisable(); });
    return;
  }
  if (component._class->hasUpdate) {
    _updating.push_back(&component);
  }
  if (component._class->hasLateUpdate) {
    _updatingLate.push_back(&component);
  }
  // One that is disabled and enabled again before its start is listed twice. StartDue asks
  // `_isStarted`, so its Start still runs once.
  if (!component._isStarted) {
    _toStart.push_back(&component);
  }
  Guarded([&] { component.OnEnable(); });
}

void World::Forget(Component& component) {
  if (component._class->hasUpdate) {
    ForgetIn(_updating, component);
  }
  if (component._class->hasLateUpdate) {
    ForgetIn(_updatingLate, component);
  }
}

void World::StartDue() {
  // What becomes live during these hooks starts here too, so that nothing is updated or drawn before its
  // start.
  for (size_t i = 0; i < _toStart.size(); ++i) {
    Ref<Component> component = std::move(_toStart[i]);
    if (component->_isLive && component->IsAlive() && !std::exchange(component->_isStarted, true)) {
      Guarded([&] { component->Start(); });
    }
  }
  _toStart.clear();
}

void World::Update() { Run(_updating, &Component::Update); }
void World::LateUpdate() { Run(_updatingLate, &Component::LateUpdate); }

void World::Run(std::vector<Component*>& list, Hook hook) {
  // Who becomes live meanwhile stands behind `count` and joins in the next frame.
  const size_t count = list.size();
  for (size_t i = 0; i < count; ++i) {
    Component* component = list[i];
    // Each entry is looked at only when its turn comes, as an earlier hook may have emptied it.
    // The gaps are erased after the loop.
    if (component && component->IsAlive()) {
      Ref<Component> alive(component);
      Guarded([&] { (component->*hook)(); });
    }
  }
  std::erase(list, nullptr);
}

void World::RemoveDestroyed() {
  // What OnDestroy destroys in turn is appended and still removed in this call.
  for (size_t i = 0; i < _destroyed.size(); ++i) {
    std::vector<Ref<SceneObject>> objects;
    Collect(*_destroyed[i].object, objects);
    // With this flag set RefreshLive finds nothing live, so every OnDisable of the subtree has run
    // before the first OnDestroy.
    for (const auto& object : objects) {
      object->_isRemoved = true;
    }
    for (const auto& object : objects) {
      for (size_t k = 0; k < object->_components.size(); ++k) {
        RefreshLive(*object->_components[k]);
      }
    }
    for (const auto& object : objects) {
      object->_isActive = false;
      for (size_t k = 0; k < object->_components.size(); ++k) {
        Component& component = *object->_components[k];
        Guarded([&] { component.OnDestroy(); });
        component._subscriptions.Clear();
        component._dataSubscriptions.Clear();
      }
    }
    // Events end only after all OnDestroy hooks.
    for (const auto& object : objects) {
      if (object->_rect) {
        object->_rect->SizeChangedEvent.Clear();
      }
      for (Component* component : object->_components) {
        for (auto* event = component->_events; event; event = event->nextOfComponent) {
          event->End();
        }
      }
    }
    // The destroyed object itself, cut from its parent only now, so that the hooks could still see
    // where it stood.
    objects.front()->_parent = nullptr;
  }
  _destroyed.clear();
}
