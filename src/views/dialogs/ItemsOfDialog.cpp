/*
 * Fills a dialog with one view for each artifact, then watches the same artifacts so that the
 * dialog can close.
 */
#include "views/dialogs/ItemsOfDialog.h"

#include "protocol/DicInterface.pb.h"
#include "ui/windows/BaseWindow.h"
#include "views/items/ItemLeaving.h"

void ItemsOfDialog::Show(const std::vector<Ref<ArtifactData>>& artifacts, Menu menu) {
  using protocol::dic::ArtikulMenuActionDic;
  const bool isSole = artifacts.size() == 1;
  for (const auto& artifact : artifacts) {
    const auto view =
        isSole ? _soleArtifactViewTemplate.Make(*this) : _artifactViewTemplate.Make(_grid.Get());
    ArtifactViewArgs args;
    // With `USUAL`, `CustomActions` keeps its default.
    if (menu == Menu::INFO_ONLY) {
      args.CustomActions = {ArtikulMenuActionDic::INFO_ACTION};
    }
    view->SetArgs(args);
    view->SetData(artifact);
  }
  GetObject().Add<ItemLeaving>()->Watch(artifacts, {this, &ItemsOfDialog::CloseDialog});
}

// Needs a `BaseWindow` above this component, since it closes whatever window it finds there.
void ItemsOfDialog::CloseDialog() { GetAbove<BaseWindow<>>()->Close(WindowCloseReason::unknown); }

COMPONENT(ItemsOfDialog);
