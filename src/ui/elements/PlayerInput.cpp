/*
 * Turns the press action into events for listeners and calls for colliders. While the controller
 * is enabled, a start raises PressStartEvent and then looks for a collider under the pointer, and
 * a cancel does the same with PressEndedEvent. _isPressed pairs them, so a repeated start or a
 * cancel without a start does nothing.
 */
#include "ui/elements/PlayerInput.h"

#include "engine/ui/Collider.h"
#include "engine/ui/Handlers.h"
#include "engine/ui/Input.h"

namespace {

uint32_t MaskOf(const std::vector<int>& layers) {
  // One bit for each layer: layers 0 and 3 give 1 | 8 = 9.
  uint32_t mask = layers.empty() ? Collider::ALL_LAYERS : 0;
  for (const int layer : layers) {
    // The mask by 31 keeps the shift below 32, beyond which it would be undefined; layer 33 lands
    // on bit 1.
    mask |= 1u << (static_cast<uint32_t>(layer) & 31u);
  }
  return mask;
}

}  // namespace

Vector2 PlayerInputController::CurrentPointer() const {
  // A second finger that comes down meanwhile is none of its business.
  const auto touches = Input::Get().Touches();
  return touches.empty() ? Input::Get().PointerPosition() : touches.front().position;
}

void PlayerInputController::OnEnable() {
  InputAction& action = Input::Get().Action(PRESS_ACTION);
  action.SetEnabled(true);
  action.StartedEvent += {this, &PlayerInputController::HandleStarted};
  action.CanceledEvent += {this, &PlayerInputController::HandleCanceled};
}

void PlayerInputController::OnDisable() {
  // The action stays on, for others that listen to it.
  InputAction& action = Input::Get().Action(PRESS_ACTION);
  action.StartedEvent -= {this, &PlayerInputController::HandleStarted};
  action.CanceledEvent -= {this, &PlayerInputController::HandleCanceled};
  // A press still held is dropped without PressEndedEvent, and if its cancel comes after a new
  // OnEnable, HandleCanceled ignores it.
  _isPressed = false;
}

void PlayerInputController::HandleStarted(InputAction&) {
  if (std::exchange(_isPressed, true)) {
    return;
  }
  PressStartEvent(*this);
  const Vector2 pointer = CurrentPointer();
  if (Input::Get().IsOverCanvas(pointer)) {
    return;
  }
  if (const auto hit = Collider::Hit(pointer, MaskOf(_layers))) {
    TellHandlers(*hit, &IInputPressHandler::HandlePressDown, *this);
  }
}

void PlayerInputController::HandleCanceled(InputAction&) {
  if (!std::exchange(_isPressed, false)) {
    return;
  }
  PressEndedEvent(*this);
  if (const auto hit = Collider::Hit(CurrentPointer(), MaskOf(_layers))) {
    TellHandlers(*hit, &IInputReleaseHandler::HandlePressRelease, *this);
  }
}

COMPONENT(PlayerInputController);
