#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/EnumNames.h"
#include "engine/Geometry.h"
#include "engine/scene/Component.h"
#include "engine/scene/ComponentClass.h"
#include "engine/scene/SceneObject.h"

class Component;
class SceneObject;

/// Whether a template may leave a field out.
enum class Field { REQUIRED, MAY_MISS };

namespace detail {

/// Maps the objects of a template to those of a copy.
class CopyMap {
 public:
  virtual SceneObject* CopyOf(SceneObject* original) const = 0;

 protected:
  ~CopyMap() = default;
};

/// A field of a component that templates set. It announces itself to the component under construction.
class AuthoredBase {
 public:
  AuthoredBase(std::string_view name, bool mayMiss);
  AuthoredBase(const AuthoredBase&) = delete;
  AuthoredBase& operator=(const AuthoredBase&) = delete;

  /// As the class declares it, "_label"; a template's attribute may leave out the underscore.
  std::string_view Name() const { return _name; }
  bool IsMissing() const { return !_mayMiss && !_isSet; }
  AuthoredBase* Next() const { return _next; }

  /// From an attribute. False if the text doesn't fit.
  virtual bool SetText(std::string_view text);
  /// From an element with `field="..."`. False if the object has no fitting component.
  virtual bool SetObject(SceneObject& object);
  /// From the same field of the original.
  virtual void CopyFrom(const AuthoredBase& original, const CopyMap& map) = 0;

 protected:
  ~AuthoredBase() = default;
  void MarkSet() { _isSet = true; }
  void CopyMark(const AuthoredBase& original) { _isSet = original._isSet; }

 private:
  std::string_view _name;
  AuthoredBase* _next = nullptr;
  bool _mayMiss;
  bool _isSet = false;
};

/// How a value reads in an attribute. Specialise it for further types.
template <class T>
struct FromText;
template <>
struct FromText<std::string> {
  static std::optional<std::string> Read(std::string_view text) { return std::string(text); }
};
template <>
struct FromText<bool> {
  static std::optional<bool> Read(std::string_view text);
};
template <>
struct FromText<int> {
  static std::optional<int> Read(std::string_view text);
};
template <>
struct FromText<float> {
  static std::optional<float> Read(std::string_view text);
};
template <>
struct FromText<Vector2> {
  /// "12 8", or "12" for both.
  static std::optional<Vector2> Read(std::string_view text);
};
template <>
struct FromText<Color> {
  /// Also the names of the style file.
  static std::optional<Color> Read(std::string_view text);
};
template <class T>
requires std::is_enum_v<T>
struct FromText<T> {
  static std::optional<T> Read(std::string_view text) { return EnumFromName<T>(text); }
};
template <class T>
struct FromText<std::vector<T>> {
  /// Parted by "|".
  static std::optional<std::vector<T>> Read(std::string_view text) {
    std::vector<T> values;
    while (!text.empty()) {
      const size_t end = text.find('|');
      auto value = FromText<T>::Read(text.substr(0, end));
      if (!value) {
        return std::nullopt;
      }
      values.push_back(std::move(*value));
      text = end == text.npos ? std::string_view() : text.substr(end + 1);
    }
    return values;
  }
};

template <class T>
concept AuthoredValue = std::is_arithmetic_v<T> || std::is_enum_v<T> || requires {
  &FromText<T>::Read;
};

/// The part of a reference that needs no complete class.
class ReferenceField : public AuthoredBase {
 public:
  bool SetObject(SceneObject& object) override;
  void CopyFrom(const AuthoredBase& original, const CopyMap& map) override;

 protected:
  /// `componentClass` is none for a reference to an object itself.
  ReferenceField(std::string_view name, bool mayMiss, const ComponentClass* componentClass)
      : AuthoredBase(name, mayMiss), _class(componentClass) {}
  ~ReferenceField() = default;

  void* Target() const { return _link.Counted() ? _target : nullptr; }
  void SetTarget(void* target, Object* counted) {
    _target = target;
    _link = WeakLink(counted);
  }

 private:
  const ComponentClass* _class;
  void* _target = nullptr;
  WeakLink _link;
};

/// Several references under one name, in the order of their elements.
class ReferenceListField : public AuthoredBase {
 public:
  bool SetObject(SceneObject& object) override;
  void CopyFrom(const AuthoredBase& original, const CopyMap& map) override;

 protected:
  ReferenceListField(std::string_view name, const ComponentClass* componentClass)
      : AuthoredBase(name, true), _class(componentClass) {}
  ~ReferenceListField() = default;

