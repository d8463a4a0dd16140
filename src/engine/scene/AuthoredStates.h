#pragma once

#include <algorithm>
#include <vector>

#include "engine/scene/Authored.h"

/// Which objects show in which states of an enum. Any element below may say so:
///
///     AuthoredStates<State> _objects{"_objects"};
///
///     <Row states="LOADING|EMPTY">...</Row>
///
/// binds to the nearest component above whose states have these names. A template starts in the enum's first
/// state: unless an element says `active`, it shows accordingly.
template <class E>
class AuthoredStates final : public detail::AuthoredBase {
 public:
  struct Entry {
    detail::Target target;
    std::vector<E> states;

    Ref<SceneObject> Object() const { return Ref<SceneObject>(static_cast<SceneObject*>(target.Get())); }
    bool IsShownIn(E state) const { return std::find(states.begin(), states.end(), state) != states.end(); }
  };

  explicit AuthoredStates(std::string_view name) : AuthoredBase(detail::FieldKind::STATES, name, true) {}

  const std::vector<Entry>& Entries() const { return _entries; }
  /// Activates what the state shows and deactivates the rest of the table, in its order.
  void Show(E state) const {
    for (size_t i = 0; i < _entries.size(); ++i) {
      const bool isShown = _entries[i].IsShownIn(state);
      if (auto object = _entries[i].Object()) {
        object->SetActive(isShown);
      }
    }
  }

  bool SetObject(SceneObject& object, std::string_view names) override {
    auto states = detail::FromText<std::vector<E>>::Read(names);
    if (!states) {
      return false;
    }
    _entries.push_back({detail::Target(&object, &object), std::move(*states)});
    object.SetActive(_entries.back().IsShownIn(E()));
    return true;
  }
  std::string Wanted() const override { return detail::Wanted<E>(); }
  void CopyFrom(const AuthoredBase& original, const detail::CopyMap& map) override {
    _entries = static_cast<const AuthoredStates&>(original)._entries;
    for (Entry& entry : _entries) {
      entry.target = entry.target.In(map, nullptr);
    }
  }

 private:
  std::vector<Entry> _entries;
};
