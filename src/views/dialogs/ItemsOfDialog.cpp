#include "views/dialogs/ItemsOfDialog.h"

#include "protocol/DicInterface.pb.h"

void ItemsOfDialog::Show(const std::vector<Ref<ArtifactData>>& artifacts) {
  using protocol::dic::ArtikulMenuActionDic;
  const bool isSole = artifacts.size() == 1;
  for (const auto& artifact : artifacts) {
    const auto view =
        isSole ? _soleArtifactViewTemplate.Make(*this) : _artifactViewTemplate.Make(_grid.Get());
    ArtifactViewArgs args;
    args.CustomActions = {ArtikulMenuActionDic::INFO_ACTION};
    view->SetArgs(args);
    view->SetData(artifact);
  }
}

COMPONENT(ItemsOfDialog);
