/*
 * Keeps a list's rewards in display order and destroys what was drawn for them; the drawing itself
 * is left to subclasses.
 */
#include "views/rewards/AbstractRewardsRender.h"

#include <algorithm>

AbstractRewardsRender& AbstractRewardsRender::SetRewards(std::vector<RewardData> rewards) {
  // One without an entry tells nothing.
  std::erase_if(rewards, [](const RewardData& reward) { return !reward.RewardInfo(); });
  // Largest SortIndex first; equal ones keep the order in which they came, so 1, 5, 5 becomes 5,
  // 5, 1.
  std::ranges::stable_sort(rewards, std::ranges::greater(), &RewardData::SortIndex);
  _rewards = std::move(rewards);
  return *this;
}

void AbstractRewardsRender::RemoveAll() {
  for (const auto& child : _content->Children()) {
    child->Destroy();
  }
}

COMPONENT_INTERFACE(AbstractRewardsRender);
