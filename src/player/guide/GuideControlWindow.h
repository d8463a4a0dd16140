/*
 * Declares a small window and the view in it that switches hints on and off. The view keeps no
 * copy of the setting; its state is derived from the guide's stored one.
 */
#pragma once

#include "ui/states/ComponentWithStates.h"
#include "ui/windows/ClosableBaseWindow.h"

class GreenToggle;
class TabBar;
class Text;

namespace guide {

// DEFAULT stands for neither answer; ValidateState only ever picks one of the other two.
enum class GuideControlViewStates { DEFAULT, ENABLED_ON, ENABLED_OFF };

/// Whether there are hints, and the switch for them.
class GuideControlView final : public ComponentWithStates<GuideControlViewStates> {
 public:
  void Start() override;

 private:
  void HandleCurrentStateChanged(GuideControlViewStates from, GuideControlViewStates to) override;
  void ValidateState();
  void HandleGuideToggle();

  Authored<::TabBar> _tabBar{"_tabBar"};
  Authored<Text> _stateDescriptionText{"_stateDescriptionText"};
  Authored<GreenToggle> _greenToggle{"_greenToggle"};
};

// The window needs no data to open; the type is there for the window's template.
class GuideControlWindowArgs final : public BaseWindowArgs {};

class GuideControlWindow final : public WindowWhitCloseButton<GuideControlWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Guide/GuideControlWindow";

 private:
  /// One still sees where the player came from.
  bool IsFullscreenWindow() const override { return false; }
};

}  // namespace guide
