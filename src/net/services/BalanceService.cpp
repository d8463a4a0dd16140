/*
 * Asks for the player's resources and energy, and reports changes to them. Resource changes go out
 * as the message itself, through the base class, while money changes are converted here first.
 */
#include "net/services/BalanceService.h"

#include "net/services/ServiceTable.h"
#include "net/SrvAnswer.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModBalance.pb.h"

using namespace protocol;
using namespace protocol::balance;

BalanceService::BalanceService() : AbstractService(consts::BALANCE) {
  RaiseOn(RESOURCES_CHANGED, BalanceChangedEvent);
}

Ref<AnswerToken<ProtoGetUserBalanceAns>> BalanceService::GetUserBalance() {
  return Request<ProtoGetUserBalanceAns>(
      ServiceCommand::Named(GET_USER_BALANCE, "BalanceCommands.GetUserBalance"));
}

Ref<AnswerToken<ProtoGetEnergyRegenStatusAns>> BalanceService::GetEnergyRegenStatus() {
  return Request<ProtoGetEnergyRegenStatusAns>(GET_ENERGY_REGEN_STATUS);
}

void BalanceService::ServerEventHandler(const SrvAnswer& push) {
  // The base class still has to log the push and raise what was registered.
  AbstractService::ServerEventHandler(push);
  if (push.EventId == MONEY_CHANGED) {
    // A double, so that the fraction survives the division: 1250 becomes 12.5, not 12.
    constexpr double HUNDREDTHS = 100;
    ExternalMoneyChangedEvent(detail::MessageAs<ProtoBalanceChangedEvt>(push.Message)->current_value() /
                              HUNDREDTHS);
  }
}
