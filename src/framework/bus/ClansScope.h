/*
 * Declares the clan events: membership, money, buildings, spells, wars and fights. The argument
 * types form small chains in which a derived one adds a price, a building or a result to what its
 * base identifies. Some hold world::ClanData and look up the protocol record on demand, while the
 * war and fight arguments hold such records directly.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"
#include "framework/bus/UserScope.h"

/// What the player does in and with clans; raised when the server has answered.
class ClansScope final : public AbstractEventBusScope {
 public:
  // Holds the new clan's id and name as plain values instead of a ClanData.
  struct CreateClanEventArgs : BaseEventBusEventArgs {
    uint64_t ClanId = 0;
    std::string ClanName;
    Shared<protocol::ResourceSet> Price;
  };

  struct BaseClansEventArgs : BaseEventBusEventArgs {
    Ref<world::ClanData> ClanData;
    /// The clan's record as it is now.
    Shared<protocol::ClanInfo> ClanInfo() const;
  };

  // Serves both the join request and the money given to a clan.
  struct ClansEventArgs : BaseClansEventArgs {
    Shared<protocol::ResourceSet> Price;
  };

  struct ClanBuildingEventArgs : BaseClansEventArgs {
    Ref<world::BaseBuildingData> ClanBuildingData;
  };

  struct ClanIsleBaseEventArgs : BaseEventBusEventArgs {
    Shared<protocol::clanIsle::ProtoGetIsleInfoAns_ClanIsleInformation> ClanIsleInformation;
  };

  struct ClanIsleEventArgs : ClanIsleBaseEventArgs {
    Shared<protocol::ResourceSet> Price;
  };

  // Used for learning and for casting, so the meaning of Price depends on the event.
  struct ClanSpellEventArgs : BaseEventBusEventArgs {
    Ref<school::SchoolSpellData> SpellData;
    Shared<protocol::ResourceSet> Price;
  };

  struct ClanWarsEventArgs : BaseEventBusEventArgs {
    Shared<protocol::ClanInfo> Attacker;
    Shared<protocol::ClanInfo> Defender;
  };

  // The attacker comes as a full record, the defender just as an id and a name.
  struct ClanWarsDeclarationEventArgs : BaseEventBusEventArgs {
    Shared<protocol::ClanInfo> Attacker;
    uint64_t DefenderClanId = 0;
    std::string DefenderName;
  };

  struct ClanCombatEventArgs : BaseEventBusEventArgs {
    Shared<protocol::ClanInfo> OpponentClanInfo;
  };

  // The opponent's record is inherited, so the finish identifies the enemy as the start does.
  struct ClanCombatFinishEventArgs : ClanCombatEventArgs {
    Ref<clans::GameOverData> GameOverData;
  };

  BusEvent<CreateClanEventArgs> CreateClanEvent{this};
  BusEvent<ClansEventArgs> JoinRequestEvent{this};
  /// A leader accepted this applicant.
  BusEvent<UserScope::BaseUserEventArgs> ConfirmJoinClanEvent{this};
  BusEvent<ClansEventArgs> AddMoneyToClanEvent{this};
  BusEvent<ClanBuildingEventArgs> StartClanBuildEvent{this};
  BusEvent<ClanIsleEventArgs> BuyClanSlotEvent{this};
  BusEvent<ClanSpellEventArgs> StartLearnSpellEvent{this};
  BusEvent<ClanSpellEventArgs> UseSpellEvent{this};
  BusEvent<ClanWarsDeclarationEventArgs> WarDeclaredEvent{this};
  BusEvent<ClanWarsEventArgs> WarPrepareSpeedupEvent{this};
  BusEvent<ClanWarsEventArgs> WarPrepareCancelSpeedupEvent{this};
  BusEvent<ClanWarsEventArgs> WarPayoffEvent{this};
  // Uses the default argument type of BusEvent, as it has nothing of its own to carry.
  BusEvent<> TakeGolemOutEvent{this};
  BusEvent<BaseClansEventArgs> LeaveClanEvent{this};
  BusEvent<BaseClansEventArgs> DissolveClanEvent{this};
  BusEvent<ClanCombatEventArgs> ClanCombatStartedEvent{this};
  BusEvent<ClanCombatFinishEventArgs> ClanCombatFinishedEvent{this};
};