  struct Entry {
    void* target;
    WeakLink link;
  };
  std::vector<Entry> _entries;

 private:
  const ComponentClass* _class;
};

template <class T>
const ComponentClass* TargetClass() {
  if constexpr (std::is_same_v<T, SceneObject>) {
    return nullptr;
  } else {
    return &ClassOf<T>();
  }
}

}  // namespace detail

/// A field of a component that a template sets, by the name that it declares:
///
///     Authored<Text> _label{"_label"};                      a component of the template, used like a pointer
///     Authored<SceneObject> _panel{"_panel"};               an object of the template
///     Authored<float> _fadeDuration{"_fadeDuration", 0.3f}; a number, text, colour, enum member, or list of
///     these
///
/// References don't keep their object alive: the tree does. They are required unless marked
/// `Field::MAY_MISS`.
template <class T>
class Authored final : public detail::ReferenceField {
 public:
  explicit Authored(std::string_view name, Field field = Field::REQUIRED)
      : ReferenceField(name, field == Field::MAY_MISS, detail::TargetClass<T>()) {}

  T* Get() const { return static_cast<T*>(Target()); }
  T* operator->() const { return &**this; }
  T& operator*() const {
    T* target = Get();
    if (!target) [[unlikely]] {
      ThrowNullReference();
    }
    return *target;
  }
  explicit operator bool() const { return Get(); }
  operator Ref<T>() const { return Ref<T>(Get()); }
  void Set(T* target) { SetTarget(target, detail::CountedOf(target)); }
};

template <class T>
requires detail::AuthoredValue<T>
class Authored<T> final : public detail::AuthoredBase {
 public:
  explicit Authored(std::string_view name, T value = T())
      : AuthoredBase(name, true), _value(std::move(value)) {}

  const T& Get() const { return _value; }
  operator const T&() const { return _value; }
  const T& operator*() const { return _value; }
  const T* operator->() const { return &_value; }
  Authored& operator=(T value) {
    _value = std::move(value);
    return *this;
  }

  bool SetText(std::string_view text) override {
    auto value = detail::FromText<T>::Read(text);
    if (value) {
      _value = std::move(*value);
      MarkSet();
    }
    return value.has_value();
  }
  void CopyFrom(const AuthoredBase& original, const detail::CopyMap&) override {
    _value = static_cast<const Authored&>(original)._value;
    CopyMark(original);
  }

 private:
  T _value;
};

/// All elements with this field name, in their order: `AuthoredList<Toggle> _toggles{"_toggles"};`
template <class T>
class AuthoredList final : public detail::ReferenceListField {
 public:
  explicit AuthoredList(std::string_view name) : ReferenceListField(name, detail::TargetClass<T>()) {}

  size_t Count() const { return _entries.size(); }
  Ref<T> operator[](size_t index) const {
    return index < _entries.size() && _entries[index].link.Counted()
               ? Ref<T>(static_cast<T*>(_entries[index].target))
               : Ref<T>();
  }
  /// A snapshot of those that still exist.
  std::vector<Ref<T>> All() const {
    std::vector<Ref<T>> all;
    for (size_t i = 0; i < Count(); ++i) {
      if (auto entry = (*this)[i]) {
        all.push_back(std::move(entry));
      }
    }
    return all;
  }
};

/// A part that code copies as often as it needs: `<Template field="_row"><ClanRow/></Template>`, then
/// `Ref<ClanRow> row = _row.Make(parent)`. Also what `Templates::Find` gives for a whole template file.
template <class T>
class Template final : public detail::AuthoredBase {
 public:
  explicit Template(std::string_view name, Field field = Field::REQUIRED)
      : AuthoredBase(name, field == Field::MAY_MISS) {}

  explicit operator bool() const { return static_cast<bool>(_original); }
  const Ref<SceneObject>& Original() const { return _original; }

  /// A copy as the last child of `parent`, awake on return if it is active.
  Ref<T> Make(SceneObject* parent) const { return _original->Copy(parent)->template Get<T>(); }
  Ref<T> Make(const Component& parent) const { return Make(&parent.GetObject()); }

  bool SetObject(SceneObject& object) override {
    _original = &object;
    MarkSet();
    return true;
  }
  void CopyFrom(const AuthoredBase& original, const detail::CopyMap&) override {
    _original = static_cast<const Template&>(original)._original;
    CopyMark(original);
  }

 private:
  Ref<SceneObject> _original;
};
