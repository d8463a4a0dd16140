#pragma once

#include "framework/AbstractViewMediator.h"
#include "session/looks/AprsController.h"
#include "ui/progress/BacktimeView.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/info/CollectionRowView.h"
#include "views/looks/AprDiscountView.h"
#include "views/requirements/RequirementsView.h"
#include "views/rewards/RewardsRender.h"

class AprInfoWindowArgs final : public BaseWindowArgs {
 public:
  Ref<aprs::AprData> AprData;
  /// What the player can leaf through.
  aprs::AprsModel::AprDatas AprsList;
  /// Of the feature that the looks belong to.
  Ref<aprs::AprsController> AprsController;
};

/// What a look is called, what it brings and asks for, and how long it stays.
class AprInfoView final : public Component {
 public:
  void SetAprData(const Ref<aprs::AprData>& data);

 private:
  void ShowDuration(const aprs::AprData& data);

  Authored<Text> _title{"_title"};
  Authored<Text> _desc{"_desc"};
  Authored<AbstractRewardsRender> _rewardsRender{"_rewardsRender"};
  Authored<RequirementsView> _requirementsView{"_requirementsView"};
  /// For special looks, and those that belong to one player.
  Authored<SceneObject> _legendaryViewStub{"_legendaryViewStub"};
  Authored<AbstractBacktimeView> _durationLabel{"_durationLabel"};
  Authored<CollectionRowView> _collectionRow{"_collectionRow"};
};

/// One look, seen large, to be bought or put on.
class AprInfoWindow final : public WindowWhitCloseButton<AprInfoWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Aprs/AprInfoWindow";

  /// The list that it was opened from stays in sight.
  bool IsFullscreenWindow() const override { return false; }

  Button& PrevButton() const { return *_prevButton; }
  Button& NextButton() const { return *_nextButton; }
  Button& UseButton() const { return *_useButton; }
  /// With its price.
  ButtonWithCost& BuyButton() const { return *_buyButton; }
  Ref<AprDiscountView> DiscountView() const { return Ref<AprDiscountView>(_discountView.Get()); }
  void SetCurrentAprData(const Ref<aprs::AprData>& data);

 protected:
  void OnShow(AprInfoWindowArgs& args) override;

 private:
  Authored<Button> _prevButton{"_prevButton"};
  Authored<Button> _nextButton{"_nextButton"};
  Authored<Button> _useButton{"_useButton"};
  Authored<ButtonWithCost> _buyButton{"_buyButton"};
  Authored<GameAssetViewRawImage> _aprView{"_aprView"};
  Authored<AprInfoView> _aprInfoView{"_aprInfoView"};
  Authored<AprDiscountView> _discountView{"_discountView"};
};

class AprInfoWindowMediator final : public AbstractCozyViewMediator<aprs::AprsModel, aprs::AprsEvents,
                                                                    aprs::AprsController, AprInfoWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<AprInfoWindow>& view) override;
  void ShowNext(int32_t by);
  void ShowApr(const Ref<aprs::AprData>& data);
  void ShowAgain() { ShowApr(_currentAprData); }
  void ValidateOpportunityToBuy();
  void HandleAprChanged(const Ref<aprs::AprData>& data, uint32_t medalId);
  void HandleApplied(const Ref<AprDicWrapper>& apr);
  void HandleUse();
  void HandleBuy();

  int32_t _currentIndex = 0;
  Ref<aprs::AprData> _currentAprData;
};
