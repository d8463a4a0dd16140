#pragma once

#include "data/tables/IDictProvider.h"
#include "framework/AbstractController.h"
#include "framework/time/DelayedCall.h"

namespace protocol {
class RewardInfo;
}
namespace protocol::dic {
class PaymentBonusesDic;
}
namespace protocol::services {
class ProtoGetPaymentBonusAns;
}

namespace bank {

/// A bonus on the player's payments, for some time.
class PaymentBonusModel final : public AbstractModel {
 public:
  PaymentBonusModel(Ref<UserData> user, Ref<IDictProvider> dictProvider);
  ~PaymentBonusModel() override;

  void SetCurrentBonus(const protocol::services::ProtoGetPaymentBonusAns& answer);
  /// Whether there is one now.
  bool IsBonusValid() const;

  /// To its end; none before the server has told.
  Ref<BackTime> CurrentBackime;
  Row<protocol::dic::PaymentBonusesDic> CurrentPaymentBonusesDic;
  std::vector<protocol::RewardInfo> CurrentRewards;

 private:
  const Ref<IDictProvider> _dictProvider;
};

class PaymentBonusEvents final : public AbstractMVCEvents {
 public:
  /// There is another one, or it is over.
  Event<> PaymentBonusChangedEvent;
};

class PaymentBonusController final : public AbstractController<PaymentBonusModel, PaymentBonusEvents> {
 public:
  using AbstractController::AbstractController;
  void Dispose() override;

 private:
  void HandleRun() override;
  void RequestFirstData() override;
  void HandleAchieved();
  void HandleBonus(AnswerToken<protocol::services::ProtoGetPaymentBonusAns>& token);
  void HandleOver();

  Ref<BackTime::DelayedCall> _countdown;
};

}  // namespace bank
