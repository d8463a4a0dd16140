#pragma once

#include <functional>
#include <map>

#include "engine/Object.h"

namespace world {
class UserIsle;
}

/// What can be pressed on an isle beside its buildings.
enum IslePlaces { ISLE_MONSTER = 100, ISLE_PORTAL };

/// What a press on a player's isle opens. Each feature fills in its place, in its own source:
///
///     const bool IS_KNOWN = IsleOpeners::Add(BUILDING_TREE, [](const Ref<world::UserIsle>& isle) { ... });
class IsleOpeners {
 public:
  using Opener = std::function<void(const Ref<world::UserIsle>&)>;

  /// `place` is one of the `UserBuildingTypes` or of the `IslePlaces`.
  static bool Add(int place, Opener opener);
  /// False where nothing is built yet, which is logged.
  static bool Open(int place, const Ref<world::UserIsle>& isle);
  static std::map<int, Opener>& All();
};
