/*
 * Splits an address into host and port, and looks up the host's endpoints on a detached thread.
 * Failures come back as a text and a code in the result, not as exceptions of the lookup call.
 */
#include "net/HostLookup.h"

#include <curl/curl.h>
#include <netdb.h>

#include <charconv>
#include <cstring>
#include <memory>
#include <thread>

#include "net/ConnectionState.h"

namespace {

// Gives an empty text if the address lacks the part. The text belongs to curl and has to go back
// through curl_free.
std::string PartOf(CURLU* address, CURLUPart part) {
  char* text = nullptr;
  if (curl_url_get(address, part, &text, 0) != CURLUE_OK) {
    return {};
  }
  const std::unique_ptr<char, decltype(&curl_free)> owned(text, &curl_free);
  return text;
}

// EAI_SYSTEM means that the reason is in errno, which has to be read before another call
// overwrites it.
int32_t CodeOf(int error) {
  const bool isUnknown = error == EAI_NONAME || error == EAI_NODATA || error == EAI_AGAIN;
  return isUnknown ? COULD_NOT_RESOLVE_HOST : error == EAI_SYSTEM ? errno : 0;
}

HostLookup LookUp(const HostAndPort& target) {
  // Always this machine. A bare one has no file that says so, and would ask a name server.
  if (target.Host == "localhost") {
    return {.Endpoints = {{asio::ip::address_v6::loopback(), target.Port},
                          {asio::ip::address_v4::loopback(), target.Port}}};
  }
  // An address of a kind that this machine has no connection for would only cost time.
  addrinfo wanted{.ai_flags = AI_ADDRCONFIG, .ai_family = AF_UNSPEC, .ai_socktype = SOCK_STREAM};
  addrinfo* first = nullptr;
  if (const int error = getaddrinfo(target.Host.c_str(), nullptr, &wanted, &first)) {
    return {.Error = gai_strerror(error), .ErrorCode = CodeOf(error)};
  }
  const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> owned(first, &freeaddrinfo);
  HostLookup found;
  for (const addrinfo* entry = first; entry; entry = entry->ai_next) {
    asio::ip::tcp::endpoint endpoint;
    endpoint.resize(entry->ai_addrlen);
    std::memcpy(endpoint.data(), entry->ai_addr, entry->ai_addrlen);
    // The lookup was given no service, so the addresses come without a port.
    endpoint.port(target.Port);
    found.Endpoints.push_back(endpoint);
  }
  return found;
}

}  // namespace

std::optional<HostAndPort> HostAndPort::Of(const std::string& uri) {
  const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> address(curl_url(), &curl_url_cleanup);
  // The flag admits schemes that curl itself can't speak, such as "tls".
  if (curl_url_set(address.get(), CURLUPART_URL, uri.c_str(), CURLU_NON_SUPPORT_SCHEME) != CURLUE_OK) {
    return {};
  }
  HostAndPort parts{.Host = PartOf(address.get(), CURLUPART_HOST)};
  // An IPv6 host comes in brackets, which getaddrinfo doesn't take: "[::1]" becomes "::1".
  if (parts.Host.starts_with('[')) {
    parts.Host = parts.Host.substr(1, parts.Host.size() - 2);
  }
  const std::string port = PartOf(address.get(), CURLUPART_PORT);
  // A missing port, or one above 65535, leaves the 0 that counts as none below.
  std::from_chars(port.data(), port.data() + port.size(), parts.Port);
  return parts.Host.empty() || parts.Port == 0 ? std::nullopt : std::optional(std::move(parts));
}

void HostLookup::Start(HostAndPort target, std::function<void(HostLookup)> done) {
  // The thread owns the target and the callback, since it may outlive whoever started it.
  std::thread([target = std::move(target), done = std::move(done)] { done(LookUp(target)); }).detach();
}
