#include "engine/io/HostLookup.h"

#include <arpa/inet.h>
#include <netdb.h>
#include <netinet/icmp6.h>
#include <netinet/ip_icmp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <memory>

namespace {

using Addresses = std::unique_ptr<addrinfo, decltype(&freeaddrinfo)>;

Addresses Resolve(const std::string& host, int flags) {
  addrinfo hints{};
  hints.ai_socktype = SOCK_STREAM;
  hints.ai_flags = flags;
  addrinfo* found = nullptr;
  if (const int error = getaddrinfo(host.c_str(), nullptr, &hints, &found)) {
    const int systemCode = error == EAI_SYSTEM ? errno : 0;
    throw HostError(gai_strerror(error), error == EAI_NONAME || error == EAI_NODATA || error == EAI_AGAIN,
                    systemCode);
  }
  return {found, freeaddrinfo};
}

struct Socket {
  explicit Socket(int handle) : handle(handle) {}
  Socket(const Socket&) = delete;
  ~Socket() {
    if (handle >= 0) {
      close(handle);
    }
  }
  int handle;
};

}  // namespace

std::vector<std::string> LookUpHost(const std::string& host) {
  // Always this machine. A bare one has no file that says so, and would ask a name server.
  if (host == "localhost") {
    return {"::1", "127.0.0.1"};
  }
  // An address of a kind that this machine has no connection for would only cost time.
  const Addresses found = Resolve(host, AI_ADDRCONFIG);
  std::vector<std::string> addresses;
  for (const addrinfo* entry = found.get(); entry; entry = entry->ai_next) {
    char text[NI_MAXHOST];
    if (getnameinfo(entry->ai_addr, entry->ai_addrlen, text, sizeof(text), nullptr, 0, NI_NUMERICHOST) == 0 &&
        std::find(addresses.begin(), addresses.end(), text) == addresses.end()) {
      addresses.emplace_back(text);
    }
  }
  return addresses;
}

std::optional<std::chrono::milliseconds> PingAddress(const std::string& address,
                                                     std::chrono::milliseconds limit) {
  const Addresses target = Resolve(address, AI_NUMERICHOST);
  const bool isIpv6 = target->ai_family == AF_INET6;
  // The kernel fills in identifier and checksum of this kind of socket, which needs no rights of its own.
  const Socket socket(
      ::socket(target->ai_family, SOCK_DGRAM, isIpv6 ? static_cast<int>(IPPROTO_ICMPV6) : IPPROTO_ICMP));
  const unsigned char echo[8] = {static_cast<unsigned char>(isIpv6 ? ICMP6_ECHO_REQUEST : ICMP_ECHO)};
  const auto begin = std::chrono::steady_clock::now();
  if (socket.handle < 0 ||
      sendto(socket.handle, echo, sizeof(echo), 0, target->ai_addr, target->ai_addrlen) < 0) {
    return std::nullopt;
  }
  pollfd answer{socket.handle, POLLIN, 0};
  if (poll(&answer, 1, static_cast<int>(limit.count())) != 1) {
    return std::nullopt;
  }
  return std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::steady_clock::now() - begin);
}
