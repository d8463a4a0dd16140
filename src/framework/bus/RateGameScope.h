#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// The window that asks what the player thinks of the game.
class RateGameScope final : public AbstractEventBusScope {
 public:
  struct RateGameEventArgs : BaseEventBusEventArgs {
    uint32_t Rate = 0;
  };

  BusEvent<BaseEventBusEventArgs> RateGameCancelEvent{this};
  BusEvent<BaseEventBusEventArgs> CloseButtonClickedAfterPositiveRateEvent{this};
  BusEvent<BaseEventBusEventArgs> StoreButtonClickEvent{this};
  BusEvent<RateGameEventArgs> RateGameRequestEvent{this};
  BusEvent<RateGameEventArgs> RateGameSuccessEvent{this};
};
