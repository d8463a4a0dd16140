#pragma once

#include "net/services/AbstractService.h"

namespace protocol::balance {
class ProtoGetEnergyRegenStatusAns;
class ProtoGetUserBalanceAns;
class ProtoResourcesChangedEvt;
}  // namespace protocol::balance

/// The player's resources and the return of energy.
class BalanceService final : public AbstractService {
 public:
  BalanceService();

  Ref<AnswerToken<protocol::balance::ProtoGetUserBalanceAns>> GetUserBalance();
  Ref<AnswerToken<protocol::balance::ProtoGetEnergyRegenStatusAns>> GetEnergyRegenStatus();

  Event<Shared<protocol::balance::ProtoResourcesChangedEvt>> BalanceChangedEvent;
  /// The web bank's balance, in whole units of money.
  Event<double> ExternalMoneyChangedEvent;

  /// For the developer menu: the client alone takes the change for the server's.
  void ChangeBalance(const Shared<protocol::balance::ProtoResourcesChangedEvt>& value) {
    BalanceChangedEvent(value);
  }

 protected:
  void ServerEventHandler(const SrvAnswer& push) override;
};
