/*
 * Waits for the first of some items to leave the inventory, the golem inventory or the drops, and
 * then calls back once. Watch stores the list and the callback before it subscribes, and the
 * handlers for all three sources end in HandleLeft.
 */
#include "views/items/ItemLeaving.h"

#include <algorithm>

#include "data/items/ArtifactData.h"
#include "framework/app/Game.h"
#include "session/managers/ArtifactDropManager.h"
#include "session/managers/GolemInventoryManager.h"
#include "session/managers/InventoryManager.h"

void ItemLeaving::Watch(std::vector<Ref<ArtifactData>> artifacts, Callback<void()> left) {
  _artifacts = std::move(artifacts);
  _left = std::move(left);
  const auto game = Game::Instance();
  // A manager that the game doesn't have is passed over.
  if (const auto inventory = game->Get<InventoryManager>()) {
    Listen(inventory->Events(), &InventoryEvents::ArtifactLeftEvent, {this, &ItemLeaving::HandleLeft});
  }
  if (const auto golem = game->Get<GolemInventoryManager>()) {
    Listen(golem->Events(), &GolemInventoryEvents::ArtifactLeftEvent, {this, &ItemLeaving::HandleLeft});
  }
  if (const auto drops = game->Get<ArtifactDropManager>()) {
    Listen(drops->Events(), &ArtifactDropEvents::OnArtifactDropRemoveEvent,
           {this, &ItemLeaving::HandleTaken});
  }
}

void ItemLeaving::HandleLeft(const Ref<ArtifactData>& artifact) {
  if (std::ranges::count(_artifacts, artifact) > 0) {
    // With two items watched, the second one to leave finds an empty list and stays silent.
    _artifacts.clear();
    // It may end this.
    const auto left = _left;
    // The local copy stays valid even if the call destroys this component and OnDestroy empties
    // _left.
    left();
  }
}

COMPONENT(ItemLeaving);
