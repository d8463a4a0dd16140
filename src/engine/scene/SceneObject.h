#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Object.h"
#include "engine/scene/ComponentClass.h"

class Component;
class RectTransform;

/// A place in a scene with components on it and other objects below it. The tree owns it from above; who else
/// holds a `Ref` after it was destroyed has a harmless shell.
class SceneObject final : public Object {
 public:
  /// A new, active object as the last one below `parent`; without one it stands in the world's main scene.
  static Ref<SceneObject> New(std::string_view name, SceneObject* parent = nullptr);
  /// One outside of the world, never active: the original of a template.
  static Ref<SceneObject> NewDetached(std::string_view name);

  const std::string& Name() const { return _name; }
  void SetName(std::string_view name) { _name = name; }
  const std::string& Tag() const { return _tag; }
  void SetTag(std::string_view tag) { _tag = tag; }
  /// Chooses who is asked about presses in the world.
  int Layer() const { return _layer; }
  void SetLayer(int layer) { _layer = layer; }

  /// Its own flag, whatever stands above.
  bool IsActiveSelf() const { return _isActiveSelf; }
  bool IsActive() const { return _isActive; }
  void SetActive(bool isActive);

  // The tree. Sibling order is drawing order (later on top) and layout order.

  SceneObject* Parent() const { return _parent; }
  /// Whether it keeps its place in the world or its pose below the parent.
  enum class Keep { LOCAL, WORLD };
  void SetParent(SceneObject* parent, Keep keep);
  /// A snapshot, so that loops may destroy, add and move.
  std::vector<Ref<SceneObject>> Children() const { return _children; }
  size_t ChildCount() const { return _children.size(); }
  SceneObject& Child(size_t index) const;
  /// By path "A/B"; empty if there is none.
  Ref<SceneObject> Find(std::string_view path) const;
  size_t SiblingIndex() const;
  void SetSiblingIndex(size_t index);
  void SetAsFirstSibling() { SetSiblingIndex(0); }
  void SetAsLastSibling();
  /// Lets it outlive the scene in which it was made.
  void KeepAcrossScenes();

  // The pose. One unit is one pixel of a picture; z points away from the viewer.

  Vector3 LocalPosition() const { return _position; }
  void SetLocalPosition(Vector3 position);
  /// Degrees, counterclockwise.
  float LocalRotation() const { return _rotation; }
  void SetLocalRotation(float degrees);
  Vector3 LocalScale() const { return _scale; }
  void SetLocalScale(Vector3 scale);
  void SetLocalScale(float scale) { SetLocalScale({scale, scale, scale}); }
  Vector3 Position() const;
  void SetPosition(Vector3 position);
  float Rotation() const;
  void SetRotation(float degrees);
  void SetUp(Vector2 direction);
  /// From its own units to the world's.
  Affine ToWorld() const;

  /// The rectangle on the canvas; made on the first call. An object below a canvas has one.
  RectTransform& GetRect();
  bool HasRect() const { return _rect != nullptr; }

  // Components.

  /// Adds one at run time; its hooks run inside the call.
  template <class T>
  Ref<T> Add() {
    return Ref<T>(static_cast<T*>(&Add(ClassOf<T>())));
  }
  Component& Add(const ComponentClass& componentClass);
  const std::vector<Component*>& Components() const { return _components; }

  /// The first component of a class or interface: here, here or below among active objects (parents first),
  /// here or above. Empty if there is none. `Get<SceneObject>` is the object itself, for templates of code.
  template <class T>
  Ref<T> Get() const {
    if constexpr (std::is_same_v<T, SceneObject>) {
      return Ref<T>(const_cast<T*>(this));
    } else {
      return Ref<T>(static_cast<T*>(FindHere(&CastTo<T>)));
    }
  }
  template <class T>
  Ref<T> GetBelow(bool alsoInactive = false) const {
    return Ref<T>(static_cast<T*>(FindBelow(&CastTo<T>, alsoInactive)));
  }
  template <class T>
  Ref<T> GetAbove() const {
    return Ref<T>(static_cast<T*>(FindAbove(&CastTo<T>)));
  }
  template <class T>
  std::vector<Ref<T>> AllBelow(bool alsoInactive = false) const {
    std::vector<void*> found;
    CollectBelow(&CastTo<T>, alsoInactive, found);
    std::vector<Ref<T>> all;
    for (void* component : found) {
      all.push_back(Ref<T>(static_cast<T*>(component)));
    }
    return all;
  }

  // Copies and ends.

  /// Puts `child`, which stands nowhere yet, below this object as a part of the same template.
  void Adopt(const Ref<SceneObject>& child);
  /// A copy as the last child of `parent` (none: detached), with the present values of the authored fields,
  /// without handlers and run-time state, as active as this one.
  Ref<SceneObject> Copy(SceneObject* parent) const;

  /// It leaves children, layout, searches and drawing at once; its components' last hooks come in the same
  /// frame.
  void Destroy();
  void DestroyChildren();
  bool IsAlive() const { return !_isDead; }

 private:
  friend class Component;
  friend class RectTransform;
  friend class World;
  friend class SceneCopy;
  template <class T, class... Args>
  friend auto Make(Args&&... args);
  using Cast = void* (*)(Component*);

  explicit SceneObject(std::string_view name);
  ~SceneObject() override;

  template <class T>
  static void* CastTo(Component* component) {
    return dynamic_cast<T*>(component);
  }
  void* FindHere(Cast cast) const;
  void* FindBelow(Cast cast, bool alsoInactive) const;
  void* FindAbove(Cast cast) const;
  void CollectBelow(Cast cast, bool alsoInactive, std::vector<void*>& found) const;

  std::string _name;
  std::string _tag;
  SceneObject* _parent = nullptr;
  std::vector<Ref<SceneObject>> _children;
  /// Children that came with this object from its template and were destroyed before it: fields still point
  /// to them.
  std::vector<Ref<SceneObject>> _shells;
  std::vector<Component*> _components;
  std::unique_ptr<RectTransform> _rect;
  Vector3 _position;
  Vector3 _scale{1, 1, 1};
  float _rotation = 0;
  int _layer = 0;
  bool _isActiveSelf = true;
  bool _isActive = false;
  bool _isDead = false;
  bool _isRemoved = false;
  bool _isAuthoredChild = false;
};
