#pragma once

#include <string>
#include <utility>
#include <vector>

#include "app/analytics/IAnalyticsListenerProvider.h"
#include "framework/app/IBaseManager.h"

class IApp;

/// Makes the analytics services and attaches their listeners. Disposing its object ends the services.
class IAnalyticsServiceProvider {
 public:
  virtual void SetupListeners(IAnalyticsListenerProvider& listeners) = 0;

 protected:
  ~IAnalyticsServiceProvider() = default;
};

/// Starts analytics for this device and game server, and owns the listeners.
class AnalyticsManager final : public Object, public IBaseManager, public IAnalyticsListenerProvider {
 public:
  explicit AnalyticsManager(IApp& application) : _application(application) {}

  void Init() override;
  void Deinit() override;
  std::string Name() const override { return "AnalyticsManager"; }

 private:
  Ref<IAnalyticsListener> GetListener(std::type_index type,
                                      const std::function<Ref<IAnalyticsListener>()>& make) override;
  std::string GetServerName() const;

  IApp& _application;
  Ref<IAnalyticsServiceProvider> _analyticsServiceProvider;
  /// In the order in which they were made.
  std::vector<std::pair<std::type_index, Ref<IAnalyticsListener>>> _analyticsListeners;
};
