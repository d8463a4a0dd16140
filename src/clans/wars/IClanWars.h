#pragma once

#include "engine/Shared.h"

namespace protocol::clanWar {
class ProtoGetActiveWarInfoAns_ActiveWarInfo;
}

/// The own clan's war, as a fight in it sees it: `game->Get<IClanWars>()`.
class IClanWars {
 public:
  using ActiveWar = protocol::clanWar::ProtoGetActiveWarInfoAns_ActiveWarInfo;

  /// None if the clan isn't at war.
  virtual Shared<ActiveWar> TryGetActiveWar() const = 0;
  /// Asks the server for it anew; `ClanWarsEvents` tell of the answer.
  virtual void RequestUpdateActiveWar() = 0;

 protected:
  ~IClanWars() = default;
};
