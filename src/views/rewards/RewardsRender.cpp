#include "views/rewards/RewardsRender.h"

#include "engine/Log.h"

void IconValueRender::SetValue(const std::string& value) {
  _value = value;
  _valueTextField->SetText(value);
  if (_plus) {
    _plus->SetActive(!value.starts_with('-'));
  }
}

void RewardsRender::Render() {
  RemoveAll();
  if (_preloader) {
    _preloader->SetActive(false);
  }
  // Amounts first, then what can be held, then all the rest.
  Draw(RewardPlace::LINE, _lineTemplate);
  Draw(RewardPlace::ITEMS, _itemsTemplate);
  Draw(RewardPlace::OWN, _ownTemplate);
}

void RewardsRender::Draw(RewardPlace place, const Template<SceneObject>& boxTemplate) {
  Ref<SceneObject> box;
  for (const RewardData& reward : Rewards()) {
    const auto& entry = RewardRenderers::Find(reward.RewardId());
    // A drop has buttons of its own.
    if ((reward.CustomParams ? RewardPlace::OWN : entry.Place) != place) {
      continue;
    }
    if (!box || place == RewardPlace::OWN) {
      box = boxTemplate.Make(&Content());
    }
    RewardBox target(*this, *box, reward);
    Guarded([&] { entry.Render(target, reward); });
    // Hidden as long as it has only amounts of nothing.
    box->SetActive(!box->Children().empty());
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
