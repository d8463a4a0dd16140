/*
 * Posts a packed log to the configured address and answers whether it is done with. `SendLog`
 * calls `Post`, which asks `GetToken` for a temporary token while there is an `ITutorialManager`,
 * or else for the account's. Without a token nothing is sent and the answer is false. `Post`
 * doesn't check the address itself, so `HasAddress` has to be asked beforehand.
 */
#include "analytics/own/LogUpload.h"

#include <algorithm>

#include "app/managers/ConfigurationManager.h"
#include "engine/io/Compression.h"
#include "engine/text/Format.h"
#include "engine/text/Uri.h"
#include "engine/Time.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/config/ConfigRecord.h"
#include "framework/Debug.h"
#include "net/SrvCommand.h"
#include "session/managers/ITutorialManager.h"
#include "session/tokens/TokensManager.h"

namespace {

// Default settings stand in while there is no app or no configuration yet.
LaunchAppVars Settings() {
  const auto configuration =
      IApp::IsThere() ? IApp::Instance().Get<ConfigurationManager>() : Ref<ConfigurationManager>();
  return configuration ? configuration->Provider().LaunchAppVars() : LaunchAppVars();
}

/// Ends with "/"; none that would show a token on the way.
std::string Address() {
  const std::string text = Settings().zuk_analytics_uri;
  const auto address = Uri::Parse(text);
  return address && address->IsPrivate() ? text : std::string();
}

Ref<TokenProvider> AccountTokens() {
  const auto tokens = IApp::Instance().Get<TokensManager>();
  return tokens ? tokens->GetTokenProvider(TokenScopeConstants::ANALYTICS) : Ref<TokenProvider>();
}

}  // namespace

bool LogUpload::HasAddress() {
  const bool isThere = !Address().empty();
  // The error is logged the first time only; `exchange` remembers that it was.
  if (!isThere && !std::exchange(_hasMissedAddress, true)) {
    Debug::LogError("ZukAnalytics: Has no valid backend URL.");
  }
  return isThere;
}

Task<bool> LogUpload::SendLog(std::string packed) {
  // Passes a copy, because `packed` is needed again if the token is refused.
  auto posting = Post(packed);
  HttpAnswer answer = co_await posting;
  if (answer.status == 403) {
    // A 403 may only mean that the token is out of date, so both kinds are dropped and the log is
    // sent once more with a new one. A second 403 isn't tried again.
    ForgetTokens();
    auto again = Post(std::move(packed));
    answer = co_await again;
  }
  if (answer.state == HttpState::INITIAL) {
    co_return false;  // nobody to send it for
  }
  if (answer.status == 200) {
    // `GetToken` clears `_tempToken` when it turns to the account, so an empty one shows which
    // kind was used.
    Debug::Log("ZukAnalyticsService data sent successfully with {} token.",
               _tempToken.empty() ? "permanent" : "temporal");
  } else if (answer.status && answer.status < 400) {
    Debug::LogError("Can't send ZukAnalytics data. Error code: {0}.", answer.status);
  } else {
    Debug::LogError("Can't send ZukAnalytics data. Error: {}",
                    answer.status ? std::to_string(answer.status) + " " + answer.statusText : answer.error);
  }
  // 400 counts as done as well: the server finds fault with the request itself, and the same log
  // would be refused again and again.
  co_return answer.status == 200 || answer.status == 400;
}

Task<HttpAnswer> LogUpload::Post(std::string packed) {
  auto asking = GetToken();
  const std::string token = co_await asking;
  if (token.empty()) {
    co_return HttpAnswer();
  }
  const auto request = Make<HttpRequest>(Address() + "report", "POST");
  request->message.headers = {
      {"Content-Type", "application/json"}, {"X-Auth-Token", token}, {"Content-Encoding", "gzip"}};
  // The header promises gzip but nothing is packed here, so the caller must hand over compressed
  // data.
  request->message.body = std::move(packed);
  auto fetching = request->Fetch();
  co_await fetching;
  co_return request->Answer();
}

Task<std::string> LogUpload::GetToken() {
  if (Game::Find<ITutorialManager>()) {
    // Asked for once and then reused, until a 403 or the end of the tutorial clears it. A failed
    // request leaves it empty, so the next call asks again.
    if (_tempToken.empty()) {
      auto asking = CreateTempToken();
      _tempToken = co_await asking;
    }
    co_return _tempToken;
  }
  _tempToken.clear();
  auto asking = RequireToken();
  co_return co_await asking;
}

Task<std::string> LogUpload::RequireToken() {
  const auto provider = AccountTokens();
  // The server sends away whoever asks without being logged in.
  if (!provider || SrvCommand::SessionId.empty()) {
    co_return std::string();
  }
  Debug::Log("-- ZukAnalytics: try to get token.");
  // Stays set across the wait, so that others can see a request is under way.
  _isGettingToken = true;
  auto asking = provider->GetToken();
  std::string token = co_await asking;
  _isGettingToken = false;
  if (!token.empty()) {
    Debug::Log("-- ZukAnalytics: token received.");
  }
  co_return token;
}

void LogUpload::ForgetTokens() {
  _tempToken.clear();
  if (const auto provider = AccountTokens()) {
    provider->Reset();
  }
}

Task<std::string> LogUpload::CreateTempToken() {
  // UTC and the invariant culture make the ten digits the same whatever the device's time zone and
  // language.
  const std::string hour = FormatDate(Time::UtcMillis(), "yyyyMMddHH", CultureInfo::Invariant(), Zone::UTC);
  const auto request =
      Make<HttpRequest>(Address() + "token?device_id=" + SignatureOf(hour, Settings().zuk_analytics_secret));
  auto fetching = request->Fetch();
  co_await fetching;
  const HttpAnswer& answer = request->Answer();
  if (answer.status != 200) {
    Debug::LogError("ZukAnalytics: temporal token received failed with error: {0}.", answer.status);
    co_return std::string();
  }
  Debug::Log("ZukAnalytics: temporal token received.");
  co_return answer.body;
}

// Combines each byte of the hour with the byte of the secret at the same place by XOR, as far as
// the shorter one reaches: '2' (0x32) with 'a' (0x61) gives 0x53. The result may hold unprintable
// bytes, hence Base64, which makes 16 characters of the ten.
std::string LogUpload::SignatureOf(std::string_view hour, std::string_view secret) {
  std::string mixed(hour);
  for (size_t i = 0; i < std::min(mixed.size(), secret.size()); ++i) {
    mixed[i] = static_cast<char>(mixed[i] ^ secret[i]);
  }
  return ToBase64(mixed);
}
