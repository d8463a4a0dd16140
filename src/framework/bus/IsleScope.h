/*
 * Declares the events for collected isle bonuses, clicks on animation buttons and building work.
 * Starting, cancelling and accelerating share one argument type, so the event itself tells which
 * happened.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// Isles: bonuses, animations and buildings.
class IsleScope final : public AbstractEventBusScope {
 public:
  struct IsleBonusEventArgs : BaseEventBusEventArgs {
    protocol::consts::Resources Resource{};
    uint64_t OwnerId = 0;
  };

  struct IsleAnimationButtonClickEventArgs : BaseEventBusEventArgs {
    uint32_t AnimationId = 0;
  };

  struct BuildingEventArgs : BaseEventBusEventArgs {
    uint32_t BuildingType = 0;
    uint32_t Level = 0;
    // Kept as an id, so a listener can compare it with the player's own.
    uint64_t OwnerId = 0;
  };

  BusEvent<IsleBonusEventArgs> IsleBonusCollectedEvent{this};
  BusEvent<IsleAnimationButtonClickEventArgs> IsleAnimationButtonClickEvent{this};
  BusEvent<BuildingEventArgs> StartBuildEvent{this};
  BusEvent<BuildingEventArgs> CancelBuildEvent{this};
  BusEvent<BuildingEventArgs> AccelerateBuildEvent{this};
};
