#pragma once

#include "engine/Object.h"
#include "engine/Service.h"

class SceneObject;
struct PointerData;

/// The one object of the interface that is selected: the text field being typed in, an open menu. A press
/// selects the nearest control (or object that listens for it) under the finger, or nothing.
class Selection final : public Service<Selection> {
 public:
  Ref<SceneObject> Current() const;
  /// Tells the old object first, then the new one. Selecting the selected one again tells nobody.
  void Select(SceneObject* object, PointerData* data = nullptr);
  void Clear() { Select(nullptr); }

 private:
  Weak<SceneObject> _current;
  bool _isSelecting = false;
};
