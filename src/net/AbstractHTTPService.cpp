/*
 * Makes HTTP requests with the service's time-out and headers, and sends them once the player's
 * token has been fetched. Send checks the address first and starts a coroutine that adds the
 * token.
 */
#include "net/AbstractHTTPService.h"

#include "engine/Log.h"
#include "engine/text/Uri.h"
#include "framework/Debug.h"

namespace {

constexpr std::string_view AUTHORIZATION = "Authorization";

// Takes both references by value, so that they outlive the caller while the token is awaited.
Task<> SendWithToken(Ref<HttpRequest> request, Ref<IAuthTokenSource> source) {
  // A request that already has this header, perhaps from SetupHeaders, must not carry two.
  std::erase_if(request->message.headers, [](const auto& header) { return header.first == AUTHORIZATION; });
  try {
    auto asking = source->GetToken();
    const std::string token = co_await asking;
    request->message.headers.emplace_back(AUTHORIZATION, "Bearer \"" + token + "\"");
  } catch (...) {
    // The server refuses it then, which its sender can handle.
    Log::Exception(std::current_exception());
  }
  request->Send();
}

}  // namespace

AbstractHTTPService::AbstractHTTPService(std::string uri, Ref<IAuthTokenSource> authTokenSource,
                                         double timeout)
    : _uri(std::move(uri)), _authTokenSource(std::move(authTokenSource)), _timeout(timeout) {}

Ref<HttpRequest> AbstractHTTPService::Create(const std::string& uri, std::string method) {
  auto request = Make<HttpRequest>(uri, std::move(method));
  request->message.timeout = _timeout;
  // Runs after the time-out is set, so a subclass may still change that.
  SetupHeaders(*request);
  return request;
}

void AbstractHTTPService::Send(const Ref<HttpRequest>& request) {
  const auto address = Uri::Parse(request->message.url);
  if (address && address->IsPrivate()) {
    Routine::Start(SendWithToken(request, _authTokenSource));
    return;
  }
  Debug::LogError("Not sent, since the address is not secure: {}", request->message.url);
  // Drops the headers and the body too. The log line above needs the address, so it comes first.
  request->message = {.method = request->message.method, .url = ""};
  request->Send();
}
