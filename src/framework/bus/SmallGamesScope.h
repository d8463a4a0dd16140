/*
 * Declares the events for a taken daily bonus, which has no details, and for a slot machine spin,
 * with the machine's type and its counts.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// The daily bonus and the slot machines.
class SmallGamesScope final : public AbstractEventBusScope {
 public:
  struct SlotMachineSpinEventArgs : BaseEventBusEventArgs {
    protocol::small_games::SlotMachineType SlotMachineType{};
    uint32_t SpinCount = 0;
    uint32_t FreeAttemptsCount = 0;
  };

  BusEvent<BaseEventBusEventArgs> DailyBonusTakenEvent{this};
  BusEvent<SlotMachineSpinEventArgs> SlotMachineSpinEvent{this};
};
