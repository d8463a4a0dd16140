#pragma once

#include <string_view>

#include "engine/Object.h"
#include "session/links/Link.h"

/// Follows links of one kind.
class ILocator : public Object {
 public:
  /// For the log.
  virtual std::string_view Name() const = 0;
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

  /// A link may close all windows, also the one whose button was pressed: nothing of it may be used after a
  /// link that was followed. One that nobody can read or knows is the caller's to report.
  Followed Follow(std::string_view link);
  /// The same for a button, whose link the static data names: the log tells if it leads nowhere.
  void FollowButton(std::string_view link);

 protected:
  ~IRouter() = default;
};
