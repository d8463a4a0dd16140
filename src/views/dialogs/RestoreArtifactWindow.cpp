/*
 * Asks whether to restore one artifact for a price. The arguments hold the artifact, the texts and
 * a button whose callback starts the restoring through the inventory controller. The window itself
 * only shows the item, with the `USUAL` menu instead of the default `INFO_ONLY`.
 */
#include "views/dialogs/RestoreArtifactWindow.h"

#include "data/cost/Payer.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicItems.pb.h"
#include "session/inventory/InventoryController.h"
#include "session/managers/InventoryManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

RestoreArtifactWindowArgs::RestoreArtifactWindowArgs(Ref<ArtifactData> artifact)
    : Artifact(std::move(artifact)) {
  Title = GetValue("RESTORE_ARTIFACT_WND/WND_TITLE");
  Description = GetValue("RESTORE_ARTIFACT_WND/RESTORE_ARTIFACT_TEXT");
  // Reads the member `Artifact`, because the parameter `artifact` has already been moved from.
  const auto price = std::make_shared<Money>(Money::FromResourceSet(Artifact->ArtikulDic()->restore_price()));
  // The callback is bound to these arguments, so it finds the artifact in them when the button is
  // pressed.
  Buttons = {{.Label = GetValue("RESTORE"),
              .ColorOfButton = DialogButtonsConfig::GREEN,
              .Price = PriceHolder{price, Game::Instance()->Get<UserManager>()->Payer()},
              .ButtonCallback = {this, &RestoreArtifactWindowArgs::Restore}}};
}

void RestoreArtifactWindowArgs::Restore() {
  // Without an inventory controller the press restores nothing. Otherwise `RestoreItem` runs as a
  // routine, and nothing here waits for its result.
  if (const auto inventory = Game::Instance()->Get<InventoryManager>()->Controller()) {
    Routine::Start(inventory->RestoreItem(Artifact));
  }
}

Ref<RestoreArtifactWindow> RestoreArtifactWindow::Show(const Ref<ArtifactData>& artifact) {
  return IApp::Instance().PopupController().Show<RestoreArtifactWindow>(
      Make<RestoreArtifactWindowArgs>(artifact));
}

void RestoreArtifactWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  _items->Show({WindowArgs()->Artifact}, ItemsOfDialog::Menu::USUAL);
}

COMPONENT(RestoreArtifactWindow);
