// What a fallen boss leaves: each team's captain shares it out.

#include <algorithm>

#include "practice/clans/Boss.h"
#include "practice/liveops/Letters.h"
#include "practice/Player.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicBoss.pb.h"

using namespace protocol::boss;
using protocol::consts::BOSS;
using protocol::dic::BossTypeDic;

namespace practice {
namespace {

/// Of the `event_types`.
constexpr uint32_t SHARE_LETTER = 24;

// Takes the captain's place in the rating and returns the first range of the boss's row that holds
// it, both ends included: 2 to 5 covers places 2 and 5. An unrated captain or a place outside the
// ranges gives null.
const BossTypeDic::RewardPlace* FindPlace(GameServer& server, uint64_t captain) {
  const auto rating = TellBossRating(server);
  const auto row = std::ranges::find(rating, captain, &CaptainRating::captain_id);
  const auto& places = GetRow<BossTypeDic>(server, BossOf(server).type).reward_set();
  const auto found = std::ranges::find_if(places, [&](const auto& range) {
    return row != rating.end() && row->place() >= range.place_range_lower() &&
           row->place() <= range.place_range_upper();
  });
  return found == places.end() ? nullptr : &*found;
}

// The id is the position in the list, counted from 1. The shares name rewards by it, so
// TellBossRewards must add them in the same order at each call.
void Add(std::vector<BossReward>& rewards, const protocol::RewardInfo& content, uint64_t owner) {
  BossReward reward;
  reward.set_reward_id(static_cast<uint32_t>(rewards.size() + 1));
  *reward.mutable_reward() = content;
  reward.set_user_id(owner);
  rewards.push_back(reward);
}

}  // namespace

std::vector<BossReward> TellBossRewards(GameServer& server, uint64_t captain) {
  std::vector<BossReward> rewards;
  const auto* place = FindPlace(server, captain);
  if (!place) {
    return rewards;
  }
  const Boss& boss = BossOf(server);
  const TeamInfo team = TellTeamOf(server, captain);
  for (const auto& content : place->captain_rewards()) {
    Add(rewards, content, captain);
  }
  // Helpers take the rewards in turn: with 2 rewards and 5 mercenaries they get numbers 0, 1, 0,
  // 1, 0. The size in the condition also keeps the modulo from dividing by zero.
  for (int i = 0; i < team.mercenaries_size() && place->rewards_size(); ++i) {
    Add(rewards, place->rewards(i % place->rewards_size()), team.mercenaries(i).user_info().user_id());
  }
  // Shares are known for the player's own team alone; others keep the owners set above. Before
  // sharing, the owner is 0; afterwards a reward that nobody was given falls to the captain.
  if (captain == server.Player()) {
    for (BossReward& reward : rewards) {
      const auto share = boss.shares.find(reward.reward_id());
      reward.set_user_id(boss.rewards == NOT_DISTRIBUTED ? 0
                         : share == boss.shares.end()    ? captain
                                                         : share->second);
    }
  }
  return rewards;
}

// Collects what belongs to the player in that captain's team. Rewards not yet shared have the
// owner 0 and stay out, and without any no letter goes out.
void PostBossShare(GameServer& server, uint64_t captain) {
  Letter letter{.type = SHARE_LETTER};
  for (const BossReward& reward : TellBossRewards(server, captain)) {
    if (reward.user_id() == server.Player()) {
      letter.rewards.push_back(reward.reward());
    }
  }
  if (!letter.rewards.empty()) {
    Post(server, letter);
  }
}

namespace {

/// 0: there is no such team.
uint64_t CaptainOf(GameServer& server, uint64_t team) {
  const auto rating = TellBossRating(server);
  const auto found = std::ranges::find_if(rating, [&](const CaptainRating& row) {
    return TellTeamOf(server, row.captain_id()).team_id() == team;
  });
  return found == rating.end() ? 0 : found->captain_id();
}

void TellTeam(GameServer& server, const GetTeamInfoCmd& request, GetTeamInfoAns& answer) {
  const auto rating = TellBossRating(server);
  // An unknown team makes CaptainOf return 0, which finds no row as long as no captain has that
  // id.
  const auto row =
      std::ranges::find(rating, CaptainOf(server, request.team_id()), &CaptainRating::captain_id);
  if (row == rating.end()) {
    answer.set_error_code(TEAM_NOT_FOUND);
    return;
  }
  *answer.mutable_team_info() = TellTeamOf(server, row->captain_id());
  *answer.mutable_captain_rating() = *row;
}

void TellRewards(GameServer& server, const GetTeamRewardsCmd& request, GetTeamRewardsAns& answer) {
  for (const auto& reward : TellBossRewards(server, CaptainOf(server, request.team_id()))) {
    *answer.add_team_rewards() = reward;
  }
}

void Share(GameServer& server, const DistributeRewardsCmd& request, DefaultAns& answer) {
  const Boss& boss = BossOf(server);
  const auto rewards = TellBossRewards(server, server.Player());
  std::map<uint32_t, uint64_t> shares;
  // One bad entry refuses the whole request, so nothing is shared by halves.
  bool isFair = boss.state == DEAD && boss.rewards == NOT_DISTRIBUTED && request.team_id() == boss.team;
  for (const auto& each : request.user_rewards()) {
    const bool isHelper = std::ranges::count(boss.helpers, each.user_id(), &BossHelper::id);
    // The emplace comes last and fails on a reward named twice. Rewards left out are no error:
    // they stay out of the map and go to the captain.
    isFair = isFair && (isHelper || each.user_id() == server.Player()) &&
             std::ranges::count(rewards, each.boss_reward_id(), &BossReward::reward_id) &&
             shares.emplace(each.boss_reward_id(), each.user_id()).second;
  }
  if (!isFair) {
    answer.set_error_code(DISTRIBUTE_REWARDS_ERROR);
    return;
  }
  ShareBossHoard(server, std::move(shares));
}

const PlayerScript REWARDS([](GameServer& server) {
  server.On(BOSS, GET_TEAM_INFO, TellTeam);
  server.On(BOSS, GET_TEAM_REWARDS, TellRewards);
  server.On(BOSS, DISTRIBUTE_REWARDS, Share);
});

}  // namespace
}  // namespace practice
