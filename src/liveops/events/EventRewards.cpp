#include "liveops/events/EventRewards.h"

#include "data/rewards/RewardInfoExt.h"
#include "protocol/Common.pb.h"

namespace liveevents {

bool EventRewards::TryShow(const IRewardProvider::Rewards* rewards) {
  GetObject().SetActive(rewards && !rewards->empty());
  if (rewards) {
    _rewards->SetRewards(RewardInfoExt::ToRewardDataArray(*rewards)).Render();
  }
  return rewards;
}

}  // namespace liveevents

COMPONENT(liveevents::EventRewards);
