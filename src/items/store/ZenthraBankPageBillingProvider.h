#pragma once

#include "items/store/ZenthraBankService.h"
#include "session/bank/AbstractBillingModel.h"

namespace bank {

/// The player pays from his account in the web bank, or on its page if there isn't enough in it.
class ZenthraBankPageBillingProvider final : public IBillingProvider {
 public:
  ZenthraBankPageBillingProvider(std::string bankPage, Ref<ZenthraBankService> bankService)
      : _bankPage(std::move(bankPage)), _bankService(std::move(bankService)) {}
  void Dispose() override { _bankService = nullptr; }

  BillingProviderId ProviderId() const override { return BillingProviderId::Zn; }
  void SetToken(const std::string&) override {}
  /// No number if the bank can't be asked.
  void GetBalance(Callback<void(double)> callback) override;
  std::string GetCurrencyCode(const AbstractBillingModel& model) const override {
    return model.GetDefaultCurrencyCode();
  }
  /// `Unknown` means that only the game server will tell, when it has been paid. Silent if the player doesn't
  /// confirm.
  void RunPurchase(const Ref<AbstractBillingModel>& model, const Ref<BankOptionData>& option,
                   const std::string& payload, StatusCallback callback) override;

 private:
  using Status = ZNBillingVo::PaymentStatusChangedResponse::Status;

  void HandleBalance(ZenthraBankService::Token<GetBalanceResponse>& token,
                     const Callback<void(double)>& callback);
  void HandleNoBalance(const Callback<void(double)>& callback);
  void RunPurchaseWhitDraw(const Ref<BankOptionData>& option, const Ref<AbstractBillingModel>& model,
                           const StatusCallback& callback);
  void HandleDrawn(ZenthraBankService::Token<DrawMoneyResponse>& token, const StatusCallback& callback);
  void HandleNotDrawn(ZenthraBankService::Token<DrawMoneyResponse>& token, const StatusCallback& callback);
  void OpenPage(const AbstractBillingModel& model, const BankOptionData& option,
                const std::string& payload) const;

  const std::string _bankPage;
  Ref<ZenthraBankService> _bankService;
};

}  // namespace bank
