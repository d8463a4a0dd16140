#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/AuthoredRecords.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"

class RewardsRender;

/// Lets what was won fly out of the result into a counter of its own, which then counts up.
class RewardToBalanceTweener final : public Component {
 public:
  /// A number that climbs to what is added.
  class Balance final : public Component {
   public:
    GameImage& Icon() const { return *_icon; }
    void SetValue(double value);
    /// Counts in whole numbers from what is shown.
    void SetValue(double value, float duration);
    void Add(double value, float duration);

   private:
    Authored<Text> _valueTextField{"_valueTextField"};
    Authored<GameImage> _icon{"_icon"};
    Authored<::Ease> _easeForAdditionValue{"_easeForAdditionValue", ::Ease::OUT_QUAD};
    double _value = 0;
    Tween _addTween;
  };

  /// Of what type of reward the icon flies.
  uint32_t TargetReward() const { return static_cast<uint32_t>(*_targetReward); }
  Balance& Ballance() const { return *_ballance; }
  /// After so many seconds; the result must be seen. Nothing happens without such a reward.
  void Play(int64_t amount, float delay);

 private:
  struct DurationCfg {
    bool IsFit(float value) const { return *_from <= value && !(value > *_to); }

    Authored<float> _from{"_from", UNSET};
    /// None: without an end.
    Authored<float> _to{"_to", UNSET};
    Authored<float> DurationForAddition{"durationForAddition", 0};
  };

  void TakeOff(int64_t amount);
  void HandleArrived(const Ref<GameImage>& icon, int64_t amount);
  float DurationFor(int64_t amount) const;

  Authored<RewardsRender> _rewardsBox{"_rewardsBox"};
  Authored<Balance> _ballance{"_ballance"};
  /// What flies, flies there.
  Authored<SceneObject> _layer{"_layer"};
  Authored<SceneObject> _target{"_target"};
  Template<GameImage> _flyer{"_flyer"};
  AuthoredRecords<DurationCfg> _addtionsDiuration{"_addtionsDiuration"};
  Authored<int> _targetReward{"_targetReward", -1};
  /// How far it leaves the straight way, to the right of it.
  Authored<float> _curve{"_curve", 100};
  Authored<::Ease> _flyEase{"_flyEase", ::Ease::IN_SINE};
  Authored<float> _flyoTargetDuration{"_flyoTargetDuration", 0.8f};
  /// So many follow each other.
  Authored<int> _count{"_count", 1};
  Authored<float> _step{"_step", 0.09f};
};
