/*
 * Declares one event for a sent gift, which names the receiver and the gift by id.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// Gifts between players.
class GiftsScope final : public AbstractEventBusScope {
 public:
  struct GiftsEventArgs : BaseEventBusEventArgs {
    uint64_t UserId = 0;  // the receiver
    uint32_t GiftId = 0;
  };

  BusEvent<GiftsEventArgs> GiftSendEvent{this};
};
