/*
 * Keeps the model of the endless list in step with the server and tells the views of each step by
 * events. An answer goes through HandleOptions into the model and out as OptionsChangedEvent,
 * after which the timer of the last chance is set anew. A purchase goes from TryBuy to the bank
 * and comes back through HandlePurchase, which marks the card and links the chain again. When the
 * timer fires, HandleDiscountOffer raises a flag in the model, for which the popup scheduled in
 * HandleRun waits.
 */
#include "items/endless/EndlessPaymentOptionsListController.h"

#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "framework/TriggersAccumulator.h"
#include "items/endless/EndlessPaymentOptionsListDiscountWindow.h"
#include "net/services/ServiceFactory.h"
#include "net/services/ServicesService.h"
#include "protocol/DicBank.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/bank/BankController.h"
#include "session/billing/BillingEvents.h"
#include "ui/windows/PopupController.h"

using Self = EndlessPaymentOptionsListController;

EndlessPaymentOptionsListController::EndlessPaymentOptionsListController(
    Ref<EndlessPaymentOptionsListModel> model, Ref<EndlessPaymentOptionsListEvents> events,
    Ref<bank::BankController> bank, Ref<bank::BillingEvents> billingEvents)
    : AbstractController(std::move(model), std::move(events)),
      _bank(std::move(bank)),
      _billingEvents(std::move(billingEvents)) {}
EndlessPaymentOptionsListController::~EndlessPaymentOptionsListController() = default;

void EndlessPaymentOptionsListController::OnMade() {
  AbstractController::OnMade();
  _discountOfferInvoker = Make<BackTime::DelayedCall>(this, &Self::HandleDiscountOffer);
}

void EndlessPaymentOptionsListController::Dispose() {
  AbstractController::Dispose();
  // Emptied before the call, so that a second Dispose finds nothing left to dispose.
  if (const auto invoker = std::exchange(_discountOfferInvoker, {})) {
    invoker->Dispose();
  }
}

void EndlessPaymentOptionsListController::HandleRun() {
  using Popups = PopupScheduleManager;
  const auto model = Model();
  _discountPopup =
      Make<Popups::Args>(Popups::FORCE_RUN | Popups::WORLD_MOVEMENT | Popups::POPUP_COUNT_CHANGED);
  _discountPopup->RepeatTimes = Popups::ALWAYS;
  _discountPopup->OpenAction = [this] { ShowDiscountOffer(); };
  // Scheduled once, whether or not there is a list: the condition holds it back until
  // HandleDiscountOffer raises the flag, and also if the last card has been taken by then.
  model->Game()->Get<Popups>()->ScheduleOpenWindow(
      _discountPopup,
      {[this] { return Model()->IsAwaiteShowDiscountOffer && !Model()->GetCards().empty(); }});

  Listen(model->DictProvider(), &IDictProvider::ChangedEvent, {this, &Self::HandleListMayHaveCome});
  Listen(model->User()->Triggers(), &TriggersAccumulator::UpdateEvent, {this, &Self::HandleListMayHaveCome});
  if (_bank) {
    // Either source can report a purchase. HandlePurchase drops a second report of the same card,
    // and those of options that have no card here.
    Listen(_bank->Events(), &bank::BankEvents::DoExchangeSuccessEvent, {this, &Self::HandlePurchase});
    Listen(_billingEvents, &bank::BillingEvents::BuyOptionSuccessEvent, {this, &Self::HandlePurchase});
    Listen(_billingEvents, &bank::BillingEvents::InitEvent, {this, &Self::HandleProductsChanged});
  }
}

void EndlessPaymentOptionsListController::HandleStop() {
  if (const auto popups = Model()->Game()->Get<PopupScheduleManager>()) {
    popups->UnScheduleOpenWindow(_discountPopup);
  }
  _discountOfferInvoker->Cancel();
}

// What the server offers

void EndlessPaymentOptionsListController::RequestForShow() {
  // The flag goes up before the request; the entry point's HandleOptionsChanged takes it down when
  // it opens the window.
  Model()->RequestedShowList = true;
  UpdateOptions();
}

void EndlessPaymentOptionsListController::UpdateOptions() {
  AddRequestToken(ServiceFactory::GetService<ServicesService>()->GetEndlessPaymentOptions())
      ->AddResultHandler({this, &Self::HandleOptions});
}

