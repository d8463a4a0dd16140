/*
 * Keeps the scene tree: who stands below whom, poses, components and their searches. A parent owns
 * its children through `Ref`, while the way up is a plain pointer that has to be cleared or kept
 * valid by hand. Changes of parent and activity end in `World::RefreshActive`, and destroyed
 * objects are queued in the world. Each search that finds nothing leaves its addresses in
 * `latest`, from which `TellVainSearch` later words a hint.
 */
#include "engine/scene/SceneObject.h"

#include <dlfcn.h>

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/ClassName.h"
#include "engine/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/VainSearch.h"
#include "engine/scene/World.h"
#include "engine/ui/RectTransform.h"
#include "engine/UnderConstruction.h"

namespace {

/// The latest search that found nothing. Only its addresses are kept, since most are no fault.
struct VainSearch {
  // The destructor of this object resets the record, so the pointer is never left dangling.
  const SceneObject* object = nullptr;
  /// `SceneObject::CastTo` for the class that was sought.
  const void* cast = nullptr;
  const void* asker = nullptr;
} latest;

/// Names the function, or the last one before it that has a name.
std::string FunctionAt(const void* address) {
  Dl_info function{};
  return dladdr(address, &function) && function.dli_sname ? Readable(function.dli_sname) : "";
}

}  // namespace

// Ties a failed use at the address `user` to the latest vain search, and returns an empty text if
// the two don't belong together. An object "List" below "Panel" below "Root" is told as
// "Root/Panel/List".
std::string TellVainSearch(const void* user) {
  // "void* SceneObject::CastTo<chat::ChatView>(Component*)"
  const std::string cast = latest.cast ? FunctionAt(latest.cast) : "";
  // In the example above `begin` is 26 and `end` 40, which cuts out the 14 letters of
  // "chat::ChatView". If "CastTo<" is missing the sum wraps round to 6, so the check below must
  // come before `substr`.
  const size_t begin = cast.find("CastTo<") + 7;
  const size_t end = cast.rfind('>');
  if (!user || cast.find("CastTo<") == cast.npos || end == cast.npos) {
    return {};
  }
  const std::string name = cast.substr(begin, end - begin);
  // A call that never returns may be its function's last.
  const std::string function = FunctionAt(static_cast<const char*>(user) - 1);
  // The hint counts only if the search was asked for in the same function, or if the use lies in a
  // member of `Ref` for the very class that was sought.
  if (function.empty() ||
      (function != FunctionAt(latest.asker) && !function.starts_with("Ref<" + name + ">::"))) {
    return {};
  }
  std::string path;
  for (const SceneObject* object = latest.object; object; object = object->Parent()) {
    path = object->Name() + (path.empty() ? "" : "/") + path;
  }
  return "; the latest search there found no " + name + " at " + path;
}

SceneObject::SceneObject(std::string_view name) : _name(name) {}

SceneObject::~SceneObject() {
  // From here on weak references read none, also in the destructors below.
  detail::WeakLink::ClearAll(this);
  // The last one added goes first. Its slot is null before its destructor runs, so a search made
  // from there passes over it, as a cast of null gives null.
  while (!_components.empty()) {
    delete std::exchange(_components.back(), nullptr);
    _components.pop_back();
  }
  // A child may live on through a `Ref` held elsewhere; its way up must not lead to freed memory.
  for (const auto& child : _children) {
    child->_parent = nullptr;
  }
  if (latest.object == this) {
    latest = {};
  }
}

Ref<SceneObject> SceneObject::NewDetached(std::string_view name) { return Make<SceneObject>(name); }

Ref<SceneObject> SceneObject::New(std::string_view name, SceneObject* parent) {
  auto object = Make<SceneObject>(name);
  object->SetParent(parent ? parent : &World::Get().MainScene(), Keep::LOCAL);
  return object;
}

void SceneObject::SetActive(bool isActive) {
  if (_isActiveSelf == isActive || _isRemoved) {
    return;
  }
  // Keeps the object from being freed while the refresh below runs.
  Ref<SceneObject> alive(this);
  _isActiveSelf = isActive;
  if (_parent) {
    if (_parent->HasRect()) {
      _parent->_rect->MarkForRebuild();
    }
    World::Get().RefreshActive(*this);
  }
}

