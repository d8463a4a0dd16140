/*
 * Declares one event for an artifact bought in a shop, carrying that artifact's data.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// Players' shops.
class ShopScope final : public AbstractEventBusScope {
 public:
  struct ShopEventArgs : BaseEventBusEventArgs {
    Ref<ArtifactData> ShopArtifact;
  };

  BusEvent<ShopEventArgs> BuyShopArtifactEvent{this};
};
