#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Object.h"

class ComponentClass;
class SceneObject;

/// Whether a template may leave a field out.
enum class Field { REQUIRED, MAY_MISS };

namespace detail {

struct Operation;

/// Maps the objects of a template to those of a copy.
class CopyMap {
 public:
  virtual SceneObject* CopyOf(SceneObject* original) const = 0;

 protected:
  ~CopyMap() = default;
};

/// What templates can say about a field; see the classes derived from `AuthoredBase` for how it looks.
enum class FieldKind {
  VALUE,     // an attribute
  OBJECT,    // an element with `field`, or an attribute with the "#name" of one
  TEMPLATE,  // the child of a `Template` element, or an attribute that names a template
  RECORDS,   // `Record` elements
  STATES,    // elements with `states`
  EVENT      // an attribute that names an operation
};

/// A field of a component that templates set. It announces itself to the component (or the record) under
/// construction.
class AuthoredBase {
 public:
  AuthoredBase(FieldKind kind, std::string_view name, bool mayMiss);
  AuthoredBase(const AuthoredBase&) = delete;
  AuthoredBase& operator=(const AuthoredBase&) = delete;

  FieldKind Kind() const { return _kind; }
  /// As the class declares it.
  std::string_view Name() const { return _name; }
  /// Templates may leave out the underscore and write the first letter small: "textSize" is "_textSize" or
  /// "TextSize".
  bool IsNamed(std::string_view name) const;
  bool IsMissing() const { return !_mayMiss && !_isSet; }
  AuthoredBase* Next() const { return _next; }

  // Each kind overrides its own; the others answer false.

  virtual bool SetText(std::string_view text);
  /// `key` is what stands behind the point in `field="_icons.LOCKED"`. False if the object has no fitting
  /// component or the key is unknown.
  virtual bool SetObject(SceneObject& object, std::string_view key);
  /// The first field of a new record; none if this isn't a list of records.
  virtual AuthoredBase* AddRecord();
  /// Runs the operation whenever the event is raised, with the constant if there is one.
  virtual bool Wire(SceneObject& target, const Operation& operation, const std::string* constant);

  /// What an object, list or template field refers to; for tools that look into a template.
  virtual std::vector<Ref<SceneObject>> Objects() const { return {}; }
  /// What the field takes, for error messages: "a whole number".
  virtual std::string Wanted() const = 0;
  /// From the same field of the original.
  virtual void CopyFrom(const AuthoredBase& original, const CopyMap& map) = 0;

 protected:
  ~AuthoredBase() = default;
  void MarkSet() { _isSet = true; }
  void CopyMark(const AuthoredBase& original) { _isSet = original._isSet; }

 private:
  std::string_view _name;
  AuthoredBase* _next = nullptr;
  FieldKind _kind;
  bool _mayMiss;
  bool _isSet = false;
};

/// Points to a component, or to an object itself, without keeping it alive: the tree does that.
class Target {
 public:
  Target() = default;
  Target(void* value, Object* counted) : _value(value), _link(counted) {}

  /// The first component of the class on the object; `componentClass` is none for the object itself.
  static Target Find(const ComponentClass* componentClass, SceneObject& object);
  /// The same component of the copied object, or this one if its object was not copied.
  Target In(const CopyMap& map, const ComponentClass* componentClass) const;

  void* Get() const { return _link.Counted() ? _value : nullptr; }
  explicit operator bool() const { return Get(); }
  /// The object, or the one that carries the component.
  Ref<SceneObject> GetObject() const;

 private:
  void* _value = nullptr;
  WeakLink _link;
};

std::string WantedObject(const ComponentClass* componentClass);

}  // namespace detail
