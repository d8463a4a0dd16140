/*
 * Asks the server for the player's payment bonus, at the start and whenever one is achieved, and
 * announces each change. An answer fills the model first, then sets the countdown, and only then
 * do the events go out, so listeners see the new state. When the countdown ends the same change
 * event is raised again.
 */
#include "session/bank/PaymentBonus.h"

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/bus/BankScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "framework/text/TimeUtils.h"
#include "net/services/ServiceFactory.h"
#include "net/services/ServicesService.h"
#include "protocol/DicOptions.pb.h"
#include "protocol/ModServices.pb.h"

using protocol::services::ProtoGetPaymentBonusAns;

namespace bank {

namespace {

Ref<ServicesService> Services() { return ServiceFactory::GetService<ServicesService>(); }

}  // namespace

PaymentBonusModel::PaymentBonusModel(Ref<UserData> user, Ref<IDictProvider> dictProvider)
    : AbstractModel(std::move(user)), _dictProvider(std::move(dictProvider)) {}

PaymentBonusModel::~PaymentBonusModel() = default;

void PaymentBonusModel::SetCurrentBonus(const ProtoGetPaymentBonusAns& answer) {
  CurrentBackime = Make<BackTime>(TimeUtils::MsToSec(answer.backtimer()));
  // An id of 0 stands for no bonus. The row is then cleared, so an earlier bonus doesn't live on.
  CurrentPaymentBonusesDic = answer.pay_bonus_id()
                                 ? DictExt::GetPaymentBonusDic(_dictProvider->D(), answer.pay_bonus_id())
                                 : nullptr;
  CurrentRewards.assign(answer.rewards().begin(), answer.rewards().end());
}

// Asks the timer itself, so the bonus becomes invalid as time runs out, with no need for anybody
// to clear the model.
bool PaymentBonusModel::IsBonusValid() const {
  return CurrentPaymentBonusesDic && CurrentBackime && CurrentBackime->Backtime() > 0;
}

void PaymentBonusController::Dispose() {
  // The member is emptied before the countdown is disposed of, so a repeated call finds nothing to
  // do.
  if (const auto countdown = std::exchange(_countdown, {})) {
    countdown->Dispose();
  }
  AbstractController::Dispose();
}

void PaymentBonusController::HandleRun() {
  Listen(Services(), &ServicesService::PaymentBonusAchievedEvent,
         {this, &PaymentBonusController::HandleAchieved});
}

void PaymentBonusController::RequestFirstData() {
  AddRequestToken(Services()->GetPaymentBonus())
      ->AddResultHandler({this, &PaymentBonusController::HandleBonus});
}

void PaymentBonusController::HandleAchieved() {
  Debug::Log("PaymentBonusController: payment bonus achieved, request payment bonus now.");
  RequestFirstData();
}

void PaymentBonusController::HandleBonus(AnswerToken<ProtoGetPaymentBonusAns>& token) {
  Model()->SetCurrentBonus(*token.Result());
  // Made once and then reused: a later answer gives it a new delay, and no second countdown runs
  // beside it.
  if (!_countdown) {
    _countdown = Make<BackTime::DelayedCall>(this, &PaymentBonusController::HandleOver);
  }
  // Has to follow `SetCurrentBonus`, which makes a new timer for each answer.
  _countdown->SetDelay(Model()->CurrentBackime);
  CompleteInit();
  Events()->PaymentBonusChangedEvent();
  EventBus::Instance().BankScope->PaymentBonusReceivedEvent.Publish(
      [&](auto& args) { args.Ans = token.Result(); });
}

// Nothing is changed in the model here; listeners learn from `IsBonusValid` that the bonus has
// ended.
void PaymentBonusController::HandleOver() {
  Debug::Log("PaymentBonusController: timer complete, dispatch change event");
  Events()->PaymentBonusChangedEvent();
}

}  // namespace bank
