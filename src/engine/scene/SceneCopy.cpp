/*
 * Duplicates an object tree and keeps the references inside it inside the copy. The first walk
 * notes each pair of original and copy; the second goes through those pairs and hands this map to
 * every field it copies. The result stays detached until all fields are filled, and only then may
 * `Copy` put it below a parent.
 */
#include <unordered_map>

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/RectTransform.h"

/// Copies a tree in two steps: all objects and components first, then their fields, which may refer to any of
/// them.
class SceneCopy final : public detail::CopyMap {
 public:
  Ref<SceneObject> Run(const SceneObject& original) {
    Ref<SceneObject> copy = CopyTree(original);
    for (const auto& [from, to] : _copies) {
      // Components pair up by index, since `CopyTree` adds them in the order of the original.
      for (size_t i = 0; i < from->_components.size(); ++i) {
        CopyFields(*from->_components[i], *to->_components[i]);
      }
    }
    return copy;
  }

  // An object outside of the copied tree is returned unchanged, so a reference to it stays shared.
  SceneObject* CopyOf(SceneObject* original) const override {
    auto found = _places.find(original);
    return found == _places.end() ? original : _copies[found->second].second;
  }

 private:
  Ref<SceneObject> CopyTree(const SceneObject& original) {
    auto copy = SceneObject::NewDetached(original._name);
    copy->_tag = original._tag;
    copy->_layer = original._layer;
    copy->_isActiveSelf = original._isActiveSelf;
    copy->_position = original._position;
    copy->_rotation = original._rotation;
    copy->_scale = original._scale;
    if (original._rect) {
      copy->GetRect().CopyFrom(*original._rect);
    }
    // The size before the push is the index of the pair pushed next: 0 for the root, 1 for its
    // first child.
    _places.emplace(&original, _copies.size());
    _copies.emplace_back(&original, copy.Get());
    for (Component* component : original._components) {
      copy->Add(*component->_class)._isEnabled = component->_isEnabled;
    }
    for (const auto& child : original._children) {
      copy->Adopt(CopyTree(*child));
    }
    return copy;
  }

  void CopyFields(const Component& from, Component& to) {
    auto* target = to._fields;
    for (auto* source = from._fields; source && target; source = source->Next(), target = target->Next()) {
      target->CopyFrom(*source, *this);
    }
  }

  std::vector<std::pair<const SceneObject*, SceneObject*>> _copies;
  std::unordered_map<const SceneObject*, size_t> _places;
};

Ref<SceneObject> SceneObject::Copy(SceneObject* parent) const {
  Ref<SceneObject> copy = SceneCopy().Run(*this);
  // Joining comes last, as `SetParent` refreshes the active state and hooks must not meet unfilled
  // fields.
  if (parent) {
    copy->SetParent(parent, Keep::LOCAL);
  }
  return copy;
}
