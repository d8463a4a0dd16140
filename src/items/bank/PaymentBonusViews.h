/*
 * Declares two views of one payment bonus, a banner in the bank and a chest on the main screen,
 * and a mediator for each that works from the bonus model, events and controller. A mediator
 * receives its view in SetupView and has a Refresh of its own, while the view holds the scene
 * fields and a reference to its mediator. The chest is also a source of tooltip data, and the
 * tooltip class takes a reference to the bonus model as its data.
 */
#pragma once

#include "framework/AbstractViewMediator.h"
#include "items/bank/BankGalleryView.h"
#include "session/bank/PaymentBonus.h"
#include "ui/assets/GameAnimatedButton.h"
#include "ui/progress/BacktimeView.h"
#include "ui/tooltips/ToolTipData.h"
#include "views/rewards/RewardsRender.h"

// What a payment brings on top, for some time: in the bank, and on the main screen.

/// A banner in the bank's gallery, as soon as there is a bonus.
class BankPaymentBonusView final : public Component {
 public:
  void Show(const bank::PaymentBonusModel& bonus);

  void Start() override;
  void OnDestroy() override;

 private:
  Authored<BankGalleryView> _bankGalleryView{"_bankGalleryView"};
  /// All that follows.
  Authored<SceneObject> _banner{"_banner"};
  Authored<GameRawImage> _bannerView{"_bannerView"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
  Authored<RewardsRender> _rewardsRender{"_rewardsRender"};
  Authored<Text> _bonusDescription{"_bonusDescription"};
  // Held as a plain Object because the mediator class is declared further down and itself names
  // this view as a template argument.
  Ref<Object> _mediator;
  bool _isInGallery = false;
};

/// The chest on the main screen. It leads into the bank.
class PaymentBonusView final : public Component, public IToolTipDataProvider {
 public:
  ::GameAnimatedButton& GameAnimatedButton() const { return *_gameAnimatedButton; }
  AbstractBacktimeView& BacktimeView() const { return *_backtimeView; }
  Ref<BaseToolTipData> GetData() override;

  void Start() override;
  void OnDestroy() override;

 private:
  void HandleAnimationReady(IGameAnimation& animation);

  Authored<::GameAnimatedButton> _gameAnimatedButton{"_gameAnimatedButton"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
  Ref<Object> _mediator;
};

// Fixes the model, events and controller, so that the mediators below differ only in their view. A
// further view of the bonus needs just its own class here.
template <class View>
using AbstractPaymentBonusMediator =
    AbstractCozyViewMediator<bank::PaymentBonusModel, bank::PaymentBonusEvents, bank::PaymentBonusController,
                             View>;

class BankPaymentBonusViewMediator final : public AbstractPaymentBonusMediator<BankPaymentBonusView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<BankPaymentBonusView>& view) override;
  void Refresh();
};

// Unlike the banner's mediator, this one also has a handler for clicks on its view.
class PaymentBonusViewMediator final : public AbstractPaymentBonusMediator<PaymentBonusView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<PaymentBonusView>& view) override;
  void Refresh();
  void HandleChestClicked();
};

/// Tells what is in the chest.
class ChestToolTipView final : public BaseToolTip<Ref<bank::PaymentBonusModel>> {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/ChestToolTipView";

 private:
  void HandleDataChanged() override;

  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<RewardsRender> _rewardsRender{"_rewardsRender"};
};
