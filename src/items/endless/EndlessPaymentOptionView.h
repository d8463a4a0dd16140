#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/AuthoredRecords.h"
#include "items/endless/EndlessPaymentOptionsListModel.h"
#include "ui/elements/Labels.h"
#include "ui/renderers/AbstractDataRenderer.h"

class AbstractRewardsRender;
class CanvasGroup;
class GameRawImage;
class GameSkeletalUiAnimation;
class Text;

/// A card of the endless list: what it brings, what it costs, and whether its turn has come.
class EndlessPaymentOptionView final : public AbstractDataRenderer<Ref<CardData>> {
 public:
  /// The player has taken it: it shows that, and vanishes if it is to make room.
  Task<> PlayBuy(bool hide);
  /// Its turn has come.
  Task<> ShowUnlock();

 private:
  struct ResourceValueColorsConfig {
    Authored<int> ResourcesId{"resourcesId"};
    Authored<::Color> Color{"color"};
  };

  void HandleDataChanged() override;
  void ShowLock();
  void ShowAmounts();
  void ShowTaken();

  Authored<Text> _label{"_label"};
  Authored<Text> _vipPointsValue{"_vipPointsValue"};
  Authored<AbstractRewardsRender> _rewardsRender{"_rewardsRender"};
  Authored<SceneObject> _backgroundPaid{"_backgroundPaid"};
  Authored<SceneObject> _backgroundFree{"_backgroundFree"};
  Authored<GameRawImage> _cover{"_cover"};
  Authored<GameSkeletalUiAnimation> _lockAnimation{"_lockAnimation"};
  Authored<SceneObject> _lockOwner{"_lockOwner"};
  /// Seen while it can be taken.
  AuthoredList<SceneObject> _openMarks{"_openMarks"};
  Authored<SceneObject> _vipPoints{"_vipPoints"};
  Authored<GameSkeletalUiAnimation> _idleBlickAnimation{"_idleBlickAnimation"};
  Authored<GameSkeletalUiAnimation> _getMerkerAnimation{"_getMerkerAnimation"};
  Authored<SceneObject> _saleTopMarker{"_saleTopMarker"};
  Authored<SceneObject> _rightArrow{"_rightArrow"};
  AuthoredRecords<ResourceValueColorsConfig> _resourceValueColors{"_resourceValueColors"};
  Template<SimpleIconValue> _resourceAmontTemplate{"_resourceAmontTemplate"};
  Authored<CanvasGroup> _amountOwner{"_amountOwner"};
  Authored<SceneObject> _resourcesAmountOwner{"_resourcesAmountOwner"};
};
