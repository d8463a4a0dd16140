#pragma once

#include "liveops/events/RewardProvider.h"
#include "views/rewards/RewardsRender.h"

namespace liveevents {

/// What an event or a milestone pays, with its title. It hides if that is nothing.
class EventRewards final : public Component {
 public:
  /// False without any: the server hasn't told them yet.
  bool TryShow(const IRewardProvider::Rewards* rewards);

 private:
  Authored<RewardsRender> _rewards{"_rewards"};
};

}  // namespace liveevents
