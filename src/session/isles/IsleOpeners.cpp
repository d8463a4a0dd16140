#include "session/isles/IsleOpeners.h"

#include <map>

#include "framework/Debug.h"
#include "protocol/Consts.pb.h"

namespace {

std::map<int, IsleOpeners::Opener>& Openers() {
  static std::map<int, IsleOpeners::Opener> openers;
  return openers;
}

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

bool IsleOpeners::Add(int place, Opener opener) {
  Openers()[place] = std::move(opener);
  return true;
}

bool IsleOpeners::Open(int place, const Ref<world::UserIsle>& isle) {
  const auto found = Openers().find(place);
  if (found == Openers().end()) {
    Debug::Log("{0} of an isle isn't built yet", NameOf(place));
    return false;
  }
  found->second(isle);
  return true;
}
