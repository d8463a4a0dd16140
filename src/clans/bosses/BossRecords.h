#pragma once

#include <vector>

#include "data/caches/LateUser.h"
#include "data/tables/Row.h"

class BackTime;
class IDictProvider;
namespace protocol::boss {
class CaptainRating;
class CreateRequestEvt;
class GetCaptainTeamListAns_TeamRewardInfo;
class GetTeamRewardsAns_BossRewardInfo;
class MercenaryInvitesEvt_Invite;
enum TeamRewardState : int;
}  // namespace protocol::boss
namespace protocol::dic {
class AprDic;
class BossTypeDic;
class MonsterDic;
}  // namespace protocol::dic

/// What the boss's window and the isle show of the server's answers.
namespace boss {

class TeamData;

/// A captain would like the player in his team.
class BossInviteData final : public Object {
 public:
  explicit BossInviteData(const protocol::boss::MercenaryInvitesEvt_Invite& invite);

  uint64_t CaptainId() const { return Captain->Id(); }

  const Ref<LateUser> Captain;
  /// Until it lapses.
  const Ref<BackTime> Backtime;
};

/// A captain's row in the rating.
class BossCaptainRatingData final : public Object {
 public:
  BossCaptainRatingData(Shared<protocol::boss::CaptainRating> rating, std::vector<uint64_t> myTeamIds,
                        bool isAlive, bool isOwn);

  uint64_t CaptainId() const;
  uint64_t Score() const;
  uint64_t Place() const;
  /// The player has served him.
  bool IsMyCaptain() const { return !MyTeamIds.empty(); }

  const Shared<protocol::boss::CaptainRating> RawCaptainRating;
  const Ref<LateUser> Captain;
  /// Those in which the player has served.
  const std::vector<uint64_t> MyTeamIds;
  /// The boss was alive when the rating came.
  const bool IsAlive;
  /// Whoever plays.
  const bool IsOwn;
};

/// One of a captain's teams, with what has become of its rewards.
class TeamRewardData final : public Object {
 public:
  TeamRewardData(Shared<protocol::boss::GetCaptainTeamListAns_TeamRewardInfo> record, bool isAlive);

  uint64_t TeamId() const;

  const Shared<protocol::boss::GetCaptainTeamListAns_TeamRewardInfo> RawTeamRewardInfo;
  std::vector<Ref<LateUser>> TeamMembers;
  /// The boss was alive when the list came.
  const bool IsAlive;
};

/// A team and its rewards, shared out or not.
class TeamAndRewardsData final : public Object {
 public:
  using BossRewardInfo = protocol::boss::GetTeamRewardsAns_BossRewardInfo;
  using Rewards = std::vector<Shared<BossRewardInfo>>;

  TeamAndRewardsData(Ref<TeamData> team, Rewards rewards);

  const Ref<boss::TeamData>& TeamData() const { return _team; }
  const Rewards& RawRewards() const { return _rawRewards; }
  void SetRawRewards(Rewards rewards);
  /// Also those that nobody has yet.
  const Rewards& CaptainRewards() const { return _captainRewards; }
  const Rewards& AssistantRewards() const { return _assistantRewards; }
  protocol::boss::TeamRewardState State() const { return _state; }
  bool NotDistributed() const;

 private:
  Ref<boss::TeamData> _team;
  Rewards _rawRewards;
  Rewards _captainRewards;
  Rewards _assistantRewards;
  protocol::boss::TeamRewardState _state{};
};

/// Somebody has called a boss to this isle.
class BossCreateRequestData final : public Object {
 public:
  /// None, with a warning, if the static data lack the boss.
  static Ref<BossCreateRequestData> Create(const protocol::boss::CreateRequestEvt& request,
                                           const IDictProvider& provider);

  uint64_t RequesterId = 0;
  /// Until he is there.
  Ref<::BackTime> BackTime;
  Row<protocol::dic::BossTypeDic> BossTypeDic;
  Row<protocol::dic::MonsterDic> MonsterDic;
  Row<protocol::dic::AprDic> AprDic;
};

}  // namespace boss
