#pragma once

#include <optional>
#include <vector>

#include "engine/Object.h"
#include "engine/Shared.h"

class SrvCommand;

namespace latency {

struct Configuration;

/// Decides from how long commands wait whether the network should be tested. It looks at the latest ones that
/// were seen waiting; those that are answered sooner don't count.
class MedianAnalysis {
 public:
  explicit MedianAnalysis(Shared<const Configuration> configuration)
      : _configuration(std::move(configuration)) {}

  /// The median in milliseconds if it calls for a test, else none.
  std::optional<double> Analyze(const std::vector<Ref<SrvCommand>>& awaitingAnswer);

 private:
  struct LatencyDto {
    uint32_t Index;
    int64_t Latency;
  };

  const Shared<const Configuration> _configuration;
  std::vector<LatencyDto> _latencies;
};

}  // namespace latency
