/*
 * Gives interface tests an IApp that is little more than a canvas: copying the AppCanvas prefab
 * under the world's root brings the popup, toast, tooltip and menu controllers, and the getters
 * pass them on. World and Templates must therefore be ready before an instance is made.
 */
#pragma once

#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "framework/app/IApp.h"
#include "ui/canvas/AppCanvas.h"
#include "ui/tooltips/ToolTipController.h"

/// The application as far as the interface needs it: its canvas. Managers are missing.
class InterfaceApp : public IApp {
 public:
  virtual ~InterfaceApp() = default;

  ::AppCanvas& AppCanvas() const override { return *_canvas; }
  ::ContextMenuController& ContextMenuController() const override { return _canvas->ContextMenuController(); }
  ::PopupController& PopupController() const override { return _canvas->PopupController(); }
  ::ToastController& ToastController() const override { return _canvas->ToastController(); }
  ::ConfirmationMessageController& ConfirmationMessageController() const override {
    return _canvas->ConfirmationMessageController();
  }
  SceneObject& TopLayer() const override { return _canvas->TopLayer(); }

  protocol::consts::ClientPlatform Platform() const override { return {}; }
  IToolTipController& ToolTipController() const override { return _canvas->ToolTipController(); }
  ::FileDownloadLogger& FileDownloadLogger() const override { ThrowNullReference(); }
  ::AppLoader& AppLoader() const override { ThrowNullReference(); }
  // Getters that return a reference have nothing empty to give back, so those without an object
  // behind them throw; those that return a Ref give an empty one.
  IAppHolder& AppAppHolder() const override { ThrowNullReference(); }
  Ref<::Auth> Auth() const override { return {}; }
  // Drops its argument, so Auth() stays empty afterwards.
  void SetAuth(Ref<::Auth>) override {}
  Ref<::GameRestart> GameRestart() override { return {}; }
  Ref<::GameResolver> GameResolver() override { return {}; }

 private:
  Ref<::AppCanvas> _canvas =
      CopyOf(Templates::Get().Find<::AppCanvas>("Prefabs/App/AppCanvas"), &World::Get().Root());
};
