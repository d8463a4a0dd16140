/*
 * Gives the rest of the program one place to reach the shared parts of the interface: menus,
 * popups, toasts, tips, the console and the layers to put things on. The accessors only hand out
 * references to the authored fields and keep no state of their own. The one behaviour here is the
 * unlocking of the developer menu, which starts in `Awake`.
 */
#pragma once

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

// Declarations are enough for handing out references; whoever calls into one of these includes its
// header.
class ConfirmationMessageController;
class ContextMenuController;
class DevMenuUnlocker;
class FpsStats;
class GameConsole;
class InformerView;
class PopupController;
class Text;
class ToastController;
class ToolTipController;

/// The root of the application's interface: made with the loader scene, there until the end.
class AppCanvas final : public Component {
 public:
  ::ContextMenuController& ContextMenuController() const { return *_contextMenuController; }
  ::PopupController& PopupController() const { return *_popupController; }
  ::ToastController& ToastController() const { return *_toastController; }
  ::ConfirmationMessageController& ConfirmationMessageController() const {
    // Dereferenced without a check, as in the other accessors, so the field has to be set before
    // the call.
    return *_confirmationMessageController;
  }
  ::InformerView& InformerView() const { return *_informerView; }
  // Needs no leading `::`, unlike accessors named like their type, which hide the class name
  // inside this class.
  Text& VersionLabel() const { return *_versionLabel; }
  /// Above the windows: where the main screen puts what the player owns.
  SceneObject& ResourceBarPlace() const { return *_resourceBarPlace; }
  /// Above all windows.
  SceneObject& TopLayer() const { return *_topLayer; }
  ::ToolTipController& ToolTipController() const { return *_toolTipController; }
  ::DevMenuUnlocker& DevMenuUnlocker() const { return *_devMenuUnlocker; }
  ::FpsStats& FPSStats() const { return *_fpsStats; }
  ::GameConsole& GameConsole() const { return *_gameConsole; }

  void Awake() override;

 private:
  void HandleDevMenuUnlocked();

  Authored<::ContextMenuController> _contextMenuController{"_contextMenuController"};
  Authored<::PopupController> _popupController{"_popupController"};
  Authored<::ToastController> _toastController{"_toastController"};
  Authored<::ConfirmationMessageController> _confirmationMessageController{"_confirmationMessageController"};
  Authored<::InformerView> _informerView{"_informerView"};
  Authored<Text> _versionLabel{"_versionLabel"};
  Authored<::DevMenuUnlocker> _devMenuUnlocker{"_devMenuUnlocker"};
  Authored<::FpsStats> _fpsStats{"_fpsStats"};
  Authored<::GameConsole> _gameConsole{"_gameConsole"};
  Authored<SceneObject> _resourceBarPlace{"_resourceBarPlace"};
  Authored<SceneObject> _topLayer{"_topLayer"};
  Authored<::ToolTipController> _toolTipController{"_toolTipController"};
};
