#pragma once

#include <vector>

#include "net/services/AbstractService.h"

namespace protocol {
class ProtoEmptyAns;
}  // namespace protocol
namespace protocol::boss {
class ActiveTeamArchivedEvt;
class BeginBattleAns;
class BuyLicenseAns;
class CreateRequestEvt;
class CreateTeamAns;
class DefaultAns;
class DistributeRewardsCmd_UserReward;
class GetCaptainTeamListAns;
class GetInstanceListAns;
class GetMercenariesAns;
class GetPlaceAns;
class GetRatingAns;
class GetTeamInfoAns;
class GetTeamRewardsAns;
class InstanceInfoEvt;
class InstanceState;
class InviteMercenaryAns;
class MercenaryInvitesEvt;
class MercenaryTeamsEvt;
class MinionAttackCancelAns;
class MinionAttackEvt;
class MinionAttackServerCancelationEvt;
class MinionJumpToCombatAns;
class MonsterHealthEvt;
class TeamInfo;
class TeamTimeoutEvt;
}  // namespace protocol::boss

/// Bosses, the teams that captains gather against them, and the bosses' minions, who attack players.
class BossService final : public AbstractService {
 public:
  BossService();

  Ref<AnswerToken<protocol::boss::GetInstanceListAns>> GetInstanceList();
  /// Subscribe first: the server pushes only from now on.
  Ref<AnswerToken<protocol::ProtoEmptyAns>> ReadyToListen();

  Ref<AnswerToken<protocol::boss::CreateTeamAns>> CreateTeam();
  Ref<AnswerToken<protocol::boss::InviteMercenaryAns>> InviteAssistant(uint64_t userId);
  Ref<AnswerToken<protocol::boss::DefaultAns>> KickAssistant(int64_t instanceId, uint64_t userId);
  /// The user is the captain who invites.
  Ref<AnswerToken<protocol::boss::DefaultAns>> AcceptInvitation(int64_t instanceId, uint64_t userId);
  Ref<AnswerToken<protocol::boss::DefaultAns>> RefuseInvitation(int64_t instanceId, uint64_t userId);
  Ref<AnswerToken<protocol::boss::GetMercenariesAns>> GetPossibleMercenaries(int64_t instanceId);
  Ref<AnswerToken<protocol::boss::BuyLicenseAns>> BuyLicence();

  Ref<AnswerToken<protocol::boss::GetTeamInfoAns>> GetTeamInfo(int64_t instanceId, uint64_t teamId);
  Ref<AnswerToken<protocol::boss::GetTeamInfoAns>> GetActiveTeamInfo(int64_t instanceId, uint64_t captainId);
  Ref<AnswerToken<protocol::boss::GetCaptainTeamListAns>> GetCaptainTeamList(int64_t instanceId,
                                                                             uint64_t captainId);
  Ref<AnswerToken<protocol::boss::GetTeamRewardsAns>> GetTeamRewards(int64_t instanceId, uint64_t teamId);
  Ref<AnswerToken<protocol::boss::DefaultAns>> DistributeRewards(
      int64_t instanceId, uint64_t teamId,
      const std::vector<Shared<protocol::boss::DistributeRewardsCmd_UserReward>>& userRewards);

  Ref<AnswerToken<protocol::boss::BeginBattleAns>> BeginBattle(int64_t optionId, int32_t variantId);
  Ref<AnswerToken<protocol::boss::GetRatingAns>> GetRating(int64_t instanceId);
  Ref<AnswerToken<protocol::boss::GetPlaceAns>> GetPlace(int64_t instanceId);

  /// Pays the minion off.
  Ref<AnswerToken<protocol::boss::MinionAttackCancelAns>> MinionAttackCancel();
  Ref<AnswerToken<protocol::boss::MinionJumpToCombatAns>> MinionJumpToCombat();

  Event<Shared<protocol::boss::InstanceInfoEvt>> InstanceInfoEvent;
  Event<Shared<protocol::boss::ActiveTeamArchivedEvt>> ActiveTeamArchivedEvent;
  Event<Shared<protocol::boss::TeamTimeoutEvt>> ActiveTeamTimeoutEvent;
  Event<Shared<protocol::boss::CreateRequestEvt>> CreateRequestEvent;
  Event<Shared<protocol::boss::TeamInfo>> TeamInfoChangedEvent;
  Event<Shared<protocol::boss::MonsterHealthEvt>> MonsterHealthChangedEvent;
  Event<Shared<protocol::boss::InstanceState>> InstanceStateChangedEvent;
  Event<Shared<protocol::boss::MercenaryInvitesEvt>> MercenaryInvitesChangedEvent;
  Event<Shared<protocol::boss::MercenaryTeamsEvt>> MercenaryTeamsChangedEvent;
  Event<Shared<protocol::boss::MinionAttackEvt>> MinionAttackEvent;
  Event<Shared<protocol::boss::MinionAttackServerCancelationEvt>> MinionAttackServerCancelationEvent;
};
