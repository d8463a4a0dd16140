/*
 * Declares the window that offers the ways to fight; its buttons are found through the authored
 * list "_buttons", so their number isn't fixed in code.
 */
#pragma once

#include "combat/battles/BattlesWndButton.h"
#include "ui/windows/ClosableBaseWindow.h"

class BattlesWindowArgs final : public BaseWindowArgs {};

/// The entrance to all kinds of fights.
class BattlesWindow final : public ClosableBaseWindow<BattlesWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Battles/BattlesWindow";

  std::vector<Ref<BattlesWndButton>> Buttons() const { return _buttons.All(); }

 protected:
  void OnShow(BattlesWindowArgs& args) override;

 private:
  AuthoredList<BattlesWndButton> _buttons{"_buttons"};
};
