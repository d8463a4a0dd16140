/*
 * Takes the game server from a link's query, after checking the link's own host and then the host
 * of the endpoint that it names.
 */
#include "app/boot/ConnectLink.h"

#include <algorithm>
#include <map>

#include "framework/Debug.h"

namespace {

constexpr std::string_view HOST = "connect.app";

/// None if a name comes twice.
std::optional<std::map<std::string, std::string>> ReadQuery(std::string_view query) {
  std::map<std::string, std::string> arguments;
  while (!query.empty()) {
    const std::string_view argument = query.substr(0, query.find('&'));
    // "a=1&b=2" gives "a=1" and leaves "b=2"; `min` covers the last argument, which has no &
    // behind it. An argument without = is all name with an empty value, and one with an empty name
    // is skipped.
    query.remove_prefix(std::min(argument.size() + 1, query.size()));
    const size_t sign = std::min(argument.find('='), argument.size());
    const std::string_view value = argument.substr(std::min(sign + 1, argument.size()));
    if (sign > 0 && !arguments.emplace(argument.substr(0, sign), value).second) {
      return std::nullopt;
    }
  }
  return arguments;
}

}  // namespace

std::optional<CuratorData> ReadConnectLink(std::string_view link,
                                           const std::vector<std::string>& allowedHosts) {
  const auto uri = Uri::Parse(link);
  if (!uri || uri->host != HOST) {
    return std::nullopt;
  }
  const auto arguments = ReadQuery(uri->query);
  // Decoded only after the query was split, so an encoded & within the endpoint doesn't end it.
  auto endpoint = arguments && arguments->contains("endpoint")
                      ? Uri::Parse(UrlDecode(arguments->at("endpoint")))
                      : std::nullopt;
  if (!endpoint || std::ranges::find(allowedHosts, endpoint->host) == allowedHosts.end()) {
    Debug::LogWarning("The link is ignored, it names no game server that this client may use: {0}", link);
    return std::nullopt;
  }
  CuratorData data{.Endpoint = std::move(*endpoint)};
  // `arguments` is set here, as there would be no endpoint without it.
  if (const auto server = arguments->find("server"); server != arguments->end()) {
    data.Server = server->second;
  }
  return data;
}
