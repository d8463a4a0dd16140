/*
 * Declares the events for starting, cancelling and accelerating the learning of a spell; one
 * argument type serves all three, with the spell and an owner's id.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// The spells that the player learns.
class SchoolScope final : public AbstractEventBusScope {
 public:
  struct SchoolEventArgs : BaseEventBusEventArgs {
    Ref<school::SchoolSpellData> SchoolSpellData;
    uint64_t OwnerId = 0;
  };

  BusEvent<SchoolEventArgs> StartLearnEvent{this};
  BusEvent<SchoolEventArgs> CancelLearnEvent{this};
  BusEvent<SchoolEventArgs> AccelerateLearnEvent{this};
};
