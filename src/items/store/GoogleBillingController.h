#pragma once

#include <set>

#include "items/store/ReceiptProcessorService.h"
#include "items/store/UiapWrapperGoogle.h"
#include "session/bank/PurchaseDto.h"
#include "session/bank/UIAPBillingModel.h"
#include "session/billing/AbstractBillingController.h"

namespace protocol::services {
class ProtoGetPaymentDataAns;
}

namespace bank {

/// Sells for real money in the app store.
///
/// 1. The server prepares the purchase. Its text, the payload, is kept on the device from before the store
/// asks for
///    money until the purchase is over: without it no payment can be credited.
/// 2. The store hands over what is paid, at once or in any later game, until somebody confirms it.
/// 3. Its receipt goes to the back end with the payload. Whoever asked for the payload gets the goods, even
/// if another
///    player is logged in by now; only the buyer is told.
class GoogleBillingController final : public AbstractBillingController {
 public:
  GoogleBillingController(Ref<bank::CurrencyConverter> currencyConverter, Ref<UiapWrapperGoogle> store,
                          Ref<UIAPBillingModel> model, Ref<BillingEvents> events);
  void Dispose() override;

  void BuyOption(const Ref<BankOptionData>& bankOptionData) override;

 private:
  struct Purchase {
    StoreProduct Product;
    std::string OrderId;
    std::string DevPayload;

    bool operator==(const Purchase&) const = default;
  };

  Ref<UIAPBillingModel> Model() const;
  /// Whether the player has asked for it himself, and not somebody else on this device.
  bool IsOwn(const Purchase& purchase) const;
  DevPayloadPrefs& Payloads() const { return *Model()->PayloadPrefs; }

  void HandleRun() override;
  void HandleStop() override { _ordersUnderWay.clear(); }
  void HandleRequestsDropped() override;
  void RefPayHandler(const Ref<BankOptionData>& option,
                     const Shared<protocol::services::RefPayEvt>& msg) override;

  void OnInitialized(const std::vector<StoreProduct>& products);
  void OnInitializeFailed(const InitializationFailureData& failure);
  void HandleServiceDisconnect();
  void DeliverPaid();

  void HandleGetPaymentDataService(AnswerToken<protocol::services::ProtoGetPaymentDataAns>& token,
                                   const Ref<BankOptionData>& option);
  void RunPurchase(const Ref<BankOptionData>& option, const std::string& payload);
  /// It ends before the store has asked for money.
  void GiveUp(const Ref<BankOptionData>& option);

  void ProcessPurchase(const StoreProduct& product);
  void ValidateReceiptRequest(const Purchase& purchase, const std::string& storeName);
  void ReceiptProcessorServiceResult(ReceiptProcessorService::Token& token, const Purchase& purchase);
  void HandleReceiptEnded(ReceiptProcessorService::Token& token, const Purchase& purchase);
  /// It is paid, and comes in a later game.
  void TellDelay(const Purchase& purchase) const;
  void OnPurchaseFailed(const StoreProduct& product, const PurchaseFailureDescription& failure);
  void OnPurchaseDeferred(const StoreProduct& product);
  bool TryRemoveDevPayload(const std::string& payload);

  void HandlePurchaseSuccess(const Ref<PurchaseDto>& purchase, const std::string& payload);
  void HandlePurchaseFailed(const Ref<PurchaseDto>& purchase, const std::string& payload);
  void HandlePurchaseCancelled(const Ref<PurchaseDto>& purchase, const std::string& payload);
  /// Whose purchase is over, or none.
  Ref<BankOptionData> EndProcessing(const PurchaseDto& purchase, const char* handler);

  Ref<UiapWrapperGoogle> _store;
  /// For which the server is preparing a purchase.
  std::vector<Ref<BankOptionData>> _asked;
  /// Whose receipts have no answer yet: the store may hand over the same purchase again.
  std::set<std::string> _ordersUnderWay;
};

}  // namespace bank
