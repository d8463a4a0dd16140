/*
 * Registers the manager of the player's own shop and, at the start, builds and runs its feature if
 * there is a player with an isle.
 */
#include "items/shop/Shop.h"

#include "data/tables/IDictProvider.h"
#include "framework/app/GameManagers.h"
#include "session/isles/WorldModel.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"

namespace {

const bool IS_KNOWN = GameManagers::Add<Shop>("Core.Gameplay.Managers.ShopManager");

}  // namespace

void Shop::Start() {
  const auto user = Game()->Get<UserManager>()->User();
  const auto world = Game()->Get<WorldManager>()->Model();
  if (user && world && world->OwnUserIsle) {
    // The user is passed twice, as the one who looks and as the owner.
    _feature.Build(Make<ShopModel>(user, user, world->OwnUserIsle, Game()->Get<IDictProvider>()));
    _feature.Controller->Run();
  }
  // Reported without a shop too.
  ReportReady();
}
