/*
 * Shows one RewardsRender for each group of places, titled with those places, and switches to an
 * empty state when there are no prizes.
 */
#include "views/rewards/RatingRewardsView.h"

#include "engine/ui/Text.h"
#include "views/rewards/RewardsRender.h"

COMPONENT(RatingRewardsView);

void RatingRewardsView::SetRewards(const std::vector<RatingRewardArgs>& rewards) {
  for (const auto& child : _content->Children()) {
    // Inactive children stay where they are.
    if (child->IsActiveSelf()) {
      child->Destroy();
    }
  }
  SetCurrentState(rewards.empty() ? RatingRewardsViewState::EMPTY : RatingRewardsViewState::DEFAULT);
  for (const RatingRewardArgs& prize : rewards) {
    const auto renderer = _rewardsRendererTemplate.Make(_content.Get());
    // Before the rewards bring texts of their own.
    const auto title = renderer->GetObject().GetBelow<Text>();
    renderer->SetRewards(prize.Rewards).Render();
    title->SetText(prize.Title);
    // Every prize is followed by a separator, the last one too.
    _separator.Make(_content.Get());
  }
}
