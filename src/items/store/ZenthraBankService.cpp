/*
 * Turns two questions for a web bank, one for a balance and one for a payment, into HTTP GET
 * requests whose outcome arrives through a token. `GetBalance` and `DrawMoney` build an address,
 * start the coroutine `Ask` and return the running token at once. `Ask` sends, waits, may send
 * again after a timeout, and then either completes the token with the parsed JSON or fails it with
 * the raw answer.
 */
#include "items/store/ZenthraBankService.h"

#include <fmt/format.h>

#include "engine/io/Json.h"
#include "engine/Random.h"
#include "engine/text/Uri.h"
#include "framework/Debug.h"
#include "framework/text/UriQuery.h"
#include "items/store/RetryPause.h"

namespace bank {

namespace {

constexpr const char* GET_BALANCE_ACTION_VALUE = "getbalance";
constexpr const char* DRAW_MONEY_ACTION_VALUE = "drawmoney";

}  // namespace

void GetBalanceResponse::Fields(JsonFields& json) {
  json("error_code", error_code);
  json("currency", currency);
  json("balance", balance);
  json("message", message);
}

void OptionItemRequest::Fields(JsonFields& json) {
  json("service_id", service_id);
  json("service_name", service_name);
  json("other_price", other_price);
  json("currency_code", currency_code);
  json("isPromo", isPromo);
}

void DrawMoneyResponse::Fields(JsonFields& json) { json("Result", Result); }

void OpenPaymentWindowRequestPurchase::Fields(JsonFields& json) {
  json("amount", amount);
  json("currency", currency);
}

std::string ZenthraBankService::AddressWith(const std::string& uri, const HttpFields& query) {
  auto address = Uri::Parse(uri);
  if (!address) {
    return {};
  }
  UriQuery whole(address->query);
  // Values are encoded because the payload is JSON text, full of quotes and braces. Names go in as
  // they are, so they must already suit a query.
  for (const auto& [name, value] : query) {
    whole.Add(name, UrlEncode(value));
  }
  whole.Add("rnd", fmt::format("{}", Random::Unit()));
  address->query = whole.ToString();
  return address->ToString();
}

Ref<ZenthraBankService::Token<GetBalanceResponse>> ZenthraBankService::GetBalance() {
  const auto token = Make<Token<GetBalanceResponse>>();
  token->Run();
  Routine::Start(Ask(token, AddressWith(Uri(), {{"action", GET_BALANCE_ACTION_VALUE}}), "GetBalance", true));
  return token;
}

Ref<ZenthraBankService::Token<DrawMoneyResponse>> ZenthraBankService::DrawMoney(const std::string& options) {
  const auto token = Make<Token<DrawMoneyResponse>>();
  token->Run();
  const std::string address = AddressWith(Uri(), {{"action", DRAW_MONEY_ACTION_VALUE}, {"payload", options}});
  Routine::Start(Ask(token, address, "DrawMoney", false));
  return token;
}

// The parameters are taken by value: the coroutine goes on after its caller has returned, and a
// reference to the caller's local address would dangle.
template <class Response>
Task<> ZenthraBankService::Ask(Ref<Token<Response>> token, std::string address, std::string name,
                               bool isRepeated) {
  RetryPause pause;
  HttpAnswer answer;
  for (;;) {
    // A new request for each round, but to the same address: its `rnd` was drawn once, before the
    // loop.
    const auto request = CreateGet(address);
    Send(request);
    co_await Until([&] { return request->IsDone(); });
    answer = request->Answer();
    const bool isTimedOut =
        answer.state == HttpState::TIMED_OUT || answer.state == HttpState::CONNECTION_TIMED_OUT;
    // A failure other than a timeout ends the loop even when repeats are allowed.
    if (!isTimedOut || !isRepeated) {
      break;
    }
    co_await RealSeconds(pause.Next());
    // The token may have been settled during the pause, and then nobody needs another request.
    if (!token->IsPending()) {
      break;
    }
  }
  if (!token->IsPending()) {
    co_return;
  }
  Response response;
  // A successful answer that can't be parsed doesn't return here: it is logged with its body below
  // and fails the token like a network error.
  if (answer.IsSuccess() && FromJson(answer.body, response)) {
    Debug::Log("{0}: {1}", name, answer.body);
    token->Complete(response);
    co_return;
  }
  if (answer.IsSuccess()) {
    Debug::LogError("{0} Response: {1}", name, answer.body);
  } else {
    Debug::LogError("ZenthraBankService.{0} Failed StatusCode: {1} Message: {2}", name, answer.status,
                    answer.statusText + answer.error);
  }
  token->Fail(answer);
}

}  // namespace bank
