/*
 * Shows the payment bonus as a banner in the bank's gallery, as an animated chest button and as
 * the tooltip of that chest. Banner and chest each make a mediator in Start if a bank is running;
 * it draws at once and again with every PaymentBonusChangedEvent, until OnDestroy disposes of it.
 * The tooltip has no mediator and reads the model that it gets as its data.
 */
#include "items/bank/PaymentBonusViews.h"

#include "data/cost/PaymentBonusesDicExt.h"
#include "data/rewards/RewardInfoExt.h"
#include "data/rows/DicOptionsExt.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "items/bank/Bank.h"
#include "protocol/Common.pb.h"
#include "protocol/DicBank.pb.h"
#include "protocol/DicOptions.pb.h"
#include "resources/animated/SkeletalUiButtonAnimation.h"
#include "session/managers/BankManager.h"

using bank::PaymentBonusEvents;
using bank::PaymentBonusModel;

namespace {

// Serves both views, which hold the result as a plain Object since they only need to dispose of
// it. It is empty without a running bank, and OnDestroy allows for that.
template <class Mediator, class View>
Ref<Object> MediatorOf(View& view) {
  const auto manager = Bank::Running();
  if (!manager) {
    return {};
  }
  return Make<Mediator>(Ref<View>(&view), manager->PaymentBonusModel(), manager->PaymentBonusEvents(),
                        manager->PaymentBonusController());
}

void ShowRewards(RewardsRender& view, const PaymentBonusModel& bonus) {
  const auto& rewards = bonus.CurrentRewards;
  view.SetRewards(RewardInfoExt::ToRewardDataArray({rewards.begin(), rewards.end()})).Render();
}

}  // namespace

void BankPaymentBonusView::Start() { _mediator = MediatorOf<BankPaymentBonusViewMediator>(*this); }

void BankPaymentBonusView::OnDestroy() {
  // Emptying the field first keeps the mediator from being disposed of twice.
  if (const auto mediator = std::exchange(_mediator, {})) {
    mediator->Dispose();
  }
}

// Uses the current row without testing it, so Refresh asks IsBonusValid before it calls this.
void BankPaymentBonusView::Show(const PaymentBonusModel& bonus) {
  const auto& row = *bonus.CurrentPaymentBonusesDic;
  PaymentBonusesDicExt::Props props;
  // Also fills the props, which the Replacer needs below to complete the text.
  const std::string key = PaymentBonusesDicExt::GetLocaleKeyForBank(row, props);
  _backtimeView->SetBackTime(bonus.CurrentBackime);
  _bannerView->SetAssetId(PaymentBonusesDicExt::GetBannerAssetId(row));
  ShowRewards(*_rewardsRender, bonus);
  _bonusDescription->SetText(StringExt::Replacer(GameLocalization::GetValue(key), props));
  // The banner enters the gallery with the first bonus shown. Later calls only change what is on
  // it; without the flag, each change of the bonus would add it again.
  if (!std::exchange(_isInGallery, true)) {
    _bankGalleryView->AddElement(*_banner);
  }
}

void BankPaymentBonusViewMediator::SetupView(const Ref<BankPaymentBonusView>&) {
  Listen(Events(), &PaymentBonusEvents::PaymentBonusChangedEvent,
         {this, &BankPaymentBonusViewMediator::Refresh});
  // The event tells only of later changes, so a bonus that is already there is drawn here.
  Refresh();
}

void BankPaymentBonusViewMediator::Refresh() {
  // Until there is a valid bonus, the banner stays out of the gallery.
  if (Model()->IsBonusValid()) {
    View()->Show(*Model());
  }
}

void PaymentBonusView::Start() {
  // Comes before the mediator, whose first Refresh sets the asset: an animation that is ready at
  // once is heard, too.
  Listen(_gameAnimatedButton->GameAnimationView(), &GameAnimationView::AnimationReadyEvent,
         {this, &PaymentBonusView::HandleAnimationReady});
  _mediator = MediatorOf<PaymentBonusViewMediator>(*this);
}

void PaymentBonusView::OnDestroy() {
  if (const auto mediator = std::exchange(_mediator, {})) {
    mediator->Dispose();
  }
}

void PaymentBonusView::HandleAnimationReady(IGameAnimation& animation) {
  // Other kinds of animation fail the cast and are left as they are.
  if (auto* button = dynamic_cast<SkeletalUiButtonAnimation*>(&animation)) {
    button->SetDemoMode(true);
  }
}

Ref<BaseToolTipData> PaymentBonusView::GetData() {
  // The tooltip gets the shared model, so it shows the bonus as it stands when the tooltip is
  // drawn.
  return Make<ToolTipData<Ref<PaymentBonusModel>>>(ChestToolTipView::TOOL_TIP_ID,
                                                   Game::Instance()->Get<BankManager>()->PaymentBonusModel());
}

void PaymentBonusViewMediator::SetupView(const Ref<PaymentBonusView>& view) {
  Listen(Events(), &PaymentBonusEvents::PaymentBonusChangedEvent, {this, &PaymentBonusViewMediator::Refresh});
  Listen(view->GameAnimatedButton(), &GameAnimatedButton::ClickEvent,
         {this, &PaymentBonusViewMediator::HandleChestClicked});
  Refresh();
}

void PaymentBonusViewMediator::Refresh() {
  // Handles both cases, so a bonus that ends while the view is there takes the chest and its timer
  // away.
  const bool isValid = Model()->IsBonusValid();
  View()->GameAnimatedButton().GetObject().SetActive(isValid);
  View()->GameAnimatedButton().SetAssetId(
      isValid ? PaymentBonusesDicExt::GetAnimationAssetId(*Model()->CurrentPaymentBonusesDic) : "");
  View()->BacktimeView().SetBackTime(isValid ? Model()->CurrentBackime : Ref<BackTime>());
}

void PaymentBonusViewMediator::HandleChestClicked() {
  // The row's tab_id serves as the option type whose tab the bank opens with. Without a row the
  // click does nothing.
  if (const auto& bonus = Model()->CurrentPaymentBonusesDic) {
    Game::Instance()->Get<BankManager>()->ShowBankWindow(
        static_cast<protocol::dic::OptionTypesDic::OptionType>(bonus->tab_id()),
        WindowOpenReasonSource::PaymentBonus);
  }
}

void ChestToolTipView::HandleDataChanged() {
  const auto& bonus = Data()->CurrentPaymentBonusesDic;
  // The model is shared and may have lost its bonus by now; then the texts and rewards stay
  // untouched.
  if (!bonus) {
    return;
  }
  PaymentBonusesDicExt::Props props;
  // Fills the props along with the title, so it has to run before the Replacer.
  const std::string title = PaymentBonusesDicExt::GetToolTipText(*bonus, props);
  _title->SetText(StringExt::Replacer(title, props));
  _description->SetText(PaymentBonusesDicExt::GetDescription(*bonus));
  ShowRewards(*_rewardsRender, *Data());
}

COMPONENT(BankPaymentBonusView);
COMPONENT(PaymentBonusView);
COMPONENT(ChestToolTipView);
