/*
 * Serves a kept token until its lifetime has passed; otherwise it sends one request, and
 * GetToken's callers wait on a shared completion source that HandleToken completes or Reset
 * cancels.
 */
#include "session/tokens/TokenProvider.h"

#include "engine/Time.h"
#include "net/services/ServiceFactory.h"
#include "net/services/TokenatorService.h"
#include "protocol/ModTokenator.pb.h"

Task<std::string> TokenProvider::GetToken() {
  if (Time::SinceStart() < _end) {
    co_return _token;
  }
  if (!_awaited) {
    _awaited = Make<CompletionSource<std::string>>();
    _request = ServiceFactory::GetService<TokenatorService>()->GenIdToken(_clientId, _scope);
    _request->AddResultHandler({this, &TokenProvider::HandleToken});
  }
  // The local reference keeps the source alive while waiting, since HandleToken and Reset both
  // empty the field.
  const auto awaited = _awaited;
  co_return co_await awaited->Result();
}

void TokenProvider::HandleToken(AnswerToken<Answer>& request) {
  if (_request != &request) {
    return;  // it was asked for another player
  }
  const Shared<Answer> answer = request.Result();
  _request = nullptr;
  _token = answer->id_token();
  // An answer at 100 s with an expiry of 300 s is served until 400 s.
  _end = Time::SinceStart() + static_cast<double>(answer->expires_in());
  std::exchange(_awaited, {})->Complete(_token);
}

void TokenProvider::RequestsDropped() {
  // Another one may have been sent since.
  if (_request && _request->IsDropped()) {
    Reset();
  }
}

void TokenProvider::Reset() {
  _token.clear();
  _end = 0;
  _request = nullptr;
  if (const auto awaited = std::exchange(_awaited, {})) {
    awaited->Cancel();
  }
}
