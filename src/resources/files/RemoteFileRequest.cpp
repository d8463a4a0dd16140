/*
 * Holds the state of one download across its attempts and decides whether another is worthwhile.
 * The caller goes round in a fixed order: `BeginAttempt`, the fetch itself, `EndAttempt`, then
 * `RetryDelay`, which relies on the content and the count that the first two left. The same
 * `HttpRequest` serves each attempt.
 */
#include "resources/files/RemoteFileRequest.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/text/ParseNumber.h"
#include "engine/text/Uri.h"

namespace {

constexpr double LONGEST_RETRY_AFTER = 300;

std::string_view Name(bool value) { return value ? "True" : "False"; }

/// 1 ms after the first attempt, 6.86 s after the twentieth.
double AttemptDelay(int attempt) {
  // The delay grows with the cube: 0.009 s after the third attempt, about 1 s after the eleventh.
  // All twenty together make about 36 s.
  const float before = 1.0f - static_cast<float>(attempt);
  return (1.0f - before * before * before) / 1000.0f;
}

}  // namespace

RemoteFileRequest::RemoteFileRequest(std::string uri, std::string path, bool cacheOnDevice, int timeout)
    : _path(std::move(path)), _request(Make<HttpRequest>(std::move(uri))), _cacheOnDevice(cacheOnDevice) {
  _request->message.timeout = timeout;
}

std::optional<std::string> RemoteFileRequest::TryGetResponseHeader(std::string_view key) const {
  auto value = _request->Answer().Header(key);
  return value && !value->empty() ? value : std::nullopt;
}

Ref<HttpRequest> RemoteFileRequest::BeginAttempt() {
  ++_attempt;
  return _request;
}

void RemoteFileRequest::EndAttempt() {
  if (_request->Answer().IsSuccess()) {
    // An empty body still gives a non-null content, so a successful empty answer isn't taken for a
    // failure.
    _content = std::make_shared<const std::string>(_request->TakeBody());
  }
}

std::string_view RemoteFileRequest::ResultName() const {
  if (!_request->IsDone()) {
    return "InProgress";
  }
  if (_request->State() != HttpState::FINISHED) {
    return "ConnectionError";
  }
  return _request->Answer().IsSuccess() ? "Success" : "ProtocolError";
}

std::optional<double> RemoteFileRequest::RetryDelay() const {
  // The count must exceed 20 to expire, so the first attempt can be followed by twenty more.
  if (_content || IsExpired()) {
    return std::nullopt;
  }
  const int status = _request->Answer().status;
  if (status == 429 || status == 503) {
    const auto seconds = ParseNumber<double>(TryGetResponseHeader("Retry-After").value_or(""));
    if (seconds && std::isfinite(*seconds)) {
      // "120" waits 120 s, "900" is cut to 300 s and "-5" becomes 0. Without a finite number the
      // usual growing delay applies.
      return std::clamp(*seconds, 0.0, LONGEST_RETRY_AFTER);
    }
  } else if (_request->State() == HttpState::FINISHED && status != 408 && status != 502 && status != 504) {
    // Other answers, such as 404 or 500, are taken as final; 408, 502, 504 and connection failures
    // are tried again.
    return std::nullopt;
  }
  return AttemptDelay(_attempt);
}

std::string RemoteFileRequest::ToString() const {
  const HttpAnswer& answer = _request->Answer();
  // `::Uri` is the parser's type; plain `Uri` here is the member function.
  return fmt::format(
      "Host: {}, Path: {}, CacheOnDevice: {}, IsExpired: {} ({}/{}), UWRequest.responseCode: {}, "
      "UWRequest.error: {}, UWRequest.result: {} UWRequest.timeout: {} UWRequest.isDone: {} "
      "UWRequest.downloadHandler.data is null: {} ",
      ::Uri::Parse(Uri()).value_or(::Uri()).host, _path, Name(_cacheOnDevice), Name(IsExpired()), _attempt,
      MAX_NUM_ATTEMPTS, answer.status, answer.error.empty() ? answer.statusText : answer.error, ResultName(),
      static_cast<int>(_request->message.timeout), Name(_request->IsDone()), Name(answer.body.empty()));
}
