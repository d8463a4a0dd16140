#pragma once

#include "data/rewards/RewardData.h"
#include "ui/states/ComponentWithStates.h"

class RewardsRender;

enum class RatingRewardsViewState { UNKNOWN_STATE, DEFAULT, EMPTY };

/// The prizes of a contest, by places.
class RatingRewardsView final : public ComponentWithStates<RatingRewardsViewState> {
 public:
  struct RatingRewardArgs {
    std::vector<RewardData> Rewards;
    /// Which places win them: "4-10".
    std::string Title;
  };

  /// In place of those before.
  void SetRewards(const std::vector<RatingRewardArgs>& rewards);

 private:
  /// The first text in it is the title.
  Template<RewardsRender> _rewardsRendererTemplate{"_rewardsRendererTemplate"};
  Template<SceneObject> _separator{"_separator"};
  Authored<SceneObject> _content{"_content"};
};
