/*
 * Times a single HTTP request and rates the network by it. OnMade starts the clock and sends, and
 * HandleDone notes the end and whether it was a timeout. Nothing is rated in advance: the status
 * is worked out from the duration at each question, so it can get worse while the request is still
 * under way.
 */
#include "net/latency/HttpNetTest.h"

#include <fmt/format.h>

#include <stdexcept>

#include "engine/EnumNames.h"
#include "engine/io/Http.h"
#include "engine/Time.h"
#include "net/latency/Configuration.h"
#include "net/latency/LowResponseAbilityMonitor.h"

namespace latency {
namespace {

int64_t Now() { return Time::RealMicros() / 1000; }

int64_t NextIndex() {
  static int64_t index = 0;
  return ++index;
}

}  // namespace

HttpNetTest::HttpNetTest(std::string url, Shared<const Configuration> configuration)
    : _configuration(std::move(configuration)),
      _index(NextIndex()),
      _request(Make<HttpRequest>(std::move(url))) {
  // A Configuration that hasn't been filled in has TestMax 0 and is refused here.
  if (_configuration->TestMax < 1) {
    throw std::invalid_argument(
        fmt::format("HttpNetTest configuration.TestMax must be great {}", _configuration->TestMax));
  }
}

void HttpNetTest::OnMade() {
  // The handler is attached and the clock started before sending, so even an immediate answer is
  // noted and timed.
  _request->DoneEvent += {this, &HttpNetTest::HandleDone};
  _startTime = Now();
  _request->Send();
}

void HttpNetTest::Dispose() {
  // Detached first, so that aborting can't come back as a finished test.
  _request->DoneEvent -= {this, &HttpNetTest::HandleDone};
  if (!_finishTime) {
    _request->Abort();
  }
}

void HttpNetTest::HandleDone(HttpRequest& request) {
  _finishTime = Now();
  // Other errors don't count as failure by themselves: even a refusal shows how long the network
  // took.
  _isTimedOut = request.State() == HttpState::CONNECTION_TIMED_OUT || request.State() == HttpState::TIMED_OUT;
}

// Until the request is done, the time that has passed so far counts.
int64_t HttpNetTest::GetDuration() const { return _finishTime.value_or(Now()) - _startTime; }
bool HttpNetTest::IsFailed() const { return _isTimedOut || GetDuration() > _configuration->TestMax; }
bool HttpNetTest::IsComplete() const { return _finishTime || IsFailed(); }

ResponseAbilityStatus HttpNetTest::GetStatus() const {
  if (IsFailed()) {
    return ResponseAbilityStatus::Critical;
  }
  // With TestMin 300 and TestMax 1000, a duration of 300 ms is Normal, 301 to 1000 is Warning, and
  // 1001 has already been caught above as Critical.
  return GetDuration() <= _configuration->TestMin ? ResponseAbilityStatus::Normal
                                                  : ResponseAbilityStatus::Warning;
}

std::string HttpNetTest::ToString() const {
  std::string text =
      fmt::format("Index: {}, IsComplete: {}, IsFailed: {}, Duration: {} ms, State: {}", _index, IsComplete(),
                  IsFailed(), GetDuration(), EnumName(_request->State()));
  if (const HttpAnswer& answer = _request->Answer(); answer.status) {
    text += fmt::format(", Code: {}", answer.status);
  } else if (!answer.error.empty()) {
    text += ", Ex: " + answer.error;
  }
  return text;
}

}  // namespace latency
