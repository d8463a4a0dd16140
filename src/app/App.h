#pragma once

#include <string>
#include <vector>

#include "engine/Task.h"
#include "framework/app/IApp.h"

class BaseWindowArgs;
class IBaseManager;
class IToolTipSource;
class StartProblem;
enum class WindowCloseReason;
namespace Log {
struct Entry;
}

/// The running client: owns the managers that must be up before anybody can log in, starts them one after the
/// other, and gives everybody the shared parts of the interface and the present login.
///
/// A manager whose start throws is started again, with a word to the player.
class App final : public Object, public IApp {
 public:
  /// Made when first asked for; there until the engine ends.
  static App& Instance();

  App();
  ~App() override;
  void Dispose() override;

  /// Once, when the loader scene starts. `InitCompleteEvent` tells when all managers are ready.
  void Init(Ref<::AppLoader> appLoader, Ref<::AppCanvas> appCanvas);

  /// The share of the managers that are ready, after each.
  Event<float> ProgressEvent;
  Event<> AppQuitEvent;

  protocol::consts::ClientPlatform Platform() const override;

  ::AppCanvas& AppCanvas() const override { return *_appCanvas; }
  ::ContextMenuController& ContextMenuController() const override;
  ::PopupController& PopupController() const override;
  ::ToastController& ToastController() const override;
  ::ConfirmationMessageController& ConfirmationMessageController() const override;
  IToolTipController& ToolTipController() const override;
  SceneObject& TopLayer() const override;

  ::FileDownloadLogger& FileDownloadLogger() const override { return *_fileDownloadLogger; }

  ::AppLoader& AppLoader() const override { return *_appLoader; }
  IAppHolder& AppAppHolder() const override { return *_appHolder; }
  Ref<::Auth> Auth() const override { return _auth; }
  void SetAuth(Ref<::Auth> auth) override;
  Ref<::GameRestart> GameRestart() override;
  Ref<::GameResolver> GameResolver() override;

 private:
  void CreateManagers();
  void HandleManagersQueue();
  void ManagerInitComplete(IBaseManager& manager);
  Task<> StartAgain();
  void InitCompleted();
  void HandleLogMessage(const Log::Entry& entry);
  void HandleQuit() { AppQuitEvent(); }

  // AppInterface.cpp
  void ShowVersion();
  void BridgeInterfaceEvents();
  void HandleWindowOpened(const std::string& id, const Ref<BaseWindowArgs>& windowArgs);
  void HandleWindowClosed(const std::string& id, WindowCloseReason reason);
  void HandleToolTipShown(IToolTipSource& source);
  void HandleAverageFps(float fps);

  std::vector<Ref<IBaseManager>> _queue;
  size_t _initManagerIndex = 0;
  /// While a manager fails to start.
  Ref<StartProblem> _problem;

  Ref<::AppLoader> _appLoader;
  Ref<::AppCanvas> _appCanvas;
  Ref<IAppHolder> _appHolder;
  Ref<::Auth> _auth;
  Ref<::FileDownloadLogger> _fileDownloadLogger;
};
