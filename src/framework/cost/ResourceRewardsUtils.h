#pragma once

#include <optional>

namespace protocol::consts {
enum Resources : int;
enum RewardTypes : int;
}  // namespace protocol::consts

/// Which kind of reward pays a resource, and the other way round; none for all others.
namespace ResourceRewardsUtils {

std::optional<protocol::consts::RewardTypes> GetRewardTypes(protocol::consts::Resources resource);
std::optional<protocol::consts::Resources> GetResources(protocol::consts::RewardTypes reward);

}  // namespace ResourceRewardsUtils
