/*
 * Turns the server's record of a player's profit into the rewards to show. Each kind of gain is
 * tested by itself and appended in a fixed order, so the order of the blocks is the order on the
 * screen.
 */
#include "combat/core/GameOverData.h"

#include <algorithm>

#include "data/cost/ResourceSetExt.h"
#include "data/rewards/RewardInfoExt.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ModCombat.pb.h"

using namespace protocol::consts;

namespace {

RewardData Amount(RewardTypes reward, int32_t amount) {
  RewardInfoDecorator info(reward);
  info.Params = {static_cast<uint32_t>(amount)};
  return RewardData(std::move(info));
}

}  // namespace

std::vector<RewardData> PlayerProfitData::ToRewards() const {
  std::vector<RewardData> rewards;
  if (!Data) {
    return rewards;
  }
  // Being present is not enough here: a set of nothing but zeros is left out.
  if (Data->has_resources() && !ResourceSetExt::IsZero(Data->resources())) {
    rewards.push_back(ResourceSetExt::ToRewardData(Data->resources()));
  }
  if (Data->experience() != 0) {
    rewards.push_back(Amount(EXP_REWARD, Data->experience()));
  }
  if (Data->premium_exp() != 0) {
    rewards.push_back(Amount(PREMIUM_EXP_REWARD, Data->premium_exp()));
  }
  // One rating above zero brings in the whole list, zeros included, so that each value keeps its
  // position: 0, 15, 0 stays 0, 15, 0.
  if (std::ranges::any_of(Data->rating_points(), [](uint64_t points) { return points != 0; })) {
    RewardInfoDecorator ratings(RATING_POINTS);
    for (const uint64_t points : Data->rating_points()) {
      ratings.Params.push_back(static_cast<uint32_t>(points));
    }
    rewards.emplace_back(std::move(ratings));
  }
  if (!Data->drop_items().empty()) {
    // The view asks the drop for the items themselves: the player may have taken some.
    RewardData drop = RewardData::Create(ARTIFACTS_REWARD);
    drop.CustomParams = {protocol::main::DEFAULT_DROP, {}};
    rewards.push_back(std::move(drop));
  }
  // Here presence alone decides, and the content is not looked at.
  if (Data->has_reward()) {
    rewards.push_back(RewardInfoExt::ToRewardData(Data->reward()));
  }
  return rewards;
}
