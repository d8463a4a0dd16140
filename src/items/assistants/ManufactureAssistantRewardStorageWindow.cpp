/*
 * Lists the rewards that haven't been taken yet, sorted by type if the player wants it. OnShow
 * connects the buttons to the controller and the list to its events, then draws once; later
 * changes of the info or the toggle draw it anew from the model.
 */
#include "items/assistants/ManufactureAssistantRewardStorageWindow.h"

#include <algorithm>

#include "data/items/ArtifactData.h"
#include "engine/ui/Button.h"
#include "items/assistants/ManufactureAssistController.h"
#include "views/items/RewardStorageView.h"

COMPONENT(ManufactureAssistantRewardStorageWindow);

ManufactureAssistantRewardStorageWindowArgs::ManufactureAssistantRewardStorageWindowArgs(
    Ref<ManufactureAssistController> controller)
    : Controller(std::move(controller)) {}
// Defined here, where the controller's full type is known; the header only declares it.
ManufactureAssistantRewardStorageWindowArgs::~ManufactureAssistantRewardStorageWindowArgs() = default;

void ManufactureAssistantRewardStorageWindow::OnShow(ManufactureAssistantRewardStorageWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  const auto& controller = args.Controller;
  const auto storage = Get<RewardStorageView>();
  // Set silently and before the handler is attached, so restoring the choice doesn't pass for a
  // click.
  storage->SortToggle().SetIsOnSilently(controller->Model()->SortByTypeRewardsEnabled);
  storage->SortToggle().ChangedEvent +=
      {this, &ManufactureAssistantRewardStorageWindow::HandleSortValueChanged};
  storage->TakeAllButton().ClickedEvent += {controller, &ManufactureAssistController::TakeAll};
  storage->SellAllButton().ClickedEvent += {controller, &ManufactureAssistController::SellAll};
  Listen(controller->Events(), &ManufactureAssistantEvents::InfoChangedEvent,
         {this, &ManufactureAssistantRewardStorageWindow::RenderItems});
  RenderItems();
}

void ManufactureAssistantRewardStorageWindow::HandleSortValueChanged(bool isSorted) {
  // Kept in the model, so that the next window opens with the same choice.
  WindowArgs()->Controller->Model()->SortByTypeRewardsEnabled = isSorted;
  RenderItems();
}

void ManufactureAssistantRewardStorageWindow::RenderItems() {
  const auto model = WindowArgs()->Controller->Model();
  auto items = model->Drop();
  if (model->SortByTypeRewardsEnabled) {
    // Stable, so rewards of one type keep their order: types 7, 3, 7 become 3, 7, 7 with the
    // earlier 7 still first.
    std::ranges::stable_sort(items, {}, &ArtifactData::TypeId);
  }
  Get<RewardStorageView>()->SetItems(std::move(items));
}
