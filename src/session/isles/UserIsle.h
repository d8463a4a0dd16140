#pragma once

#include "session/isles/AbstractIsle.h"
#include "session/isles/UserIsleController.h"

namespace world {

/// A player's isle, the own one or another's.
class UserIsle final : public IsleOf<UserIsleModel, UserIsleEvents, UserIsleController> {
 public:
  /// For so many milliseconds it counts as fresh. Without `information` it only names the owner: whoever goes
  /// there asks the server first.
  UserIsle(Ref<UserData> owner, Ref<UserData> loggedUser, Shared<UserIsleModel::Information> information,
           int32_t cacheLifetime, Ref<IGame> game);
  ~UserIsle() override;

  protocol::consts::LocationTypes LocationType() const override;
  /// The server has told of it anew, so it is fresh again.
  void Renew(Shared<UserIsleModel::Information> information, int32_t cacheLifetime);
  /// It is to be asked for again before the player goes there.
  bool IsDeprecated() const;
  /// "[Isle 11]"
  std::string ToString() const;

  // These open what belongs to the isle; false if nothing opened.

  /// Only what is built. The arena opens nothing, and the cave is the player's own.
  bool TryOpenBuildingByType(uint32_t type) override;
  bool ShowMonsterWindow();
  bool ShowPortalWindow();

 protected:
  void OnMade() override;

 private:
  Ref<UserData> _owner;
  Ref<UserData> _loggedUser;
  Shared<UserIsleModel::Information> _information;
  Ref<IGame> _game;
  int64_t _lifetimeEndTimestamp;
};

}  // namespace world
