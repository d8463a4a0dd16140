/*
 * Turns the server's messages about bosses into records for display. User ids become LateUser
 * objects, milliseconds become countdowns in seconds, and ids from the static tables become rows.
 * The rating and team records keep the raw message and read ids, score and place from it on
 * demand, while TeamAndRewardsData sorts its rewards anew with each list it is given.
 */
#include "clans/bosses/BossRecords.h"

#include <algorithm>

#include "clans/bosses/teams/TeamData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/Debug.h"
#include "framework/text/TimeUtils.h"
#include "framework/time/BackTime.h"
#include "protocol/DicBoss.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModBoss.pb.h"

namespace boss {

BossInviteData::BossInviteData(const protocol::boss::MercenaryInvitesEvt_Invite& invite)
    : Captain(Make<LateUser>(invite.captain_id())),
      Backtime(Make<BackTime>(TimeUtils::MsToSec(invite.backtimer()))) {}

// CaptainId() already runs while the record is being built. This works because RawCaptainRating is
// declared before Captain, and members are initialised in the order of their declaration, so the
// two must keep that order in the header.
BossCaptainRatingData::BossCaptainRatingData(Shared<protocol::boss::CaptainRating> rating,
                                             std::vector<uint64_t> myTeamIds, bool isAlive, bool isOwn)
    : RawCaptainRating(std::move(rating)),
      Captain(Make<LateUser>(CaptainId())),
      MyTeamIds(std::move(myTeamIds)),
      IsAlive(isAlive),
      IsOwn(isOwn) {}

uint64_t BossCaptainRatingData::CaptainId() const { return RawCaptainRating->captain_id(); }
uint64_t BossCaptainRatingData::Score() const { return RawCaptainRating->score(); }
uint64_t BossCaptainRatingData::Place() const { return RawCaptainRating->place(); }

TeamRewardData::TeamRewardData(Shared<protocol::boss::GetCaptainTeamListAns_TeamRewardInfo> record,
                               bool isAlive)
    : RawTeamRewardInfo(std::move(record)), IsAlive(isAlive) {
  for (const uint64_t id : RawTeamRewardInfo->mercenary_ids()) {
    TeamMembers.push_back(Make<LateUser>(id));
  }
}

uint64_t TeamRewardData::TeamId() const { return RawTeamRewardInfo->team_id(); }

TeamAndRewardsData::TeamAndRewardsData(Ref<boss::TeamData> team, Rewards rewards) : _team(std::move(team)) {
  SetRawRewards(std::move(rewards));
}

// Both lists and the state are rebuilt from nothing, so a newer answer can replace an older one.
// Without the two clear() calls the rewards of the last call would be listed again. It reads
// _team, which the constructor therefore sets first.
void TeamAndRewardsData::SetRawRewards(Rewards rewards) {
  _rawRewards = std::move(rewards);
  _captainRewards.clear();
  _assistantRewards.clear();
  for (const auto& reward : _rawRewards) {
    // User id 0 means that nobody has the reward yet. With captain 7 and rewards for users 0, 7
    // and 9, the first two go to the captain's list and the third to the assistants'.
    const bool isCaptains = !reward->user_id() || reward->user_id() == _team->Captain()->UserId();
    (isCaptains ? _captainRewards : _assistantRewards).push_back(reward);
  }
  // A single reward with an owner makes the whole set count as distributed. An empty list, or one
  // with only zeros, is not distributed.
  const bool isShared =
      std::ranges::any_of(_rawRewards, [](const auto& each) { return each->user_id() != 0; });
  _state = isShared ? protocol::boss::DISTRUTED : protocol::boss::NOT_DISTRIBUTED;
}

bool TeamAndRewardsData::NotDistributed() const { return _state == protocol::boss::NOT_DISTRIBUTED; }

Ref<BossCreateRequestData> BossCreateRequestData::Create(const protocol::boss::CreateRequestEvt& request,
                                                         const IDictProvider& provider) {
  const auto data = Make<BossCreateRequestData>();
  data->RequesterId = request.requester_id();
  data->BackTime = Make<::BackTime>(TimeUtils::MsToSec(request.backtimer()));
  data->BossTypeDic = DictExt::GetBossTypeDic(provider.D(), request.type());
  if (data->BossTypeDic) {
    data->MonsterDic = DictExt::GetMonsterDic(provider.D(), data->BossTypeDic->monster_id());
  }
  // This one check covers both failures: without a row for the type the monster is never looked
  // up, and MonsterDic stays empty.
  if (!data->MonsterDic) {
    Debug::LogWarning("Nobody is shown coming: the static data don't know a boss of type {0}",
                      request.type());
    return {};
  }
  data->AprDic = DictExt::GetApr(provider.D(), data->MonsterDic->apr_id());
  return data;
}

}  // namespace boss
