/*
 * Writes prices into event properties under a common prefix and finds the static tables and the
 * player's id through the game that an event carries.
 */
#include "analytics/listeners/GameAnalyticsListener.h"

#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IGame.h"
#include "session/user/UserManager.h"

void GameAnalyticsListener::AddPrice(EventProperties& properties, const protocol::ResourceSet& price) {
  AppendResourceSetToProperties(properties, price, "price_");
}
void GameAnalyticsListener::AddPrice(EventProperties& properties,
                                     const Shared<const protocol::ResourceSet>& price) {
  if (price) {
    AddPrice(properties, *price);
  }
}

// Asked anew at each call, so a listener holds on to no game's data.
const Dicts& GameAnalyticsListener::TablesOf(const BaseEventBusEventArgs& args) {
  return args.Game->Get<IDictProvider>()->D();
}

uint64_t GameAnalyticsListener::PlayerOf(const BaseEventBusEventArgs& args) {
  return args.Game->Get<UserManager>()->User()->UserId();
}
