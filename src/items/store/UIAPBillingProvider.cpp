/*
 * Starts a purchase in the device's app store and reports only whether it could be started; how it
 * ends is told by the store's events.
 */
#include "items/store/UIAPBillingProvider.h"

#include <limits>

#include "framework/app/ExternAppMethods.h"
#include "framework/Debug.h"

namespace bank {

void UIAPBillingProvider::SetToken(const std::string&) {
  throw NotImplemented("UIAPBillingProvider.SetToken");
}

void UIAPBillingProvider::GetBalance(Callback<void(double)> callback) {
  callback(std::numeric_limits<double>::quiet_NaN());
}

void UIAPBillingProvider::RunPurchase(const Ref<AbstractBillingModel>&, const Ref<BankOptionData>& option,
                                      const std::string&, StatusCallback callback) {
  using Response = ZNBillingVo::PaymentStatusChangedResponse;
  Response response;
  try {
    // Both calls can throw: Controller while the store isn't there, Buy for a product it doesn't
    // know.
    _store->Controller().Buy(option->OptionIdString());
    response.SetStatus(Response::Status::Pending);
  } catch (const std::exception& error) {
    Debug::LogError(error.what());
    response.SetStatus(Response::Status::Fail);
  }
  callback(response);
}

}  // namespace bank
