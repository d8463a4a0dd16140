#pragma once

#include <chrono>
#include <optional>
#include <string>
#include <vector>

/// Both block: call them on a worker.

/// The addresses of a host, as text, in the order of preference. Throws if it has none, with the reason.
std::vector<std::string> LookUpHost(const std::string& host);

/// How long one echo took. None if no answer came in time, or if this device lets no app send one.
std::optional<std::chrono::milliseconds> PingAddress(const std::string& address,
                                                     std::chrono::milliseconds limit);
