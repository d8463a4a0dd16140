#include "net/AbstractHTTPService.h"

#include <curl/curl.h>

#include <memory>

#include "engine/Log.h"
#include "framework/Debug.h"

namespace {

constexpr std::string_view AUTHORIZATION = "Authorization";

std::string PartOf(CURLU* address, CURLUPart part) {
  char* text = nullptr;
  if (curl_url_get(address, part, &text, 0) != CURLUE_OK) {
    return {};
  }
  const std::unique_ptr<char, decltype(&curl_free)> owned(text, &curl_free);
  return text;
}

/// Encrypted, or on this machine.
bool IsPrivate(const std::string& uri) {
  const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> address(curl_url(), &curl_url_cleanup);
  if (curl_url_set(address.get(), CURLUPART_URL, uri.c_str(), 0) != CURLUE_OK) {
    return false;
  }
  const std::string scheme = PartOf(address.get(), CURLUPART_SCHEME);
  const std::string host = PartOf(address.get(), CURLUPART_HOST);
  return scheme == "https" ||
         (scheme == "http" && (host == "localhost" || host == "127.0.0.1" || host == "[::1]"));
}

Task<> SendWithToken(Ref<HttpRequest> request, Ref<IAuthTokenSource> source) {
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
  SetupHeaders(*request);
  return request;
}

void AbstractHTTPService::Send(const Ref<HttpRequest>& request) {
  if (IsPrivate(request->message.url)) {
    Routine::Start(SendWithToken(request, _authTokenSource));
    return;
  }
  Debug::LogError("Not sent, since the address is not secure: {}", request->message.url);
  request->message = {.method = request->message.method, .url = ""};
  request->Send();
}
