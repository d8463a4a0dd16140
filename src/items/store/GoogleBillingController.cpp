/*
 * Sells bank options through Google's store and has the server check each paid receipt before the
 * store is told that the purchase is done. BuyOption asks for payment data, and RunPurchase saves
 * its payload and starts the store. The store answers through events: ProcessPurchase finds the
 * saved payload by option and time and sends it along with the receipt, and the verdict decides on
 * confirmation, clean-up and messages. The saved payloads link both halves and outlast a game,
 * while _asked and _ordersUnderWay only track requests still running.
 */
#include "items/store/GoogleBillingController.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "app/platform/IEnvironment.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/EnumNames.h"
#include "engine/text/Format.h"
#include "engine/text/ParseNumber.h"
#include "engine/Time.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/bus/BillingScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "items/store/UIAPBillingProvider.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/Show.h"
#include "net/services/ServiceFactory.h"
#include "net/services/ServicesService.h"
#include "protocol/ModServices.pb.h"
#include "session/bank/CurrencyConverter.h"
#include "session/billing/AbstractControllerFactory.h"
#include "session/user/UserManager.h"
#include "ui/canvas/ConfirmationMessage.h"
#include "ui/windows/DialogWindow.h"

using namespace protocol::services;
using GameLocalization::GetValue;

