#pragma once

#include <deque>

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

class DevMenuWindow;
class GameConsole;

/// An unseen place in a corner of the screen. Some quick taps on it unlock the developer menu.
class DevMenuUnlocker final : public Component, public IPointerClickHandler {
 public:
  static constexpr size_t NUM_CLICK_TO_UNLOCK = 7;
  static constexpr float TIME_TO_UNLOCK = 3;

  void Show();
  void Hide();

  /// Every tap, before it may unlock.
  Event<> ClickedEvent;
  Event<> DevMenuUnlockedEvent;

  void Awake() override;
  void OnDestroy() override;
  void OnPointerClick(PointerData& data) override;

 private:
  void HandleConsoleShow();
  void HandleConsoleHide();

  Authored<DevMenuWindow> _devMenuWindow{"_devMenuWindow"};
  Authored<GameConsole> _console{"_console"};
  std::deque<double> _tapTimes;
};
