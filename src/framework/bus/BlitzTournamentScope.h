/*
 * Declares the events for joining and leaving a blitz queue and for the end of a final fight,
 * which names both fighters by id.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// Blitz tournaments.
class BlitzTournamentScope final : public AbstractEventBusScope {
 public:
  struct JoinedQueueEventArgs : BaseEventBusEventArgs {
    Ref<::BlitzTournamentData> BlitzTournamentData;
  };

  struct FinalCombatCompleteEventArgs : BaseEventBusEventArgs {
    uint32_t TournamentType = 0;
    uint64_t WinnerId = 0;
    uint64_t LooserId = 0;
  };

  BusEvent<JoinedQueueEventArgs> JoinedQueueEvent{this};
  // Plain arguments: the event doesn't say which queue was left.
  BusEvent<BaseEventBusEventArgs> LeftQueueEvent{this};
  BusEvent<FinalCombatCompleteEventArgs> FinalCombatCompleteEvent{this};
};
