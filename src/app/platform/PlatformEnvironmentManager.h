#pragma once

#include "app/platform/IEnvironment.h"
#include "engine/Subscriptions.h"
#include "engine/Task.h"
#include "framework/app/IBaseManager.h"
#include "framework/bus/AuthScope.h"

class IAppsFlyer;

/// Asks the player once for consent to data processing, starts the services that measure where players come
/// from, and passes on what they find out. The start of the application waits for that.
class PlatformEnvironmentManager final : public Object, public IBaseManager, public IEnvironment {
 public:
  explicit PlatformEnvironmentManager(IApp& app);

  void Init() override;
  void Deinit() override;
  /// Logs and analytics know it by this name.
  std::string Name() const override { return "DefaultPlatformEnvironmentManagerImplementation"; }

 private:
  const Ref<Object>& UiapWrapper() const override { return _uiapWrapper; }

  void ShowGDPRDialogWindow();
  void GDPRAcceptedEventHandler();
  void CompleteInitOnGDPRAgreed();
  Task<> InitSdks();
  void InitAppsFlyer();
  void UserIdChangedEvent(const AuthScope::BaseAuthEventArgs& args);

  void OnConversionDataSuccess(const std::string& json);
  void OnConversionDataFail(const std::string& error);
  void OnAppOpenAttribution(const std::string& json);
  void OnAppOpenAttributionFailure(const std::string& error);

  IApp& _app;
  const Ref<Object> _uiapWrapper;
  Ref<Routine> _starting;
  Ref<IAppsFlyer> _appsFlyer;
  Subscriptions _subscriptions;
};
