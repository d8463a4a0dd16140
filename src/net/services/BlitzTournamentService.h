/*
 * Declares the requests and pushes of the quick tournaments. The message classes come from two
 * protocol namespaces, because the battle results share their types with the general tournaments.
 */
#pragma once

#include "net/services/AbstractService.h"

namespace protocol::blitz_tournaments {
class ProtoFighterCountChangedEvt;
class ProtoGetTournamentInfoAns;
class ProtoGetTournamentListAns;
class ProtoHealthChangedEvt;
class ProtoJoinQueueAns;
class ProtoLeaveQueueAns;
class ProtoRequestCanceledEvt;
class ProtoStateChangedEvt;
}  // namespace protocol::blitz_tournaments
namespace protocol::tournaments {
// Declared in their own namespace; a source that reads the messages needs the tournaments'
// protocol header as well.
class ProtoCurrentTnmCombatCompleteEvt;
class ProtoFinalTnmCombatCompleteEvt;
}  // namespace protocol::tournaments

/// Quick tournaments, joined through a queue.
class BlitzTournamentService final : public AbstractService {
 public:
  BlitzTournamentService();

  Ref<AnswerToken<protocol::blitz_tournaments::ProtoGetTournamentInfoAns>> GetTournamentInfo();
  Ref<AnswerToken<protocol::blitz_tournaments::ProtoGetTournamentListAns>> GetTournamentList();
  Ref<AnswerToken<protocol::blitz_tournaments::ProtoJoinQueueAns>> JoinQueue(uint32_t tournamentType);
  Ref<AnswerToken<protocol::blitz_tournaments::ProtoLeaveQueueAns>> LeaveQueue();

  // The constructor hands these events to `RaiseOn` by reference, so they have to stay members of
  // the service and can't be replaced by temporaries.
  Event<Shared<protocol::blitz_tournaments::ProtoStateChangedEvt>> StateChangedEvent;
  Event<Shared<protocol::tournaments::ProtoCurrentTnmCombatCompleteEvt>> CurrentBattleCompleteEvent;
  Event<Shared<protocol::tournaments::ProtoFinalTnmCombatCompleteEvt>> FinalBattleCompleteEvent;
  Event<Shared<protocol::blitz_tournaments::ProtoHealthChangedEvt>> HealthChangedEvent;
  // Spelled with a double l, unlike the push JOIN_REQUEST_CANCELED and its message.
  Event<Shared<protocol::blitz_tournaments::ProtoRequestCanceledEvt>> JoinRequestCancelledEvent;
  Event<Shared<protocol::blitz_tournaments::ProtoFighterCountChangedEvt>> FightersCountChangedEvent;
};
