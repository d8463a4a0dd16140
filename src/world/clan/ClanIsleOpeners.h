#pragma once

#include <functional>
#include <map>

#include "engine/Object.h"

namespace protocol::consts {
enum ClanBuildingTypes : int;
}
namespace world {
class ClanIsle;
}

/// What a press on a building of a clan's isle opens. Each feature fills in its own, in its own source:
///
///     const bool IS_KNOWN = ClanIsleOpeners::Add(BUILDING_GOLEM, [](const Ref<world::ClanIsle>& isle) { ...
///     });
class ClanIsleOpeners {
 public:
  using Opener = std::function<void(const Ref<world::ClanIsle>&)>;

  static bool Add(protocol::consts::ClanBuildingTypes type, Opener opener);
  /// False where nothing is built yet, which is logged.
  static bool Open(protocol::consts::ClanBuildingTypes type, const Ref<world::ClanIsle>& isle);
  static std::map<int, Opener>& All();
};
