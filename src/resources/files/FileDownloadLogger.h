#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/Task.h"

/// Writes into the log how the static data arrives: whether its server answers, the bytes so far, each failed
/// attempt.
class FileDownloadLogger final : public Object {
 public:
  explicit FileDownloadLogger(bool enabled) : _enabled(enabled) {}

  bool Enabled() const { return _enabled; }

  void Log(std::string_view name, std::string_view text) const;
  void LogDownload(const std::string& url, uint64_t bytes) const;
  /// `result` names the attempt's outcome.
  Task<> LogDownloadAttempt(std::string url, int index, std::string result, int httpCode);
  /// Pings each address of the host in turn; ends in a bounded time.
  Task<> LogPing(std::string url);
  /// Ends the pings under way.
  void Dispose() override;

 private:
  bool _enabled;
  Ref<CancellationSource> _pings;
};
