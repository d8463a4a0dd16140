#pragma once

#include "engine/motion/Tween.h"
#include "engine/ui/Picture.h"
#include "views/items/ArtifactView.h"

/// One of the two compared items, large.
class ArtifactComparerItemView final : public AbstractDataRenderer<Ref<ArtifactData>> {
 public:
  void Awake() override;

 private:
  void HandleDataChanged() override;

  Authored<ArtifactView> _artifactView{"_artifactView"};
  /// A picture below it. Without one the card's own look shows the quality.
  Authored<GameImage> _bgImageLoader{"_bgImageLoader", Field::MAY_MISS};
  Authored<Text> _title{"_title"};
};

/// How strong both items are, as two bars that share one length.
class ArtifactComparerPowerBars final : public Component {
 public:
  void SetData(const Ref<ArtifactData>& target, const Ref<ArtifactData>& candidate, bool showDebugInfo);

 private:
  enum class Result { LESS, EQUAL, GREATER };

  void ShowBar(SceneObject& bar, float share, Result result);
  void ShowIcon(Picture& icon, Result result);

  Authored<SceneObject> _barLeft{"_barLeft"};
  Authored<SceneObject> _barRight{"_barRight"};
  Authored<Picture> _leftIcon{"_leftIcon"};
  Authored<Picture> _rightIcon{"_rightIcon"};
  Authored<Text> _leftTitle{"_leftTitle"};
  Authored<Text> _rightTitle{"_rightTitle"};
  Authored<float> _minBarSize{"_minBarSize"};
  Authored<float> _maxBarSize{"_maxBarSize"};
  // Looks of the bars, and pictures.
  Authored<std::string> _barGreen{"_barGreen", "barFill"};
  Authored<std::string> _barRed{"_barRed", "barHealth"};
  Authored<std::string> _greaterIcon{"_greaterIcon", "ui/mark-better"};
  Authored<std::string> _lessIcon{"_lessIcon", "ui/mark-worse"};
  Authored<std::string> _equalsIcon{"_equalsIcon", "ui/mark-same"};
};
