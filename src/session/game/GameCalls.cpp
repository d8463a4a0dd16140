/*
 * Fills hooks through which other layers ask about the running game. Each looks up the game or the
 * manager at the time of the call, and without one answers false or empty, or does nothing.
 */
#include "framework/app/Game.h"
#include "net/manager/SessionCalls.h"
#include "session/managers/InventoryManager.h"
#include "session/managers/WorldManager.h"
#include "ui/GameTable.h"
#include "ui/skins/IAssetsProvider.h"

namespace {

Ref<IAssetsProvider> GetAssetsProvider(const std::string& name) {
  const auto world = Game::Find<WorldManager>();
  return world ? world->GetAssetsProvider(name) : Ref<IAssetsProvider>();
}

// The array exists for its initializers: the casts make values of the assignments, so the hooks
// are set during static initialization.
const bool ARE_DONE[] = {
    bool(SessionCalls::Get().IsGameInit = [] { return Game::Instance() && Game::Instance()->IsInit(); }),
    bool(GameTable::Get().IsRunning = [] { return bool(Game::Instance()); }),
    bool(GameTable::Get().GetAssetsProvider = GetAssetsProvider),
    bool(GameTable::Get().ShowChestWindow =
             [] {
               if (const auto inventory = Game::Find<InventoryManager>()) {
                 inventory->ShowChestWindow();
               }
             }),
};

}  // namespace
