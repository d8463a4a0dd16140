#pragma once

#include <string>

#include "engine/Event.h"
#include "net/ILowResponseAbilityMonitor.h"
#include "net/latency/Configuration.h"
#include "net/latency/FrequencyLimitHttpNetTestLauncher.h"
#include "net/latency/MedianAnalysis.h"

enum class ResponseAbilityStatus { Normal, Warning, Critical };

/// Watches how long the game server takes to answer. When it takes long, a request to another server of the
/// same host shows whether that is the network's fault.
///
/// The status comes from these tests and stays until the next one.
class LowResponseAbilityMonitor final : public Object, public ILowResponseAbilityMonitor {
 public:
  explicit LowResponseAbilityMonitor(std::string testUrl);
  void Dispose() override;

  void Monitor(const std::vector<Ref<SrvCommand>>& awaitingAnswer) override;

  /// To be written when the static data has come; it applies at once.
  latency::Configuration& Config() { return *_configuration; }
  /// Some command has waited too long.
  bool IsResponseTimeExceeded() const { return _isResponseTimeExceeded; }

  Event<ResponseAbilityStatus> ResponseAbilityChangedEvent;
  Event<bool> ResponseTimeExceededEvent;
  /// A test has started; with the waiting time that called for it, in milliseconds.
  Event<double> TestRunEvent;

 private:
  void SetStatus(ResponseAbilityStatus status);
  void SetIsResponseTimeExceeded(bool isExceeded);
  void TryRunTest(double latency);

  const Shared<latency::Configuration> _configuration;
  latency::MedianAnalysis _analysis;
  latency::FrequencyLimitHttpNetTestLauncher _launcher;
  Ref<latency::HttpNetTest> _currentTest;
  ResponseAbilityStatus _status = ResponseAbilityStatus::Normal;
  bool _isResponseTimeExceeded = false;
};
