/*
 * Declares one event for the start of a dismantling run, which carries the size of the stack.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// The assistant that dismantles items.
class ManufactureAssistScope final : public AbstractEventBusScope {
 public:
  struct ManufactureAssistEventArgs : BaseEventBusEventArgs {
    uint32_t StackSize = 0;
  };

  BusEvent<ManufactureAssistEventArgs> DismantleStartEvent{this};
};
