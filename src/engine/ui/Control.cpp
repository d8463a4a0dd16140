/*
 * Turns pointer events into two flags, pressed and hovered, and shows them together with the
 * interactable flag as an effect on the rectangle. Each handler sets its flag and then calls
 * ShowState, which works out the whole effect afresh.
 */
#include "engine/ui/Control.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"

void Control::SetInteractable(bool isInteractable) {
  if (_interactable != isInteractable) {
    _interactable = isInteractable;
    ShowState();
  }
}

bool Control::IsUsable() const {
  if (!IsLive() || !_interactable) {
    return false;
  }
  // Begins at the object itself. A group that ignores its parents ends the walk, but its own flag
  // has been asked by then.
  for (SceneObject* at = &GetObject(); at && at->HasRect(); at = at->Parent()) {
    if (const CanvasGroup* group = at->GetRect()._canvasGroup) {
      if (!group->IsInteractable()) {
        return false;
      }
      if (group->IgnoresParents()) {
        break;
      }
    }
  }
  return true;
}

void Control::OnPointerDown(PointerData&) {
  _isPressed = true;
  ShowState();
}

void Control::OnPointerUp(PointerData&) {
  _isPressed = false;
  ShowState();
}

void Control::OnPointerEnter(PointerData&) {
  _isHovered = true;
  ShowState();
}

void Control::OnPointerExit(PointerData&) {
  _isHovered = false;
  ShowState();
}

void Control::OnEnable() { ShowState(); }

void Control::OnDisable() {
  _isPressed = _isHovered = false;
  ShowState();
}

void Control::ShowState() {
  DrawEffect effect = GetRect().Effect();
  const bool isOff = IsLive() && !IsUsable();
  // A press that has slid off no longer shows as down, and does again when the pointer comes back.
  const bool isDown = !isOff && _isPressed && _isHovered;
  effect.grey = isOff ? 0.8f : 0;
  effect.light = isOff ? 0.85f : isDown ? 0.88f : _isHovered ? 1.12f : 1;
  effect.scale = isDown ? 0.97f : 1;
  GetRect().SetEffect(effect);
}

COMPONENT_INTERFACE(Control);
