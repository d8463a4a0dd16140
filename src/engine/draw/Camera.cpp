/*
 * Keeps the live cameras sorted by depth and converts between world and screen. ExtentAt finds how
 * much is seen at a distance, ViewOf turns that into a matrix for one plane, and ToScreen and
 * ToWorld go through ViewOf.
 */
#include "engine/draw/Camera.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/device/Device.h"

COMPONENT(Camera);

namespace {

Vector2 Screen() {
  const ScreenSize screen = Device::Get().Screen();
  return {static_cast<float>(std::max(screen.width, 1)), static_cast<float>(std::max(screen.height, 1))};
}

}  // namespace

Ref<Camera> Camera::Main() {
  Camera* main = nullptr;
  for (Camera* camera : _all) {
    // The list rises by depth, so a later camera wins, unless the present choice is tagged and the
    // new one isn't.
    if (camera->IsAlive() && (!main || camera->IsTaggedMain() || !main->IsTaggedMain())) {
      main = camera;
    }
  }
  return main;
}

void Camera::OnEnable() {
  // Among equal depths the one enabled last comes last.
  const auto place = std::upper_bound(_all.begin(), _all.end(), this,
                                      [](const Camera* a, const Camera* b) { return a->_depth < b->_depth; });
  _all.insert(place, this);
}

void Camera::OnDisable() { std::erase(_all, this); }

void Camera::SetDepth(float depth) {
  _depth = depth;
  // Taken out and put in again, as the search in OnEnable needs a sorted list.
  if (IsLive()) {
    OnDisable();
    OnEnable();
  }
}

bool Camera::IsTaggedMain() const { return GetObject().Tag() == "MainCamera"; }

Vector2 Camera::ExtentAt(float distance) const {
  const Vector2 screen = Screen();
  const float shape = screen.x / screen.y;
  if (shape < 1 && _uprightWidth > 0) {
    // The distance doesn't count here: 1280 units on 720 by 1440 pixels give {640, 1280}.
    return Vector2{1, 1 / shape} * (_uprightWidth / 2);
  }
  // With a least shape of 1.6 a screen of 1.28 sees 1.25 times the height, hence 1.6 times the
  // usual half height to either side.
  const float half = std::max(1.0f, _leastShape / shape) *
                     (_orthographic ? _orthographicSize
                                    : distance * std::tan(_fieldOfView * std::numbers::pi_v<float> / 360));
  return {half * shape, half};
}

std::optional<Affine> Camera::ViewOf(float z) const {
  const Vector3 place = GetObject().Position();
  const float distance = z - place.z;
  const Vector2 extent = ExtentAt(distance);
  // Written as a negation so that a distance that isn't a number is refused, too.
  if (!(distance >= _nearLimit && distance <= _farLimit && extent.y > 0)) {
    return std::nullopt;
  }
  const Vector2 screen = Screen();
  // Pixels per unit: 1080 pixels over twice 360 units are 1.5.
  const float scale = screen.y / (2 * extent.y);
  const Affine centered{scale, 0, 0, scale, screen.x / 2, screen.y / 2};
  return centered * Affine::Of(place, GetObject().Rotation(), {1, 1}).Inverse();
}

Vector3 Camera::ToScreen(Vector3 world) const {
  const float distance = world.z - GetObject().Position().z;
  const auto view = ViewOf(world.z);
  return {view ? (*view)(world) : Vector2{}, distance};
}

Vector3 Camera::ToWorld(Vector3 screen) const {
  const float z = GetObject().Position().z + screen.z;
  const auto view = ViewOf(z);
  return {view ? view->Inverse()(screen) : Vector2(GetObject().Position()), z};
}
