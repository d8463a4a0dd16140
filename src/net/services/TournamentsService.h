#pragma once

#include "net/services/AbstractService.h"

namespace protocol {
class ProtoEmptyAns;
class ResourceSet;
}  // namespace protocol
namespace protocol::combat {
class ProtoJoinToCombatAns;
}  // namespace protocol::combat
namespace protocol::tournaments {
class ProtoAddBetAns;
class ProtoBetChangedEvt;
class ProtoBetChangedOnPlayerEvt;
class ProtoCurrentTnmCombatCompleteEvt;
class ProtoFinalTnmCombatCompleteEvt;
class ProtoGetHistoryAns;
class ProtoGetTournamentListAns;
class ProtoHealtChangedEvt;
class ProtoLeaveTournamentAns;
class ProtoSetBetAns;
class ProtoStateChangedEvt;
}  // namespace protocol::tournaments

/// The gladiators' tournaments: taking part, betting, watching.
class TournamentsService final : public AbstractService {
 public:
  TournamentsService();

  Ref<AnswerToken<protocol::tournaments::ProtoGetTournamentListAns>> GetTournamentsList();
  Ref<AnswerToken<protocol::tournaments::ProtoGetHistoryAns>> GetTournamentHistory(uint32_t tournamentTypeId);
  /// A gladiator's stake.
  Ref<AnswerToken<protocol::tournaments::ProtoAddBetAns>> AddBet(uint32_t tournamentTypeId,
                                                                 const protocol::ResourceSet& betValue);
  /// A viewer's bet on a fighter.
  Ref<AnswerToken<protocol::tournaments::ProtoSetBetAns>> SetBet(uint32_t tournamentTypeId, uint64_t userId);
  Ref<AnswerToken<protocol::tournaments::ProtoLeaveTournamentAns>> LeaveTournament();

  /// Watches the fighter's fight, which opens like a joined one.
  Ref<AnswerToken<protocol::combat::ProtoJoinToCombatAns>> BrowseCombat(uint64_t userId);
  Ref<AnswerToken<protocol::ProtoEmptyAns>> LeaveCombatBrowsing();

  /// Asks for the pushes about bets and states, or ends them.
  Ref<AnswerToken<protocol::ProtoEmptyAns>> Subscribe();
  Ref<AnswerToken<protocol::ProtoEmptyAns>> Unsubscribe();

  Event<Shared<protocol::tournaments::ProtoBetChangedEvt>> BetChangedEvent;
  Event<Shared<protocol::tournaments::ProtoBetChangedOnPlayerEvt>> BetChangedOnPlayerEvent;
  Event<Shared<protocol::tournaments::ProtoHealtChangedEvt>> HealthChangedEvent;
  Event<Shared<protocol::tournaments::ProtoStateChangedEvt>> StateChangedEvent;
  Event<Shared<protocol::tournaments::ProtoCurrentTnmCombatCompleteEvt>> CurrentCombatCompleteEvent;
  Event<Shared<protocol::tournaments::ProtoFinalTnmCombatCompleteEvt>> FinalCombatCompleteEvent;
};
