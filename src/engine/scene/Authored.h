#pragma once

#include <string_view>
#include <utility>
#include <vector>

#include "engine/scene/AuthoredField.h"
#include "engine/scene/Component.h"
#include "engine/scene/ComponentClass.h"
#include "engine/scene/FromText.h"
#include "engine/scene/SceneObject.h"

namespace detail {

template <class T>
const ComponentClass* TargetClass() {
  if constexpr (std::is_same_v<T, SceneObject>) {
    return nullptr;
  } else {
    return &ClassOf<T>();
  }
}

/// The part of a reference that needs no complete class.
class ReferenceField : public AuthoredBase {
 public:
  bool SetObject(SceneObject& object, std::string_view key) override;
  std::vector<Ref<SceneObject>> Objects() const override;
  std::string Wanted() const override { return WantedObject(_class); }
  void CopyFrom(const AuthoredBase& original, const CopyMap& map) override;

 protected:
  ReferenceField(std::string_view name, bool mayMiss, const ComponentClass* componentClass)
      : AuthoredBase(FieldKind::OBJECT, name, mayMiss), _class(componentClass) {}
  ~ReferenceField() = default;

  Target _target;

 private:
  const ComponentClass* _class;
};

/// Several references under one name.
class ReferenceListField : public AuthoredBase {
 public:
  bool SetObject(SceneObject& object, std::string_view key) override;
  std::vector<Ref<SceneObject>> Objects() const override;
  std::string Wanted() const override { return WantedObject(_class); }
  void CopyFrom(const AuthoredBase& original, const CopyMap& map) override;

 protected:
  ReferenceListField(std::string_view name, const ComponentClass* componentClass)
      : AuthoredBase(FieldKind::OBJECT, name, true), _class(componentClass) {}
  ~ReferenceListField() = default;

  std::vector<Target> _targets;

 private:
  const ComponentClass* _class;
};

/// The part of a template field that needs no complete class.
class TemplateField : public AuthoredBase {
 public:
  explicit operator bool() const { return static_cast<bool>(_original); }

  /// The name or the path of a template file.
  bool SetText(std::string_view text) override;
  bool SetObject(SceneObject& object, std::string_view key) override;
  std::vector<Ref<SceneObject>> Objects() const override { return {_original}; }
  std::string Wanted() const override;
  void CopyFrom(const AuthoredBase& original, const CopyMap& map) override;

 protected:
  TemplateField(std::string_view name, bool mayMiss, const ComponentClass* componentClass)
      : AuthoredBase(FieldKind::TEMPLATE, name, mayMiss), _class(componentClass) {}
  ~TemplateField() = default;

  Ref<SceneObject> _original;

 private:
  const ComponentClass* _class;
};

/// Several templates under one name.
class TemplateListField : public AuthoredBase {
 public:
  /// Names or paths of template files.
  bool SetText(std::string_view text) override;
  bool SetObject(SceneObject& object, std::string_view key) override;
  std::vector<Ref<SceneObject>> Objects() const override { return _originals; }
  std::string Wanted() const override;
  void CopyFrom(const AuthoredBase& original, const CopyMap& map) override;

 protected:
  TemplateListField(std::string_view name, const ComponentClass* componentClass)
      : AuthoredBase(FieldKind::TEMPLATE, name, true), _class(componentClass) {}
  ~TemplateListField() = default;

  std::vector<Ref<SceneObject>> _originals;

 private:
  const ComponentClass* _class;
};

}  // namespace detail

/// A field of a component that a template sets, by the name that it declares:
///
///     Authored<Text> _label{"_label"};                      a component of the template, used like a
///     pointer:
///                                                           <Text field="_label"/> somewhere below
///     Authored<SceneObject> _panel{"_panel"};               an object of the template
///     Authored<float> _fadeDuration{"_fadeDuration", 0.3f}; a number, text, colour, enum member, picture, or
///                                                           list of these: fadeDuration="0.5"
///
/// References don't keep their object alive: the tree does. They are required unless marked
/// `Field::MAY_MISS`. Beside these there are `AuthoredList` and `Template` below, and in headers of their own
/// `AuthoredTable`, `AuthoredRecords`, `AuthoredStates` and `AuthoredEvent`.
template <class T>
class Authored final : public detail::ReferenceField {
 public:
  explicit Authored(std::string_view name, Field field = Field::REQUIRED)
      : ReferenceField(name, field == Field::MAY_MISS, detail::TargetClass<T>()) {}

  T* Get() const { return static_cast<T*>(_target.Get()); }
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
  void Set(T* target) { _target = {target, detail::CountedOf(target)}; }
};

template <class T>
requires detail::AuthoredValue<T>
class Authored<T> final : public detail::AuthoredBase {
 public:
  explicit Authored(std::string_view name, T value = T())
      : AuthoredBase(detail::FieldKind::VALUE, name, true), _value(std::move(value)) {}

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
  std::string Wanted() const override { return detail::Wanted<T>(); }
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

  size_t Count() const { return _targets.size(); }
  /// Empty beyond the end, and for one that is gone.
  Ref<T> operator[](size_t index) const {
    return index < _targets.size() ? Ref<T>(static_cast<T*>(_targets[index].Get())) : Ref<T>();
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

/// A part that code copies as often as it needs: `Ref<ClanRow> row = _row.Make(parent)`. It stands in the
/// template as `<Template field="_row"><ClanRow/></Template>`, or is named by an attribute: `row="ClanRow"`.
template <class T>
class Template final : public detail::TemplateField {
 public:
  explicit Template(std::string_view name, Field field = Field::REQUIRED)
      : TemplateField(name, field == Field::MAY_MISS, detail::TargetClass<T>()) {}

  /// The part itself: never active, only there to be copied.
  Ref<T> Original() const { return _original->template Get<T>(); }
  /// A copy as the last child of `parent`, awake on return if it is active.
  Ref<T> Make(SceneObject* parent) const { return _original->Copy(parent)->template Get<T>(); }
  Ref<T> Make(const Component& parent) const { return Make(&parent.GetObject()); }
};

/// Parts of several kinds, from which code chooses: `<Template field="_rows">` once for each, or
/// `rows="TextRow|PriceRow"`.
template <class T>
class TemplateList final : public detail::TemplateListField {
 public:
  explicit TemplateList(std::string_view name) : TemplateListField(name, detail::TargetClass<T>()) {}

  /// The parts themselves, to be copied by `CopyOf`.
  std::vector<Ref<T>> Originals() const {
    std::vector<Ref<T>> originals;
    for (const auto& original : _originals) {
      originals.push_back(original->template Get<T>());
    }
    return originals;
  }
};
