#pragma once

#include <optional>

#include "engine/Task.h"
#include "session/links/Link.h"

class IGame;

/// The steps of links into the game, each by its word.
namespace routes {

enum class Outcome {
  GOES_ON,
  /// What it has opened ends the way.
  ENDS,
  FAILED,
};

struct Step {
  Ref<IGame> Game;
  ::Link Link;
  std::string Name;
};

/// One of `Open` and `Travel` is there.
struct Node {
  std::string_view Name;
  Outcome (*Open)(const Step& step);
  /// Takes its time.
  Task<Outcome> (*Travel)(Step step) = nullptr;
  /// Else the whole link is refused, before any of its steps. None: always.
  bool (*IsThere)(IGame& game) = nullptr;
};

/// Null for an unknown word.
const Node* Find(std::string_view name);

/// An argument of the link; none if it isn't there or is no such number.
std::optional<uint32_t> ReadNumber(const Link& link, std::string_view name);

}  // namespace routes
