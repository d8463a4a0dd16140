#include "net/services/ClanWarsService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "protocol/ModCombat.pb.h"

using namespace protocol;
using namespace protocol::clanWar;
using protocol::combat::ProtoJoinToCombatAns;

ClanWarsService::ClanWarsService() : AbstractService(consts::CLAN_WARS) {
  RaiseOn(NEW_WAR_DECLARED, NewWarDeclaredEvent);
  RaiseOn(WAR_STATE_CHANGED, WarStateChanged);
  RaiseOn(PLAYERS_COUNT_CHANGED, PlayersCountChangedEvent);
  RaiseOn(CLAN_WAR_COMPLETE, ClanWarCompletedEvent);
  RaiseOn(SEASON_STARTED, SeasonStartedEvent);
  RaiseOn(SEASON_FINISHED, SeasonFinishedEvent);
  RaiseOn(WAR_MODE_CHANGED, WarModeChangedEvent);
}

Ref<AnswerToken<ProtoDeclarateWarAns>> ClanWarsService::DeclareWar(uint64_t clanId) {
  return Request<ProtoDeclarateWarAns>(DECLARATE_WAR, clanId);
}

Ref<AnswerToken<ProtoRequestClanPolicyAns>> ClanWarsService::RequestPolitics(
    const ProtoRequestClanPolicyCmd& request) {
  return Send<ProtoRequestClanPolicyAns>(REQUEST_POLITICS, &request);
}

Ref<AnswerToken<ProtoAcceleratePreparationAns>> ClanWarsService::AcceleratePreparation(uint32_t warId) {
  return Request<ProtoAcceleratePreparationAns>(ACCELERATE_WAR_PREPARATION, warId);
}

Ref<AnswerToken<ProtoDefaultAns>> ClanWarsService::CancelAcceleration(uint32_t warId) {
  return Request<ProtoDefaultAns>(CANCEL_ACCELERATION, warId);
}

Ref<AnswerToken<ProtoDefaultAns>> ClanWarsService::PayOff(uint32_t warId) {
  return Request<ProtoDefaultAns>(PAY_OFF, warId);
}

Ref<AnswerToken<ProtoGetActiveWarInfoAns>> ClanWarsService::GetActiveWarInfo() {
  return Request<ProtoGetActiveWarInfoAns>(GET_ACTIVE_WAR_INFO);
}

Ref<AnswerToken<ProtoGetWarsHistoryAns>> ClanWarsService::GetWarsHistory(uint32_t linesCount,
                                                                         uint32_t previousWarId) {
  return Request<ProtoGetWarsHistoryAns>(GET_WARS_HISTORY, linesCount, previousWarId);
}

Ref<AnswerToken<ProtoDefaultAns>> ClanWarsService::RepairGolem() {
  return Request<ProtoDefaultAns>(REPAIR_GOLEM);
}

Ref<AnswerToken<ProtoDefaultAns>> ClanWarsService::TakeOutGolem() {
  return Request<ProtoDefaultAns>(TAKE_OUT_GOLEM);
}

Ref<AnswerToken<ProtoJoinClanCombatAns>> ClanWarsService::RequestClanCombat(uint32_t clanWarId) {
  return Request<ProtoJoinClanCombatAns>(REQUEST_CLAN_COMBAT, clanWarId);
}

Ref<AnswerToken<ProtoJoinToCombatAns>> ClanWarsService::JoinCombatAsViewer(uint32_t clanWarId) {
  return Request<ProtoJoinToCombatAns>(JOIN_COMBAT_AS_VIEWER, clanWarId);
}

Ref<AnswerToken<ProtoJoinClanCombatAns>> ClanWarsService::UnjoinCombatAsViewer() {
  return Request<ProtoJoinClanCombatAns>(UNJOIN_COMBAT_AS_VIEWER);
}

Ref<AnswerToken<ProtoGetCurrentSeasonInfoAns>> ClanWarsService::GetCurrentSeasonInfo() {
  return Request<ProtoGetCurrentSeasonInfoAns>(GET_CURRENT_SEASON_INFO);
}

Ref<AnswerToken<ProtoGetSeasonBankDistributionAns>> ClanWarsService::GetSeasonBankDistribution() {
  return Request<ProtoGetSeasonBankDistributionAns>(GET_SEASON_BANK_DISTRIBUTION);
}
