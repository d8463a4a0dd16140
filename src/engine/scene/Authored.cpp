/*
 * Holds what the authored fields of components have in common, and the fields that refer to
 * objects or templates. A field enters the list of its component while that is being constructed;
 * later it is found by name and given text or an object. Find picks the object or component that
 * fits the wanted class. When objects are copied, CopyFrom leads references over to the copies,
 * while templates stay the same.
 */
#include "engine/scene/Authored.h"

#include <algorithm>
#include <cctype>

#include "engine/scene/Templates.h"
#include "engine/UnderConstruction.h"

namespace detail {

AuthoredBase::AuthoredBase(FieldKind kind, std::string_view name, bool mayMiss)
    : _name(name), _kind(kind), _mayMiss(mayMiss) {
  auto& component = UnderConstruction::Now();
  // Only a field that lies within the component under construction joins its list. Each goes in
  // front, so the list runs from the last field to the first.
  if (component.Holds(this)) {
    _next = std::exchange(component.fields, this);
  }
}

bool AuthoredBase::IsNamed(std::string_view name) const {
  if (name == _name) {
    return true;
  }
  // A leading underscore and a capital first letter may be left out: `_Speed` and `Speed` both
  // answer to "speed". The reverse doesn't hold, as only the field's own letter is made lower.
  const std::string_view own = _name.starts_with('_') ? _name.substr(1) : _name;
  return !own.empty() && own.size() == name.size() && own.substr(1) == name.substr(1) &&
         std::tolower(static_cast<unsigned char>(own[0])) == name[0];
}

// The defaults refuse everything, so a kind of field overrides just what it can take.
bool AuthoredBase::SetText(std::string_view) { return false; }
bool AuthoredBase::SetObject(SceneObject&, std::string_view) { return false; }
AuthoredBase* AuthoredBase::AddRecord() { return nullptr; }
bool AuthoredBase::Wire(SceneObject&, const Operation&, const std::string*) { return false; }

// Without a class the object itself is the value. Otherwise the first component that the cast
// accepts is taken, and an empty target means that there is none.
Target Target::Find(const ComponentClass* componentClass, SceneObject& object) {
  if (!componentClass) {
    return {&object, &object};
  }
  for (Component* component : object.Components()) {
    if (void* found = componentClass->cast(component)) {
      return {found, &object};
    }
  }
  return {};
}

Target Target::In(const CopyMap& map, const ComponentClass* componentClass) const {
  auto* original = static_cast<SceneObject*>(_link.Counted());
  SceneObject* copy = original ? map.CopyOf(original) : nullptr;
  // This also covers a target that was never set, where both are null, so `original` can be
  // followed below.
  if (copy == original) {
    return *this;
  }
  if (!componentClass) {
    return {copy, copy};
  }
  // By its place, since an object may carry several of one class.
  for (size_t i = 0; i < original->Components().size() && i < copy->Components().size(); ++i) {
    // The cast gives the address that was stored, which singles out the very component. If it is
    // the third on the original, the third on the copy is taken, even when the second has the same
    // class.
    if (componentClass->cast(original->Components()[i]) == _value) {
      return {componentClass->cast(copy->Components()[i]), copy};
    }
  }
  return {};
}

Ref<SceneObject> Target::GetObject() const {
  return Ref<SceneObject>(static_cast<SceneObject*>(_link.Counted()));
}

std::string WantedObject(const ComponentClass* componentClass) {
  return componentClass ? "an object with a " + std::string(componentClass->name) : "an object";
}

bool ReferenceField::SetObject(SceneObject& object, std::string_view key) {
  Target target = Target::Find(_class, object);
  // Checked before anything is stored, so a refused object leaves the earlier target in place. A
  // single reference has no use for a key.
  if (!target || !key.empty()) {
    return false;
  }
  _target = target;
  MarkSet();
  return true;
}

// There is one entry even when no target is set.
std::vector<Ref<SceneObject>> ReferenceField::Objects() const { return {_target.GetObject()}; }

void ReferenceField::CopyFrom(const AuthoredBase& original, const CopyMap& map) {
  // The cast relies on both fields being of the same kind.
  _target = static_cast<const ReferenceField&>(original)._target.In(map, _class);
  CopyMark(original);
}

bool ReferenceListField::SetObject(SceneObject& object, std::string_view key) {
  Target target = Target::Find(_class, object);
  if (!target || !key.empty()) {
    return false;
  }
  // Each call adds one more, and the same object may be added twice.
  _targets.push_back(target);
  return true;
}

std::vector<Ref<SceneObject>> ReferenceListField::Objects() const {
  std::vector<Ref<SceneObject>> objects;
  for (const Target& target : _targets) {
    objects.push_back(target.GetObject());
  }
  return objects;
}

void ReferenceListField::CopyFrom(const AuthoredBase& original, const CopyMap& map) {
  _targets.clear();
  for (const Target& target : static_cast<const ReferenceListField&>(original)._targets) {
    // A target that has no counterpart stays in the list as an empty one, so the others keep their
    // places.
    _targets.push_back(target.In(map, _class));
  }
}

bool TemplateField::SetText(std::string_view text) {
  Ref<SceneObject> original = Templates::Get().FindObject(text);
  // An unknown name fails here, and a template without the wanted component fails in SetObject.
  return original && SetObject(*original, {});
}

bool TemplateField::SetObject(SceneObject& object, std::string_view key) {
  if (!Target::Find(_class, object) || !key.empty()) {
    return false;
  }
  // The class was only checked: what is kept is the whole object, not the component that was
  // found.
  _original = &object;
  MarkSet();
  return true;
}

std::string TemplateField::Wanted() const { return "a template of " + WantedObject(_class); }

void TemplateField::CopyFrom(const AuthoredBase& original, const CopyMap&) {
  // The map is not needed, since a copy uses the same template as its original.
  _original = static_cast<const TemplateField&>(original)._original;
  CopyMark(original);
}

bool TemplateListField::SetText(std::string_view text) {
  const auto names = FromText<std::vector<std::string>>::Read(text);
  // Stops at the first name that can't be used; the ones before it are in the list by then. Text
  // that can't be read as a list fails as a whole.
  return names && std::all_of(names->begin(), names->end(), [&](const std::string& name) {
           const Ref<SceneObject> original = Templates::Get().FindObject(name);
           return original && SetObject(*original, {});
         });
}

bool TemplateListField::SetObject(SceneObject& object, std::string_view key) {
  if (!Target::Find(_class, object) || !key.empty()) {
    return false;
  }
  _originals.emplace_back(&object);
  return true;
}

std::string TemplateListField::Wanted() const { return "templates of " + WantedObject(_class); }

void TemplateListField::CopyFrom(const AuthoredBase& original, const CopyMap&) {
  // Replaces the whole list instead of adding to it.
  _originals = static_cast<const TemplateListField&>(original)._originals;
}

}  // namespace detail
