/*
 * Translates between resources and reward types by searching one small table in either direction.
 * What has no row gives an empty result, which callers have to expect.
 */
#include "framework/cost/ResourceRewardsUtils.h"

#include "protocol/ConstsResources.pb.h"
#include "protocol/ConstsRewards.pb.h"

using namespace protocol::consts;

namespace {

// One row serves both directions. The first match wins, so a resource or a reward must not occur
// in two rows.
constexpr struct {
  Resources resource;
  RewardTypes reward;
} REWARDS[] = {{CRYSTALS, CRYSTALS_REWARD},
               {DIAMONDS, DIAMONDS_REWARD},
               {ENERGY, ENERGY_REWARD},
               {ONYXES, NEW_RESOURCE_REWARD},
               {COLOSSUS_FRAGMENTS, COLOSSUS_FRAGMENTS_REWARD_CLIENT_ONLY}};

}  // namespace

std::optional<RewardTypes> ResourceRewardsUtils::GetRewardTypes(Resources resource) {
  for (const auto& row : REWARDS) {
    if (row.resource == resource) {
      return row.reward;
    }
  }
  return std::nullopt;
}

std::optional<Resources> ResourceRewardsUtils::GetResources(RewardTypes reward) {
  for (const auto& row : REWARDS) {
    if (row.reward == reward) {
      return row.resource;
    }
  }
  return std::nullopt;
}
