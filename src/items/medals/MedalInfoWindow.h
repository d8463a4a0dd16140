#pragma once

#include "framework/AbstractViewMediator.h"
#include "session/medals/MedalsController.h"
#include "ui/progress/BacktimeView.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/discounts/DiscountGroup.h"
#include "views/info/CollectionRowView.h"
#include "views/medals/MedalGroupView.h"
#include "views/requirements/RequirementsView.h"
#include "views/rewards/RewardsRender.h"

class ConfirmBuyMedalWindow;

class MedalInfoWindowArgs final : public BaseWindowArgs {
 public:
  /// Of the feature that the medal belongs to.
  Ref<MedalsController> Controller;
  Ref<::MedalData> MedalData;
  /// 0 for the first.
  uint32_t SelectRankId = 0;
};

/// A medal with all its ranks, of which the next one may be bought.
class MedalInfoWindow final : public WindowWhitCloseButton<MedalInfoWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Medals/MedalInfoWindow";

  /// The list that it was opened from stays in sight.
  bool IsFullscreenWindow() const override { return false; }

  Text& Title() const { return *_titleLabel; }
  Text& GroupLabel() const { return *_groupLabel; }
  ::MedalView& MedalView() const { return *_medalView; }
  /// With the price of the next rank.
  ButtonWithCost& BuyButton() const { return *_buyButton; }
  ::RequirementsView& RequirementsView() const { return *_requirementsView; }
  ::RewardsRender& RewardsRender() const { return *_rewardsView; }
  AbstractBacktimeView& DurationLabel() const { return *_durationLabel; }
  ::DiscountGroup& DiscountGroup() const { return *_discountGroup; }
  /// The collections that take the rank.
  CollectionRowView& CollectionRow() const { return *_collectionRow; }
  void SetDescription(const std::string& text);
  /// In the colours of the rank.
  void SetBackground(uint32_t rank);
  /// A view for each rank, up to and with `lastRank`.
  std::vector<Ref<MedalViewSelectable>> DrawMedals(const Ref<MedalData>& medal, uint32_t lastRank);

 private:
  void Awake() override;
  void OnShow(MedalInfoWindowArgs& args) override;

  Authored<Text> _titleLabel{"_titleLabel"};
  Authored<Text> _descriptionLabel{"_descriptionLabel"};
  Authored<Text> _groupLabel{"_groupLabel"};
  Authored<::MedalView> _medalView{"_medalView"};
  Authored<SceneObject> _background{"_background"};
  Authored<ButtonWithCost> _buyButton{"_buyButton"};
  Authored<SceneObject> _medalsContainer{"_medalsContainer"};
  Authored<::RequirementsView> _requirementsView{"_requirementsView"};
  Authored<::RewardsRender> _rewardsView{"_rewardsView"};
  Authored<AbstractBacktimeView> _durationLabel{"_durationLabel"};
  Authored<::DiscountGroup> _discountGroup{"_discountGroup"};
  Authored<CollectionRowView> _collectionRow{"_collectionRow"};
  Template<MedalViewSelectable> _medalViewTemplate{"_medalViewTemplate"};
};

class MedalInfoViewMediator final
    : public AbstractCozyViewMediator<MedalsModel, MedalsEvents, MedalsController, MedalInfoWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<MedalInfoWindow>& view) override;
  uint32_t LastShownRank() const;
  void SelectRank(uint32_t rank);
  void HandleDiscounts();
  void RenderCurrentMedal();
  void ShowDuration();
  void ShowSale(bool isCurrentNext, bool costsSomething);
  void RefreshAchieved(uint32_t medalId);
  void HandleSelected(MedalViewSelectable& view);
  void HandleChanged(const Ref<MedalData>& medal, uint32_t medalId);
  void HandleRemoved(uint32_t medalId);
  void HandleBuy();
  /// It asks for a rank that may no longer be the next.
  void CloseQuestion();

  Ref<MedalData> _medalData;
  Weak<ConfirmBuyMedalWindow> _question;
  std::vector<Ref<MedalViewSelectable>> _medalViews;
  uint32_t _selectedRank = 0;
  /// What share of its price a medal costs now.
  double _priceCoeff = 1;
};
