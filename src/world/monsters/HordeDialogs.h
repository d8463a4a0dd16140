#pragma once

#include "ui/windows/BaseDialogWindow.h"
#include "views/dialogs/ItemsOfDialog.h"

namespace world {

class HordeItemsArgs final : public BaseDialogWindowArgs {
 public:
  std::vector<Ref<ArtifactData>> Artifacts;
};

/// Warns before a horde that some of what the player wears won't last it.
class HordeItemsWindow : public BaseDialogWindow<HordeItemsArgs> {
 protected:
  void HandleContent() override;

 private:
  Authored<ItemsOfDialog> _items{"_artifactViewTemplate"};
};

/// It could be repaired.
class ConfirmRepairUserArtifactWindow final : public HordeItemsWindow {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Horde/ConfirmRepairUserArtifactWindow";

  static void Show(std::vector<Ref<ArtifactData>> artifacts,
                   Callback<void(const std::vector<Ref<ArtifactData>>&)> repair);
};

/// Nothing helps but to put on something else.
class ConfirmChangeUserEquipmentWindow final : public HordeItemsWindow {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Horde/ConfirmChangeUserEquipmentWindow";

  static void Show(std::vector<Ref<ArtifactData>> artifacts);
};

}  // namespace world
