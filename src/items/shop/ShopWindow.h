#pragma once

#include <span>

#include "framework/AbstractViewMediator.h"
#include "items/shop/ShopController.h"
#include "ui/elements/ShopItem.h"
#include "world/buildings/BaseBuildingWindow.h"

class AprDicWrapper;
class GameAssetViewRawImage;

class ShopWindowArgs final : public world::BaseBuildingWindowArgs {
 public:
  using BaseBuildingWindowArgs::BaseBuildingWindowArgs;
};

/// The shop of an isle: its shelves, the panel that raises it, and for its owner what a trade account adds.
class ShopWindow final : public world::BaseBuildingWindow<ShopWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/ShopPopupWindow";

  void SetShopTip(std::string_view text) { _shopTip->SetText(text); }
  void SetItemsTip(std::string_view text) { _itemsTip->SetText(text); }
  /// Closed ones: the common places, then the extra ones.
  void Init(int normalSlotsCount, int vellmarketSlotsCount);
  const std::vector<Ref<ShopItem>>& Items() const { return _items; }
  const std::vector<Ref<ShopItem>>& GoldItems() const { return _goldItems; }

  // Those that are open, or all.

  void UpdateCommonItems(std::span<const ShopArtifactDataDecorator> artifacts);
  void UpdateGoldItems(std::span<const ShopArtifactDataDecorator> artifacts, bool hasTradeAccount);

  /// With its place among all, from 0.
  Event<int, ShopItem&> SelectSlotEvent;

 protected:
  void OnShow(ShopWindowArgs& args) override;

 private:
  void OnShopItemClick(ShopItem& item) { SelectSlotEvent(item.Index(), item); }
  void ShowHost(const Ref<AprDicWrapper>& apr);

  Authored<Text> _shopTip{"_shopTip"};
  Authored<Text> _itemsTip{"_itemsTip"};
  Authored<SceneObject> _shopTable{"_shopTable"};
  Template<ShopItem> _shopItemTemplate{"_shopItemTemplate"};
  Authored<SceneObject> _tradeAccount{"_tradeAccount"};
  /// Whose shop is visited.
  Authored<SceneObject> _host{"_host"};
  Authored<GameAssetViewRawImage> _shopkeeper{"_shopkeeper"};
  std::vector<Ref<ShopItem>> _items;
  std::vector<Ref<ShopItem>> _goldItems;
};

class ShopViewMediator final
    : public AbstractCozyViewMediator<ShopModel, ShopEvents, ShopController, ShopWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<ShopWindow>& view) override;
  void ResetView(const Ref<ShopWindow>& view) override;
  void HandleItemsUpdated();
  void OnSelectSlotEvent(int shopSlotId, ShopItem& item);
};
