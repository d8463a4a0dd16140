#pragma once

#include "engine/scene/Component.h"

/// Watches the size of the screen. The start-up scene has the one there is; it stays for the whole run.
class AppSize final : public Component {
 public:
  /// Empty before the start-up scene is there.
  static Ref<AppSize> Instance();

  /// In pixels; 0 until the first frame.
  int ScreenWidth() const { return _width; }
  int ScreenHeight() const { return _height; }
  /// 16:9 by the screen's own proportions: above 1 for narrower screens.
  float CurrentScaleRatio() const;
  /// The height in pixels by which the world's pictures are fitted.
  float OrthographicSize() const;

  Event<int, int> AppSizeChangedEvent;

  void Awake() override;
  void Update() override;

 private:
  int _width = 0;
  int _height = 0;
};
