/*
 * Lists the reward ranges of a boss and shows what captains and assistants get for the selected
 * one. The records are pointers into the model's Rewards, so that vector must stay as it is while
 * the list holds them.
 */
#include "clans/bosses/rewards/BossRewardsView.h"

#include <algorithm>

#include "views/rewards/AbstractRewardsRender.h"

COMPONENT(boss::BossRewardListItemView);
COMPONENT(boss::BossRewardsListAdapter);
COMPONENT(boss::BossRewardsView);

namespace boss {

void BossRewardListItemView::ApplyArgs() {
  // With 4 grounds, indexes 0 to 2 have their own, and 3, 4 and later ones share the last.
  const size_t ground = std::min(static_cast<size_t>(Record()->Index), _grounds.Count() - 1);
  for (size_t i = 0; i < _grounds.Count(); ++i) {
    _grounds[i]->SetActive(i == ground);
  }
  for (const auto& label : _labels.All()) {
    label->SetText(Record()->Label);
  }
}

Ref<IViewMediator<>> BossRewardsView::CreateMediator(const BossInstance& instance) {
  return Make<BossRewardsViewMediator>(instance.Model(), instance.Events(), instance.Controller());
}

void BossRewardsView::ShowRange(const BossRewardRangeData& range) {
  _captainRewardsRender->SetRewards(range.CaptainRewards).Render();
  _assistantRewardsRender->SetRewards(range.AssistantRewards).Render();
  _assistantRewards->SetActive(!range.AssistantRewards.empty());
}

void BossRewardsViewMediator::SetupView(const Ref<BossRewardsView>& view) {
  auto& list = view->ListAdapter();
  // Must come before Select below, so that the first range is shown, too.
  Listen(list, &BossRewardsListAdapter::SelectedEvent, {this, &BossRewardsViewMediator::HandleSelected});
  std::vector<const BossRewardRangeData*> ranges;
  for (const auto& range : Model()->BossInfo()->Rewards) {
    ranges.push_back(&range);
  }
  list.SetRecords(ranges);
  if (!ranges.empty()) {
    list.Select(ranges.front());
  }
}

}  // namespace boss
