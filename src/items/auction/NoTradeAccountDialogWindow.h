#pragma once

#include <vector>

#include "ui/windows/BaseDialogWindow.h"
#include "views/dialogs/ItemsOfDialog.h"

class NoTradeAccountDialogWindowArgs final : public BaseDialogWindowArgs {
 public:
  std::vector<Ref<ArtifactData>> Artifacts;
};

/// Tells that only those with a trade account may buy this, and offers one.
class NoTradeAccountDialogWindow final : public BaseDialogWindow<NoTradeAccountDialogWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Auchan/NoTradeAccountDialogWindow";

  static Ref<NoTradeAccountDialogWindow> Show(std::vector<Ref<ArtifactData>> artifacts);

 protected:
  void HandleContent() override;

 private:
  Authored<ItemsOfDialog> _items{"_items"};
};
