#pragma once

#include "engine/scene/Authored.h"
#include "resources/animations/FigureAnimation.h"

/// Shows the state of a button: idle, not active, pressed or under the pointer. While idle it may show off
/// from time to time.
class SkeletalUiButtonAnimation final : public GameSkeletalUiAnimation,
                                        public IPointerClickHandler,
                                        public IPointerEnterHandler,
                                        public IPointerExitHandler {
 public:
  bool Enabled() const { return _isButtonEnabled; }
  void SetButtonEnabled(bool isEnabled);
  bool DemoMode() const { return _demoMode; }
  void SetDemoMode(bool demoMode);

  void OnPointerClick(PointerData& data) override;
  void OnPointerEnter(PointerData& data) override;
  void OnPointerExit(PointerData& data) override;

  void OnEnable() override { PlayCurrentState(); }
  void Start() override { PlayCurrentState(); }

 private:
  void PlayCurrentState();
  Task<> ShowDemo();
  void StopDemo();
  void HandlePressed(IGameAnimation&);

  Authored<int> _demoModeIdleDuration{"DemoModeIdleDuration", 5};
  Authored<int> _demoModeOverDuration{"DemoModeOverDuration", 2};
  Ref<Routine> _demo;
  bool _isButtonEnabled = true;
  bool _demoMode = false;
  bool _isOver = false;
  bool _isPressing = false;
};
