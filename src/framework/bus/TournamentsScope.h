/*
 * Declares the events for a bet, for the end of a final fight and for leaving. The bet alone
 * carries a tournament's id; the final gives just its type.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// Tournaments.
class TournamentsScope final : public AbstractEventBusScope {
 public:
  struct AddBetEventArgs : BaseEventBusEventArgs {
    uint32_t TournamentType = 0;
    uint32_t TournamentId = 0;
    Shared<protocol::ResourceSet> Bet;
  };

  struct FinalCombatCompleteEventArgs : BaseEventBusEventArgs {
    uint32_t TournamentType = 0;
    uint64_t WinnerId = 0;
    uint64_t LooserId = 0;
  };

  BusEvent<AddBetEventArgs> AddBetEvent{this};
  BusEvent<FinalCombatCompleteEventArgs> FinalCombatCompleteEvent{this};
  // Plain arguments: the event doesn't say which tournament was left.
  BusEvent<BaseEventBusEventArgs> LeaveTournamentEvent{this};
};
