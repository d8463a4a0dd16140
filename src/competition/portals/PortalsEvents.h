#pragma once

#include "framework/AbstractMVCEvents.h"

/// What happens at the portal, for its window with all tabs, its fight and its place on the isle.
class PortalsEvents final : public AbstractMVCEvents {
 public:
  Event<> UserRegisteredEvent;
  Event<> CurrentMonsterReceivedEvent;
  /// The server has told of another one, or of other chances.
  Event<> CurrentMonsterChangedEvent;
  Event<> StageInfoReceivedEvent;
  /// The server has told of it unasked.
  Event<> StageInfoChangedEvent;
  Event<> UserInfoChangedEvent;
  /// The shop's offers are there.
  Event<> GetStoreItemsEvent;
  /// There is a portal.
  Event<> PortalInfoReceivedEvent;
  Event<> PortalRatingReceivedEvent;
  /// A fight has begun.
  Event<> AttackSuccessEvent;
  /// On whom bets are taken now.
  Event<> BetListUpdatedEvent;
  Event<> BetRestrictedEvent;
  Event<> BetRegisteredEvent;
  Event<> ParticipantsForBetNotAvailEvent;
  Event<> BetsHistoryUpdatedEvent;
  /// An earlier one, with its picks. Not the event of the list on offer: the tabs share these events.
  Event<> MyBetReceivedEvent;
  /// A portal has opened or closed.
  Event<> PortalStateChangedEvent;
  Event<> BetPoolInfoReceivedEvent;
  Event<> JackpotInfoReceivedEvent;
};
