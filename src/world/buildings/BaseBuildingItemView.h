#pragma once

#include "engine/ui/Text.h"
#include "protocol/Consts.pb.h"
#include "session/isles/BaseBuildingData.h"
#include "ui/assets/GameAssetView.h"
#include "ui/elements/IDiscountTarget.h"
#include "ui/elements/LevelCounter.h"
#include "ui/progress/ProgressBar.h"
#include "ui/states/StateButtons.h"

namespace world {

/// One building of several: a press on its picture opens it, its button builds it. What that button does now
/// is for derived classes.
class BaseBuildingItemView : public Component, public IDiscountTarget {
 public:
  void SetData(const Ref<BaseBuildingData>& building, const Ref<UserData>& owner, const Ref<UserData>& user);

  const std::vector<protocol::consts::DiscountTargets>& DiscountTargets() const override {
    return *_discountTargets;
  }
  void Setup(const std::vector<Ref<IDiscountArgs>>& discounts) override;

  /// Set before the data.
  uint32_t BuildingTypeId = 0;

  Event<const Ref<BaseBuildingData>&> ActionButtonClickedEvent;
  Event<const Ref<BaseBuildingData>&> ClickedEvent;

  void Awake() override;

 protected:
  virtual void HandleActionButton(const BaseBuildingData& building, const Ref<UserData>& owner,
                                  const Ref<UserData>& user) = 0;
  void RaiseActionButtonClicked() { ActionButtonClickedEvent(_buildingData); }

 private:
  void HandleOpenClicked() { ClickedEvent(_buildingData); }

  Authored<Text> _title{"_title", Field::MAY_MISS};
  Authored<LevelCounter> _levelCounter{"_levelCounter"};
  Authored<GameImage> _miniature{"_miniature"};
  Authored<Button> _openBuildingButton{"_openBuildingButton"};
  Authored<ProgressBarWithTimer> _upgradeProgress{"_upgradeProgress", Field::MAY_MISS};
  Authored<SceneObject> _discountWidget{"_discountWidget"};
  Authored<std::vector<protocol::consts::DiscountTargets>> _discountTargets{"_discountTargets"};
  Ref<BaseBuildingData> _buildingData;
};

/// A window's main picture, and the buildings that stand before it.
class MainBuildingView : public Component {
 public:
  std::vector<Ref<BaseBuildingItemView>> BuildingItems() const { return _buildingItems.All(); }
  /// None for a type that has no place.
  Ref<BaseBuildingItemView> GetBuildingView(uint32_t buildingTypeId) const;
  GameImage& IsleBg() const { return *_isleBg; }
  GameAssetViewRawImage& TreeBg() const { return *_treeBg; }

 private:
  AuthoredList<BaseBuildingItemView> _buildingItems{"_buildingItems"};
  Authored<GameImage> _isleBg{"_isleBg"};
  Authored<GameAssetViewRawImage> _treeBg{"_treeBg"};
};

}  // namespace world
