#pragma once

#include <optional>

#include "framework/OpToken.h"
#include "net/AbstractHTTPService.h"

class JsonFields;

namespace bank {

/// What has become of a receipt.
struct StoreReceiptProcessorResponse {
  enum Errors : int { Success, Fail, Internal };

  void Fields(JsonFields& json);
  std::string ToString() const;

  /// Without it the answer says nothing.
  std::optional<int32_t> error_code;
  std::string error_msg;
};

/// Brings a store's receipt to the back end, which credits the purchase.
class ReceiptProcessorService final : public AbstractHTTPService {
 public:
  using AbstractHTTPService::AbstractHTTPService;

  using Token = OpToken<StoreReceiptProcessorResponse>;
  /// Tries until there is an answer or nobody waits any more: somebody has paid. An answer that can't be read
  /// leaves the token pending.
  Ref<Token> SubmitReceipt(HttpFields data);

 private:
  Task<> SubmitReceiptInternal(Ref<Token> token, HttpFields data);
  void HandleAnswer(const HttpAnswer& answer, Token& token) const;
};

}  // namespace bank
