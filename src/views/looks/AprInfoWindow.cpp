/*
 * Runs the window of one look, with its texts, rewards, requirements and duration, and the buttons
 * to leaf, use and buy. OnShow makes a mediator, which subscribes to the events and buttons and
 * then shows the look from the window's arguments. Each later refresh goes through ShowApr too,
 * which stores _currentAprData and updates the view, the buttons and the discount badge from it. A
 * purchase starts from a confirmation dialog and runs as a coroutine, and BuyProcessCount in the
 * model keeps another dialog from opening meanwhile.
 */
#include "views/looks/AprInfoWindow.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/rewards/RewardInfoExt.h"
#include "data/rows/DicPlayerExt.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/TimeUtils.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/discounts/IDiscountHandler.h"
#include "session/managers/MedalsManager.h"
#include "session/requirements/RequirementsInfoProvider.h"
#include "session/user/UserManager.h"
#include "views/info/CollectionRowHelper.h"
#include "views/looks/ConfirmBuyAprWindow.h"

using aprs::AprData;
using GameLocalization::GetValue;
using protocol::consts::VIEWS_REWARD;

namespace {

std::string FormatDuration(float seconds) {
  return GetValue("APRS/DURATION") + " " + TimeUtils::Format(seconds);
}

/// A purchase under way, however it ends.
class BuyProcess {
 public:
  // The destructor takes back what is added here, so the count also falls when the awaited call
  // throws. Copying is forbidden because a copy would count down without having counted up.
  explicit BuyProcess(Ref<aprs::AprsModel> model) : _model(std::move(model)) { ++_model->BuyProcessCount; }
  BuyProcess(const BuyProcess&) = delete;
  ~BuyProcess() { --_model->BuyProcessCount; }

 private:
  // Holding the model keeps the counter there until the destructor has run.
  const Ref<aprs::AprsModel> _model;
};

// The parameters are taken by value because the coroutine outlives the call that starts it;
// references could dangle once it is suspended.
Task<> Buy(Ref<aprs::AprsModel> model, Ref<AprData> data, uint32_t medalId) {
  // If the question was about medal 7 and the look has moved on to medal 8, nothing is bought.
  if (data->IsAprAchieved() || data->CurrentMedal()->Id() != medalId) {
    // It has come while the question was open. Its next rank would cost something else.
    co_return;
  }
  // It is made after the checks, so a dropped purchase isn't counted, and it lives across the
  // co_await until the coroutine ends.
  const BuyProcess process(model);
  co_await model->Game()->Get<MedalsManager>()->Controller()->BuyMedal(medalId);
}

}  // namespace

void AprInfoView::SetAprData(const Ref<AprData>& data) {
  const auto& medal = *data->CurrentMedal()->Data();
  const auto& apr = data->CurrentApr();
  // A look may have no current apr; it then counts as an ordinary one.
  const bool isLegendary = apr && AprDicExt::IsSpecialOrIndividual(*apr->Data());
  _title->SetText(data->Title());
  _desc->SetText(MedalDicExt::GetDescription(medal));
  _legendaryViewStub->SetActive(isLegendary);

  const auto requirements =
      Make<RequirementsInfoProvider>(data->User(), data->LoggedUser(), medal.restrictions());
  requirements->RestrictionsTitle = GetValue("REQUIREMENTS_FOR_OBTAINING");
  _requirementsView->SetData(requirements);

  auto rewards = RewardInfoExt::ToRewardDataArray(medal.rewards());
  // The look itself is seen already.
  std::erase_if(rewards, [](const auto& reward) { return reward.RewardId() == VIEWS_REWARD; });
  // This is asked after the filter: a medal that brings nothing but the look shows no rewards. A
  // legendary look shows its stub and no rewards, whatever the medal brings.
  const bool hasRewards = !isLegendary && !rewards.empty();
  _rewardsRender->GetObject().SetActive(hasRewards);
  if (hasRewards) {
    _rewardsRender->SetRewards(std::move(rewards)).Render();
  }
  ShowDuration(*data);
  CollectionRowHelper::RenderAprCollectionRow(*_collectionRow, *data->CurrentMedal());
}

void AprInfoView::ShowDuration(const AprData& data) {
  const uint64_t duration = data.CurrentMedal()->Data()->duration();
  // Either value is enough to show the label, and a back time wins over the duration. Without a
  // back time, a duration of 60000 ms is shown as a fixed text for 60 seconds.
  _durationLabel->GetObject().SetActive(duration || data.Backtime());
  _durationLabel->FormatBackTimeCallback = FormatDuration;
  _durationLabel->SetBackTime(data.Backtime());
  if (!data.Backtime()) {
    _durationLabel->SetCustomStaticText(FormatDuration(TimeUtils::MsToSec(duration)));
  }
}

void AprInfoWindow::OnShow(AprInfoWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  const auto& controller = args.AprsController;
  Own(Make<AprInfoWindowMediator>(this, controller->Model(), controller->Events(), controller));
}

void AprInfoWindow::SetCurrentAprData(const Ref<AprData>& data) {
  const auto& apr = data->CurrentApr();
  _aprView->SetAssetId(apr ? AprDicExt::Get1024AssetId(*apr->Data()) : "");
  _aprInfoView->SetAprData(data);
  _discountView->SetAprData(data);
}

