#pragma once

#include "analytics/AbstractAnalyticsListener.h"
#include "data/tables/Row.h"
#include "engine/Shared.h"

/// A listener of what players do in the game, with what its rows often tell or ask.
class GameAnalyticsListener : public AbstractAnalyticsListener {
 protected:
  /// The amounts above 0, as "price_crystals" and so on.
  static void AddPrice(EventProperties& properties, const protocol::ResourceSet& price);
  /// No price adds nothing.
  static void AddPrice(EventProperties& properties, const Shared<const protocol::ResourceSet>& price);

  /// The static data of the game in which an event was raised.
  static const Dicts& TablesOf(const BaseEventBusEventArgs& args);
  /// Who plays that game.
  static uint64_t PlayerOf(const BaseEventBusEventArgs& args);
};
