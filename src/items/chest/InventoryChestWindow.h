#pragma once

#include "items/chest/InventoryBagView.h"
#include "items/chest/InventoryGridView.h"
#include "session/managers/ChestWindowOptions.h"
#include "ui/filters/FiltersView.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/windows/ClosableBaseWindow.h"

class FillBar;
class InventoryBaseViewMediator;

class InventoryChestWindowOptions final : public BaseWindowArgs {
 public:
  explicit InventoryChestWindowOptions(ChestWindowOptions options = {}) : Options(std::move(options)) {}

  const ChestWindowOptions Options;
};

/// How many slots of the chest are free, and the button that buys one more.
class ChestSlotsInfoView final : public Component {
 public:
  ButtonWithCost& BuyButton() const { return *_buyButton; }
  void SetSlotsCount(int empty, int total);

 private:
  Authored<Text> _label{"_label"};
  Authored<FillBar> _filled{"_filled"};
  Authored<ButtonWithCost> _buyButton{"_buyButton"};
  Authored<Color> _fullColor{"_fullColor", WHITE};
  Authored<Color> _freeColor{"_freeColor", WHITE};
};

/// Somebody's chest and bag: the player's, or his clan's golem's. Its mediator fills it.
class InventoryChestWindow : public ClosableBaseWindow<InventoryChestWindowOptions> {
 public:
  ::TabBar& TabBarView() const { return *_tabBarView; }
  InventoryBagView& UserBag() const { return *_userBag; }
  ::InventoryGridView& InventoryGridView() const { return *_inventoryGridView; }
  ::FiltersView& FiltersView() const { return *_filtersView; }
  ::ChestSlotsInfoView& ChestSlotsInfoView() const { return *_chestSlotsInfoView; }

  /// Instead of items: where they come from, or that there is none to choose.
  void ShowEmptyNotice(bool isEmpty);

  Event<> ChestClosedEvent;

 protected:
  virtual Ref<InventoryBaseViewMediator> CreateMediator() = 0;

  void OnShow(InventoryChestWindowOptions& args) override;
  void OnClose() override;

 private:
  void HandleAction(protocol::dic::ArtikulMenuActionDic_Actions action);

  Authored<::TabBar> _tabBarView{"_tabBarView"};
  Authored<InventoryBagView> _userBag{"_userBag"};
  Authored<::InventoryGridView> _inventoryGridView{"_inventoryGridView"};
  Authored<::FiltersView> _filtersView{"_filtersView"};
  Authored<::ChestSlotsInfoView> _chestSlotsInfoView{"_chestSlotsInfoView"};
  Authored<SceneObject> _emptyNotice{"_emptyNotice", Field::MAY_MISS};
  Authored<SceneObject> _nothingFitsNotice{"_nothingFitsNotice", Field::MAY_MISS};
};

class UserInventoryChestWindow final : public InventoryChestWindow {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Inventory/UserInventoryChestWindow";

  /// What the shown price has come down by, and why; empty if it hasn't.
  void ShowDiscount(const std::string& text);

 private:
  Ref<InventoryBaseViewMediator> CreateMediator() override;

  Authored<SceneObject> _saleIcon{"_saleIcon"};
  Authored<Text> _discountText{"_discountText"};
};
