#pragma once

#include "engine/Event.h"
#include "framework/app/TypeTable.h"

class AppCanvas;
class AppLoader;
class Auth;
class ConfirmationMessageController;
class ContextMenuController;
class FileDownloadLogger;
class GameResolver;
class GameRestart;
class IAppHolder;
class IToolTipController;
class PopupController;
class SceneObject;
class ToastController;
namespace protocol::consts {
enum ClientPlatform : int;
}

/// The application as every feature sees it: `IApp::Instance().PopupController().Show<BankWindow>(args)`.
///
/// What belongs to the canvas (windows, toasts, tooltips, menus) is there once the loader scene has handed it
/// over. Using something earlier is a fault like that of an empty reference.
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

  /// One of the application's managers: `IApp::Instance().Get<TokensManager>()`. Empty if this build lacks
  /// it.
  template <class T>
  Ref<T> Get() const {
    return Ref<T>(_managers.Find<T>());
  }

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

  TypeTable _managers;
};
