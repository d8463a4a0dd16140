#pragma once

#include "engine/scene/AuthoredRecords.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

/// A player's level, and how near the next one is.
class LevelView final : public Component {
 public:
  /// 0 hides the number.
  void SetValue(uint32_t level);
  /// From 0 to 1.
  void SetExperienceProgress(float progress);
  bool IsPremiumExp() const { return _isPremiumExp; }
  void SetIsPremiumExp(bool isPremium);

 private:
  Authored<Ref<Sprite>> _premiumExp{"_premiumExp"};
  Authored<Ref<Sprite>> _defaultExp{"_defaultExp"};
  Authored<Text> _valueField{"_valueField"};
  Authored<Image> _expIndicator{"_expIndicator", Field::MAY_MISS};
  bool _isPremiumExp = false;
};

/// A picture for each rank that has one.
class RankView final : public Component {
 public:
  void SetRank(uint32_t rank);

 private:
  struct RankImages {
    Authored<int> Rank{"rank", 0};
    Authored<SceneObject> Image{"image"};
  };

  AuthoredRecords<RankImages> _rankImages{"_rankImages"};
};
