#pragma once

#include "net/services/AbstractService.h"

namespace protocol {
class ProtoDefaultAns;
}  // namespace protocol
namespace protocol::clanWar {
class ProtoAcceleratePreparationAns;
class ProtoClanWarCompleteEvt;
class ProtoDeclarateWarAns;
class ProtoGetActiveWarInfoAns;
class ProtoGetCurrentSeasonInfoAns;
class ProtoGetSeasonBankDistributionAns;
class ProtoGetWarsHistoryAns;
class ProtoJoinClanCombatAns;
class ProtoNewWarDeclaredEvt;
class ProtoPlayersCountChangedEvt;
class ProtoRequestClanPolicyAns;
class ProtoRequestClanPolicyCmd;
class ProtoSeasonFinishedEvt;
class ProtoSeasonStartedEvt;
class ProtoWarModeChangedEvt;
class ProtoWarStateChangedEvt;
}  // namespace protocol::clanWar
namespace protocol::combat {
class ProtoJoinToCombatAns;
}  // namespace protocol::combat

/// Wars between clans, from the declaration to the fights for the golem, and their seasons.
class ClanWarsService final : public AbstractService {
 public:
  ClanWarsService();

  Ref<AnswerToken<protocol::clanWar::ProtoDeclarateWarAns>> DeclareWar(uint64_t clanId);
  Ref<AnswerToken<protocol::clanWar::ProtoRequestClanPolicyAns>> RequestPolitics(
      const protocol::clanWar::ProtoRequestClanPolicyCmd& request);
  Ref<AnswerToken<protocol::clanWar::ProtoAcceleratePreparationAns>> AcceleratePreparation(uint32_t warId);
  Ref<AnswerToken<protocol::ProtoDefaultAns>> CancelAcceleration(uint32_t warId);
  Ref<AnswerToken<protocol::ProtoDefaultAns>> PayOff(uint32_t warId);
  Ref<AnswerToken<protocol::clanWar::ProtoGetActiveWarInfoAns>> GetActiveWarInfo();
  /// The page behind the war given, or the first for 0.
  Ref<AnswerToken<protocol::clanWar::ProtoGetWarsHistoryAns>> GetWarsHistory(uint32_t linesCount,
                                                                             uint32_t previousWarId);

  Ref<AnswerToken<protocol::ProtoDefaultAns>> RepairGolem();
  Ref<AnswerToken<protocol::ProtoDefaultAns>> TakeOutGolem();
  Ref<AnswerToken<protocol::clanWar::ProtoJoinClanCombatAns>> RequestClanCombat(uint32_t clanWarId);
  Ref<AnswerToken<protocol::combat::ProtoJoinToCombatAns>> JoinCombatAsViewer(uint32_t clanWarId);
  Ref<AnswerToken<protocol::clanWar::ProtoJoinClanCombatAns>> UnjoinCombatAsViewer();

  Ref<AnswerToken<protocol::clanWar::ProtoGetCurrentSeasonInfoAns>> GetCurrentSeasonInfo();
  Ref<AnswerToken<protocol::clanWar::ProtoGetSeasonBankDistributionAns>> GetSeasonBankDistribution();

  Event<Shared<protocol::clanWar::ProtoNewWarDeclaredEvt>> NewWarDeclaredEvent;
  Event<Shared<protocol::clanWar::ProtoWarStateChangedEvt>> WarStateChanged;
  Event<Shared<protocol::clanWar::ProtoPlayersCountChangedEvt>> PlayersCountChangedEvent;
  Event<Shared<protocol::clanWar::ProtoClanWarCompleteEvt>> ClanWarCompletedEvent;
  Event<Shared<protocol::clanWar::ProtoSeasonStartedEvt>> SeasonStartedEvent;
  Event<Shared<protocol::clanWar::ProtoSeasonFinishedEvt>> SeasonFinishedEvent;
  Event<Shared<protocol::clanWar::ProtoWarModeChangedEvt>> WarModeChangedEvent;
};
