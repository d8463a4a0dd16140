/*
 * Keeps the waiting times of the commands last seen unanswered, up to Capacity of them, and
 * reports their median when it exceeds the threshold. A command seen again has its time updated in
 * place; one that has been answered keeps the last time seen until newer ones push it out.
 */
#include "net/latency/MedianAnalysis.h"

#include <algorithm>

#include "engine/Time.h"
#include "net/latency/Configuration.h"
#include "net/SrvCommand.h"

namespace latency {
namespace {

// Needs at least one value. 100, 300, 500 and 900 give (300 + 500) / 2 = 400; of an odd number,
// the middle one is taken. It sorts its own copy, as _latencies must stay in order of arrival.
int64_t MedianOf(std::vector<int64_t> values) {
  std::sort(values.begin(), values.end());
  const size_t middle = values.size() / 2;
  return values.size() % 2 ? values[middle] : (values[middle - 1] + values[middle]) / 2;
}

}  // namespace

std::optional<double> MedianAnalysis::Analyze(const std::vector<Ref<SrvCommand>>& awaitingAnswer) {
  // Capacity is 0 until the configuration has been filled in, which means no analysis.
  if (_configuration->Capacity < 1) {
    return {};
  }
  const auto capacity = static_cast<size_t>(_configuration->Capacity);
  for (const auto& command : awaitingAnswer) {
    const int64_t age = Time::UtcMillis() - command->CreateTimestamp;
    const auto known = std::find_if(_latencies.begin(), _latencies.end(), [&](const LatencyDto& latency) {
      return latency.Index == command->CommandIndex;
    });
    if (known != _latencies.end()) {
      known->Latency = age;
      continue;
    }
    _latencies.push_back({command->CommandIndex, age});
    // More than one if the configuration has become smaller.
    if (_latencies.size() > capacity) {
      // The oldest stand in front: with 9 entries and a Capacity of 5, the first 4 go.
      _latencies.erase(_latencies.begin(), _latencies.end() - _configuration->Capacity);
    }
  }
  // Old times alone don't call for a test when nothing is waiting, and a window not yet full is
  // too little to judge by.
  if (awaitingAnswer.empty() || _latencies.size() < capacity) {
    return {};
  }
  std::vector<int64_t> values;
  for (const LatencyDto& latency : _latencies) {
    values.push_back(latency.Latency);
  }
  const int64_t median = MedianOf(std::move(values));
  return median > _configuration->StartTestThreshold ? std::optional<double>(median) : std::nullopt;
}

}  // namespace latency
