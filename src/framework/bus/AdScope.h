/*
 * Declares the events of a rewarded ad with what they carry: a placement and option, a
 * transaction, or closing statistics.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// Rewarded ads, from the offer to the reward.
class AdScope final : public AbstractEventBusScope {
 public:
  struct AdPlacementEventArgs : BaseEventBusEventArgs {
    protocol::services::AdPlacement AdPlacement{};
    uint32_t OptionId = 0;
  };

  struct AdEventArgs : BaseEventBusEventArgs {
    Ref<ads::AdTransaction> AdTransaction;
  };

  // Being an AdEventArgs, an error also carries its transaction, and code that takes the base
  // accepts it.
  struct AdErrorEventArgs : AdEventArgs {
    Ref<ads::AdErrorEventData> ErrorData;
  };

  struct AdTransactionInfoEventArgs : BaseEventBusEventArgs {
    Ref<ads::AdTransactionStatisticsInfo> Info;
  };

  // Passing this enters the event in the scope's list, where Dispose finds it to drop its
  // subscribers.
  BusEvent<AdPlacementEventArgs> AdPlacementShownEvent{this};
  BusEvent<AdEventArgs> AdAppRequestEvent{this};
  BusEvent<AdEventArgs> AdProviderRequestEvent{this};
  BusEvent<AdEventArgs> AdWatchedEvent{this};
  BusEvent<AdErrorEventArgs> AdErrorEvent{this};
  BusEvent<AdTransactionInfoEventArgs> AdTransactionClosedEvent{this};
};
