/*
 * Opens a popup in which an item is repaired or reforged. `Show` packs the item, the action, the
 * button's text and a mediator into the arguments, and `OnShow` spreads them over the views. The
 * mediator then fills in price and durability, and calls `DrawArtifactInfo` again when the item
 * changes.
 */
#include "items/windows/ArtifactActionPopupWindow.h"

#include <fmt/format.h>

#include "framework/app/IApp.h"
#include "items/windows/ArtifactActionMediators.h"
#include "items/windows/ItemPage.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/windows/PopupController.h"
#include "views/discounts/DiscountGroup.h"
#include "views/info/ArtifactInfoProvider.h"
#include "views/items/ItemLeaving.h"

// Shows the durability now and after a repair, which is always the maximum: 17 and 40 give "17/40"
// and "40/40".
void ArtifactActionsView::ShowDurability(int32_t current, int32_t max) {
  _currentDurability->SetText(fmt::format("{0}/{1}", current, max));
  _futureDurability->SetText(fmt::format("{0}/{0}", max));
}

ArtifactActionPopupWindowArgs::~ArtifactActionPopupWindowArgs() = default;

Ref<ArtifactActionPopupWindow> ArtifactActionPopupWindow::Show(ActionType type, IArtifactView& view,
                                                               const std::string& actionName) {
  return Show(type, view, actionName, UserArtifactActionViewMediator::Create());
}

Ref<ArtifactActionPopupWindow> ArtifactActionPopupWindow::Show(ActionType type, IArtifactView& view,
                                                               const std::string& actionName,
                                                               Ref<ArtifactActionBaseViewMediator> mediator) {
  const auto args = Make<ArtifactActionPopupWindowArgs>();
  args->Mediator = std::move(mediator);
  args->ActionType = type;
  args->Artifact = view.Artifact();
  args->ViewArgs = view.Args();
  args->ActionName = actionName;
  return IApp::Instance().PopupController().Show<ArtifactActionPopupWindow>(args);
}

void ArtifactActionPopupWindow::OnShow(ArtifactActionPopupWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  _artifactView->SetArgs(args.ViewArgs);
  _artifactView->SetData(args.Artifact);
  _actionsView->SetCurrentState(args.ActionType);
  _actionsView->CostButton().GetBelow<Text>()->SetText(args.ActionName);
  // The mediator gets the window after the views have their item and state, because it writes the
  // price and the durability into those same views.
  Own(args.Mediator)->SetView(this);
  DrawArtifactInfo();
  GetObject().Add<ItemLeaving>()->Watch({args.Artifact}, {this, &ArtifactActionPopupWindow::CloseGone});
}

void ArtifactActionPopupWindow::DrawArtifactInfo() {
  // The item is read back from the view, so `SetData` must have run before this.
  const auto& artifact = _artifactView->Data();
  _page->Show(Make<ArtifactInfoProvider>(artifact->OwnerUser, artifact->LoggedUser, artifact));
}

COMPONENT(ArtifactActionsView);
COMPONENT(ArtifactActionPopupWindow);
