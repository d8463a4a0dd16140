#include "liveops/events/EventRewards.h"

#include "data/rewards/RewardInfoExt.h"
#include "protocol/Common.pb.h"

namespace liveevents {

bool EventRewards::TryShow(const IRewardProvider::Rewards* rewards) {
  // As long as they aren't known, their place stays free: else what stands beside it would move under a
  // finger.
  GetObject().SetActive(!rewards || !rewards->empty());
  _rewards->SetRewards(RewardInfoExt::ToRewardDataArray(rewards ? *rewards : IRewardProvider::Rewards()))
      .Render();
  return rewards;
}

}  // namespace liveevents

COMPONENT(liveevents::EventRewards);
