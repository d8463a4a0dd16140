/*
 * Reads the configuration in a routine and reports the manager ready when the way to a game server
 * is known. `Init` makes the provider and starts `Load`, which reads again until there is a
 * curator or a valid endpoint address. With an endpoint alone the manager is ready at once; with a
 * curator it is ready when that one raises `CompleteEvent`.
 */
#include "app/managers/ConfigurationManager.h"

#include "app/boot/ConnectLink.h"
#include "app/boot/CuratorDataProvider.h"
#include "app/boot/CuratorService.h"
#include "app/boot/StartProblem.h"
#include "app/managers/EventBusManager.h"
#include "engine/device/Device.h"
#include "engine/io/Assets.h"
#include "framework/app/IApp.h"
#include "framework/bus/AppScope.h"
#include "framework/config/PlatformConfigurationProvider.h"
#include "framework/config/ResourcesConfigPaths.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"

namespace {

constexpr double BOOT_TIMEOUT = 10;

}  // namespace

ConfigurationManager::ConfigurationManager(IApp& application) : _application(application) {}
ConfigurationManager::~ConfigurationManager() = default;

// Must not be called before `Init`, which makes the provider. `Deinit` disposes of it but leaves
// the pointer set.
IPlatformConfigurationProvider& ConfigurationManager::Provider() const { return *_provider; }

void ConfigurationManager::Init() {
  _provider = Make<PlatformConfigurationProvider>();
  _loading = Routine::Start(Load());
}

Task<> ConfigurationManager::Load() {
  // Made once before the loop, so the pauses grow from round to round, and the message goes when
  // this routine is over.
  const auto problem = Make<StartProblem>();
  Ref<CuratorDataProvider> curator;
  for (;;) {
    co_await _provider->Run();
    co_await _provider->UpdateLaunchAppVars();
    _isRead = true;
    curator = FindCurator();
    // A curator is enough by itself; the endpoint's address is parsed only when there is none.
    if (curator || Uri::Parse(_provider->Config().EndpointUri)) {
      break;
    }
    Debug::LogError("The configuration names no game server");
    co_await problem->Pause("START/BAD_CONFIGURATION");
  }
  if (!curator) {
    InitCompleteEvent(*this);
    co_return;
  }
  // In this order: the next managers start before analytics hears of the server.
  curator->CompleteEvent += {this, &ConfigurationManager::HandleCuratorCompleteEvent};
  curator->CompleteEvent += {this, &ConfigurationManager::HandleForAnalyticCuratorCompleteEvent};
  // Set before the run, so that whoever hears of the completion finds the curator at the provider.
  _provider->SetCurator(curator);
  curator->Run();
}

// Prefers the launch link to the boot service. Empty if neither gives an address that can be used,
// which leaves `Load` with the configured endpoint.
Ref<CuratorDataProvider> ConfigurationManager::FindCurator() const {
  const auto& asset = Assets::Get().Settings<ConfigurationDataAsset>(ResourcesConfigPaths::Configuration);
  if (auto linked = ReadConnectLink(Device::Get().LaunchLink(), asset.LinkHosts)) {
    return Make<CuratorDataProvider>(std::move(*linked));
  }
  const std::string& address = _provider->LaunchAppVars().curator_uri;
  if (address.empty()) {
    return {};
  }
  const auto uri = Uri::Parse(address);
  if (!uri) {
    Debug::LogError("The boot service's address is none: {0}", address);
    return {};
  }
  // The endpoint goes along as an optional value: it is empty if its address can't be parsed.
  return Make<CuratorDataProvider>(_application.Platform(), Make<CuratorService>(*uri, BOOT_TIMEOUT),
                                   Uri::Parse(_provider->Config().EndpointUri));
}

void ConfigurationManager::HandleCuratorCompleteEvent(ICuratorDataProvider& curator) {
  // Taken off at the first completion, so a later one can't report the manager ready twice. The
  // analytics handler stays and hears of each.
  curator.CompleteEvent -= {this, &ConfigurationManager::HandleCuratorCompleteEvent};
  InitCompleteEvent(*this);
}

void ConfigurationManager::HandleForAnalyticCuratorCompleteEvent(ICuratorDataProvider&) {
  if (const auto& bus = _application.Get<EventBusManager>()->EventBus()) {
    bus->AppScope->ServerIdChangedEvent.Publish();
  }
}

void ConfigurationManager::Deinit() {
  if (_loading) {
    std::exchange(_loading, nullptr)->Stop();
  }
  if (_provider) {
    if (const auto curator = As<CuratorDataProvider>(_provider->TryGetCurator())) {
      curator->Stop();
      // Takes off the handlers that are still there, among them the one for analytics.
      curator->CompleteEvent.Clear();
    }
    _provider->Dispose();
  }
  DeinitCompleteEvent(*this);
}
