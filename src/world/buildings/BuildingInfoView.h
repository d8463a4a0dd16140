#pragma once

#include "session/isles/UserIsle.h"
#include "ui/assets/GameImage.h"
#include "ui/elements/IDiscountTarget.h"
#include "ui/elements/LevelCounter.h"
#include "ui/states/ComponentWithStates.h"
#include "views/underway/WorkView.h"

class DiscountInfoTitledListElement;
class RequirementsView;

namespace world {

/// What a building's next level brings.
class BuildingNextLevelView final : public Component {
 public:
  void SetData(const BaseBuildingData& building, const Dicts& dicts);

 private:
  Authored<Text> _titleLabel{"_titleLabel"};
  Authored<Text> _upgradeTextLabel{"_upgradeTextLabel"};
  Authored<GameImage> _miniature{"_miniature", Field::MAY_MISS};
};

enum class BuildingInfoBuildViewStates { Default, Sale };

/// Offers a building's next level: what it brings and takes, and for the owner a button that begins it.
class BuildingInfoBuildView final : public ComponentWithStates<BuildingInfoBuildViewStates>,
                                    public IDiscountTarget {
 public:
  void SetData(const BaseBuildingData& building, const Ref<UserData>& owner, const Ref<UserData>& user,
               const Dicts& dicts);
  Button& BuildButton() const { return *_buildButton; }

  const std::vector<protocol::consts::DiscountTargets>& DiscountTargets() const override {
    return *_discountTargets;
  }
  void Setup(const std::vector<Ref<IDiscountArgs>>& discounts) override;

 private:
  Authored<BuildingNextLevelView> _nextLevel{"_nextLevel"};
  /// Only for the owner.
  Authored<SceneObject> _offer{"_offer"};
  Authored<Text> _durationLabel{"_durationLabel"};
  Authored<Button> _buildButton{"_buildButton"};
  Authored<Text> _buildCaption{"_buildCaption"};
  Authored<RequirementsView> _requirementsView{"_requirementsView"};
  Authored<DiscountInfoTitledListElement> _discountInfo{"_discountInfo"};
  Authored<std::vector<protocol::consts::DiscountTargets>> _discountTargets{"_discountTargets"};
};

/// The next level is under way.
class BuildingInfoAccelerateView final : public Component {
 public:
  void SetData(const BaseBuildingData& building, const Dicts& dicts);
  WorkView& Work() const { return *_work; }

 private:
  Authored<BuildingNextLevelView> _nextLevel{"_nextLevel"};
  Authored<WorkView> _work{"_work"};
};

/// A building's panel: what it is, and below that its next level, the work on that, or that there is none.
/// Its mediator decides which.
class BaseBuildingInfoView : public Component {
 public:
  void ShowTexts(const BaseBuildingData& building, const Dicts& dicts);

  // One at a time.

  Ref<BuildingInfoBuildView> ShowDefaultState(const BaseBuildingData& building, const Ref<UserData>& owner,
                                              const Ref<UserData>& user, const Dicts& dicts);
  Ref<BuildingInfoAccelerateView> ShowBuildingState(const BaseBuildingData& building, const Dicts& dicts);
  void ShowMaxLevelState();
  void ClearContent();

  Event<> RequestStartBuildEvent;
  Event<> RequestAccelerateBuildEvent;
  Event<> RequestCancelBuildEvent;

  /// The window closes.
  void End();
  void OnDestroy() override { End(); }

 protected:
  void SetMediator(Ref<Object> mediator) { _mediator = std::move(mediator); }

 private:
  // `Event`s can't be subscribed to each other.
  void BuildClickHandler() { RequestStartBuildEvent(); }
  void AccelerateClickHandler() { RequestAccelerateBuildEvent(); }
  void CancelClickHandler() { RequestCancelBuildEvent(); }

  Authored<Text> _titleLabel{"_titleLabel"};
  Authored<Text> _descLabel{"_descLabel"};
  Authored<LevelCounter> _levelCounter{"_levelCounter"};
  Authored<GameImage> _miniature{"_miniature", Field::MAY_MISS};
  Authored<SceneObject> _contentContainer{"_contentContainer"};
  Template<BuildingInfoBuildView> _buildViewTemplate{"_buildViewTemplate"};
  Template<BuildingInfoAccelerateView> _accelerateViewTemplate{"_accelerateViewTemplate"};
  Template<SceneObject> _buildingInfoMaxLevelView{"_buildingInfoMaxLevelView"};
  Ref<Object> _mediator;
};

/// Of a player's isle.
class BuildingInfoView final : public BaseBuildingInfoView {
 public:
  void Init(const Ref<UserIsle>& isle, uint32_t buildingTypeId);
};

}  // namespace world
