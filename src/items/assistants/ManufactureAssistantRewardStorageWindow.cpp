#include "items/assistants/ManufactureAssistantRewardStorageWindow.h"

#include <algorithm>

#include "data/items/ArtifactData.h"
#include "engine/ui/Toggle.h"
#include "framework/app/Game.h"
#include "items/assistants/ManufactureAssistController.h"
#include "session/managers/InventoryManager.h"
#include "views/items/RewardStorageScrollView.h"

COMPONENT(ManufactureAssistantRewardStorageWindow);

ManufactureAssistantRewardStorageWindowArgs::ManufactureAssistantRewardStorageWindowArgs(
    Ref<ManufactureAssistController> controller)
    : Controller(std::move(controller)) {}
ManufactureAssistantRewardStorageWindowArgs::~ManufactureAssistantRewardStorageWindowArgs() = default;

void ManufactureAssistantRewardStorageWindow::OnShow(ManufactureAssistantRewardStorageWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  const auto& controller = args.Controller;
  _sortToggle->SetIsOnSilently(controller->Model()->SortByTypeRewardsEnabled);
  _sortToggle->ChangedEvent += {this, &ManufactureAssistantRewardStorageWindow::HandleSortValueChanged};
  _takeAllDropButton->ClickedEvent += {controller, &ManufactureAssistController::TakeAll};
  _sellAllDropButton->ClickedEvent += {controller, &ManufactureAssistController::SellAll};
  _inChestButton->ClickedEvent += {this, &ManufactureAssistantRewardStorageWindow::HandleInChestButtonClick};
  Listen(controller->Events(), &ManufactureAssistantEvents::InfoChangedEvent,
         {this, &ManufactureAssistantRewardStorageWindow::RenderItems});
  RenderItems();
}

void ManufactureAssistantRewardStorageWindow::HandleSortValueChanged(bool isSorted) {
  WindowArgs()->Controller->Model()->SortByTypeRewardsEnabled = isSorted;
  RenderItems();
}

void ManufactureAssistantRewardStorageWindow::HandleInChestButtonClick() {
  Game::Instance()->Get<InventoryManager>()->ShowChestWindow();
}

void ManufactureAssistantRewardStorageWindow::RenderItems() {
  const auto model = WindowArgs()->Controller->Model();
  auto items = model->Drop();
  if (model->SortByTypeRewardsEnabled) {
    std::ranges::stable_sort(items, {}, &ArtifactData::TypeId);
  }
  _emptyNote->SetActive(items.empty());
  _takeAllDropButton->SetInteractable(!items.empty());
  _sellAllDropButton->SetInteractable(!items.empty());
  _scrollView->SetItems(std::move(items));
}
