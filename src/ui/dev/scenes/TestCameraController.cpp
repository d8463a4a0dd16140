/*
 * Turns the first touch into a drag that shifts the camera one way and the content's children the
 * other. BeginDrag records the starting places, and later frames set positions from these and the
 * whole distance moved, so rounding errors don't add up.
 */
#include "ui/dev/scenes/TestCameraController.h"

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Input.h"

COMPONENT(TestCameraController);

void TestCameraController::Update() {
  const auto touches = Input::Get().Touches();
  const Vector2 finger = touches.empty() ? Vector2() : touches.front().position;
  // A finger that rests ends the drag too: the next one begins where it is then.
  if (touches.empty() || (_isDragging && finger == _lastFinger)) {
    _isDragging = false;
    _startPlaces.clear();
    return;
  }
  _lastFinger = finger;
  if (!_isDragging) {
    BeginDrag(finger);
    return;
  }
  // Both points are measured in the view kept from the start of the drag. With the current view,
  // the camera's own movement would alter the distance.
  const Vector2 moved = ToWorld(finger) - _startFinger;
  GetObject().SetPosition(_startPosition + Vector3(-moved));
  for (const auto& [object, place] : _startPlaces) {
    object->SetPosition(place + Vector3(moved));
  }
}

void TestCameraController::BeginDrag(Vector2 finger) {
  _isDragging = true;
  _startPosition = GetObject().Position();
  const Vector2 extent = Get<Camera>()->ExtentAt(0);
  _view = Rect::Between(Vector2(_startPosition) - extent, Vector2(_startPosition) + extent);
  // The view has to be set before this, since ToWorld reads it.
  _startFinger = ToWorld(finger);
  if (const Ref<SceneObject> content = _content) {
    for (const auto& child : content->Children()) {
      _startPlaces.emplace_back(child, child->Position());
    }
  }
}

Vector2 TestCameraController::ToWorld(Vector2 finger) const {
  const ScreenSize screen = Device::Get().Screen();
  // The finger's share of the screen becomes the same share of the view: at x 250 of 1000, a view
  // that starts at -8 and is 16 wide gives -4.
  return _view.Min() + Vector2{finger.x / static_cast<float>(screen.width) * _view.width,
                               finger.y / static_cast<float>(screen.height) * _view.height};
}
