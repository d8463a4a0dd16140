/*
 * Hands out a network test only when the current pause since the last one is over, and lengthens
 * that pause as tests add up.
 */
#include "net/latency/FrequencyLimitHttpNetTestLauncher.h"

#include <algorithm>

#include "engine/Time.h"
#include "net/latency/Configuration.h"
#include "net/latency/HttpNetTest.h"

namespace latency {

Ref<HttpNetTest> FrequencyLimitHttpNetTestLauncher::TryCreateTest() {
  const int64_t now = Time::RealMicros() / 1000;
  // The first test needs no pause. A refusal leaves _last alone, so asking often doesn't postpone
  // the next test.
  if (_count && now - _last < _period * _dampingCoeff) {
    return {};
  }
  _last = now;
  // With Capacity 5, each 20th test adds one to the factor: a period of 2000 ms becomes 4000, then
  // 6000. The lower bound of 1 avoids a division by zero.
  if (++_count % std::max(_configuration->Capacity * 4, 1) == 0) {
    ++_dampingCoeff;
  }
  return Make<HttpNetTest>(_url, _configuration);
}

}  // namespace latency