void AprInfoWindowMediator::SetupView(const Ref<AprInfoWindow>& view) {
  Listen(Events(), &aprs::AprsEvents::AprChangedEvent, {this, &AprInfoWindowMediator::HandleAprChanged});
  Listen(Events(), &aprs::AprsEvents::OwnerChangedEvent, {this, &AprInfoWindowMediator::ShowAgain});
  Listen(Events(), &aprs::AprsEvents::DictProviderChanged, {this, &AprInfoWindowMediator::ShowAgain});
  // Among the looks of another player the use button stays hidden, so news of what is worn would
  // change nothing here.
  if (Model()->IsOwn()) {
    Listen(Model()->User(), &UserData::OnUserAprChangedEvent, {this, &AprInfoWindowMediator::HandleApplied});
  }
  // The bound number is the step that ShowNext takes through the list.
  view->PrevButton().ClickedEvent += {this, &AprInfoWindowMediator::ShowNext, -1};
  view->NextButton().ClickedEvent += {this, &AprInfoWindowMediator::ShowNext, 1};
  view->UseButton().ClickedEvent += {this, &AprInfoWindowMediator::HandleUse};
  view->BuyButton().ClickedEvent += {this, &AprInfoWindowMediator::HandleBuy};

  const auto& args = *view->WindowArgs();
  // With a single look there is nowhere to leaf to. Switching the buttons off also keeps ShowNext
  // from taking a remainder by 0 when the list is empty.
  const bool hasOthers = args.AprsList.size() > 1;
  view->PrevButton().SetInteractable(hasOthers);
  view->NextButton().SetInteractable(hasOthers);
  _currentIndex =
      static_cast<int32_t>(std::ranges::find(args.AprsList, args.AprData) - args.AprsList.begin());
  ShowApr(args.AprData);
}

void AprInfoWindowMediator::ShowNext(int32_t by) {
  const auto& list = View()->WindowArgs()->AprsList;
  const auto count = static_cast<int32_t>(list.size());
  // Adding the count keeps the remainder from being negative. With 5 looks, a step back from 0
  // gives (0 - 1 + 5) % 5 = 4, and a step on from 4 gives (4 + 1 + 5) % 5 = 0.
  _currentIndex = (_currentIndex + by + count) % count;
  ShowApr(list[static_cast<size_t>(_currentIndex)]);
}

void AprInfoWindowMediator::ShowApr(const Ref<AprData>& data) {
  // The field must be set before ValidateOpportunityToBuy, which reads it instead of taking the
  // look as an argument.
  _currentAprData = data;
  const auto& apr = data->CurrentApr();
  Debug::Log("show apr with id: {0}", apr ? apr->Id() : 0);
  const auto& worn = Model()->User()->Apr();
  // False as well when nothing is worn or the look has no current apr; the use button checks for
  // the latter itself.
  const bool isWorn = apr && worn && apr->Id() == worn->Id();
  View()->UseButton().GetObject().SetActive(Model()->IsOwn() && data->IsAprAchieved() && apr && !isWorn);
  View()->SetCurrentAprData(data);
  ValidateOpportunityToBuy();
  // SetCurrentAprData has to come first, because the badge compares discounts with the medal of
  // the look that it was given there. A model without a handler leaves the badge as it is.
  if (const auto& discounts = Model()->DiscountHandler) {
    discounts->Handle(View()->DiscountView());
  }
}

void AprInfoWindowMediator::ValidateOpportunityToBuy() {
  const bool isOpen = Model()->IsOwn() && !_currentAprData->IsAprAchieved() &&
                      _currentAprData->IsAvailToBuy(Model()->User()->Medals);
  auto& button = View()->BuyButton();
  button.GetObject().SetActive(isOpen);
  // The price is read anew at each refresh, since the same look can be at another medal by then.
  if (isOpen) {
    button.Price().Init(Model()->Game()->Get<UserManager>()->Payer(),
                        Money::FromResourceSet(_currentAprData->CurrentMedal()->Data()->price()));
  }
}

void AprInfoWindowMediator::HandleAprChanged(const Ref<AprData>& data, uint32_t /*medalId*/) {
  // Changes of other looks need no redraw, because ShowApr reads a look afresh when the player
  // leafs to it.
  if (data == _currentAprData) {
    ShowAgain();
  }
}

void AprInfoWindowMediator::HandleApplied(const Ref<AprDicWrapper>& apr) {
  Debug::Log("applied: {0}", apr->Id());
  ShowAgain();
}

// What is passed on is the id of the medal, whereas ShowApr compares the ids of aprs to tell what
// is worn.
void AprInfoWindowMediator::HandleUse() { Controller()->ApplyApr(_currentAprData->CurrentMedal()->Id()); }

void AprInfoWindowMediator::HandleBuy() {
  // The count rises only when Buy has passed its checks, so this stops a new question during a
  // running purchase, not while another question is merely open.
  if (Model()->BuyProcessCount > 0) {
    Debug::LogWarning("ShowBuyAprConfirmation Skipped Reason BuyProcessRunning ProcessCount: {0}",
                      Model()->BuyProcessCount);
    return;
  }
  // Model, look and medal id are captured by value, as the player may leaf on while the question
  // is open. Buy then gets what was asked about, not what the window shows by that time, and
  // doesn't need the mediator any more.
  const auto buy = [model = Model(), data = _currentAprData,
                    medalId = _currentAprData->CurrentMedal()->Id()] {
    Routine::Start(Buy(model, data, medalId));
  };
  const auto dialog = ConfirmBuyAprWindow::Show(_currentAprData, buy);
  // The dialog has a badge of its own, which the handler has to fill separately from the one in
  // this window.
  if (const auto& discounts = Model()->DiscountHandler) {
    discounts->Handle(dialog->DiscountView());
  }
}

COMPONENT(AprInfoView);
COMPONENT(AprInfoWindow);
