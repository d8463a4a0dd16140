/*
 * Plays one of two particle graphics and bends its drift against the camera.
 */
#include "player/snow/SnowFxView.h"

COMPONENT(SnowFxView);

void SnowFxView::Awake() {
  _default = _particlesDefault->Drift();
  _windy = _particlesWindy->Drift();
}

void SnowFxView::Show(bool windy) {
  _isWindyNow = windy;
  CurrentParticles().Play();
}

void SnowFxView::Hide() { CurrentParticles().Stop(); }

void SnowFxView::OnCameraMoved(Vector3 step) {
  // Starts from the drift read in Awake, so steps do not add up: a step.x of 4 takes off 1.
  const Vector2 drift = _isWindyNow ? _windy : _default;
  CurrentParticles().SetDrift({drift.x - step.x * 0.25f, drift.y + step.z / 10});
}
