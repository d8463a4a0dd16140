/*
 * Switches objects on and off, at once or some frames later, by template operations or by a press.
 * Delayed switching runs through one coroutine outside the component, and the press handler uses
 * it when a SwitchActivation is there.
 */
#include "ui/elements/Activation.h"

#include "engine/scene/Operation.h"
#include "engine/ui/Input.h"

namespace {

// The counted reference keeps the object alive over the wait. A delay of 0 or less sets the state
// without waiting for a frame.
Task<> ActivateLater(Ref<SceneObject> object, bool active, int delayFrames) {
  for (; delayFrames > 0; --delayFrames) {
    co_await NextFrame();
  }
  object->SetActive(active);
}

InputAction& PressAction() {
  InputAction& action = Input::Get().Action("Press");
  // Enabled at each request, so that listeners don't depend on other code having done it; nothing
  // here turns it off again.
  action.SetEnabled(true);
  return action;
}

}  // namespace

void SwitchActivation::SwitchActive() { GetObject().SetActive(!GetObject().IsActiveSelf()); }
void SwitchActivation::SetActive(bool active) { GetObject().SetActive(active); }
void SwitchActivation::DelayedSetActive(bool active) {
  // Not a routine of its own, which couldn't run while its object is off.
  Routine::Start(DelayedSetActiveRoutine(active, 1));
}
Task<> SwitchActivation::DelayedSetActiveRoutine(bool active, int delayFrames) const {
  return ActivateLater(Ref<SceneObject>(&GetObject()), active, delayFrames);
}

void DeActivateWhenInputAnyWay::OnEnable() {
  PressAction().StartedEvent += {this, &DeActivateWhenInputAnyWay::HandlePressed};
}
void DeActivateWhenInputAnyWay::OnDisable() {
  PressAction().StartedEvent -= {this, &DeActivateWhenInputAnyWay::HandlePressed};
}

void DeActivateWhenInputAnyWay::HandlePressed(InputAction&) {
  if (const auto activation = Get<SwitchActivation>()) {
    // The object stays active for the rest of this frame, so its own handlers can still take the
    // same press.
    activation->DelayedSetActive(false);
  } else {
    GetObject().SetActive(false);
  }
}

OPERATION(SwitchActivation, SwitchActive);
OPERATION(SwitchActivation, SetActive);
OPERATION(SwitchActivation, DelayedSetActive);
COMPONENT(SwitchActivation);
COMPONENT(DeActivateWhenInputAnyWay);
