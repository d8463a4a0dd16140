/*
 * Links the server's payment news to the bank's options for the concrete ways of paying. From
 * `HandleRun()` on it listens for `RefPayEvent`, finds the option that the message names and hands
 * both to the derived class's `RefPayHandler()`. The bank is looked up anew each time, as it may
 * not be there yet.
 */
#include "session/billing/AbstractBillingController.h"

#include "data/player/UserData.h"
#include "framework/app/IGame.h"
#include "net/services/ServiceFactory.h"
#include "net/services/ServicesService.h"
#include "protocol/ModServices.pb.h"
#include "session/bank/AbstractBillingModel.h"
#include "session/bank/BankModel.h"
#include "session/bank/CurrencyConverter.h"
#include "session/managers/BankManager.h"

namespace bank {

AbstractBillingController::AbstractBillingController(Ref<bank::CurrencyConverter> currencyConverter,
                                                     Ref<AbstractBillingModel> model,
                                                     Ref<BillingEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      CurrencyConverter(std::move(currencyConverter)) {}

AbstractBillingController::~AbstractBillingController() = default;

void AbstractBillingController::Dispose() {
  CurrencyConverter = nullptr;
  AbstractController::Dispose();
}

// A derived class that overrides this must call it, or its `RefPayHandler()` is never reached from
// here.
void AbstractBillingController::HandleRun() {
  Listen(ServiceFactory::GetService<ServicesService>(), &ServicesService::RefPayEvent,
         {this, &AbstractBillingController::HandleRefPayEvent});
}

Ref<BankModel> AbstractBillingController::Bank() const {
  const auto manager = Model()->Game()->Get<BankManager>();
  return manager ? manager->BankModel() : nullptr;
}

Ref<BankOptionData> AbstractBillingController::TryGetOption(const std::string& id) const {
  const auto bank = Bank();
  return bank ? bank->TryGetOption(id) : nullptr;
}

void AbstractBillingController::HandleRefPayEvent(const Shared<protocol::services::RefPayEvt>& msg) {
  // The message has the id as a number, the bank as text: 42 becomes "42". News of an unknown
  // option is dropped.
  if (const auto option = TryGetOption(std::to_string(msg->option().option_id()))) {
    RefPayHandler(option, msg);
  }
}

}  // namespace bank
