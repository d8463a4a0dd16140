#pragma once

#include <chrono>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

/// Why a host's addresses can't be told.
class HostError final : public std::runtime_error {
 public:
  HostError(const char* text, bool isUnknown, int systemCode)
      : std::runtime_error(text), IsUnknown(isUnknown), SystemCode(systemCode) {}

  /// Nobody knows the host, or whoever does can't be reached.
  const bool IsUnknown;
  /// 0 if it isn't the system's fault.
  const int SystemCode;
};

/// Both block: call them on a thread that may wait.

/// The addresses of a host, as text, in the order of preference. Throws a `HostError` if it has none.
std::vector<std::string> LookUpHost(const std::string& host);

/// How long one echo took. None if no answer came in time, or if this device lets no app send one.
std::optional<std::chrono::milliseconds> PingAddress(const std::string& address,
                                                     std::chrono::milliseconds limit);
