#pragma once

#include <asio/ip/tcp.hpp>
#include <functional>
#include <optional>
#include <string>
#include <vector>

/// The part of an address, such as "tls://play.example.org:7443", that says where to connect.
struct HostAndPort {
  std::string Host;
  uint16_t Port = 0;

  /// None if the address lacks either.
  static std::optional<HostAndPort> Of(const std::string& uri);
};

/// The addresses of a host, in the order in which they are to be tried, or why there are none.
struct HostLookup {
  std::vector<asio::ip::tcp::endpoint> Endpoints;
  std::string Error;
  int32_t ErrorCode = 0;

  /// Looks it up on a thread that nobody waits for: without a network that takes long and can't be broken
  /// off. So `done` may come late, and from that thread.
  static void Start(HostAndPort target, std::function<void(HostLookup)> done);
};
