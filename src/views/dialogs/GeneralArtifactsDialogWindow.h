/*
 * Couples a dialog window with arguments that hold a user and a list of artifacts. Both are const
 * members, so an open dialog keeps the set it was built with. Callers pass ready-made arguments to
 * the static `Show`; `_items` is the part for the items.
 */
#pragma once

#include "ui/windows/BaseDialogWindow.h"
#include "views/dialogs/ItemsOfDialog.h"

class GeneralArtifactsDialogWindowArgs final : public BaseDialogWindowArgs {
 public:
  GeneralArtifactsDialogWindowArgs(Ref<UserData> user, std::vector<Ref<ArtifactData>> artifacts);
  ~GeneralArtifactsDialogWindowArgs() override;

  const Ref<UserData> User;
  const std::vector<Ref<ArtifactData>> Artifacts;
};

/// Any question about some items.
class GeneralArtifactsDialogWindow final : public BaseDialogWindow<GeneralArtifactsDialogWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Inventory/GeneralArtifactsDialogWindow";

  static Ref<GeneralArtifactsDialogWindow> Show(Ref<GeneralArtifactsDialogWindowArgs> args);

 protected:
  void HandleContent() override;

 private:
  Authored<ItemsOfDialog> _items{"_items"};
};
