/*
 * Fits the registered cameras and canvases to the screen size that AppSize reports. Changes of the
 * lists or the size only set a flag; Update then does the work once per frame, however many there
 * were. The canvases are scaled first, because the cameras' size is derived from the first
 * canvas's scale factor.
 */
#include "framework/screen/GameScaler.h"

#include <algorithm>
#include <stdexcept>

#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "framework/screen/AppSize.h"

COMPONENT(GameScaler);

namespace {

Weak<GameScaler> instance;

// Tells whether the list has grown, so adding an item twice causes no new scaling.
template <class T>
bool AddOnce(std::vector<Ref<T>>& list, const Ref<T>& item) {
  const bool isNew = std::ranges::find(list, item) == list.end();
  if (isNew) {
    list.push_back(item);
  }
  return isNew;
}

}  // namespace

Ref<GameScaler> GameScaler::Instance() { return instance && instance->IsAlive() ? instance.Lock() : nullptr; }

// A call that changes nothing must not take back what an earlier one in the same frame has asked for.
void GameScaler::AddCamera(const Ref<Camera>& camera) { _isChanged |= AddOnce(_cameras, camera); }
void GameScaler::RemoveCamera(const Ref<Camera>& camera) { _isChanged |= std::erase(_cameras, camera) > 0; }
void GameScaler::AddCanvas(const Ref<Canvas>& canvas) { _isChanged |= AddOnce(_canvases, canvas); }
void GameScaler::RemoveCanvas(const Ref<Canvas>& canvas) { _isChanged |= std::erase(_canvases, canvas) > 0; }

void GameScaler::Awake() {
  if (Instance()) {
    throw std::logic_error("Only one instance of GameScaler can exist in app!");
  }
  instance = this;
  GetObject().KeepAcrossScenes();
}

void GameScaler::Start() {
  // AppSize must be awake by now, since its instance is used unchecked.
  AppSize::Instance()->AppSizeChangedEvent += {this, &GameScaler::HandleAppSizeChanged};
  _isChanged = true;
}

void GameScaler::HandleAppSizeChanged(int, int) { _isChanged = true; }

void GameScaler::Update() {
  const auto size = AppSize::Instance();
  // The flag stays set until AppSize has measured the screen, so an early request is not lost.
  if (_isChanged && size && size->ScreenHeight() > 0) {
    // Cleared before the event, so that a listener which adds a camera gets another pass in a
    // later frame.
    _isChanged = false;
    Resize(static_cast<float>(size->ScreenWidth()), static_cast<float>(size->ScreenHeight()));
    GameContentScaledEvent();
  }
}

void GameScaler::Resize(float width, float height) {
  constexpr float HALF_REFERENCE_HEIGHT = 360;
  constexpr CanvasScaling SCALING;
  // Without a canvas there is no scale factor to read and the cameras stay as they are; Update
  // still raises its event.
  if (_canvases.empty()) {
    return;
  }
  for (const auto& canvas : _canvases) {
    canvas->SetScaling(SCALING);
  }
  // Upright screens use a fixed 360: with a scale factor of 1.5 the camera gets 240.
  const float halfHeight =
      width >= height ? height / SCALING.referenceSize.y * HALF_REFERENCE_HEIGHT : HALF_REFERENCE_HEIGHT;
  for (const auto& camera : _cameras) {
    camera->SetOrthographicSize(halfHeight / _canvases.front()->ScaleFactor());
  }
}

void GameScaler::OnDestroy() {
  // AppSize may have been destroyed earlier.
  if (const auto size = AppSize::Instance()) {
    size->AppSizeChangedEvent -= {this, &GameScaler::HandleAppSizeChanged};
  }
}
