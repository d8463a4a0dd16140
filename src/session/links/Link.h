#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

/// A link in its parts: into the game, as in "zenthrania:/home/bank?option_type=Diamond", or to a page.
/// Unlike `Uri`, it may lack a host.
struct Link {
  /// The scheme of links into the game.
  static constexpr const char* GAME = "zenthrania";

  /// None for a text that has no scheme, and for a link into the game that names an argument twice.
  static std::optional<Link> Parse(std::string_view text);

  bool IsIntoTheGame() const { return Scheme == GAME && Host.empty(); }
  /// It leads to the same place; what follows a "#" doesn't count.
  bool IsSameAs(const Link& other) const;

  /// As it was written.
  std::string Text;
  /// In small letters.
  std::string Scheme;
  /// In small letters; empty if there is none.
  std::string Host;
  std::string Path;
  std::map<std::string, std::string, std::less<>> Args;
};
