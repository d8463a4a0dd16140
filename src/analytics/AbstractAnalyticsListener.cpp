/*
 * Holds what the analytics listeners share: the end of their life, the present time in two forms
 * and the naming of resources. The names here go into the records, so the words for single
 * resources and those for whole prices have to agree.
 */
#include "analytics/AbstractAnalyticsListener.h"

#include "analytics/UtcText.h"
#include "engine/Time.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsResources.pb.h"

void AbstractAnalyticsListener::Dispose() {
  // Subscriptions go first, so that no event reaches the listener once its services are gone.
  // Their handlers hold a reference to it, which would otherwise keep it alive.
  _subscriptions.Clear();
  _analyticsProxy.Clear();
}

std::string AbstractAnalyticsListener::GetDateString() { return UtcText(Time::UtcMillis()); }

// Whole seconds, with the rest cut off: 1999 milliseconds give 1.
int64_t AbstractAnalyticsListener::GetTs() { return Time::UtcMillis() / 1000; }

std::string AbstractAnalyticsListener::GetResourceAnalyticsName(protocol::consts::Resources resource) {
  switch (resource) {
    case protocol::consts::CRYSTALS:
      return "crystals";
    case protocol::consts::DIAMONDS:
      return "diamonds";
    case protocol::consts::ENERGY:
      return "energy";
    case protocol::consts::ONYXES:
      return "onyxes";
    case protocol::consts::COLOSSUS_FRAGMENTS:
      return "colossus_fragments";
    default:
      return "unknown_resource";
  }
}

void AbstractAnalyticsListener::AppendResourceSetToProperties(EventProperties& properties,
                                                              const protocol::ResourceSet& price,
                                                              std::string_view prefix) {
  // The message has other names for some of them: real money is diamonds, game money crystals, and
  // the new resource onyxes.
  const std::pair<std::string_view, double> amounts[] = {{"energy", price.energy()},
                                                         {"diamonds", price.money_real()},
                                                         {"crystals", price.money_game()},
                                                         {"colossus_fragments", price.colossus_fragments()},
                                                         {"onyxes", price.new_resource()}};
  for (const auto& [name, amount] : amounts) {
    // A price of 5 energy with the prefix "price_" sets price_energy alone; a free one sets
    // nothing.
    if (amount > 0) {
      properties.Set(std::string(prefix).append(name), amount);
    }
  }
}
