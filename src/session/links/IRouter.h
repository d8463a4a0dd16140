#pragma once

#include <string_view>

#include "engine/Object.h"
#include "session/links/Link.h"

/// Follows links of one kind.
class ILocator : public Object {
 public:
  /// False if the link leads to something that isn't there yet; nothing has been done then.
  virtual bool TryExecute(const Link& link) = 0;
};

enum class Followed {
  DONE,
  /// The text is no link.
  UNREADABLE,
  /// Nobody knows links of this kind.
  UNKNOWN,
  /// It leads to something that isn't there yet, such as a building.
  REFUSED,
};

/// Brings the player to where a link leads: `game->Get<IRouter>()->Follow(uri)`. A tutorial game has none.
class IRouter {
 public:
  /// None for a link that nobody knows.
  virtual Ref<ILocator> TryGetLocator(const Link& link) = 0;

  /// A link may close all windows, also the one whose button was pressed: call it in a handler's last
  /// statement. What came of it is in the log.
  Followed Follow(std::string_view link);

 protected:
  ~IRouter() = default;
};
