/*
 * Covers the boss fights: gathering a team, starting the battle, sharing the rewards and reading
 * the rating. Each method builds one command and returns its token, and changes that the server
 * reports come as events registered in the constructor. Many commands also format their ids into a
 * text next to the command id. That text and the request's fields are separate, and their order
 * often differs, so a change to one must not be carried over to the other blindly.
 */
#include "net/services/BossService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModBoss.pb.h"

using namespace protocol;
using namespace protocol::boss;

// Each push has one entry in the base class; registering the same push again would replace its
// event.
BossService::BossService() : AbstractService(consts::BOSS) {
  RaiseOn(INSTANCE_STATE_CHANGED, InstanceStateChangedEvent);
  RaiseOn(TEAM_INFO_CHANGED, TeamInfoChangedEvent);
  RaiseOn(MONSTER_HEALTH_CHANGED, MonsterHealthChangedEvent);
  RaiseOn(MERCENARY_TEAMS_CHANGED, MercenaryTeamsChangedEvent);
  RaiseOn(MERCENARY_INVITES_CHANGED, MercenaryInvitesChangedEvent);
  RaiseOn(ACTIVE_TEAM_ARCHIVED, ActiveTeamArchivedEvent);
  RaiseOn(ACTIVE_TEAM_TIMEOUT, ActiveTeamTimeoutEvent);
  RaiseOn(INSTANCE_INFO, InstanceInfoEvent);
  RaiseOn(CREATE_REQUEST_EVT, CreateRequestEvent);
  RaiseOn(MINION_ATTACK_EVT, MinionAttackEvent);
  RaiseOn(MINION_ATTACK_SERVER_CANCELATION_EVT, MinionAttackServerCancelationEvent);
}

Ref<AnswerToken<GetInstanceListAns>> BossService::GetInstanceList() {
  return Request<GetInstanceListAns>(GET_INSTANCE_LIST);
}

Ref<AnswerToken<ProtoEmptyAns>> BossService::ReadyToListen() {
  return Request<ProtoEmptyAns>(READY_TO_LISTEN);
}

Ref<AnswerToken<CreateTeamAns>> BossService::CreateTeam() { return Request<CreateTeamAns>(CREATE_TEAM); }

Ref<AnswerToken<InviteMercenaryAns>> BossService::InviteAssistant(uint64_t userId) {
  // The user id is given twice: once for the text, once as the request's only field.
  return Request<InviteMercenaryAns>({INVITE_MERCENARY, "{}", userId}, userId);
}

Ref<AnswerToken<DefaultAns>> BossService::KickAssistant(int64_t instanceId, uint64_t userId) {
  // The text has the user first, the request the instance: for instance 7 and user 42 the text is
  // "42_7" and the fields are 7, 42.
  return Request<DefaultAns>({KICK_MERCENARY, "{}_{}", userId, instanceId}, instanceId, userId);
}

Ref<AnswerToken<DefaultAns>> BossService::AcceptInvitation(int64_t instanceId, uint64_t userId) {
  // Same order of values as in `KickAssistant`; only the command differs.
  return Request<DefaultAns>({ACCEPT_INVITATION, "{}_{}", userId, instanceId}, instanceId, userId);
}

Ref<AnswerToken<DefaultAns>> BossService::RefuseInvitation(int64_t instanceId, uint64_t userId) {
  return Request<DefaultAns>({REFUSE_INVITATION, "{}_{}", userId, instanceId}, instanceId, userId);
}

Ref<AnswerToken<GetMercenariesAns>> BossService::GetPossibleMercenaries(int64_t instanceId) {
  return Request<GetMercenariesAns>({GET_MERCENARIES, "{}", instanceId});
}

Ref<AnswerToken<BuyLicenseAns>> BossService::BuyLicence() { return Request<BuyLicenseAns>(BUY_LICENSE); }

Ref<AnswerToken<GetTeamInfoAns>> BossService::GetTeamInfo(int64_t instanceId, uint64_t teamId) {
  return Request<GetTeamInfoAns>({GET_TEAM_INFO, "{}_{}", teamId, instanceId}, instanceId, teamId);
}

Ref<AnswerToken<GetTeamInfoAns>> BossService::GetActiveTeamInfo(int64_t instanceId, uint64_t captainId) {
  // Finds the team by its captain instead of by its own id, but answers with the same message type
  // as `GetTeamInfo`, so both answers can be read alike.
  return Request<GetTeamInfoAns>({GET_ACTIVE_TEAM_INFO, "{}_{}", captainId, instanceId}, instanceId,
                                 captainId);
}

Ref<AnswerToken<GetCaptainTeamListAns>> BossService::GetCaptainTeamList(int64_t instanceId,
                                                                        uint64_t captainId) {
  // Here the text follows the order of the fields: 7 and 42 give "7_42".
  return Request<GetCaptainTeamListAns>({GET_CAPTAIN_TEAM_LIST, "{}_{}", instanceId, captainId}, instanceId,
                                        captainId);
}

Ref<AnswerToken<GetTeamRewardsAns>> BossService::GetTeamRewards(int64_t instanceId, uint64_t teamId) {
  return Request<GetTeamRewardsAns>({GET_TEAM_REWARDS, "{}_{}", instanceId, teamId}, instanceId, teamId);
}

Ref<AnswerToken<DefaultAns>> BossService::DistributeRewards(
    int64_t instanceId, uint64_t teamId,
    const std::vector<Shared<DistributeRewardsCmd_UserReward>>& userRewards) {
  // The list of rewards goes only into the request; the text holds just the two ids, so two
  // different distributions for one team look the same there.
  return Request<DefaultAns>({DISTRIBUTE_REWARDS, "{}_{}", instanceId, teamId}, instanceId, teamId,
                             userRewards);
}

Ref<AnswerToken<BeginBattleAns>> BossService::BeginBattle(int64_t optionId, int32_t variantId) {
  // Takes an option and a variant, not an instance or a team.
  return Request<BeginBattleAns>({BEGIN_BATTLE, "{}_{}", optionId, variantId}, optionId, variantId);
}

Ref<AnswerToken<GetRatingAns>> BossService::GetRating(int64_t instanceId) {
  // Carries nothing but the instance, as does `GetPlace`; no user id is sent with either.
  return Request<GetRatingAns>({GET_RATING, "{}", instanceId}, instanceId);
}

Ref<AnswerToken<GetPlaceAns>> BossService::GetPlace(int64_t instanceId) {
  return Request<GetPlaceAns>({GET_PLACE, "{}", instanceId}, instanceId);
}

Ref<AnswerToken<MinionAttackCancelAns>> BossService::MinionAttackCancel() {
  // Neither this nor `MinionJumpToCombat` says which attack is meant, since the requests carry no
  // values.
  return Request<MinionAttackCancelAns>(MINION_ATTACK_CANCEL);
}

Ref<AnswerToken<MinionJumpToCombatAns>> BossService::MinionJumpToCombat() {
  return Request<MinionJumpToCombatAns>(MINION_JUMP_TO_COMBAT);
}
