#pragma once

#include "ui/windows/BaseDialogWindow.h"
#include "views/dialogs/ItemsOfDialog.h"

namespace protocol::main {
enum DropTypes : int;
}

class ForgotItemsWindowArgs final : public BaseDialogWindowArgs {
 public:
  std::vector<Ref<ArtifactData>> Artifacts;
};

/// The player leaves, yet what he has won still lies there.
class ForgotArtifactWindow final : public BaseDialogWindow<ForgotItemsWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Inventory/ForgotArtifactWindow";
  static constexpr size_t MAX_DISPLAYED_IN_DIALOG_ARTIFACTS_COUNT = 4;

  /// Offers to sell the whole drop.
  static Ref<ForgotArtifactWindow> Show(protocol::main::DropTypes dropType,
                                        std::vector<Ref<ArtifactData>> artifacts);
  /// `sell` is called if the player doesn't return to them.
  static Ref<ForgotArtifactWindow> Show(std::vector<Ref<ArtifactData>> artifacts, Callback<void()> sell);

 protected:
  void HandleContent() override;

 private:
  Authored<ItemsOfDialog> _items{"_items"};
};
