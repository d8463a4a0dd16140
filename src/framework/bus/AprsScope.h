/*
 * Both events carry one reference to an appearance, which stays empty unless the publisher sets
 * it.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// The player's appearances.
class AprsScope final : public AbstractEventBusScope {
 public:
  struct AprsEventArgs : BaseEventBusEventArgs {
    Ref<aprs::AprData> AprData;
  };

  BusEvent<AprsEventArgs> BuyAprEvent{this};
  BusEvent<AprsEventArgs> NewAprEvent{this};
};
