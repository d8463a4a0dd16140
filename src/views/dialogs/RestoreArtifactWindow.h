/*
 * Declares the dialog for restoring an artifact together with its arguments, which also carry out
 * the restoring.
 */
#pragma once

#include "ui/windows/BaseDialogWindow.h"
#include "views/dialogs/ItemsOfDialog.h"

class RestoreArtifactWindowArgs final : public BaseDialogWindowArgs {
 public:
  explicit RestoreArtifactWindowArgs(Ref<ArtifactData> artifact);

  // Read twice: by the window to show the item, and by `Restore` when the button is pressed.
  const Ref<ArtifactData> Artifact;

 private:
  void Restore();
};

/// Offers to mend what has fallen apart.
class RestoreArtifactWindow final : public BaseDialogWindow<RestoreArtifactWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Inventory/RestoreArtifactWindow";

  static Ref<RestoreArtifactWindow> Show(const Ref<ArtifactData>& artifact);

 protected:
  void HandleContent() override;

 private:
  Authored<ItemsOfDialog> _items{"_items"};
};
