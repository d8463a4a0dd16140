#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// The player's inventory.
class InventoryScope final : public AbstractEventBusScope {
 public:
  struct BuySlotEventArgs : BaseEventBusEventArgs {
    uint32_t Quantity = 0;
    Shared<protocol::ResourceSet> Price;
  };

  /// A stack was split by a number.
  struct UsingNumpadEventArgs : BaseEventBusEventArgs {
    std::string ArticleTitle;
    uint64_t ArticleId = 0;
    int32_t Amount = 0;  // the whole stack
    int32_t Value = 0;
  };

  BusEvent<BuySlotEventArgs> BuySlotEvent{this};
  BusEvent<UsingNumpadEventArgs> UsingNumpadEvent{this};
};
