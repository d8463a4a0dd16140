#include "ui/elements/Activation.h"

#include "engine/scene/Operation.h"
#include "engine/ui/Input.h"

namespace {

// Not the component's own routine, which couldn't run while its object is off.
Task<> ActivateLater(Ref<SceneObject> object, bool active) {
  co_await NextFrame();
  object->SetActive(active);
}

InputAction& PressAction() {
  InputAction& action = Input::Get().Action("Press");
  action.SetEnabled(true);
  return action;
}

}  // namespace

void SwitchActivation::SwitchActive() { GetObject().SetActive(!GetObject().IsActiveSelf()); }
void SwitchActivation::SetActive(bool active) { GetObject().SetActive(active); }
void SwitchActivation::DelayedSetActive(bool active) {
  Routine::Start(ActivateLater(Ref<SceneObject>(&GetObject()), active));
}

void DeActivateWhenInputAnyWay::OnEnable() {
  PressAction().StartedEvent += {this, &DeActivateWhenInputAnyWay::HandlePressed};
}
void DeActivateWhenInputAnyWay::OnDisable() {
  PressAction().StartedEvent -= {this, &DeActivateWhenInputAnyWay::HandlePressed};
}

void DeActivateWhenInputAnyWay::HandlePressed(InputAction&) {
  if (const auto activation = Get<SwitchActivation>()) {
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
