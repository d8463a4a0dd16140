#pragma once

#include "ui/windows/BaseDialogWindow.h"
#include "views/dialogs/ItemsOfDialog.h"

namespace protocol {
class ResourceSet;
}

/// What is asked before the player sells or gives away items of his.
class SellUserArtifactWindowArgs : public BaseDialogWindowArgs {
 public:
  using Items = std::vector<Ref<ArtifactData>>;

  SellUserArtifactWindowArgs(const Ref<UserData>& user, Items artifacts, Callback<void(const Items&)> sell);

  static constexpr size_t MaxArtifactCountForDisplay = 6;

  Items Artifacts;
  bool IsContainsStackable = false;
  /// Something in it could be repaired instead.
  bool IsContainsBroken = false;
  Shared<protocol::ResourceSet> Price;
  /// What they might bring in the own shop.
  Shared<protocol::ResourceSet> TradePrice;

 private:
  std::string GetDescription(const UserData& user) const;
  void Repair();
};

class ConfirmSellUserArtifactWindow : public BaseDialogWindow<SellUserArtifactWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Inventory/ConfirmSellUserArtifactWindow";

  /// The callback gets what the window has shown.
  static Ref<ConfirmSellUserArtifactWindow> Show(
      const Ref<UserData>& user, Callback<void(const SellUserArtifactWindowArgs::Items&)> sell,
      SellUserArtifactWindowArgs::Items artifacts);

 protected:
  void HandleContent() override;

 private:
  Authored<ItemsOfDialog> _items{"_items"};
};
