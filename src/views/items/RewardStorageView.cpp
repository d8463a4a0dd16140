/*
 * Hands waiting items to the scroll view, switches the note and the buttons for all of them by
 * whether there are any, and opens the chest window on request.
 */
#include "views/items/RewardStorageView.h"

#include "engine/ui/Button.h"
#include "framework/app/Game.h"
#include "session/managers/InventoryManager.h"

COMPONENT(RewardStorageView);

void RewardStorageView::Awake() {
  Listen(_inChestButton, &Button::ClickedEvent, {this, &RewardStorageView::ShowChest});
}

void RewardStorageView::ShowChest() { Game::Instance()->Get<InventoryManager>()->ShowChestWindow(); }

void RewardStorageView::SetItems(RewardStorageScrollView::Items items) {
  _emptyNote->SetActive(items.empty());
  _takeAllDropButton->SetInteractable(!items.empty());
  _sellAllDropButton->SetInteractable(!items.empty());
  // The move comes last, since the lines above still ask whether the list is empty.
  _scrollView->SetItems(std::move(items));
}