// Moves the object to the end of the new parent's children, or detaches it if `parent` is null.
// All refusals come before the first change.
void SceneObject::SetParent(SceneObject* parent, Keep keep) {
  if (_isDead || parent == _parent) {
    return;
  }
  // A loop in the tree would make every walk upwards endless, such as the one in `ToWorld`.
  for (SceneObject* above = parent; above; above = above->_parent) {
    if (above == this) {
      Log::Error("SceneObject: '" + _name + "' can't be moved below itself");
      return;
    }
  }
  // The old parent's list may hold the only reference, which is erased below.
  Ref<SceneObject> alive(this);
  if (parent && parent->_isDead) {
    Destroy();
    return;
  }
  // Both depend on the old parents, so they have to be read before `_parent` changes.
  const Affine world = ToWorld();
  const float rotation = Rotation();
  if (_parent) {
    std::erase(_parent->_children, alive);
    if (_parent->HasRect()) {
      _parent->_rect->MarkForRebuild();
    }
  }
  _parent = parent;
  _isAuthoredChild = false;
  if (parent) {
    parent->_children.push_back(alive);
    // For a parent at x 100 with scale 2, both unrotated, an object at x 140 with scale 1 gets the
    // local x 20 and scale 0.5. The length of an axis has no sign, so mirroring is taken over from
    // the old scale. The local z stays as it was.
    if (keep == Keep::WORLD) {
      const Affine above = parent->ToWorld();
      const Affine local = above.Inverse() * world;
      SetLocalPosition({local.tx, local.ty, _position.z});
      SetLocalRotation(rotation - parent->Rotation());
      SetLocalScale({std::copysign(std::hypot(local.a, local.b), _scale.x),
                     std::copysign(std::hypot(local.c, local.d), _scale.y), _scale.z});
    }
    if (parent->HasRect()) {
      GetRect().MarkForRebuild();
    }
  }
  World::Get().RefreshActive(*this);
}

void SceneObject::Adopt(const Ref<SceneObject>& child) {
  child->SetParent(this, Keep::LOCAL);
  // Has to follow `SetParent`, which clears the flag.
  child->_isAuthoredChild = true;
}

SceneObject& SceneObject::Child(size_t index) const {
  if (index >= _children.size()) {
    ThrowNullReference();
  }
  return *_children[index];
}

// Goes down one name per call: "A/B" looks for "A" here and for "B" below it. Only the first child
// of a name is followed, even if a later one of the same name has the rest of the path.
Ref<SceneObject> SceneObject::Find(std::string_view path) const {
  const size_t end = path.find('/');
  for (const auto& child : _children) {
    if (child->_name == path.substr(0, end)) {
      return end == path.npos ? child : child->Find(path.substr(end + 1));
    }
  }
  return {};
}

