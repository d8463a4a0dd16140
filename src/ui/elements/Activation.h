#pragma once

#include "engine/scene/Component.h"

class InputAction;

/// Lets templates switch its object: `clicked="#panel.SwitchActive"`.
class SwitchActivation final : public Component {
 public:
  void SwitchActive();
  void SetActive(bool active);
  /// In the next frame.
  void DelayedSetActive(bool active);
  /// After so many frames, also while the object is off; to be started by `Routine::Start`.
  Task<> DelayedSetActiveRoutine(bool active, int delayFrames) const;
};

/// Hides its object at the next press anywhere; with a `SwitchActivation` beside it one frame later.
class DeActivateWhenInputAnyWay final : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void HandlePressed(InputAction&);
};
