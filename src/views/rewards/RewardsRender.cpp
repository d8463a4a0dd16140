#include "views/rewards/RewardsRender.h"

#include "engine/Log.h"

void IconValueRender::SetValue(const std::string& value) {
  _value = value;
  _valueTextField->SetText(value);
}

void RewardsRender::Render() {
  RemoveAll();
  if (_preloader) {
    _preloader->SetActive(false);
  }
  Ref<SceneObject> line;
  Ref<SceneObject> items;
  // Amounts first, then what can be held, then all the rest.
  for (const RewardPlace place : {RewardPlace::LINE, RewardPlace::ITEMS, RewardPlace::OWN}) {
    Ref<SceneObject> box;
    for (const RewardData& reward : Rewards()) {
      const auto& entry = RewardRenderers::Find(reward.RewardId());
      if (entry.Place != place) {
        continue;
      }
      if (!box || place == RewardPlace::OWN) {
        box = (place == RewardPlace::LINE ? _lineTemplate : _itemsTemplate).Make(&Content());
      }
      RewardBox drawn(*this, *box, reward);
      Guarded([&] { entry.Render(drawn, reward); });
    }
  }
}

void RewardsRender::RemoveAll() {
  AbstractRewardsRender::RemoveAll();
  _views.clear();
}

Ref<SceneObject> RewardsRender::FindView(uint32_t rewardType) const {
  const auto found = std::ranges::find(_views, rewardType, &View::RewardType);
  return found == _views.end() ? Ref<SceneObject>() : found->Object.Lock();
}

COMPONENT(IconValueRender);
COMPONENT(RewardsRender);
