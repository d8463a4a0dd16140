/*
 * Starts the analytics services and connects them with the listeners that feed them. A table names
 * the listeners of each service; SetupListeners goes through it, makes what the registry of parts
 * knows and attaches each service to its listeners. The provider keeps the started services until
 * Dispose ends them. It enters itself in the app's parts during static initialisation, so the app
 * can make it without naming its class.
 */
#include "analytics/AnalyticsServiceProvider.h"

#include "analytics/AnalyticsParts.h"
#include "app/AppParts.h"
#include "engine/device/Device.h"

namespace {

/// Which listeners each service hears. In this order the services start, and hear of an event.
const std::pair<const char*, std::vector<const char*>> SERVICES[] = {
    {"AnalyticsEventMediator",
     {"UserAnalyticsListener", "AppAnalyticsListener", "AuthAnalyticsListener", "Tutorial2AnalyticsListener",
      "CombatAnalyticsListener"}},
    {"AmplitudeAnalyticsService",
     {"PlatformSpecificAnalyticsListener",
      "AppAnalyticsListener",
      "AuthAnalyticsListener",
      "UserAnalyticsListener",
      "AnalyticsEventMediatorListener",
      "BillingAnalyticsListener",
      "SettingsAnalyticsListener",
      "GuideAnalyticsListener",
      "CombatAnalyticsListener",
      "TournamentsAnalyticsListener",
      "BlitzTournamentAnalyticsListener",
      "BossAnalyticsListener",
      "IsleAnalyticsListener",
      "InventoryAnalyticsListener",
      "UiAnalyticsListener",
      "BankAnalyticsListener",
      "DiscountsAnalyticsListener",
      "MedalsAnalyticsListener",
      "AprsAnalyticsListener",
      "CollectionsAnalyticsListener",
      "DailyQuestAnalyticsListener",
      "SmallGamesAnalyticsListener",
      "ShopAnalyticsListener",
      "SchoolAnalyticsListener",
      "ChatAnalyticsListener",
      "AuchanAnalyticsListener",
      "CraftAnalyticsListener",
      "ManufactureAssistAnalyticsListener",
      "GiftsAnalyticsListener",
      "ClansAnalyticsListener",
      "RateGameAnalyticsListener",
      "NotificationAnalyticsListener",
      "AdAnalyticsListener",
      "GdEventsAnalyticListener",
      "DebugAnalyticsListener",
      "GoalsAnalyticsListener",
      "ThemeDuelAnalyticsListener",
      "PopupListener"}},
    {"AppsFlyerAnalyticsService",
     {"AfVideoAdAnalyticsListener", "BillingAnalyticsListener", "MedalsAnalyticsListener",
      "UserAnalyticsListener"}},
    {"MyTrackerAnalyticsService",
     {"AuthAnalyticsListener", "BillingAnalyticsListener", "UserAnalyticsListener"}},
    {"ZukAnalyticsService",
     {"UserAnalyticsListener", "AuthAnalyticsListener", "AnalyticsEventMediatorListener",
      "ThemeDuelAnalyticsListener", "PlatformSpecificAnalyticsListener", "BillingAnalyticsListener",
      "PopupListener"}},
};

// The value itself isn't needed: its initialisation is what enters the maker.
const bool IS_KNOWN =
    AppParts::Add(&AppParts::AnalyticsServiceProvider, [](std::string userId, std::string serverName) {
      return Make<AnalyticsServiceProvider>(std::move(userId), std::move(serverName));
    });

}  // namespace

std::string DeviceIDProvider::GetDeviceId(const std::string& userId) const {
  // Before a user is known his id may be empty or "n/a"; the device's id then stands in for it.
  return userId.empty() || userId == "n/a" ? Device::Get().Id() : userId;
}

void AnalyticsServiceProvider::SetupListeners(IAnalyticsListenerProvider& listeners) {
  const AnalyticsParts& parts = AnalyticsParts::Get();
  for (const auto& [serviceName, listenerNames] : SERVICES) {
    const auto makeService = parts.Services.find(serviceName);
    // A service that hasn't made itself known is left out with its whole row, and its listeners
    // aren't fetched for it.
    if (makeService == parts.Services.end()) {
      continue;
    }
    const auto service = makeService->second();
    // Before the listeners get the service, so that it knows its user and server when the first
    // event arrives.
    service->Init(_userId, _serverName, _deviceIDProvider);
    _services.push_back(service);
    for (const char* name : listenerNames) {
      const auto getListener = parts.Listeners.find(name);
      // A name without a part is passed over, and the service still gets its other listeners.
      if (getListener != parts.Listeners.end()) {
        // The same listener can stand in several rows, as UserAnalyticsListener does in all of
        // them, so services are added to it and don't replace each other.
        getListener->second(listeners)->AddService(service);
      }
    }
  }
}

void AnalyticsServiceProvider::Dispose() {
  // The list is emptied before the first service ends, so a second call finds nothing to dispose.
  // Each is guarded by itself, so that a fault in one doesn't keep the others from ending.
  for (const auto& service : std::exchange(_services, {})) {
    Guarded([&] { service.CountedObject()->Dispose(); });
  }
}
