/*
 * Gives access to the controllers on the canvas and passes their window, tooltip and frame rate
 * events on to the event bus. The canvas comes from App::Init, which then shows the version, while
 * the events are connected when the managers are ready. The getters need a canvas; ShowVersion and
 * BridgeInterfaceEvents do nothing without one.
 */
#include "app/App.h"
#include "app/managers/AppBuildInfoManager.h"
#include "engine/ui/Text.h"
#include "framework/bus/AppScope.h"
#include "framework/bus/UiScope.h"
#include "framework/components/FpsCounter.h"
#include "framework/EventBus.h"
#include "ui/canvas/AppCanvas.h"
#include "ui/tooltips/ToolTipController.h"
#include "ui/windows/PopupController.h"

// What the application canvas holds, and what the event bus hears of it.

::ContextMenuController& App::ContextMenuController() const { return _appCanvas->ContextMenuController(); }
::PopupController& App::PopupController() const { return _appCanvas->PopupController(); }
::ToastController& App::ToastController() const { return _appCanvas->ToastController(); }
::ConfirmationMessageController& App::ConfirmationMessageController() const {
  return _appCanvas->ConfirmationMessageController();
}
IToolTipController& App::ToolTipController() const { return _appCanvas->ToolTipController(); }
SceneObject& App::TopLayer() const { return _appCanvas->TopLayer(); }

void App::ShowVersion() {
  if (_appCanvas) {
    _appCanvas->VersionLabel().SetText(Get<AppBuildInfoManager>()->GetText());
  }
}

// The early return also protects the getters used below, which go through `_appCanvas` without a
// check.
void App::BridgeInterfaceEvents() {
  if (!_appCanvas) {
    return;
  }
  PopupController().OnWindowOpenedEvent += {this, &App::HandleWindowOpened};
  PopupController().OnWindowClosedEvent += {this, &App::HandleWindowClosed};
  ToolTipController().ShownEvent += {this, &App::HandleToolTipShown};
  _appCanvas->FPSStats().AverageFpsCalculatedEvent += {this, &App::HandleAverageFps};
}

void App::HandleWindowOpened(const std::string& id, const Ref<BaseWindowArgs>& windowArgs) {
  EventBus::Instance().UiScope->WindowOpenedEvent.Publish([&](auto& args) {
    args.WindowId = id;
    args.WindowArgs = windowArgs;
  });
}

// The closing event carries no window arguments, so a listener that needs them has to remember
// them by id from the opening.
void App::HandleWindowClosed(const std::string& id, WindowCloseReason reason) {
  EventBus::Instance().UiScope->WindowClosedEvent.Publish([&](auto& args) {
    args.WindowId = id;
    args.WindowCloseReason = reason;
  });
}

void App::HandleToolTipShown(IToolTipSource& source) {
  // A bare pointer, which doesn't keep the source alive: listeners can rely on it during the
  // event, not afterwards.
  EventBus::Instance().UiScope->ToolTipShownEvent.Publish([&](auto& args) { args.ToolTipSource = &source; });
}

void App::HandleAverageFps(float fps) {
  // Goes to AppScope, unlike the window and tooltip events, which go to UiScope.
  EventBus::Instance().AppScope->AverageFpsCalculatedEvent.Publish([&](auto& args) { args.FPS = fps; });
}
