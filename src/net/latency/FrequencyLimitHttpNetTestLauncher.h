#pragma once

#include <string>

#include "engine/Object.h"
#include "engine/Shared.h"

namespace latency {

class HttpNetTest;
struct Configuration;

/// Starts tests, the more seldom the more there have been.
class FrequencyLimitHttpNetTestLauncher {
 public:
  /// `period`: the least number of milliseconds from one to the next.
  FrequencyLimitHttpNetTestLauncher(int64_t period, std::string url,
                                    Shared<const Configuration> configuration)
      : _period(period), _url(std::move(url)), _configuration(std::move(configuration)) {}

  /// None if it is too early for another one.
  Ref<HttpNetTest> TryCreateTest();

 private:
  const int64_t _period;
  const std::string _url;
  const Shared<const Configuration> _configuration;
  int64_t _count = 0;
  int64_t _last = 0;
  int32_t _dampingCoeff = 1;
};

}  // namespace latency
