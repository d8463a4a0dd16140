/*
 * Calls back when the watched item is reported gone by the inventory or by the drops, whichever of
 * them exist when `Watch` is called.
 */
#include "items/menu/ItemLeaving.h"

#include "data/items/ArtifactData.h"
#include "framework/app/Game.h"
#include "session/managers/ArtifactDropManager.h"
#include "session/managers/InventoryManager.h"

void ItemLeaving::Watch(Ref<ArtifactData> artifact, Callback<void()> left) {
  _artifact = std::move(artifact);
  _left = std::move(left);
  const auto game = Game::Instance();
  if (const auto inventory = game->Get<InventoryManager>()) {
    Listen(inventory->Events(), &InventoryEvents::ArtifactLeftEvent, {this, &ItemLeaving::HandleLeft});
  }
  if (const auto drops = game->Get<ArtifactDropManager>()) {
    Listen(drops->Events(), &ArtifactDropEvents::OnArtifactDropRemoveEvent,
           {this, &ItemLeaving::HandleTaken});
  }
}

void ItemLeaving::HandleLeft(const Ref<ArtifactData>& artifact) {
  // The events may be about other items too, so a report counts only for the very item that is
  // watched.
  if (artifact == _artifact) {
    _left();
  }
}

COMPONENT(ItemLeaving);
