/*
 * Moves the toasts to this place while the component is enabled, and does nothing where no
 * `ToastController` is found.
 */
#include "ui/toasts/ToastPlace.h"

#include "engine/scene/World.h"
#include "ui/toasts/ToastController.h"

void ToastPlace::OnEnable() {
  if (const auto toasts = World::Get().Find<ToastController>()) {
    toasts->MoveTo(*this);
  }
}

void ToastPlace::OnDisable() {
  if (const auto toasts = World::Get().Find<ToastController>()) {
    toasts->MoveBack(*this);
  }
}

COMPONENT(ToastPlace);
