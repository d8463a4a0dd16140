/*
 * Builds the bank and the payment bonus on top of a running `BillingManager`, and ends them in
 * `End`. The start is a chain: the bonus controller runs first, its `InitEvent` leads to
 * `HandleBonusKnown`, that runs the bank controller, and the bank's own `InitEvent` makes the
 * manager ready. Without a billing model nothing is built and the manager is ready at once.
 */
#include "session/managers/BankManager.h"

#include "data/player/UserData.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/DicBank.pb.h"
#include "session/ads/AbstractAdModel.h"
#include "session/bank/BankController.h"
#include "session/bank/PaymentBonus.h"
#include "session/bank/PurchaseProcess.h"
#include "session/billing/BillingEvents.h"
#include "session/managers/AdManager.h"
#include "session/managers/BillingManager.h"
#include "session/user/UserManager.h"

using protocol::dic::OptionTypesDic;

namespace {

// Several resources can share one tab: crystals and energy both give `CRYSTAL_ENERGY`. What has no
// case of its own lands on the diamonds.
OptionTypesDic::OptionType OptionsOf(protocol::consts::Resources resource) {
  switch (resource) {
    case protocol::consts::CRYSTALS:
    case protocol::consts::ENERGY:
      return OptionTypesDic::CRYSTAL_ENERGY;
    case protocol::consts::ONYXES:
      return OptionTypesDic::ONYX;
    case protocol::consts::COLOSSUS_FRAGMENTS:
      return OptionTypesDic::COLOSSUS_FRAGMENTS;
    default:
      return OptionTypesDic::DIAMOND;
  }
}

}  // namespace

BankManager::BankManager(Ref<IGame> game) : GameManager(std::move(game)) {}

BankManager::~BankManager() = default;

void BankManager::Start() {
  // The model is read here and now, so billing must have built it before this start.
  const auto billing = Game()->Get<BillingManager>();
  if (!billing || !billing->Model()) {
    ReportReady();
    return;
  }
  const auto user = Game()->Get<UserManager>()->User();
  const auto dictionaries = Game()->Get<IDictProvider>();
  _bonusModel = Make<bank::PaymentBonusModel>(user, dictionaries);
  _bonusEvents = Make<bank::PaymentBonusEvents>();
  _bonusController = Make<bank::PaymentBonusController>(_bonusModel, _bonusEvents);
  _model = Make<bank::BankModel>(user, dictionaries, billing->Model());
  if (const auto films = Game()->Get<AdManager>(); films && films->Model()) {
    _model->OptionValidator = films->Model();
  }
  _events = Make<bank::BankEvents>();
  _controller = Make<bank::BankController>(_model, _events, billing->Events(), billing->PurchaseProcess());
  // Both listeners are in place before `Run`, so an event raised within that call isn't missed.
  Listen(_bonusEvents, &bank::PaymentBonusEvents::InitEvent, {this, &BankManager::HandleBonusKnown});
  ReadyAt(_events, &bank::BankEvents::InitEvent);
  _bonusController->Run();
}

void BankManager::HandleBonusKnown() { _controller->Run(); }

void BankManager::End() {
  // Controllers end before the models and events are let go, the bank's before the bonus's that
  // started it.
  if (const auto controller = std::exchange(_controller, {})) {
    controller->End();
  }
  if (const auto controller = std::exchange(_bonusController, {})) {
    controller->End();
  }
  _model = nullptr;
  _events = nullptr;
  _bonusModel = nullptr;
  _bonusEvents = nullptr;
}

void BankManager::ShowBankWindow(protocol::consts::Resources resource, WindowOpenReasonSource source) {
  ShowBankWindow(OptionsOf(resource), source);
}
