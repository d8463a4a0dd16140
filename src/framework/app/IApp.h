#pragma once

#include "engine/Event.h"

class AppBuildInfoManager;
class AppCanvas;
class AppLoader;
class Auth;
class ConfigurationManager;
class ConfirmationMessageController;
class ConnectionManager;
class ContextMenuController;
class DeepLinkManager;
class EventBusManager;
class FileDownloadLogger;
class FilesAppManager;
class GameResolver;
class GameRestart;
class IAppHolder;
class IEnvironment;
class INotificationManager;
class IToolTipController;
class PlatformSigninManager;
class PopupController;
class SceneObject;
class ToastController;
class TokensManager;
namespace protocol::consts {
enum ClientPlatform : int;
}

/// The application as every feature sees it: `IApp::Instance().PopupController().Show<BankWindow>(args)`.
///
/// What belongs to the canvas (windows, toasts, tooltips, menus) is there once the loader scene has handed it
/// over, the managers from their place in the start on. Using something earlier is a fault like that of an
/// empty reference.
class IApp {
 public:
  /// The one that runs; throws if there is none.
  static IApp& Instance();
  static bool IsThere();

  virtual protocol::consts::ClientPlatform Platform() const = 0;

  virtual ::AppCanvas& AppCanvas() const = 0;
  virtual ::ContextMenuController& ContextMenuController() const = 0;
  virtual ::PopupController& PopupController() const = 0;
  virtual ::ToastController& ToastController() const = 0;
  virtual ::ConfirmationMessageController& ConfirmationMessageController() const = 0;
  virtual IToolTipController& ToolTipController() const = 0;
  /// Above all windows.
  virtual SceneObject& TopLayer() const = 0;

  virtual ::EventBusManager& EventBusManager() const = 0;
  virtual FilesAppManager& FilesManager() const = 0;
  virtual ::ConfigurationManager& ConfigurationManager() const = 0;
  virtual ::AppBuildInfoManager& AppBuildInfoManager() const = 0;
  virtual ::ConnectionManager& ConnectionManager() const = 0;
  virtual ::PlatformSigninManager& PlatformSigninManager() const = 0;
  virtual ::DeepLinkManager& DeepLinkManager() const = 0;
  virtual INotificationManager& NotificationManager() const = 0;
  virtual ::TokensManager& TokensManager() const = 0;
  virtual IEnvironment& PlatformEnvironmentManager() const = 0;
  virtual ::FileDownloadLogger& FileDownloadLogger() const = 0;

  virtual ::AppLoader& AppLoader() const = 0;
  virtual IAppHolder& AppAppHolder() const = 0;
  /// The current login session; empty before the first one.
  virtual Ref<::Auth> Auth() const = 0;
  virtual void SetAuth(Ref<::Auth> auth) = 0;
  /// New ones for each call.
  virtual Ref<::GameRestart> GameRestart() = 0;
  virtual Ref<::GameResolver> GameResolver() = 0;

  /// Once, when all managers are ready.
  Event<IApp&> InitCompleteEvent;

 protected:
  IApp();
  ~IApp();
};
