/*
 * Keeps one table from place to opener, which features fill through Add and presses on an isle
 * read through Open.
 */
#include "session/isles/IsleOpeners.h"

#include "framework/Debug.h"
#include "protocol/Consts.pb.h"

namespace {

std::string NameOf(int place) {
  switch (place) {
    case ISLE_MONSTER:
      return "ISLE_MONSTER";
    case ISLE_PORTAL:
      return "ISLE_PORTAL";
    default:
      return protocol::consts::UserBuildingTypes_Name(place);
  }
}

}  // namespace

// Made on the first call, so Add can run from the static initialisers of other sources, whatever
// their order.
std::map<int, IsleOpeners::Opener>& IsleOpeners::All() {
  static std::map<int, Opener> openers;
  return openers;
}

bool IsleOpeners::Add(int place, Opener opener) {
  // A second opener for the same place replaces the first.
  All()[place] = std::move(opener);
  return true;
}

bool IsleOpeners::Open(int place, const Ref<world::UserIsle>& isle) {
  const auto found = All().find(place);
  if (found == All().end()) {
    Debug::Log("{0} of an isle isn't built yet", NameOf(place));
    return false;
  }
  found->second(isle);
  return true;
}
