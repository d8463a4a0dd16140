#pragma once

#include "engine/scene/Authored.h"
#include "engine/scene/AuthoredEvent.h"
#include "engine/ui/PointerHandlers.h"

/// What the player can use. It shows how: lit under the pointer, darker and a little smaller when pressed,
/// grey when off. A press selects it. While it is off it still catches the pointer.
class Control : public Component,
                public IPointerDownHandler,
                public IPointerUpHandler,
                public IPointerEnterHandler,
                public IPointerExitHandler {
 public:
  /// Its own flag.
  bool IsInteractable() const { return _interactable; }
  void SetInteractable(bool isInteractable);
  /// Whether it can be used now: live, interactable, and so are the groups above.
  bool IsUsable() const;
  /// Shows the present state again.
  void Refresh() { ShowState(); }

  void OnPointerDown(PointerData& data) override;
  void OnPointerUp(PointerData& data) override;
  void OnPointerEnter(PointerData& data) override;
  void OnPointerExit(PointerData& data) override;
  void OnEnable() override;
  void OnDisable() override;

 protected:
  Control() = default;
  ~Control() override = default;

  bool IsPressed() const { return _isPressed; }
  /// Shows the present state; runs at each change of it.
  virtual void ShowState();

 private:
  Authored<bool> _interactable{"_interactable", true};
  bool _isPressed = false;
  bool _isHovered = false;
};
