/*
 * Gathers the scopes of the application in one object, as references to classes that are merely
 * declared here. Thus a user of one scope doesn't compile the others, and a change in a scope's
 * header reaches only those who include it. A new scope needs a declaration and a member here, and
 * its include and initializer in the source file.
 */
#pragma once

#include <vector>

#include "engine/Object.h"

// The common base through which Dispose can end the scopes without knowing their classes.
class AbstractEventBusScope;
class AdScope;
class AnalyticsEventMediatorScope;
class AppScope;
class AprsScope;
class AuchanScope;
class AuthScope;
class BankScope;
class BillingScope;
class BlitzTournamentScope;
class BossScope;
class ChatScope;
class ClansScope;
class CollectionsScope;
class CombatScope;
class CraftScope;
class DailyQuestScope;
class DiscountsScope;
class GdEventsScope;
class GiftsScope;
class GoalsScope;
class GuideScope;
class InventoryScope;
class IsleScope;
class ManufactureAssistScope;
class MedalsScope;
class NotificationScope;
class PlatformSpecificScope;
class PortalsScope;
class RateGameScope;
class SchoolScope;
class SettingsScope;
class ShopScope;
class SmallGamesScope;
class ThemeDuelScope;
class TournamentsScope;
class Tutorial2Scope;
class UiScope;
class UserScope;

/// Notifications for the whole application, in one scope for each area of the game. The application has one
/// bus and disposes it at its end.
///
/// Publishers and subscribers also include the scope that they use, `framework/bus/GiftsScope.h`:
///
///     EventBus::Instance().GiftsScope->GiftSendEvent.Publish([&](auto& args) { args.GiftId = id; });
///     Listen(EventBus::Instance().GiftsScope, &GiftsScope::GiftSendEvent, {this, ...});
class EventBus final : public Object {
 private:
  // Its body stands in the source file, where the scope classes are complete, as making one
  // requires.
  template <class Scope>
  Ref<Scope> Add();
  // Has to stay above the scope members: members are initialised in the order of their
  // declaration, and each Add appends to this list. Further down, it would be written to before it
  // is constructed.
  std::vector<Ref<AbstractEventBusScope>> _allScopes;

 public:
  /// The application's; throws if there is none.
  static EventBus& Instance();

  // Registers the bus for Instance once its scopes are made.
  EventBus();
  // Withdraws the bus from Instance, unless another has taken its place.
  ~EventBus() override;
  /// Drops the subscribers of all scopes.
  void Dispose() override;

  // Inside this class the plain name means the member, so the leading :: is needed to name the
  // class. The const ties a member to the one scope that it got at construction; it can't be
  // exchanged or cleared, not even by Dispose.
  const Ref<::AuthScope> AuthScope;
  const Ref<::UserScope> UserScope;
  const Ref<::Tutorial2Scope> Tutorial2Scope;
  const Ref<::AnalyticsEventMediatorScope> AnalyticsEventMediatorScope;
  const Ref<::PlatformSpecificScope> PlatformSpecificScope;
  const Ref<::AppScope> AppScope;
  const Ref<::BillingScope> BillingScope;
  const Ref<::SettingsScope> SettingsScope;
  const Ref<::GuideScope> GuideScope;
  const Ref<::CombatScope> CombatScope;
  const Ref<::TournamentsScope> TournamentsScope;
  const Ref<::BlitzTournamentScope> BlitzTournamentScope;
  const Ref<::BossScope> BossScope;
  const Ref<::IsleScope> IsleScope;
  const Ref<::InventoryScope> InventoryScope;
  const Ref<::UiScope> UiScope;
  const Ref<::BankScope> BankScope;
  const Ref<::DiscountsScope> DiscountsScope;
  const Ref<::MedalsScope> MedalsScope;
  const Ref<::AprsScope> AprsScope;
  const Ref<::CollectionsScope> CollectionsScope;
  const Ref<::DailyQuestScope> DailyQuestScope;
  const Ref<::GoalsScope> GoalsScope;
  const Ref<::SmallGamesScope> SmallGamesScope;
  const Ref<::ShopScope> ShopScope;
  const Ref<::SchoolScope> SchoolScope;
  const Ref<::ChatScope> ChatScope;
  const Ref<::AuchanScope> AuchanScope;
  const Ref<::CraftScope> CraftScope;
  const Ref<::ManufactureAssistScope> ManufactureAssistScope;
  const Ref<::GiftsScope> GiftsScope;
  const Ref<::ClansScope> ClansScope;
  const Ref<::RateGameScope> RateGameScope;
  const Ref<::NotificationScope> NotificationScope;
  const Ref<::AdScope> AdScope;
  const Ref<::GdEventsScope> GdEventsScope;
  const Ref<::ThemeDuelScope> ThemeDuelScope;
  const Ref<::PortalsScope> PortalsScope;
};
