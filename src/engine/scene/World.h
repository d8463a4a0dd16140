#pragma once

#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

/// All objects that take part in the game: runs their hooks in the order that `Component` tells. One per
/// engine.
class World {
 public:
  World();
  ~World();
  static World& Get();

  /// Everything active stands below it; its children are scenes and what outlives them.
  SceneObject& Root() const { return *_root; }
  /// Where objects without a parent go.
  SceneObject& MainScene() const;
  void SetMainScene(SceneObject* scene) { _mainScene = scene; }

  /// The first active component of a class or interface in all scenes.
  template <class T>
  Ref<T> Find() const {
    return _root->GetBelow<T>();
  }

  // The phases of a frame.
  void StartDue();
  void Update();
  void LateUpdate();
  void RemoveDestroyed();

  /// Ends every object.
  void Clear();

 private:
  friend class Component;
  friend class SceneObject;

  using Hook = void (Component::*)();

  void RefreshActive(SceneObject& object);
  void RefreshLive(Component& component);
  /// Its first hooks, for one that joins an active object.
  void Wake(Component& component);
  void WakeComponents(const std::vector<Ref<SceneObject>>& objects);
  void Run(std::vector<Component*>& list, Hook hook);
  void Forget(Component& component);

  Ref<SceneObject> _root;
  Weak<SceneObject> _mainScene;
  std::vector<Ref<Component>> _toStart;
  std::vector<Component*> _updating;
  std::vector<Component*> _updatingLate;
  /// Until they are removed they know where they stood.
  struct Destroyed {
    Ref<SceneObject> object;
    Ref<SceneObject> parent;
  };
  std::vector<Destroyed> _destroyed;
};
