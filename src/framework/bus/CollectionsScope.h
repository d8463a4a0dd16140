/*
 * Declares one event for an improved collection, which carries the collection's data to the
 * listeners.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// Collections of items.
class CollectionsScope final : public AbstractEventBusScope {
 public:
  struct CollectionsEventArgs : BaseEventBusEventArgs {
    // The leading :: names the global class, since the member has the same name.
    Ref<::CollectionData> CollectionData;
  };

  BusEvent<CollectionsEventArgs> CollectionImprovedEvent{this};
};