namespace bank {

namespace {

// The provider that starts purchases and the controller that hears of them get the same store
// wrapper, so what one starts is reported to the other.
class ControllerFactory final : public AbstractControllerFactory {
  Ref<AbstractBillingController> Create(const Ref<IAuthTokenSource>& authTokenSource, const Ref<IGame>& game,
                                        const Ref<BillingEvents>& events,
                                        const Ref<CurrencyConverter>& currencyConverter) override {
    const auto store = game->Application().Get<IEnvironment>()->GetUiapWrapper<UiapWrapperGoogle>();
    const auto model =
        Make<UIAPBillingModel>(authTokenSource, Make<DevPayloadPrefs>(), Make<UIAPBillingProvider>(store),
                               game, game->Get<UserManager>()->User());
    return Make<GoogleBillingController>(currencyConverter, store, model, events);
  }
};

// Registers the factory during static initialisation, so that the Uiap provider id leads to this
// controller.
const bool IS_KNOWN = BillingRoutes::Add(BillingProviderId::Uiap, std::make_unique<ControllerFactory>());

/// In seconds.
constexpr double RECEIPT_TIMEOUT = 10;
// Used both for a deferred purchase and for one whose receipt could not be checked yet.
constexpr std::string_view PENDING_TOAST = "BILLING/ON_RECEIVE_PENDING_PURCHASE_TOAST";

// The numbers matter, as a receipt may give the state as a digit that is cast to this type. A 3
// has no name here, and ProcessPurchase leaves such a purchase alone.
enum class PurchaseState { Purchased = 0, Cancelled = 1, Refunded = 2, Deferred = 4 };

/// What a store writes into a receipt.
struct ReadReceipt {
  // Also forms the name of the parameter that holds the address of the receipt service.
  std::string Store;
  std::string OrderId;
  PurchaseState State;
  // In UTC milliseconds, the scale of Time::UtcMillis(), which replaces it when a payload is
  // sought for a cancelled purchase.
  int64_t Time;
};

/// Throws if the store has written no number there.
template <class T>
T ToNumber(const char* name, const std::string& text) {
  const auto value = ParseNumber<T>(text);
  if (!value) {
    throw std::invalid_argument(fmt::format("{}: {} not Parsed!", name, text));
  }
  return *value;
}

// The store's product id is the option id in decimal: "42" gives 42, and an id that is no number
// throws.
uint64_t OptionIdOf(const StoreProduct& product) {
  return ToNumber<uint64_t>("product.definition.id", product.Id);
}

// Accepts a value written as text or as a bare JSON value: both "0" and 0 give the text 0. A
// missing key throws a JSON exception, which ProcessPurchase catches apart from the others.
std::string TextAt(const nlohmann::json& object, const char* key) {
  const auto& value = object.at(key);
  return value.is_string() ? value.get<std::string>() : value.dump();
}

/// Its parts are texts of their own. Throws if it lacks one.
ReadReceipt ReadReceiptText(const std::string& text) {
  // Three layers are parsed in turn: the receipt, the text in its Payload, and the text in that
  // one's json, which holds the purchase itself.
  const auto receipt = nlohmann::json::parse(text);
  const auto purchase =
      nlohmann::json::parse(TextAt(nlohmann::json::parse(TextAt(receipt, "Payload")), "json"));
  const std::string state = TextAt(purchase, "purchaseState");
  // Tried as a name first, then as a number, so "Purchased" and "0" mean the same. Anything else
  // throws.
  const auto named = EnumFromName<PurchaseState>(state);
  return {TextAt(receipt, "Store"), TextAt(purchase, "orderId"),
          named ? *named : static_cast<PurchaseState>(ToNumber<int>("purchaseState", state)),
          ToNumber<int64_t>("purchaseTime", TextAt(purchase, "purchaseTime"))};
}

// The order id stays empty for failed and deferred purchases, whose handlers pass none.
Ref<PurchaseDto> MakeDto(const StoreProduct& product, const std::string& orderId = {}) {
  // What the store has stopped selling since has no price any more.
  const double price = product.Price.empty() ? 0 : ToNumber<double>("product.price", product.Price);
  return Make<PurchaseDto>(PurchaseDto::ProductInfo{product.Id, price, product.Currency}, orderId);
}

/// Fills what all events of a purchase tell.
auto AboutPurchase(const Ref<BankOptionData>& option, const Ref<PurchaseDto>& purchase,
                   const std::string& payload) {
  // Captures by copy, so the returned function may outlive this call. HandlePurchaseSuccess relies
  // on that when it keeps one for the currency callbacks.
  return [=](BillingScope::BuyOptionEventArgs& args) {
    args.ProviderId = BillingProviderId::Uiap;
    args.BankOptionData = option;
    args.Purchase = purchase;
    args.DevPayload = payload;
  };
}

BillingScope& Bus() { return *EventBus::Instance().BillingScope; }

}  // namespace

GoogleBillingController::GoogleBillingController(Ref<bank::CurrencyConverter> currencyConverter,
                                                 Ref<UiapWrapperGoogle> store, Ref<UIAPBillingModel> model,
                                                 Ref<BillingEvents> events)
    : AbstractBillingController(std::move(currencyConverter), std::move(model), std::move(events)),
      _store(std::move(store)) {}

void GoogleBillingController::Dispose() {
  _store = nullptr;
  AbstractBillingController::Dispose();
}

// The cast holds because the constructor accepts no other kind of model.
Ref<UIAPBillingModel> GoogleBillingController::Model() const {
  return Ref<UIAPBillingModel>(static_cast<UIAPBillingModel*>(AbstractController::Model().Get()));
}

// The store's start

void GoogleBillingController::HandleRun() {
  // All listeners are in place before Validate, so no answer of the store can come too early to be
  // heard.
  AbstractBillingController::HandleRun();
  Listen(_store, &UiapWrapperGoogle::InitEvent, {this, &GoogleBillingController::OnInitialized});
  Listen(_store, &UiapWrapperGoogle::InitFailedEvent, {this, &GoogleBillingController::OnInitializeFailed});
  Listen(_store, &UiapWrapperGoogle::DisconnectAtInitializeEvent,
         {this, &GoogleBillingController::HandleServiceDisconnect});
  Listen(_store, &UiapWrapperGoogle::ProcessPurchaseEvent, {this, &GoogleBillingController::ProcessPurchase});
  Listen(_store, &UiapWrapperGoogle::PurchaseFailedEvent, {this, &GoogleBillingController::OnPurchaseFailed});
  Listen(_store, &UiapWrapperGoogle::DeferredPurchaseEvent,
         {this, &GoogleBillingController::OnPurchaseDeferred});
  Listen(Model()->Game(), &IGame::InitCompleteEvent, {this, &GoogleBillingController::DeliverPaid});
  const auto& wanted = Model()->AllExtPriceProducts();
  if (wanted.empty()) {
    // With nothing to sell the store is not asked at all; the failure handler is called directly,
    // so that initialisation still completes.
    OnInitializeFailed({InitializationFailureData::NoProductsAvailable, "The static data has none"});
  } else {
    _store->Validate(wanted);
  }
}

// Sorts the store's answer into products that can be sold and ids that cannot. The latter are
// logged and published but do not fail the start: the bank becomes available even if some are
// invalid.
void GoogleBillingController::OnInitialized(const std::vector<StoreProduct>& products) {
  Debug::Log("UIAP_INIT_SUCCESS");
  std::vector<StoreProduct> valid;
  std::vector<std::string> invalidIds;
  for (const auto& product : products) {
    if (product.IsAvailable) {
      valid.push_back(product);
    } else {
      invalidIds.push_back(product.Id);
    }
  }
  Model()->IsBankAvailable = true;
  Model()->SetValidProducts(valid);
  Debug::Log("GoogleBillingController: InvalidProductsIds len: {0} ids: {1}", invalidIds.size(),
             fmt::join(invalidIds, ","));
  if (!invalidIds.empty()) {
    Bus().InvalidProductsInfoEvent.Publish([&](auto& args) {
      args.ProviderId = BillingProviderId::Uiap;
      args.Error = "DetectInvalidProductsIds";
      args.InvalidProducts = invalidIds;
    });
  }
  CompleteInit();
  // Comes after the products are set and initialisation is complete, because the purchases it
  // brings look up their bank options in EndProcessing.
  DeliverPaid();
}

// Initialisation is completed here too, with the bank marked as unavailable, so that a failed
// store does not leave it hanging. Only a lack of products is published on the bus.
void GoogleBillingController::OnInitializeFailed(const InitializationFailureData& failure) {
  Debug::LogWarning("UIAP_INIT_FAILED: {0}", failure.ToString());
  Model()->IsBankAvailable = false;
  CompleteInit();
  if (failure.Reason == InitializationFailureData::NoProductsAvailable) {
    Bus().RequestProductsErrorEvent.Publish([&](auto& args) {
      args.ProviderId = BillingProviderId::Uiap;
      args.Error = failure.ToString();
    });
  }
}

// Only informs the player; it neither completes initialisation nor changes whether the bank is
// available.
void GoogleBillingController::HandleServiceDisconnect() {
  Debug::LogWarning(
      "Unable to connect to the Google Play Billing service. User may not have a Google account on their "
      "device.");
  const auto args = Make<AlertArgs>();
  args->Description =
      "Purchasing Not Avail. Unable to connect to the Google Play Billing service. You need to have a google "
      "account";
  Alert::Show(args);
}

// Called when the store is ready and again when the game is. The earlier call stops at the
// condition that is not met yet, and the later one delivers. IsDisposed is asked first because
// Dispose clears _store.
void GoogleBillingController::DeliverPaid() {
  // Before that nobody could be told.
  if (!IsDisposed() && _store->IsInit() && Model()->Game()->IsInit()) {
    _store->Controller().Deliver();
  }
}

// Buying

void GoogleBillingController::BuyOption(const Ref<BankOptionData>& option) {
  // The flag stays set until the purchase ends or is given up, so a second click cannot start
  // another purchase of the same option.
  if (option->IsProcessing()) {
    show::TitledAlert("BANK/OPTIONS_IS_PROCESSING_NOW");
    return;
  }
  option->SetIsProcessing(true);
  Bus().BuyOptionRequestInfoEvent.Publish(AboutPurchase(option, {}, {}));
  const auto entry = std::make_shared<OptionEntry>();
  entry->set_option_id(option->OptionId());
  entry->set_currency_code(Model()->CurrencyCode());
  entry->set_external_money(option->ExtPrice.ExtPriceValueDictionary);
  // Remembered until the answer arrives, so that HandleRequestsDropped can release the option if
  // it never does.
  _asked.push_back(option);
  AddRequestToken(
      ServiceFactory::GetService<ServicesService>()->GetPaymentData({entry}, ProtoGetPaymentDataCmd::FULL))
      ->AddResultHandler({this, &GoogleBillingController::HandleGetPaymentDataService, option});
  IApp::Instance().ConfirmationMessageController().Show(GetValue("BANK/BUY_OPTION_START_MESSAGE"));
}

// The list is emptied before the walk, so a listener that starts a new purchase from GiveUp does
// not change the list being walked.
void GoogleBillingController::HandleRequestsDropped() {
  for (const auto& option : std::exchange(_asked, {})) {
    GiveUp(option);
  }
}

// For purchases that end before the store has taken them on. It frees the option for another try
// and tells the bank's own listeners.
void GoogleBillingController::GiveUp(const Ref<BankOptionData>& option) {
  option->SetIsProcessing(false);
  Events()->BuyOptionErrorEvent(option);
}

void GoogleBillingController::HandleGetPaymentDataService(AnswerToken<ProtoGetPaymentDataAns>& token,
                                                          const Ref<BankOptionData>& option) {
  // Done before anything else, so that a later drop of requests does not give up an option that
  // has had its answer.
  std::erase(_asked, option);
  const auto& answer = token.Result();
  // True means that there was an error and the chain has dealt with it; the option only has to be
  // released.
  if (ExpectedErrorsHandler::HandleErrorChain(
          answer->error_code(),
          GoogleExpectedGetPaymentDataErrors(EventBus::Instance().BillingScope, answer, option))) {
    GiveUp(option);
  } else {
    RunPurchase(option, answer->json_payload());
  }
}

// The payload is saved and committed before the store is started, because the paid purchase may
// come back only in a later game and cannot be validated without it. If it can't be saved, the
// purchase stops before the store is involved.
void GoogleBillingController::RunPurchase(const Ref<BankOptionData>& option, const std::string& payload) {
  Bus().BuyOptionRequestMarketEvent.Publish(AboutPurchase(option, {}, payload));
  if (!Payloads().TryAdd(payload, Model()->User()->UserId())) {
    Debug::LogError("DevPayload_NOT_COMMIT: OptionId: {0}", option->OptionId());
    GiveUp(option);
    return;
  }
  Payloads().Commit();
  ZNBillingVo::PaymentStatusChangedResponse response;
  // The callback writes into a local variable that is read on the next line, so the provider has
  // to answer before RunPurchase returns.
  Model()->Provider()->RunPurchase(Model(), option, payload, [&](const auto& answer) { response = answer; });
  // Pending means that the store has taken over and will report the outcome through its events, so
  // payload and flag stay. With any other status no such report is awaited, and both are cleared.
  if (response.GetStatus() != ZNBillingVo::PaymentStatusChangedResponse::Status::Pending) {
    TryRemoveDevPayload(payload);
    GiveUp(option);
  }
}

// What the store tells

void GoogleBillingController::ProcessPurchase(const StoreProduct& product) {
  // Failures are logged and go no further than this handler. A purchase whose receipt can't be
  // read or whose payload can't be found is not confirmed.
  try {
    const ReadReceipt receipt = ReadReceiptText(product.Receipt);
    const uint64_t optionId = OptionIdOf(product);
    Debug::Log(
        "ProcessPurchase ProductId: {0}, OrderId: {1}, purchaseState: {2}, purchaseTime: {3} / {4}",
        product.Id, receipt.OrderId, static_cast<int>(receipt.State), receipt.Time,
        FormatDate(receipt.Time, "yyyy'-'MM'-'dd'T'HH':'mm':'ss", CultureInfo::Invariant(), Zone::UTC));
    Debug::Log("GET_ALL_SAVED_PAYLOADS_FOR: ProductId: {0}, Payloads Count: {1}", product.Id,
               Payloads().GetAll(optionId).size());
    const bool isCancelled = receipt.State == PurchaseState::Cancelled;
    // Refunded goes on to the server just like Purchased. Deferred and unknown states end here
    // with the payload kept, since it is needed if the purchase is paid later.
    if (!isCancelled && receipt.State != PurchaseState::Purchased &&
        receipt.State != PurchaseState::Refunded) {
      return;
    }
    // An option may have several saved payloads, so the time helps to choose among them. A
    // cancelled purchase is looked up with the present time instead of the receipt's.
    const auto payload = Payloads().TryGetValue(optionId, isCancelled ? Time::UtcMillis() : receipt.Time);
    if (!payload) {
      throw std::runtime_error(
          fmt::format("DevPayload_NOT_FOUND, of all options there are {}", Payloads().Count()));
    }
    Debug::Log("DevPayload_GET_SUCCESS ProductId: {0}, PurchaseTime: {1}", product.Id, receipt.Time);
    if (isCancelled) {
      // Nothing was paid, so the server is not asked: the purchase is confirmed first and its
      // payload dropped after.
      _store->Controller().Confirm(product);
      TryRemoveDevPayload(*payload);
    } else if (_ordersUnderWay.insert(receipt.OrderId).second) {
      // Reached only if the order was not yet in the set, so an order handed over again while its
      // check is running is sent just once.
      ValidateReceiptRequest({product, receipt.OrderId, *payload}, receipt.Store);
    }
  } catch (const nlohmann::json::exception&) {
    // Its text may hold a part of the receipt.
    Debug::LogError("ProcessPurchase ProductId: {0}: its receipt can't be read", product.Id);
  } catch (const std::exception& error) {
    Debug::LogError("ProcessPurchase ProductId: {0}: {1}", product.Id, error.what());
  }
}

// The parameter name is built from the store's name in lower case: "GooglePlay" gives
// "googleplay_store_receipt_processor_uri".
void GoogleBillingController::ValidateReceiptRequest(const Purchase& purchase, const std::string& storeName) {
  std::string name = storeName + "_store_receipt_processor_uri";
  // Taken as unsigned char because std::tolower is undefined for negative values other than EOF.
  std::ranges::transform(name, name.begin(), [](unsigned char c) { return std::tolower(c); });
  const std::string uri = DictExt::GetStringParameter(Model()->Game()->Get<IDictProvider>()->D(), name);
  if (uri.empty()) {
    // Released before the throw, or the order would count as under way and later deliveries of it
    // would be skipped. ProcessPurchase catches the exception.
    _ordersUnderWay.erase(purchase.OrderId);
    throw std::runtime_error("Value of parameter '" + name + "' is null");
  }
  const auto service = Make<ReceiptProcessorService>(uri, Model()->AuthTokenSource(), RECEIPT_TIMEOUT);
  AddRequestToken(
      service->SubmitReceipt({{"receipt", purchase.Product.Receipt}, {"dev_payload", purchase.DevPayload}}))
      ->AddHandlers({this, &GoogleBillingController::ReceiptProcessorServiceResult, purchase},
                    {this, &GoogleBillingController::HandleReceiptEnded, purchase});
}

// Runs when the request ends without a usable answer. Nothing is confirmed and the payload stays,
// so the purchase can be validated when it is delivered again.
void GoogleBillingController::HandleReceiptEnded(ReceiptProcessorService::Token& token,
                                                 const Purchase& purchase) {
  _ordersUnderWay.erase(purchase.OrderId);
  // Not if the game ends.
  if (token.Status() == OpTokenStatus::FAILED) {
    TellDelay(purchase);
  }
}

// Several players may use one device, so a delivered purchase can belong to another. If 7 bought
// it and 9 is playing, this is false. A buyer of 0 means that none is recorded, and the purchase
// then counts as the player's own.
bool GoogleBillingController::IsOwn(const Purchase& purchase) const {
  const uint64_t buyer = Payloads().BuyerOf(purchase.DevPayload);
  return !buyer || buyer == Model()->User()->UserId();
}

void GoogleBillingController::TellDelay(const Purchase& purchase) const {
  if (IsOwn(purchase)) {
    show::ToastOf<ToastTheme::Info>(PENDING_TOAST);
  }
}

// Success and Fail are both final: the purchase is confirmed and its payload removed. This happens
// for another player's purchase as well, but only the buyer's own leads to events and messages.
void GoogleBillingController::ReceiptProcessorServiceResult(ReceiptProcessorService::Token& token,
                                                            const Purchase& purchase) {
  _ordersUnderWay.erase(purchase.OrderId);
  const StoreReceiptProcessorResponse& response = token.Result();
  Debug::Log("StoreReceiptProcessor Response: {0}", response.ToString());
  const bool isPaid = response.error_code == StoreReceiptProcessorResponse::Success;
  const bool isOwn = IsOwn(purchase);
  // A missing code lands here too, as it equals neither value. Purchase and payload are both kept.
  if (!isPaid && response.error_code != StoreReceiptProcessorResponse::Fail) {
    // The store hands it over again in the next game.
    Debug::LogError("StoreReceiptProcessor Internal Error");
    TellDelay(purchase);
    return;
  }
  // In this order: a payload too many does no harm, a purchase without one would come again for ever.
  _store->Controller().Confirm(purchase.Product);
  Debug::Log("StoreReceiptProcessor ConfirmPendingPurchase Success ProductId: {0}, OrderId: {1}",
             purchase.Product.Id, purchase.OrderId);
  TryRemoveDevPayload(purchase.DevPayload);
  const auto dto = MakeDto(purchase.Product, purchase.OrderId);
  if (isPaid) {
    Debug::Log("StoreReceiptProcessor.Success");
    if (isOwn) {
      HandlePurchaseSuccess(dto, purchase.DevPayload);
    }
    return;
  }
  Debug::LogError("StoreReceiptProcessor.Fail errorMsg: {0}", response.error_msg);
  if (isOwn) {
    dto->SetFailureReason(response.error_msg);
    // The code can be read without a check, since only an answer equal to Fail gets this far.
    dto->SetFailureReasonCode(*response.error_code);
    HandlePurchaseFailed(dto, purchase.DevPayload);
    show::Alert("BILLING/RECEIPT_REFUSED");
  }
}

// Reports a purchase that the store has turned down, and decides whether its saved payload may go.
void GoogleBillingController::OnPurchaseFailed(const StoreProduct& product,
                                               const PurchaseFailureDescription& failure) {
  using Reason = PurchaseFailureDescription::ReasonCode;
  const std::string what =
      fmt::format("Reason: {}, Message: {}", static_cast<int>(failure.Reason), failure.Message);
  Debug::Log("OnPurchaseFailed: ProductId: {0}, {1}", product.Id, what);
  const auto payloads = Payloads().GetAll(OptionIdOf(product));
  // Of the purchase that has just been asked for: the latest, whatever the device's clock says.
  const std::string payload = payloads.empty() ? "" : payloads.back();
  // The store still has an earlier purchase, which needs the payload that it began with.
  const bool isNeeded = failure.Reason == Reason::Unknown ||
                        (failure.Reason == Reason::DuplicateTransaction && payloads.size() == 1);
  // For a duplicate with two payloads saved, the last belongs to the new attempt and is removed,
  // while the first remains for the earlier purchase. If there is only one, it is that earlier
  // purchase's and must stay. An unknown reason does not tell whether the store still holds
  // something, so the payload is kept.
  if (isNeeded) {
    Debug::LogWarning("OnPurchaseFailed. Delete DevPayload. Skip Reason: {0}",
                      static_cast<int>(failure.Reason));
  } else {
    TryRemoveDevPayload(payload);
  }
  const auto purchase = MakeDto(product);
  purchase->SetFailureReasonCode(failure.Reason);
  purchase->SetFailureReason(fmt::format("Product: {}, {}", product.Id, what));
  if (failure.Reason == Reason::UserCancelled) {
    HandlePurchaseCancelled(purchase, payload);
  } else {
    HandlePurchaseFailed(purchase, payload);
  }
}

// The option is released although the payment is still open. The payload is read but not removed,
// because ProcessPurchase will look for it once the store reports the purchase as paid.
void GoogleBillingController::OnPurchaseDeferred(const StoreProduct& product) {
  const auto purchase = MakeDto(product);
  const auto option = EndProcessing(*purchase, "OnPurchaseDeferred");
  if (!option) {
    return;
  }
  const auto payloads = Payloads().GetAll(option->OptionId());
  if (payloads.empty()) {
    throw std::runtime_error("OnPurchaseDeferred DevPayload_Not_Found Product: " + product.Id);
  }
  Bus().BuyOptionPendingPurchaseEvent.Publish(AboutPurchase(option, purchase, payloads.back()));
  show::ToastOf<ToastTheme::Info>(PENDING_TOAST);
  Events()->BuyOptionPendingEvent(option);
}

// A payload that is not found is no error, merely logged and returned as false. The change is
// committed only if something was removed.
bool GoogleBillingController::TryRemoveDevPayload(const std::string& payload) {
  const bool isRemoved = Payloads().TryRemove(payload);
  if (isRemoved) {
    Payloads().Commit();
  }
  Debug::Log("TryRemoveDevPayload {0} Count: {1}", isRemoved ? "Delete Success" : "Not Found",
             Payloads().Count());
  return isRemoved;
}

// How a purchase ends

Ref<BankOptionData> GoogleBillingController::EndProcessing(const PurchaseDto& purchase, const char* handler) {
  // Shared by all endings of a purchase. It clears the option's flag so that it can be bought
  // again, and returns null if there is no bank yet or the option is unknown; callers then publish
  // no events.
  Debug::Log("{0} {1}", handler, purchase.ToString());
  if (!HasBank()) {
    Debug::Log("{0} skip because Bank is not initialized yet", handler);
    return {};
  }
  const auto option = TryGetOption(purchase.Product.Id);
  if (option) {
    option->SetIsProcessing(false);
  } else {
    Debug::LogWarning("GoogleBillingController Option NotFound id: {0}", purchase.Product.Id);
  }
  return option;
}

// Refreshes the balance before looking for the option, so the player gets it even if the bank is
// not there and the rest is skipped.
void GoogleBillingController::HandlePurchaseSuccess(const Ref<PurchaseDto>& purchase,
                                                    const std::string& payload) {
  // The server has told it, unless the line was lost at that moment.
  Model()->Game()->Get<UserManager>()->RefreshBalance();
  const auto option = EndProcessing(*purchase, "HandlePurchaseSuccess");
  if (!option) {
    return;
  }
  Bus().BuyOptionSuccessEvent.Publish(AboutPurchase(option, purchase, payload));
  Events()->BuyOptionSuccessEvent(option);
  IApp::Instance().ConfirmationMessageController().Show(GetValue("BANK/BUY_OPTION_COMPLETE_MESSAGE"));
  const auto about = AboutPurchase(option, purchase, payload);
  // The conversion serves only the purchase info event. If it fails, another event tells of that,
  // and the success already published stands.
  CurrencyConverter->Convert(
      purchase->Product.CurrencyCode, static_cast<float>(purchase->Product.Price),
      [about, option](float usd) {
        Debug::Log("Convert success, USD price is: {0}, option data: {1}", usd, option->OptionId());
        Bus().PurchaseInfoEvent.Publish([&](auto& args) {
          about(args);
          args.UsdAmount = usd;
        });
      },
      [about, option](const std::string& date, int64_t timestamp, const std::string& code) {
        Debug::LogWarning("CurrencyConverter Error date: {0} ts: {1}, code: {2} option data: {3}", date,
                          timestamp, code, option->OptionId());
        Bus().CurrencyConvertErrorEvent.Publish([&](auto& args) {
          about(args);
          args.Date = date;
          args.Timestamp = timestamp;
          args.Code = code;
        });
      });
}

void GoogleBillingController::HandlePurchaseFailed(const Ref<PurchaseDto>& purchase,
                                                   const std::string& payload) {
  if (const auto option = EndProcessing(*purchase, "HandlePurchaseFailed")) {
    Bus().BuyOptionErrorEvent.Publish([&](auto& args) {
      // The shared fields are filled in first, then the error details that only this event has.
      AboutPurchase(option, purchase, payload)(args);
      args.ErrorCode = purchase->FailureReasonCode;
      args.ErrorMessage = purchase->FailureReason;
    });
    Events()->BuyOptionErrorEvent(option);
  }
}

void GoogleBillingController::HandlePurchaseCancelled(const Ref<PurchaseDto>& purchase,
                                                      const std::string& payload) {
  if (const auto option = EndProcessing(*purchase, "HandlePurchaseCancelled")) {
    Bus().BuyOptionCancelEvent.Publish(AboutPurchase(option, purchase, payload));
    Events()->BuyOptionCancelEvent(option);
  }
}

void GoogleBillingController::RefPayHandler(const Ref<BankOptionData>& option, const Shared<RefPayEvt>& msg) {
  Bus().RefPayEvent.Publish([&](auto& args) {
    args.ProviderId = BillingProviderId::Uiap;
    args.BankOptionData = option;
    // Points at the info inside the message while sharing ownership of the whole message, so it
    // stays valid without a copy for as long as a listener holds it.
    args.UserPayments = std::shared_ptr<UserPayments>(msg, msg->mutable_info());
  });
}

}  // namespace bank
