#pragma once

#include "framework/OpToken.h"
#include "net/AbstractHTTPService.h"

class JsonFields;

namespace bank {

// What is said between the game and the web bank.

struct GetBalanceResponse {
  void Fields(JsonFields& json);

  int32_t error_code = 0;
  std::string currency;
  double balance = 0;
  std::string message;
};

/// An option that the player's account pays for.
struct OptionItemRequest {
  void Fields(JsonFields& json);

  uint32_t service_id = 0;
  std::string service_name;
  double other_price = 0;
  std::string currency_code;
  bool isPromo = false;
};

struct DrawMoneyResponse {
  void Fields(JsonFields& json);

  bool Result = false;
};

/// What the page asks the player to pay.
struct OpenPaymentWindowRequestPurchase {
  void Fields(JsonFields& json);

  double amount = 0;
  std::string currency;
};

/// The player's account in the web bank.
class ZenthraBankService final : public AbstractHTTPService {
 public:
  using AbstractHTTPService::AbstractHTTPService;

  template <class Response>
  using Token = OpToken<Response, HttpAnswer>;

  /// Asks again while the bank is too slow.
  Ref<Token<GetBalanceResponse>> GetBalance();
  /// Asks once: money is at stake. Takes the JSON text of an array of `OptionItemRequest`s.
  Ref<Token<DrawMoneyResponse>> DrawMoney(const std::string& options);

  /// This address with more in its query, and with something new at its end, so that nobody answers from a
  /// cache.
  static std::string AddressWith(const std::string& uri, const HttpFields& query);

 private:
  template <class Response>
  Task<> Ask(Ref<Token<Response>> token, std::string address, std::string name, bool isRepeated);
};

}  // namespace bank
