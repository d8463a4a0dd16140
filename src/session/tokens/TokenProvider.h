#pragma once

#include <string>

#include "framework/OpToken.h"
#include "framework/RequestOwner.h"
#include "net/AbstractHTTPService.h"

namespace protocol::tokenator {
class GenIDTokenCmd_Ans;
}

/// Asks the game server for a token that proves to one other service who the player is, and keeps it until it
/// runs out. All who ask meanwhile share one request.
class TokenProvider final : public Object, public IAuthTokenSource, public IRequestOwner {
 public:
  TokenProvider(std::string clientId, std::string scope)
      : _clientId(std::move(clientId)), _scope(std::move(scope)) {}

  Task<std::string> GetToken() override;
  /// Whoever waits gets none, and the next one asks anew.
  void Reset();
  void RequestsDropped() override;

 private:
  using Answer = protocol::tokenator::GenIDTokenCmd_Ans;

  void HandleToken(AnswerToken<Answer>& request);

  const std::string _clientId;
  const std::string _scope;
  std::string _token;
  /// On the clock of `Time::SinceStart`.
  double _end = 0;
  Ref<AnswerToken<Answer>> _request;
  Ref<CompletionSource<std::string>> _awaited;
};

/// For services that know the client by a token that never changes.
class FixedTokenSource final : public Object, public IAuthTokenSource {
 public:
  explicit FixedTokenSource(std::string token) : _token(std::move(token)) {}
  Task<std::string> GetToken() override { co_return _token; }

 private:
  const std::string _token;
};
