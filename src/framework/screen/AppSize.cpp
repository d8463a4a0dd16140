/*
 * Compares the device's screen size with the last one each frame and raises the event when it
 * differs. Since the stored size starts at 0, the first real size is reported as a change, too.
 * The scale figures are computed from the stored size on request.
 */
#include "framework/screen/AppSize.h"

#include <algorithm>
#include <stdexcept>

#include "engine/device/Device.h"

COMPONENT(AppSize);

namespace {

Weak<AppSize> instance;

}  // namespace

Ref<AppSize> AppSize::Instance() { return instance && instance->IsAlive() ? instance.Lock() : nullptr; }

void AppSize::Awake() {
  if (Instance()) {
    throw std::logic_error("Only one instance of AppSize can exist in app!");
  }
  instance = this;
  GetObject().KeepAcrossScenes();
}

void AppSize::Update() {
  const ScreenSize screen = Device::Get().Screen();
  if (screen.width != _width || screen.height != _height) {
    _width = screen.width;
    _height = screen.height;
    AppSizeChangedEvent(_width, _height);
  }
}

// Needs a measured size, as it divides by it. 1280x720 gives 1, 1024x768 gives 1.33.
float AppSize::CurrentScaleRatio() const {
  constexpr float REFERENCE = 16.0f / 9;
  return REFERENCE / (static_cast<float>(_width) / static_cast<float>(_height));
}

float AppSize::OrthographicSize() const {
  constexpr float LEAST = 720;
  constexpr float MOST = 1080;
  constexpr float REFERENCE_WIDTH = 1280;
  const auto width = static_cast<float>(_width);
  const auto height = static_cast<float>(_height);
  const float ratio = CurrentScaleRatio();
  if (ratio <= 1) {
    return std::clamp(height, LEAST, MOST);
  }
  if (height < LEAST || height > MOST) {
    return ratio * LEAST;
  }
  // Narrow screens get the height they would have at a width of 1280: 1024x768 gives 768 * 1280 /
  // 1024 = 960.
  return width >= REFERENCE_WIDTH ? height : height * REFERENCE_WIDTH / width;
}
