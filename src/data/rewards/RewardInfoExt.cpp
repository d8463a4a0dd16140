/*
 * Turns reward records into `RewardData`, copying id, sort index and parameters, so the result
 * outlives the records. Each record becomes a reward of its own, except that the two kinds of
 * skills are gathered in one.
 */
#include "data/rewards/RewardInfoExt.h"

#include <algorithm>

#include "framework/cost/MoneyUtils.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRewards.pb.h"

using protocol::RewardInfo;

namespace {

/// Both kinds of the player's skills are shown as one reward.
bool IsOfSkills(uint32_t rewardType) {
  return rewardType == protocol::consts::USER_SKILLS_REWARD ||
         rewardType == protocol::consts::USER_BONUS_SKILLS_REWARD;
}

}  // namespace

RewardInfoDecorator::RewardInfoDecorator(const RewardInfo& info)
    : RewardId(info.reward_id()),
      SortIndex(info.sort_index()),
      Params(info.params().begin(), info.params().end()) {}

const RewardInfo* RewardInfoExt::GetRewardInfoByType(const Records& records, uint32_t rewardType) {
  const auto found = std::ranges::find(records, rewardType, &RewardInfo::reward_id);
  // Points into `records`, so it is good only until they change or go.
  return found == records.end() ? nullptr : &*found;
}

protocol::ResourceSet RewardInfoExt::ExtractResourceSet(const RewardInfo& record) {
  // The kind isn't checked here: the caller has to pass a resources reward.
  return MoneyUtils::ExtractResourceSetFromReward(RewardInfoDecorator(record).Params);
}

RewardData RewardInfoExt::ToRewardData(const RewardInfo& record) {
  return RewardData(RewardInfoDecorator(record));
}

std::vector<RewardData> RewardInfoExt::ToRewardDataArray(const Records& records) {
  std::vector<RewardData> rewards;
  for (const RewardInfo& record : records) {
    // Only skills look for a group; two records of another same kind stay apart. `RewardId` reads
    // the first entry, which each reward made here has.
    const auto group = !IsOfSkills(record.reward_id())
                           ? rewards.end()
                           : std::ranges::find_if(rewards, IsOfSkills, &RewardData::RewardId);
    if (group == rewards.end()) {
      rewards.push_back(ToRewardData(record));
    } else {
      // For the kinds resources, skills, artifacts and bonus skills the result has three rewards,
      // the second with two entries.
      group->RewardInfoList.emplace_back(record);
    }
  }
  return rewards;
}
