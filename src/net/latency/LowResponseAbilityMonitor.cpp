/*
 * Judges the server's speed each time Monitor is called with the commands still waiting. A call
 * first reads the running test, then checks for overdue answers, and last lets the median decide
 * whether a new test is due; at most one runs at a time. The analysis and the launcher share the
 * monitor's configuration object, so values written through Config reach them too. Events are
 * raised only when a value changes or a test really starts.
 */
#include "net/latency/LowResponseAbilityMonitor.h"

#include <algorithm>

#include "engine/Time.h"
#include "framework/Debug.h"
#include "net/latency/HttpNetTest.h"
#include "net/SrvCommand.h"

namespace {
constexpr int64_t TEST_PERIOD = 2000;
}

LowResponseAbilityMonitor::LowResponseAbilityMonitor(std::string testUrl)
    : _configuration(std::make_shared<latency::Configuration>()),
      _analysis(_configuration),
      _launcher(TEST_PERIOD, std::move(testUrl), _configuration) {}

void LowResponseAbilityMonitor::Dispose() {
  if (const auto test = std::exchange(_currentTest, {})) {
    test->Dispose();
  }
}

void LowResponseAbilityMonitor::Monitor(const std::vector<Ref<SrvCommand>>& awaitingAnswer) {
  // The local reference keeps the test alive even if a listener of the status event disposes of
  // this monitor.
  if (const auto test = _currentTest) {
    SetStatus(test->GetStatus());
    if (test->IsComplete()) {
      if (_configuration->EnableDbg) {
        Debug::Log("<color=purple>#NET_TEST TEST_FINISH {}</color>", test->ToString());
      }
      test->Dispose();
      _currentTest = nullptr;
    }
  }

  const int32_t threshold = _configuration->AwaitResponseThreshold;
  const int64_t now = Time::UtcMillis();
  // A threshold of 0 switches this off. The flag also falls back to false once no waiting command
  // is older than the threshold.
  SetIsResponseTimeExceeded(
      threshold && std::any_of(awaitingAnswer.begin(), awaitingAnswer.end(), [&](const auto& command) {
        return now - command->CreateTimestamp > threshold;
      }));

  // Asked even while a test runs, so that the ages it collects stay up to date.
  const auto latency = _analysis.Analyze(awaitingAnswer);
  if (latency && !_currentTest) {
    TryRunTest(*latency);
  }
}

void LowResponseAbilityMonitor::SetStatus(ResponseAbilityStatus status) {
  // The new value is stored before the event is raised, so a listener that asks the monitor
  // doesn't read the old one.
  if (std::exchange(_status, status) != status) {
    ResponseAbilityChangedEvent(status);
  }
}

void LowResponseAbilityMonitor::SetIsResponseTimeExceeded(bool isExceeded) {
  if (std::exchange(_isResponseTimeExceeded, isExceeded) != isExceeded) {
    ResponseTimeExceededEvent(isExceeded);
  }
}

void LowResponseAbilityMonitor::TryRunTest(double latency) {
  _currentTest = _launcher.TryCreateTest();
  // The launcher found it too early. Nothing is remembered, so the next call of Monitor may try
  // again.
  if (!_currentTest) {
    return;
  }
  if (_configuration->EnableDbg) {
    Debug::Log("<color=purple>#NET_TEST TEST_START {} Latency: {}</color>", _currentTest->ToString(),
               latency);
  }
  TestRunEvent(latency);
}
