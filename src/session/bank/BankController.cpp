/*
 * Links the bank's model to the server's services and to billing. Answers and news go into the
 * model first and are then announced through `BankEvents`, so listeners read the new state. The
 * first answer about options also sets up the subscriptions and completes the init. Buying splits
 * in two: options with a real price go to the purchase process, the others are exchanged on the
 * server.
 */
#include "session/bank/BankController.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "engine/ui/Input.h"
#include "framework/bus/BankScope.h"
#include "framework/EventBus.h"
#include "framework/TriggersAccumulator.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/Show.h"
#include "net/services/ServiceFactory.h"
#include "net/services/ServicesService.h"
#include "protocol/ModServices.pb.h"
#include "session/bank/PurchaseProcess.h"
#include "session/billing/BillingEvents.h"

using namespace protocol::services;

namespace bank {

namespace {

Ref<ServicesService> Services() { return ServiceFactory::GetService<ServicesService>(); }

/// The entries of a message, which keep the whole alive.
template <class Message>
std::vector<BankOptionData::Rewards> RewardsOf(const Shared<Message>& message) {
  std::vector<BankOptionData::Rewards> rewards;
  for (const auto& entry : message->rewards()) {
    // The aliasing constructor points at the entry but shares ownership of the message, so nothing
    // is copied and the message lives as long as any of its entries is held.
    rewards.emplace_back(std::shared_ptr<const OptionRewards>(message, &entry));
  }
  return rewards;
}

}  // namespace

BankController::BankController(Ref<BankModel> model, Ref<BankEvents> events, Ref<BillingEvents> billingEvents,
                               Ref<IPurchaseProcess> purchaseProcess)
    : AbstractController(std::move(model), std::move(events)),
      _billingEvents(std::move(billingEvents)),
      _purchaseProcess(std::move(purchaseProcess)) {}

BankController::~BankController() = default;

void BankController::Dispose() {
  _billingEvents = nullptr;
  _purchaseProcess = nullptr;
  AbstractController::Dispose();
}

void BankController::RequestAvailableOptions() {
  // While one request is under way further calls are dropped. The flag is cleared by the answer,
  // by a stop and by dropped requests; if one of these failed to, no options could be requested
  // again.
  if (!std::exchange(_isRequestingOptions, true)) {
    AddRequestToken(Services()->EvaluatePaymentRewards())
        ->AddResultHandler({this, &BankController::HandleOptions});
  }
}

void BankController::HandleStop() { _isRequestingOptions = false; }

void BankController::HandleOptions(AnswerToken<ProtoEvaluatePaymentRewardsAns>& token) {
  _isRequestingOptions = false;
  // Only the first answer does this; repeating it for later ones would subscribe every handler
  // again.
  if (!IsInit()) {
    ListenToChanges();
    // The init completes before the rewards are in the model, so whoever needs them has to wait
    // for `OptionsRewardsChangedEvent`.
    CompleteInit();
  }
  Model()->SetOptionRewards(RewardsOf(token.Result()));
  Events()->OptionsRewardsChangedEvent();
}

void BankController::ListenToChanges() {
  Listen(Model()->DictProvider(), &IDictProvider::ChangedEvent,
         {this, &BankController::HandleOfferMayHaveChanged});
  Listen(Model()->User()->Triggers(), &TriggersAccumulator::UpdateEvent,
         {this, &BankController::HandleOfferMayHaveChanged});
  // A slow store may tell only now what it sells.
  Listen(_billingEvents, &BillingEvents::InitEvent, {this, &BankController::RequestAvailableOptions});
  // A pending purchase counts as bought for now. If it is cancelled or fails later, the same
  // handler sets the mark back to false.
  Listen(_billingEvents, &BillingEvents::BuyOptionPendingEvent,
         {this, &BankController::HandlePurchase, true});
  Listen(_billingEvents, &BillingEvents::BuyOptionSuccessEvent,
         {this, &BankController::HandlePurchase, true});
  Listen(_billingEvents, &BillingEvents::BuyOptionCancelEvent,
         {this, &BankController::HandlePurchase, false});
  Listen(_billingEvents, &BillingEvents::BuyOptionErrorEvent, {this, &BankController::HandlePurchase, false});
  Listen(Services(), &ServicesService::PaymentRewardsChangedEvent,
         {this, &BankController::HandleRewardsChanged});
}

void BankController::HandleOfferMayHaveChanged() { Events()->AvailOptionsChangedEvent(); }

// Serves all four outcomes of a purchase; the flag is bound at the subscription.
void BankController::HandlePurchase(const Ref<BankOptionData>& option, bool wasPurchased) {
  Input::Get().CatchSecondPressAgain();
  option->WasPurchasedThisSession = wasPurchased;
  // Only for these options do listeners need to know whether the purchase went through, and they
  // are told of both directions.
  if (option->SingleTimeSell) {
    Events()->SingleTimeSellOptionPurchaseStatusChangedEvent(option);
  }
}

// The server sends this unasked. The rewards replace the model's as after a request, but the flag
// for running requests is left alone.
void BankController::HandleRewardsChanged(const Shared<ProtoPaymentRewardsChangedEvt>& news) {
  Model()->SetOptionRewards(RewardsOf(news));
  Events()->OptionsRewardsChangedEvent();
  if (news->new_options_available()) {
    // Each such message adds one: a count of 2 becomes 3, however many options are new.
    SetEpNotifications(Model()->EpNotificationCount + 1);
  }
}

void BankController::SetEpNotifications(int32_t value) {
  // Setting the same value again raises no event.
  if (Model()->EpNotificationCount != value) {
    Model()->EpNotificationCount = value;
    Events()->EpNotificationsCountChangedEvent(value);
  }
}

void BankController::RequestActivePromotions() {
  AddRequestToken(Services()->GetActivePromotions(), {this, &BankController::RequestActivePromotions})
      ->AddResultHandler({this, &BankController::HandlePromotions});
}

void BankController::HandlePromotions(AnswerToken<ProtoGetActivePromotionsAns>& token) {
  const auto& ids = token.Result()->promo_ids();
  Model()->SetActivePromotions({ids.begin(), ids.end()});
  Events()->ActivePromotionsReceivedEvent();
}

void BankController::GetOptionArtikuls(const Ref<BankOptionData>& option) {
  const uint32_t id = option->OptionId();
  // Already loaded, so the event is raised at once, within this call. Callers should therefore
  // subscribe before they ask.
  if (option->ArtikulContainers) {
    Events()->OptionArtikulsReceivedEvent(id);
  } else {
    AddRequestToken(Services()->GetOptionArtikuls(id), {this, &BankController::GetOptionArtikuls, option})
        ->AddResultHandler({this, &BankController::HandleOptionArtikuls, id});
  }
}

void BankController::HandleOptionArtikuls(AnswerToken<ProtoGetOptionArtikulsAns>& token, uint32_t optionId) {
  // Stored by id before the event, which carries only the id: listeners fetch the content from the
  // model.
  Model()->SetOptionArtikuls(optionId, *token.Result());
  Events()->OptionArtikulsReceivedEvent(optionId);
}

void BankController::BuyOption(const Ref<BankOptionData>& option) {
  Input::Get().CatchSecondPress();
  // A price of 4.99 goes to the purchase process; at 0 the option is paid for with what the player
  // has in the game.
  if (option->ExtPrice.ExtPriceValue > 0) {
    _purchaseProcess->Run(option);
  } else if (!option->IsProcessing()) {
    // Set before sending, so a second press during the exchange finds the option busy and sends
    // nothing.
    option->SetIsProcessing(true);
    // Remembered so that `HandleRequestsDropped` can free the option if no answer comes.
    _exchanges.push_back(option);
    // Unlike the other requests here, this one is not given to `AddRequestToken`, and its answer
    // is handled even after the controller has lost its events.
    Services()
        ->DoExchange(option->OptionId())
        ->AddResultHandler({this, &BankController::HandleExchanged, option});
  }
}

void BankController::HandleExchanged(AnswerToken<protocol::ProtoDefaultAns>& token,
                                     const Ref<BankOptionData>& option) {
  Input::Get().CatchSecondPressAgain();
  // The option is freed before the result is looked at, so it can be tried again after an error
  // too.
  std::erase(_exchanges, option);
  option->SetIsProcessing(false);
  // A handled error ends it here, without any news of success.
  if (ExpectedErrorsHandler::HandleErrorChain(token.Result()->error_code(), ExpectedBillingErrors(),
                                              ExpectedEndlessOptionsBillingErrors())) {
    return;
  }
  // The game may be over by now.
  if (const auto events = Events()) {
    events->DoExchangeSuccessEvent(option);
  }
  // Goes out on the global bus, as does the toast after it, whether or not this controller still
  // has its events.
  EventBus::Instance().BankScope->ExchangeSuccessEvent.Publish(
      [&](auto& args) { args.BankOptionData = option; });
  show::ToastOf<ToastTheme::Info>("BANK/EXCHANGE_SUCCESS_MESSAGE");
}

void BankController::HandleRequestsDropped() {
  _isRequestingOptions = false;
  // The list is emptied before the loop, so whatever reacts to the change can't alter the vector
  // being walked.
  for (const auto& option : std::exchange(_exchanges, {})) {
    option->SetIsProcessing(false);
  }
}

}  // namespace bank
