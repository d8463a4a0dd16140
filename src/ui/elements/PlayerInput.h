#pragma once

#include "engine/Geometry.h"
#include "engine/scene/Authored.h"

class InputAction;

/// The finger, or the mouse button, as things in the world see it.
class IPlayerInput {
 public:
  /// In pixels of the screen from its lower left.
  virtual Vector2 CurrentPointer() const = 0;
  virtual bool IsPressed() const = 0;

  // Every press, also one on the interface.

  Event<IPlayerInput&> PressStartEvent;
  Event<IPlayerInput&> PressEndedEvent;

 protected:
  ~IPlayerInput() = default;
};

/// A component beside a collider that is told of presses there.
class IInputPressHandler {
 public:
  virtual void HandlePressDown(IPlayerInput& input) = 0;

 protected:
  ~IInputPressHandler() = default;
};

/// The same for the end of a press, wherever it began.
class IInputReleaseHandler {
 public:
  virtual void HandlePressRelease(IPlayerInput& input) = 0;

 protected:
  ~IInputReleaseHandler() = default;
};

/// Hands presses to the colliders of its scene. What lies under the interface isn't pressed, but let go.
class PlayerInputController final : public Component, public IPlayerInput {
 public:
  static constexpr const char* PRESS_ACTION = "Press";

  Vector2 CurrentPointer() const override;
  bool IsPressed() const override { return _isPressed; }

  void OnEnable() override;
  void OnDisable() override;

 private:
  void HandleStarted(InputAction&);
  void HandleCanceled(InputAction&);

  /// Those that take presses; all if it names none.
  Authored<std::vector<int>> _layers{"_layers"};
  bool _isPressed = false;
};