size_t SceneObject::SiblingIndex() const {
  if (!_parent) {
    return 0;
  }
  const auto& siblings = _parent->_children;
  return static_cast<size_t>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

// The index counts without the object itself: moving A to 1 in A, B, C gives B, A, C. Larger
// values mean the end, which `SetAsLastSibling` relies on.
void SceneObject::SetSiblingIndex(size_t index) {
  if (!_parent || _isDead) {
    return;
  }
  auto& siblings = _parent->_children;
  const Ref<SceneObject> alive(this);
  std::erase(siblings, alive);
  siblings.insert(siblings.begin() + static_cast<std::ptrdiff_t>(std::min(index, siblings.size())), alive);
  if (_parent->HasRect()) {
    _parent->_rect->MarkForRebuild();
  }
}

void SceneObject::SetAsLastSibling() { SetSiblingIndex(std::numeric_limits<size_t>::max()); }

void SceneObject::KeepAcrossScenes() { SetParent(&World::Get().Root(), Keep::WORLD); }

// Pose changes go through these setters, not the fields, so that a rectangle hears of them.
void SceneObject::SetLocalPosition(Vector3 position) {
  _position = position;
  if (_rect) {
    _rect->FollowObject();
  }
}

void SceneObject::SetLocalRotation(float degrees) {
  _rotation = degrees;
  if (_rect) {
    _rect->FollowObject();
  }
}

void SceneObject::SetLocalScale(Vector3 scale) {
  _scale = scale;
  if (_rect) {
    _rect->FollowObject();
  }
}

// Multiplies the poses from the root down anew on each call; nothing is stored that could become
// stale.
Affine SceneObject::ToWorld() const {
  const Affine local = Affine::Of(_position, _rotation, _scale);
  return _parent ? _parent->ToWorld() * local : local;
}

// z is outside of the affine map, so it is the plain sum of the local values, untouched by scale.
Vector3 SceneObject::Position() const {
  const Affine world = ToWorld();
  float z = 0;
  for (const SceneObject* object = this; object; object = object->_parent) {
    z += object->_position.z;
  }
  return {world.tx, world.ty, z};
}

void SceneObject::SetPosition(Vector3 position) {
  const Vector2 local = _parent ? _parent->ToWorld().Inverse()(position) : Vector2(position);
  // With a local z of 2 below a parent at 5, asking for 10 gives 2 + 10 - 7 = 5.
  SetLocalPosition({local.x, local.y, _position.z + position.z - Position().z});
}

float SceneObject::Rotation() const { return _rotation + (_parent ? _parent->Rotation() : 0); }
void SceneObject::SetRotation(float degrees) {
  SetLocalRotation(degrees - (_parent ? _parent->Rotation() : 0));
}
void SceneObject::SetUp(Vector2 direction) {
  // Straight up, (0, 1), is 90 degrees for `atan2` and so rotation 0; (1, 0) gives -90.
  SetRotation(std::atan2(direction.y, direction.x) * 180 / std::numbers::pi_v<float> - 90);
}

RectTransform& SceneObject::GetRect() {
  if (!_rect) {
    _rect = std::make_unique<RectTransform>(*this);
  }
  return *_rect;
}

Component& SceneObject::Add(const ComponentClass& componentClass) {
  if (!componentClass.construct) {
    throw std::logic_error("an interface can't be added to an object: " + std::string(componentClass.name));
  }
  auto& now = detail::UnderConstruction::Now();
  // `now` describes the memory while the constructor runs and then holds the lists of fields and
  // events. The outer value is put back on both ways out, so a constructor that adds another
  // component finds its own again.
  const auto outer = now;
  void* memory = ::operator new(componentClass.size);
  now = {static_cast<const char*>(memory), componentClass.size, this};
  Component* component = nullptr;
  try {
    component = componentClass.construct(memory);
  } catch (...) {
    now = outer;
    ::operator delete(memory);
    throw;
  }
  component->_class = &componentClass;
  component->_fields = now.fields;
  component->_events = now.events;
  now = outer;
  // Listed before it wakes, so that its hooks can already find it.
  _components.push_back(component);
  if (_isActive) {
    World::Get().Wake(*component);
  }
  return *component;
}

void* SceneObject::FindHere(Cast cast) const {
  for (Component* component : _components) {
    if (void* found = cast(component)) {
      return found;
    }
  }
  latest = {this, reinterpret_cast<const void*>(cast), __builtin_return_address(0)};
  return nullptr;
}

// Parents come before children, and the first match ends the walk. The starting object's own
// active flag isn't asked, only those of the children.
void* SceneObject::FindBelow(Cast cast, bool alsoInactive) const {
  if (void* found = FindHere(cast)) {
    return found;
  }
  for (const auto& child : _children) {
    if (void* found = alsoInactive || child->_isActiveSelf ? child->FindBelow(cast, alsoInactive) : nullptr) {
      return found;
    }
  }
  // The searches inside have recorded a child and an address in this function; this puts back the
  // true start and caller.
  latest = {this, reinterpret_cast<const void*>(cast), __builtin_return_address(0)};
  return nullptr;
}

void* SceneObject::FindAbove(Cast cast) const {
  for (const SceneObject* object = this; object; object = object->_parent) {
    if (void* found = object->FindHere(cast)) {
      return found;
    }
  }
  latest = {this, reinterpret_cast<const void*>(cast), __builtin_return_address(0)};
  return nullptr;
}

void SceneObject::CollectBelow(Cast cast, bool alsoInactive, std::vector<void*>& found) const {
  for (Component* component : _components) {
    if (void* match = cast(component)) {
      found.push_back(match);
    }
  }
  for (const auto& child : _children) {
    if (alsoInactive || child->_isActiveSelf) {
      child->CollectBelow(cast, alsoInactive, found);
    }
  }
}

void SceneObject::Destroy() {
  if (_isDead) {
    return;
  }
  // Erasing from the parent may drop the last reference while this still runs.
  Ref<SceneObject> alive(this);
  auto bury = [](auto& self, SceneObject& object) -> void {
    object._isDead = true;
    for (Component* component : object._components) {
      component->StopRoutines();
    }
    for (const auto& child : object.Children()) {
      self(self, *child);
    }
  };
  // The whole branch is marked dead and its routines are stopped before the tree changes.
  bury(bury, *this);
  if (_parent) {
    std::erase(_parent->_children, alive);
    if (_isAuthoredChild) {
      _parent->_shells.push_back(alive);
    }
    if (_parent->HasRect()) {
      _parent->_rect->MarkForRebuild();
    }
  }
  // `_parent` stays set although the parent no longer lists this object and so wouldn't clear it.
  // The second `Ref` keeps that pointer valid while the entry lasts.
  World::Get()._destroyed.push_back({alive, Ref<SceneObject>(_parent)});
}

void SceneObject::DestroyChildren() {
  // Each `Destroy` erases from `_children`, so the loop needs the snapshot.
  for (const auto& child : Children()) {
    child->Destroy();
  }
}
