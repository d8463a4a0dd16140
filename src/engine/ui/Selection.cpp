/*
 * Remembers the selected object weakly and tells the objects concerned when the selection moves.
 */
#include "engine/ui/Selection.h"

#include "engine/ui/Handlers.h"
#include "engine/ui/PointerHandlers.h"

Ref<SceneObject> Selection::Current() const {
  SceneObject* current = _current.Get();
  // An object that is no longer alive counts as none, so it isn't told of its deselection.
  return current && current->IsAlive() ? current : nullptr;
}

void Selection::Select(SceneObject* object, PointerData* data) {
  const Ref<SceneObject> old = Current();
  if (old == object || _isSelecting) {
    return;
  }
  // Who is told may not select something else meanwhile.
  _isSelecting = true;
  const Ref<SceneObject> next(object);
  // Changed before anyone is told, so handlers that ask Current already get the new object.
  _current = next;
  if (old) {
    TellHandlers(*old, &IDeselectHandler::OnDeselect, data);
  }
  if (next) {
    TellHandlers(*next, &ISelectHandler::OnSelect);
  }
  _isSelecting = false;
}
