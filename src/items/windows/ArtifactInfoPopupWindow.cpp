/*
 * Fills the window for one item and keeps it current while it is open. OnShow takes the item from
 * the pressed card and hands it to the window's own card, and from then on DrawArtifactInfo reads
 * it back from there. A change of the item's info redraws the page, while a change of the
 * inventory sets up the buttons again as well. Templates without buttons follow the item's info
 * alone.
 */
#include "items/windows/ArtifactInfoPopupWindow.h"

#include "framework/app/Game.h"
#include "items/windows/ArtifactInfoActionButtonsView.h"
#include "items/windows/ArtifactNotesView.h"
#include "items/windows/ItemPage.h"
#include "session/managers/ArtifactDropManager.h"
#include "session/managers/InventoryManager.h"
#include "views/info/ArtifactInfoProvider.h"
#include "views/items/ItemLeaving.h"

void ArtifactInfoPopupWindow::OnShow(ArtifactInfoPopupWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  // The card that was pressed may soon show something else.
  const Ref<ArtifactData> artifact = args.ArtifactView->Artifact();
  _artifactView->SetArgs(args.ArtifactView->Args());
  _artifactView->SetData(artifact);
  DrawArtifactInfo();
  Listen(artifact, &ArtifactData::ArtifactInfoChangedEvent,
         {this, &ArtifactInfoPopupWindow::DrawArtifactInfo});
  if (!_actionButtonsView) {
    return;
  }
  _actionButtonsView->SetArtifactView(_artifactView.Get());
  const auto game = Game::Instance();
  Listen(game->Get<InventoryManager>()->Events(), &InventoryEvents::InventoryChangedEvent,
         {this, &ArtifactInfoPopupWindow::HandleInventoryChanged});
  Listen(game->Get<ArtifactDropManager>()->Events(), &ArtifactDropEvents::OnArtifactDropRemoveEvent,
         {this, &ArtifactInfoPopupWindow::HandleDropChanged});
  GetObject().Add<ItemLeaving>()->Watch({artifact}, {this, &ArtifactInfoPopupWindow::CloseGone});
}

void ArtifactInfoPopupWindow::DrawArtifactInfo() {
  const Ref<ArtifactData> artifact = _artifactView->Data();
  // Each drawing makes a new provider, with the owner and the logged-in user that the item has at
  // that moment.
  _page->Show(Make<ArtifactInfoProvider>(artifact->OwnerUser, artifact->LoggedUser, artifact));
  if (_notesView) {
    _notesView->SetData(artifact);
  }
}

void ArtifactInfoPopupWindow::HandleInventoryChanged() {
  // It may lie elsewhere now, where other things can be done with it.
  _actionButtonsView->SetArtifactView(_artifactView.Get());
  DrawArtifactInfo();
}

COMPONENT(ArtifactInfoPopupWindow);
