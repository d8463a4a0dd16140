#pragma once

#include "session/isles/AbstractIsle.h"
#include "world/clan/ClanIsleController.h"

namespace world {

/// A clan's isle, that of the own clan or of another one:
///
///     if (const auto isle = As<world::ClanIsle>(world->Model()->CurrentIsle())) { ... }
class ClanIsle final : public IsleOf<ClanIsleModel, ClanIsleEvents, ClanIsleController> {
 public:
  /// It only names the clan until its controller gets the isle's information.
  ClanIsle(Ref<ClanData> clanData, Ref<UserData> loggedUser, Ref<IGame> game);
  ~ClanIsle() override;

  protocol::consts::LocationTypes LocationType() const override;
  /// The ziggurat opens at any level, since there it is built; everything else only once it stands, and the
  /// magic tower only to the clan's members. See `ClanIsleOpeners`.
  bool TryOpenBuildingByType(uint32_t type) override;
  void Dispose() override;

 protected:
  void OnMade() override;

 private:
  Ref<ClanData> _clanData;
  Ref<UserData> _loggedUser;
  Ref<IGame> _game;
};

}  // namespace world
