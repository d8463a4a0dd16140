#pragma once

#include "data/cost/Money.h"
#include "engine/scene/AuthoredTable.h"
#include "engine/ui/Button.h"
#include "items/bank/BankOptionAdPlacementView.h"
#include "protocol/ConstsResources.pb.h"
#include "session/bank/BankOptionData.h"
#include "ui/assets/GameAssetView.h"
#include "ui/progress/BacktimeView.h"
#include "views/rewards/RewardsRender.h"

/// What a card of the bank shows. The same option in new arguments is drawn anew.
class BankOptionViewArgs final : public Object {
 public:
  explicit BankOptionViewArgs(Ref<bank::BankOptionData> option) : BankOptionData(std::move(option)) {}

  const Ref<bank::BankOptionData> BankOptionData;
};

/// How much of a resource an offer brings, and how much of it is a bonus.
class BankOptionResourceProfitView final : public Component {
 public:
  void SetProfit(const Money::Part& profit, double bonus);

 private:
  Authored<GameRawImage> _icon{"_icon"};
  Authored<Text> _valueTextField{"_valueTextField"};
  Authored<Text> _bonusValueTextField{"_bonusValueTextField"};
  /// Of the bonus, by the resource.
  AuthoredTable<protocol::consts::Resources, Color> _colors{"_colors"};
};

/// The points that a purchase adds to the player's VIP account; hidden for none.
class VipPointsView final : public Component {
 public:
  void SetPoints(int32_t points);

 private:
  Authored<Text> _valueLabel{"_valueLabel"};
  Authored<SceneObject> _content{"_content"};
};

/// The card of an offer: what it brings, and a button that buys it. The button is off while a purchase of the
/// offer is under way.
class BankOptionView : public AbstractDataRenderer<Ref<BankOptionViewArgs>> {
 public:
  /// None without data.
  Ref<bank::BankOptionData> BankOptionData() const;
  Button& FaqButton() const { return *_faqButton; }

  Event<BankOptionView&> BuyButtonClickEvent;
  /// The player wants to know more about what is inside.
  Event<BankOptionView&> FaqButtonClickEvent;

  void Awake() override;

 protected:
  virtual bool ShowFaqButton() const;
  virtual bool ShowTitle() const;
  virtual void BuyButtonClickHandler() { BuyButtonClickEvent(*this); }
  virtual void FaqButtonClickHandler() { FaqButtonClickEvent(*this); }

  void HandleDataChanged() override;
  void OnDataInvalidated() override { _isProcessingChanged = true; }
  void CommitProperties() override;
  bool ValidateDataImmediately() const override { return true; }
  void StartListenEvents(const Ref<BankOptionViewArgs>& args) override;

 private:
  void ShowPrice();
  void ShowStars();
  void ShowProfit();
  void ShowRewards();
  void ShowSticker();
  void HandleProcessingChanged();

  // Behind the picture, and round the card; the offers take turns with their looks.

  Authored<SceneObject> _ground{"_ground", Field::MAY_MISS};
  Authored<std::vector<std::string>> _groundLooks{"_groundLooks"};
  Authored<SceneObject> _frame{"_frame", Field::MAY_MISS};
  Authored<std::vector<std::string>> _frameLooks{"_frameLooks"};
  Authored<GameAssetViewRawImage> _bgGameRawImage{"_bgGameRawImage"};
  Authored<RewardsRender> _rewardsRender{"_rewardsRender"};
  Authored<Button> _buyButton{"_buyButton"};
  Authored<Button> _faqButton{"_faqButton"};
  Authored<Text> _buyButtonText{"_buyButtonText"};
  Authored<GameRawImage> _buyButtonIcon{"_buyButtonIcon"};
  Authored<SceneObject> _profitContainer{"_profitContainer"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
  Authored<Text> _optionTitle{"_optionTitle"};
  Authored<SceneObject> _starsContainer{"_starsContainer"};
  Authored<GameRawImage> _markerView{"_markerView"};
  Authored<VipPointsView> _vipPointsView{"_vipPointsView"};
  Authored<BankOptionAdPlacementView> _adPlacementView{"_adPlacementView", Field::MAY_MISS};
  Template<BankOptionResourceProfitView> _resourceProfitTemplate{"resourceProfitTemplate"};
  std::vector<Ref<BankOptionResourceProfitView>> _profits;
  bool _isProcessingChanged = false;
};
