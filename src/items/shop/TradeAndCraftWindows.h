#pragma once

#include "ui/windows/ClosableBaseWindow.h"
#include "world/buildings/BaseBuildingItemView.h"

/// A building without a word on its work: only how it looks, its level and its discounts.
class StrippedBuildingItemView final : public world::BaseBuildingItemView {
  void HandleActionButton(const world::BaseBuildingData&, const Ref<UserData>&,
                          const Ref<UserData>&) override {}
};

/// All ways to buy and sell: `PopupController().Show<TradeOptionsWindow>(Make<BaseWindowArgs>())`.
class TradeOptionsWindow final : public WindowWhitCloseButton<BaseWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/TradeAndCraft/TradeOptionsWindow";

 protected:
  void OnShow(BaseWindowArgs& args) override;

 private:
  Authored<Button> _auchanButton{"_auchanButton"};
  Authored<Button> _marketButton{"_marketButton"};
  /// Hidden until the player has built one.
  Authored<StrippedBuildingItemView> _myShop{"_myShop"};
  Authored<Button> _accountsButton{"_accountsButton"};
};

/// All ways to make things and to take them apart.
class CraftOptionsWindow final : public WindowWhitCloseButton<BaseWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/TradeAndCraft/CraftOptionsWindow";

 protected:
  void OnShow(BaseWindowArgs& args) override;

 private:
  Authored<Button> _craftButton{"_craftButton"};
  Authored<Button> _manufactureButton{"_manufactureButton"};
  Authored<Button> _accountsButton{"_accountsButton"};
};

/// Both in one.
class TradeAndCraftWindow final : public WindowWhitCloseButton<BaseWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/TradeAndCraft/TradeAndCraftWindow";

 protected:
  void OnShow(BaseWindowArgs& args) override;

 private:
  Authored<Button> _auchanButton{"_auchanButton"};
  Authored<Button> _marketButton{"_marketButton"};
  /// Hidden until the player has built one.
  Authored<StrippedBuildingItemView> _myShop{"_myShop"};
  Authored<Button> _craftButton{"_craftButton"};
  Authored<Button> _manufactureButton{"_manufactureButton"};
  Authored<Button> _accountsButton{"_accountsButton"};
};
