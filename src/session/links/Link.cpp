/*
 * Splits a link from left to right, each step cutting its part off the front of the same view, and
 * compares links by their parts.
 */
#include "session/links/Link.h"

#include <tuple>

#include "engine/text/Pattern.h"
#include "engine/text/Uri.h"
#include "framework/text/UriQuery.h"

namespace {

std::string ToLower(std::string_view text) {
  std::string lower(text);
  for (char& letter : lower) {
    letter = letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + ('a' - 'A')) : letter;
  }
  return lower;
}

/// Cuts off what stands before the first of `ends`.
std::string_view Take(std::string_view& rest, std::string_view ends) {
  // If none of `ends` occurs, the whole rest is taken and nothing is left.
  const std::string_view part = rest.substr(0, rest.find_first_of(ends));
  rest.remove_prefix(part.size());
  return part;
}

/// "user@host:123" as "host".
std::string_view HostOf(std::string_view authority) {
  // Without an "@", rfind gives npos, and adding 1 wraps to 0: nothing is cut off.
  authority.remove_prefix(authority.rfind('@') + 1);
  const size_t bracket = authority.rfind(']');
  const size_t colon = authority.rfind(':');
  // A colon inside brackets belongs to the address: "[::1]:80" gives "[::1]", and "[::1]" stays
  // whole.
  return colon != authority.npos && (bracket == authority.npos || colon > bracket)
             ? authority.substr(0, colon)
             : authority;
}

}  // namespace

std::optional<Link> Link::Parse(std::string_view text) {
  static const Pattern scheme("^[A-Za-z][A-Za-z0-9+.-]*:");
  if (!scheme.IsMatch(std::string(text))) {
    return std::nullopt;
  }
  Link link{.Text = std::string(text)};
  std::string_view rest = text;
  link.Scheme = ToLower(Take(rest, ":"));
  rest.remove_prefix(1);
  if (rest.starts_with("//")) {
    rest.remove_prefix(2);
    link.Host = ToLower(HostOf(Take(rest, "/?#")));
  }
  // Cut first, decoded afterwards, so an encoded "?" in the path doesn't begin the query.
  link.Path = UrlDecode(Take(rest, "?#"));
  if (rest.starts_with('?')) {
    rest.remove_prefix(1);
    const std::string_view query = Take(rest, "#");
    if (link.IsIntoTheGame()) {
      for (auto& [name, value] : UriQuery::ToDictionary(query)) {
        link.Args.emplace(name, std::move(value));
      }
      // "=" promises an argument; if none came out, the link is refused.
      if (link.Args.empty() && query.find('=') != query.npos) {
        return std::nullopt;
      }
    }
  }
  return link;
}

bool Link::IsSameAs(const Link& other) const {
  const auto query = [](const Link& link) {
    const std::string_view text = std::string_view(link.Text).substr(0, link.Text.find('#'));
    const size_t begin = text.find('?');
    return begin == text.npos ? std::string_view() : text.substr(begin);
  };
  // Queries are compared as written: "?a=1&b=2" and "?b=2&a=1" differ.
  return std::tie(Scheme, Host, Path) == std::tie(other.Scheme, other.Host, other.Path) &&
         query(*this) == query(other);
}
