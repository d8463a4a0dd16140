/*
 * Declares the events for a new and for a bought medal; both carry the medal's data and its id.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// The player's medals.
class MedalsScope final : public AbstractEventBusScope {
 public:
  struct MedalEventArgs : BaseEventBusEventArgs {
    Ref<::MedalData> MedalData;
    uint32_t MedalId = 0;
  };

  BusEvent<MedalEventArgs> NewMedalEvent{this};
  BusEvent<MedalEventArgs> BuyMedalEvent{this};
};
