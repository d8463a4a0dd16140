/*
 * Declares two crafting events: the start, with the scheme and the quantity, and the requested
 * slots, with a list that is empty by default.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// Crafting.
class CraftScope final : public AbstractEventBusScope {
 public:
  struct CraftEventArgs : BaseEventBusEventArgs {
    uint32_t SchemeId = 0;
    uint32_t Quantity = 0;
  };

  struct CraftSlotsEventArgs : BaseEventBusEventArgs {
    std::vector<Shared<protocol::craft::UserCraftSlotInfo>> Slots{};
  };

  BusEvent<CraftEventArgs> StartCraftEvent{this};
  BusEvent<CraftSlotsEventArgs> CraftSlotsRequestedEvent{this};
};
