/*
 * Sends icons of one reward from the result to a counter, which counts up when they arrive. Play
 * waits, TakeOff launches the icons, and HandleArrived destroys each one and makes the target
 * jump. Only the first icon carries the amount, so it is added once.
 */
#include "combat/scene/RewardToBalanceTweener.h"

#include <cmath>

#include "engine/ui/RectTransform.h"
#include "framework/screen/FlightPath.h"
#include "framework/text/StringUtils.h"
#include "views/rewards/RewardsRender.h"

void RewardToBalanceTweener::Balance::SetValue(double value) {
  _value = value;
  _valueTextField->SetText(StringUtils::GetNumberStringWithSpaces(value));
}

// The tween runs over the share that is left, from 1 to 0. From 100 to 150, half way shows 150 -
// 50 * 0.5 = 125, and the end is exactly the goal.
void RewardToBalanceTweener::Balance::SetValue(double value, float duration) {
  _addTween.Complete();
  const double delta = value - _value;
  _addTween = Tween::Number(this, 1, 0, duration, [value, delta](Balance& balance, float left) {
                balance.SetValue(std::floor(value - delta * static_cast<double>(left)));
              }).Ease(_easeForAdditionValue);
}

void RewardToBalanceTweener::Balance::Add(double value, float duration) {
  // What is still being counted belongs to the sum.
  _addTween.Complete();
  // Read after the count is completed: 20 added while 125 is shown on the way from 100 to 150
  // leads to 170, not 145.
  SetValue(_value + value, duration);
}

void RewardToBalanceTweener::Play(int64_t amount, float delay) {
  if (amount > 0) {
    _ballance->GetObject().SetActive(true);
    DelayedCall(delay, {this, &RewardToBalanceTweener::TakeOff, amount}).Link(*this);
  }
}

void RewardToBalanceTweener::TakeOff(int64_t amount) {
  // A negative index means no reward, and is caught before the cast would make a huge number of
  // it. The lookup waits until the delay is over.
  const auto reward = _targetReward < 0 ? Ref<IconValueRender>()
                                        : _rewardsBox->TryGetRender(static_cast<uint32_t>(*_targetReward));
  if (!reward) {
    return;
  }
  const Vector2 from = reward->Icon().GetRect().WorldRect().Center();
  const Vector2 to = _target->GetRect().WorldRect().Center();
  for (int i = 0; i < _count; ++i) {
    const auto icon = _flyer.Make(_layer.Get());
    icon->SetAssetId(reward->Icon().AssetId());
    icon->GetObject().SetPosition(from);
    // The first one brings all of it: the number climbs while the others come.
    Tween::MoveAlong(icon, {FlightPath(from, to, _curve)}, _flyoTargetDuration)
        .Ease(_flyEase)
        .Delay(_step * static_cast<float>(i))
        .OnComplete({this, &RewardToBalanceTweener::HandleArrived, icon, i == 0 ? amount : 0});
  }
}

void RewardToBalanceTweener::HandleArrived(const Ref<GameImage>& icon, int64_t amount) {
  icon->GetObject().Destroy();
  // With the default step an icon lands every 0.09 seconds, while the jump takes 0.2: the one
  // before is still running.
  Tween::KillAll(*_target);
  _target->SetLocalScale(1.3f);
  Tween::Scale(*_target, 1, 0.2f);
  if (amount > 0) {
    _ballance->Add(static_cast<double>(amount), DurationFor(amount));
  }
}

// The first range that fits wins, and both ends belong to it, so an amount on a shared border
// takes the earlier record. If none fits, the duration is 0.
float RewardToBalanceTweener::DurationFor(int64_t amount) const {
  for (size_t i = 0; i < _addtionsDiuration.Count(); ++i) {
    if (_addtionsDiuration[i].IsFit(static_cast<float>(amount))) {
      return _addtionsDiuration[i].DurationForAddition;
    }
  }
  return 0;
}

COMPONENT(RewardToBalanceTweener::Balance);
COMPONENT(RewardToBalanceTweener);
