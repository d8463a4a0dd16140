/*
 * Sells options for real money through a web bank, and registers the factory that builds the
 * controller for its provider id. A purchase starts in `BuyOption`, which asks the game server for
 * payment data; `HandlePaymentData` hands the payload to the provider, and `HandleStatus` hears
 * how that went. `RefPayHandler` announces the success to the rest of the game. Between these
 * steps the model's `CurrentOption` remembers what is being bought, and `_isAsking` holds back a
 * second request.
 */
#include "items/store/ZnBillingController.h"

#include <cmath>

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/bus/BillingScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "items/store/ZenthraBankPageBillingProvider.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/Show.h"
#include "net/services/BalanceService.h"
#include "net/services/ServiceFactory.h"
#include "net/services/ServicesService.h"
#include "protocol/ModServices.pb.h"
#include "session/bank/CurrencyConverter.h"
#include "session/bank/ZnBillingModel.h"
#include "session/billing/AbstractControllerFactory.h"
#include "session/managers/ProgressSaverManager.h"
#include "session/user/UserManager.h"
#include "ui/toasts/ToastController.h"

using namespace protocol::services;

namespace bank {

namespace {

// Builds the provider, the model and the controller from two addresses in the static data. The
// check comes before anything is made, so a throw leaves nothing half built.
class ControllerFactory final : public AbstractControllerFactory {
  Ref<AbstractBillingController> Create(const Ref<IAuthTokenSource>& authTokenSource, const Ref<IGame>& game,
                                        const Ref<BillingEvents>& events,
                                        const Ref<CurrencyConverter>& currencyConverter) override {
    // In seconds.
    constexpr double TIMEOUT = 60;
    const Dicts& dicts = game->Get<IDictProvider>()->D();
    const std::string pageUri = DictExt::GetStringParameter(dicts, "zn_bank_payvora_page_uri");
    const std::string apiUri = DictExt::GetStringParameter(dicts, "zn_bank_payvora_api_uri");
    // One missing address is enough to throw. The message holds both, so that the empty one can be
    // told from the other.
    if (pageUri.empty() || apiUri.empty()) {
      throw std::runtime_error("Billing ControllerFactory: invalid parameters: pageUri " + pageUri +
                               ", apiUri " + apiUri);
    }
    const auto provider = Make<ZenthraBankPageBillingProvider>(
        pageUri, Make<ZenthraBankService>(apiUri, authTokenSource, TIMEOUT));
    const auto model =
        Make<ZnBillingModel>(authTokenSource, provider, game, game->Get<UserManager>()->User());
    return Make<ZnBillingController>(currencyConverter, model, events);
  }
};

// Initializing this constant is what registers the factory; its value isn't read here.
const bool IS_KNOWN = BillingRoutes::Add(BillingProviderId::Zn, std::make_unique<ControllerFactory>());

BillingScope& Bus() { return *EventBus::Instance().BillingScope; }

}  // namespace

void ZnBillingController::HandleRun() {
  AbstractBillingController::HandleRun();
  Listen(ServiceFactory::GetService<BalanceService>(), &BalanceService::ExternalMoneyChangedEvent,
         {this, &ZnBillingController::HandleExternalMoneyChanged});
}

void ZnBillingController::RequestFirstData() {
  Model()->Provider()->GetBalance({this, &ZnBillingController::HandleBalance});
}

// NaN stands for a balance that could not be learned. The first answer completes the start even if
// it is NaN, so a silent bank doesn't hold the game up. Later a NaN is dropped and the old balance
// stays. For example, NaN and then 12.5 gives a finished start with no bank, then an available
// bank, a balance of 12.5 and a change event.
void ZnBillingController::HandleBalance(double balance) {
  // The answer comes later, perhaps after the controller has been disposed of.
  if (IsDisposed()) {
    return;
  }
  const bool isKnown = !std::isnan(balance);
  // Once the bank has answered, a later silence doesn't make it unavailable again.
  Model()->IsBankAvailable = Model()->IsBankAvailable || isKnown;
  if (!IsInit()) {
    Model()->Balance = balance;
    CompleteInit();
  } else if (isKnown) {
    HandleExternalMoneyChanged(balance);
  }
}

void ZnBillingController::HandleExternalMoneyChanged(double balance) {
  Model()->Balance = balance;
  Events()->BalanceChanged();
}

void ZnBillingController::BuyOption(const Ref<BankOptionData>& option) {
  const auto model = Model();
  if (!model->User()->IsSigninConfirmed()) {
    model->Game()->Get<ProgressSaverManager>()->ShowAccountLinkDialogWindow();
    return;
  }
  if (!model->IsBankAvailable) {
    // It was silent when the game began. Perhaps it answers by now, for the next press.
    model->Provider()->GetBalance({this, &ZnBillingController::HandleBalance});
    show::Alert("BILLING/GAME_BANK_SILENT");
    return;
  }
  // Set after the checks above, so that their early returns leave it clear. `HandlePaymentData`,
  // `HandleRequestsDropped` and `HandleStop` clear it again; a new way out of the request must do
  // so too, or later presses would be ignored.
  if (std::exchange(_isAsking, true)) {
    return;  // else a quick second press would ask for the money twice
  }
  // Kept so that `HandleRequestsDropped`, which gets no arguments, can tell which option failed.
  model->CurrentOption = option;
  Debug::Log("ZenthraBankBillingController BuyOption called for id: {0}, title: {1}, event title: {2}",
             option->OptionId(), option->PurchaseTitle, option->EventPromoTitle);
  const auto entry = std::make_shared<OptionEntry>();
  entry->set_option_id(option->OptionId());
  entry->set_currency_code(model->CurrencyCode());
  entry->set_external_money(option->ExtPrice.ExtPriceValue);
  AddRequestToken(
      ServiceFactory::GetService<ServicesService>()->GetPaymentData({entry}, ProtoGetPaymentDataCmd::FULL))
      ->AddResultHandler({this, &ZnBillingController::HandlePaymentData, option});
}

// The option is taken out of the model before the event goes out, so a second call reports
// nothing. `CurrentOption` stays set while the provider is at work, so a drop at that stage is
// reported as an error as well.
void ZnBillingController::HandleRequestsDropped() {
  _isAsking = false;
  if (const auto option = std::exchange(Model()->CurrentOption, {})) {
    Events()->BuyOptionErrorEvent(option);
  }
}

void ZnBillingController::HandlePaymentData(AnswerToken<ProtoGetPaymentDataAns>& token,
                                            const Ref<BankOptionData>& option) {
  // Cleared before the error check, so that a refusal by the server doesn't block the next press.
  _isAsking = false;
  const auto& answer = *token.Result();
  // A handled error ends the purchase here, and the provider never hears of it.
  if (ExpectedErrorsHandler::HandleErrorChain(answer.error_code(), ZnExpectedGetPaymentDataErrors())) {
    Events()->BuyOptionErrorEvent(option);
    Model()->CurrentOption = nullptr;
    return;
  }
  Model()->Provider()->RunPurchase(Model(), option, answer.json_payload(),
                                   {this, &ZnBillingController::HandleStatus, option});
}

// Ends the provider's part. A success brings just a toast here, because the success events wait
// for `RefPayHandler`. A failure is reported for the option bound to the callback, as
// `CurrentOption` is already empty by then.
void ZnBillingController::HandleStatus(const ZNBillingVo::PaymentStatusChangedResponse& response,
                                       const Ref<BankOptionData>& option) {
  using Status = ZNBillingVo::PaymentStatusChangedResponse::Status;
  if (IsDisposed()) {
    return;
  }
  Model()->CurrentOption = nullptr;
  switch (response.GetStatus()) {
    case Status::Success:
      IApp::Instance().ToastController().Show(ToastTheme::Bank,
                                              GameLocalization::GetValue("BANK/BUY_OPTION_SUCCESS_TOAST"));
      break;
    case Status::Fail:
      Events()->BuyOptionErrorEvent(option);
      break;
    case Status::Unknown:
      // The money may have been taken.
      Model()->Provider()->GetBalance({this, &ZnBillingController::HandleBalance});
      break;
    default:
      break;
  }
}

// Announces a payment in a fixed order: this controller's own event, the payment's details, the
// general success, and last the amount in dollars, which has to be converted first.
void ZnBillingController::RefPayHandler(const Ref<BankOptionData>& option, const Shared<RefPayEvt>& msg) {
  Events()->BuyOptionSuccessEvent(option);
  Bus().RefPayEvent.Publish([&](auto& args) {
    args.ProviderId = BillingProviderId::Zn;
    args.BankOptionData = option;
    // This pointer leads to the details inside the message but shares ownership of the whole
    // message, so the details live as long as a listener keeps it.
    args.UserPayments = std::shared_ptr<UserPayments>(msg, msg->mutable_info());
  });
  // Captures the option by value, since the converter's callbacks below copy this function and may
  // run after the method has returned.
  const auto about = [option](BillingScope::BuyOptionEventArgs& args) {
    args.ProviderId = BillingProviderId::Zn;
    args.BankOptionData = option;
  };
  Bus().BuyOptionSuccessEvent.Publish(about);
  // Without a converter or a model the events above have still gone out; just the dollar amount is
  // left out.
  if (CurrencyConverter && Model()) {
    CurrencyConverter->Convert(
        Model()->Provider()->GetCurrencyCode(*Model()), static_cast<float>(option->ExtPrice.ExtPriceValue),
        [about](float usd) {
          Bus().PurchaseInfoEvent.Publish([&](auto& args) {
            about(args);
            args.UsdAmount = usd;
          });
        },
        [about](const std::string& date, int64_t timestamp, const std::string& code) {
          Bus().CurrencyConvertErrorEvent.Publish([&](auto& args) {
            about(args);
            args.Date = date;
            args.Timestamp = timestamp;
            args.Code = code;
          });
        });
  }
}

}  // namespace bank
