#pragma once

#include <google/protobuf/repeated_field.h>

#include "data/rewards/RewardData.h"

namespace protocol {
class ResourceSet;
}

/// Rewards out of the records of the server and the static data.
namespace RewardInfoExt {

using Records = google::protobuf::RepeatedPtrField<protocol::RewardInfo>;

/// The first of this kind, or null.
const protocol::RewardInfo* GetRewardInfoByType(const Records& records, uint32_t rewardType);
/// The amounts of a resources reward. What its parameters don't reach reads 0.
protocol::ResourceSet ExtractResourceSet(const protocol::RewardInfo& record);

RewardData ToRewardData(const protocol::RewardInfo& record);
/// In their order. Kinds that are shown together become one reward, in the place of the first of them.
std::vector<RewardData> ToRewardDataArray(const Records& records);

}  // namespace RewardInfoExt
