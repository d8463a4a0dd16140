#include "engine/scene/Authored.h"

#include <charconv>

#include "engine/UnderConstruction.h"

namespace detail {
namespace {

template <class T>
std::optional<T> ReadNumber(std::string_view text) {
  T value{};
  const char* end = text.data() + text.size();
  auto [stop, error] = std::from_chars(text.data(), end, value);
  return error == std::errc() && stop == end ? std::optional(value) : std::nullopt;
}

/// The same component of the copied object: by its place, since an object may carry several of one class.
void* SameComponent(void* target, const ComponentClass* componentClass, const SceneObject& from,
                    SceneObject& to) {
  if (!componentClass) {
    return &to;
  }
  for (size_t i = 0; i < from.Components().size() && i < to.Components().size(); ++i) {
    if (componentClass->cast(from.Components()[i]) == target) {
      return componentClass->cast(to.Components()[i]);
    }
  }
  return nullptr;
}

void* FindTarget(const ComponentClass* componentClass, SceneObject& object) {
  if (!componentClass) {
    return &object;
  }
  for (Component* component : object.Components()) {
    if (void* found = componentClass->cast(component)) {
      return found;
    }
  }
  return nullptr;
}

void CopyTarget(void*& target, WeakLink& link, const ComponentClass* componentClass, const CopyMap& map) {
  if (!link.Counted()) {
    target = nullptr;
    return;
  }
  auto* original = static_cast<SceneObject*>(link.Counted());
  SceneObject* copy = map.CopyOf(original);
  if (copy != original) {
    target = SameComponent(target, componentClass, *original, *copy);
    link = WeakLink(copy);
  }
}

}  // namespace

AuthoredBase::AuthoredBase(std::string_view name, bool mayMiss) : _name(name), _mayMiss(mayMiss) {
  auto& component = UnderConstruction::Now();
  if (component.Holds(this)) {
    _next = std::exchange(component.fields, this);
  }
}

bool AuthoredBase::SetText(std::string_view) { return false; }
bool AuthoredBase::SetObject(SceneObject&) { return false; }

std::optional<bool> FromText<bool>::Read(std::string_view text) {
  return text == "true" ? std::optional(true) : text == "false" ? std::optional(false) : std::nullopt;
}
std::optional<int> FromText<int>::Read(std::string_view text) { return ReadNumber<int>(text); }
std::optional<float> FromText<float>::Read(std::string_view text) { return ReadNumber<float>(text); }
std::optional<Vector2> FromText<Vector2>::Read(std::string_view text) {
  const size_t blank = text.find(' ');
  auto x = ReadNumber<float>(text.substr(0, blank));
  auto y = blank == text.npos ? x : ReadNumber<float>(text.substr(blank + 1));
  return x && y ? std::optional(Vector2{*x, *y}) : std::nullopt;
}

bool ReferenceField::SetObject(SceneObject& object) {
  void* target = FindTarget(_class, object);
  if (target) {
    SetTarget(target, &object);
    MarkSet();
  }
  return target;
}

void ReferenceField::CopyFrom(const AuthoredBase& original, const CopyMap& map) {
  auto& from = static_cast<const ReferenceField&>(original);
  _target = from._target;
  _link = from._link;
  CopyTarget(_target, _link, _class, map);
  CopyMark(original);
}

bool ReferenceListField::SetObject(SceneObject& object) {
  void* target = FindTarget(_class, object);
  if (target) {
    _entries.push_back({target, WeakLink(&object)});
    MarkSet();
  }
  return target;
}

void ReferenceListField::CopyFrom(const AuthoredBase& original, const CopyMap& map) {
  _entries = static_cast<const ReferenceListField&>(original)._entries;
  for (Entry& entry : _entries) {
    CopyTarget(entry.target, entry.link, _class, map);
  }
  CopyMark(original);
}

}  // namespace detail
