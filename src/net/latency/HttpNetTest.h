#pragma once

#include <optional>
#include <string>

#include "engine/Object.h"
#include "engine/Shared.h"

class HttpRequest;
enum class ResponseAbilityStatus;

namespace latency {

struct Configuration;

/// Asks a web server something, whatever it answers, to see how long the network takes. It begins when it is
/// made; `Dispose` breaks it off.
class HttpNetTest final : public Object {
 public:
  HttpNetTest(std::string url, Shared<const Configuration> configuration);
  void Dispose() override;

  /// Also if it is still under way but takes too long already.
  bool IsComplete() const;
  ResponseAbilityStatus GetStatus() const;
  std::string ToString() const;

 protected:
  void OnMade() override;

 private:
  void HandleDone(HttpRequest& request);
  int64_t GetDuration() const;
  bool IsFailed() const;

  const Shared<const Configuration> _configuration;
  const int64_t _index;
  const Ref<HttpRequest> _request;
  int64_t _startTime = 0;
  std::optional<int64_t> _finishTime;
  bool _isTimedOut = false;
};

}  // namespace latency