void EndlessPaymentOptionsListController::HandleOptions(AnswerToken<Answer>& token) {
  Model()->SetInfo(*token.Result());
  TellOptionsChanged();
  // Where nobody could show it the player has gone on to something else.
  Model()->RequestedShowList = false;
  CompleteInit();
  Events()->EndlessPaymentOptionsReceivedEvent();
}

void EndlessPaymentOptionsListController::TellOptionsChanged() {
  Events()->OptionsChangedEvent();
  TryToPlanDiscountOffer();
}

void EndlessPaymentOptionsListController::HandleListMayHaveCome() {
  // The order in the second condition matters: the cards are looked at, rebuilt, and looked at
  // again, so the event goes out only if the rebuild has brought some.
  if (!Model()->TryGetCurrentList()) {
    UpdateOptions();
  } else if (Model()->AllCards().empty() && Model()->RebuildCards() && !Model()->AllCards().empty()) {
    // The server had named it before its row was here.
    TellOptionsChanged();
  }
}

void EndlessPaymentOptionsListController::HandleProductsChanged() {
  // Before a slow store has told what it sells, its cards are missing.
  if (Model()->RebuildCards()) {
    TellOptionsChanged();
  }
}

// Taking a card

bool EndlessPaymentOptionsListController::TryBuy(const CardData& card) {
  if (!_bank || !card.IsOpen() || card.Option->IsProcessing()) {
    return false;
  }
  _bank->BuyOption(card.Option);
  // True means only that the bank has been asked; the card isn't complete before the success is
  // reported.
  return true;
}

void EndlessPaymentOptionsListController::HandlePurchase(const Ref<bank::BankOptionData>& option) {
  const auto model = Model();
  const auto card = model->TryGetCard(*option);
  if (!card || card->IsComplete()) {
    return;
  }
  // Asked before the card is marked, since what is shown moves on with that. With six cards and
  // room for four, 1 to 4 are in view; when 1 is taken, the card behind 4 is next, so it is 5. If
  // the last card is in view already, next is empty.
  const auto shown = model->GetCardForDisplay();
  card->SetupPurchased();
  model->ReLink();
  const Ref<CardData> next = shown.back()->Node.Next;
  Debug::Log("EO.HandlePurchaseSuccess: {0} , Next: {1}", card->ToString(), next ? next->ToString() : "");
  Events()->BuySuccessEvent(card, next);
}

// The last chance

bool EndlessPaymentOptionsListController::TryToPlanDiscountOffer() {
  // HandlePurchase doesn't come through here. If the last card is taken, the timer still fires,
  // and HandleDiscountOffer then finds nothing to offer.
  const auto list = Model()->TryGetCurrentList();
  const bool isPlanned = list && !Model()->GetCards().empty();
  if (isPlanned) {
    _discountOfferInvoker->SetDelay(list->BackTime);
  } else {
    _discountOfferInvoker->Cancel();
  }
  return isPlanned;
}

void EndlessPaymentOptionsListController::HandleDiscountOffer() {
  const auto model = Model();
  model->IsAwaiteShowDiscountOffer = !model->GetCards().empty();
  if (model->IsAwaiteShowDiscountOffer) {
    // The flag has to be set before this, since the popup's condition reads it.
    model->Game()->Get<PopupScheduleManager>()->OpenNextAvaliableWindow(PopupScheduleManager::FORCE_RUN);
  }
  Events()->OptionsListTimeOutEvent();
}

void EndlessPaymentOptionsListController::ShowDiscountOffer() {
  const auto model = Model();
  model->Game()->Application().PopupController().Show<EndlessPaymentOptionsListDiscountWindow>(
      Make<EndlessPaymentOptionsListDiscountWindowArgs>(model->LastList(), this));
  // Without this the condition would stay true, and a popup that repeats ALWAYS could come again.
  model->IsAwaiteShowDiscountOffer = false;
}

void EndlessPaymentOptionsListController::ApplyDiscount(const EndlessPaymentOptionListData& listData) {
  Model()->SetIsDiscountEnabled(listData.ListDic->show_discount());
}

void EndlessPaymentOptionsListController::Reset() {
  // If the cheaper cards are on, this puts an empty answer in place of what the server told. If
  // not, the cards stay, and just the list is forgotten.
  Model()->SetIsDiscountEnabled(false);
  Model()->ResetList();
}
