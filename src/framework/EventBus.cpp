/*
 * Makes one scope of each kind while the bus is built, and lets Instance find the bus from the end
 * of its constructor until its destructor. Add puts a scope in two places: the caller stores it in
 * a public member, and the list keeps it for Dispose. Dispose empties only the list, so the
 * members still point at their scopes afterwards and Instance goes on answering.
 */
#include "framework/EventBus.h"

#include "framework/bus/AdScope.h"
#include "framework/bus/AnalyticsEventMediatorScope.h"
#include "framework/bus/AppScope.h"
#include "framework/bus/AprsScope.h"
#include "framework/bus/AuchanScope.h"
#include "framework/bus/AuthScope.h"
#include "framework/bus/BankScope.h"
#include "framework/bus/BillingScope.h"
#include "framework/bus/BlitzTournamentScope.h"
#include "framework/bus/BossScope.h"
#include "framework/bus/ChatScope.h"
#include "framework/bus/ClansScope.h"
#include "framework/bus/CollectionsScope.h"
#include "framework/bus/CombatScope.h"
#include "framework/bus/CraftScope.h"
#include "framework/bus/DailyQuestScope.h"
#include "framework/bus/DiscountsScope.h"
#include "framework/bus/GdEventsScope.h"
#include "framework/bus/GiftsScope.h"
#include "framework/bus/GoalsScope.h"
#include "framework/bus/GuideScope.h"
#include "framework/bus/InventoryScope.h"
#include "framework/bus/IsleScope.h"
#include "framework/bus/ManufactureAssistScope.h"
#include "framework/bus/MedalsScope.h"
#include "framework/bus/NotificationScope.h"
#include "framework/bus/PlatformSpecificScope.h"
#include "framework/bus/PortalsScope.h"
#include "framework/bus/RateGameScope.h"
#include "framework/bus/SchoolScope.h"
#include "framework/bus/SettingsScope.h"
#include "framework/bus/ShopScope.h"
#include "framework/bus/SmallGamesScope.h"
#include "framework/bus/ThemeDuelScope.h"
#include "framework/bus/TournamentsScope.h"
#include "framework/bus/Tutorial2Scope.h"
#include "framework/bus/UiScope.h"
#include "framework/bus/UserScope.h"

namespace {
// A plain pointer, which keeps no bus alive: whoever created the bus has to hold it. Instance
// throws while this is null.
EventBus* running = nullptr;
}

EventBus& EventBus::Instance() {
  if (!running) {
    ThrowNullReference();
  }
  return *running;
}

template <class Scope>
Ref<Scope> EventBus::Add() {
  auto scope = Make<Scope>();
  // The list holds the scope as its base class, while the caller gets it as its own class; both
  // refer to the same object.
  _allScopes.emplace_back(scope);
  return scope;
}

// These run in the order in which the header declares the members, whatever the order here. A new
// scope needs its line, or its member stays a null reference.
EventBus::EventBus()
    : AuthScope(Add<::AuthScope>()),
      UserScope(Add<::UserScope>()),
      Tutorial2Scope(Add<::Tutorial2Scope>()),
      AnalyticsEventMediatorScope(Add<::AnalyticsEventMediatorScope>()),
      PlatformSpecificScope(Add<::PlatformSpecificScope>()),
      AppScope(Add<::AppScope>()),
      BillingScope(Add<::BillingScope>()),
      SettingsScope(Add<::SettingsScope>()),
      GuideScope(Add<::GuideScope>()),
      CombatScope(Add<::CombatScope>()),
      TournamentsScope(Add<::TournamentsScope>()),
      BlitzTournamentScope(Add<::BlitzTournamentScope>()),
      BossScope(Add<::BossScope>()),
      IsleScope(Add<::IsleScope>()),
      InventoryScope(Add<::InventoryScope>()),
      UiScope(Add<::UiScope>()),
      BankScope(Add<::BankScope>()),
      DiscountsScope(Add<::DiscountsScope>()),
      MedalsScope(Add<::MedalsScope>()),
      AprsScope(Add<::AprsScope>()),
      CollectionsScope(Add<::CollectionsScope>()),
      DailyQuestScope(Add<::DailyQuestScope>()),
      GoalsScope(Add<::GoalsScope>()),
      SmallGamesScope(Add<::SmallGamesScope>()),
      ShopScope(Add<::ShopScope>()),
      SchoolScope(Add<::SchoolScope>()),
      ChatScope(Add<::ChatScope>()),
      AuchanScope(Add<::AuchanScope>()),
      CraftScope(Add<::CraftScope>()),
      ManufactureAssistScope(Add<::ManufactureAssistScope>()),
      GiftsScope(Add<::GiftsScope>()),
      ClansScope(Add<::ClansScope>()),
      RateGameScope(Add<::RateGameScope>()),
      NotificationScope(Add<::NotificationScope>()),
      AdScope(Add<::AdScope>()),
      GdEventsScope(Add<::GdEventsScope>()),
      ThemeDuelScope(Add<::ThemeDuelScope>()),
      PortalsScope(Add<::PortalsScope>()) {
  // Set last, when all scopes exist: a scope's constructor can't reach this bus through Instance
  // yet. A bus built later takes the place of an earlier one.
  running = this;
}

EventBus::~EventBus() {
  // If a second bus was built before the first one is destroyed, the pointer belongs to the second
  // and has to stay.
  if (running == this) {
    running = nullptr;
  }
}

void EventBus::Dispose() {
  // The list is taken out before the loop, so a Dispose that comes in from a scope's own finds it
  // empty and no scope is disposed twice through it. The loop's copy holds the scopes until it is
  // done.
  for (const auto& scope : std::exchange(_allScopes, {})) {
    scope->Dispose();
  }
}
