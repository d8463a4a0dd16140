#pragma once

#include <optional>
#include <string>
#include <string_view>

/// An absolute address with a host, in its parts: "https://boot.example:8443/a/b?c=1". The path begins with
/// "/", the query stands without its "?".
struct Uri {
  /// None if the text is no such address.
  static std::optional<Uri> Parse(std::string_view text);

  /// In the canonical form: small letters in scheme and host, "/" for an empty path.
  std::string ToString() const;
  /// The host as sockets know it: an IPv6 address has no brackets there.
  std::string SocketHost() const;
  /// Its host is the device itself.
  bool IsLoopback() const;
  /// Nobody reads on the way what is sent there: it is encrypted, or stays on this machine.
  bool IsPrivate() const;

  bool operator==(const Uri&) const = default;

  std::string scheme;
  std::string host;
  /// The scheme's usual one if the address names none; 0 if the scheme isn't known either.
  int port = 0;
  std::string path = "/";
  std::string query;
};

/// Where a link leads that stands at the address `base`; "" if that is no absolute address. A base whose own
/// path counts ends with "/".
std::string ResolveLink(const std::string& base, const std::string& link);

/// "a b" as "a%20b": a value for a query, also if it holds "&" or "=".
std::string UrlEncode(std::string_view text);
/// "a%20b" as "a b".
std::string UrlDecode(std::string_view text);
