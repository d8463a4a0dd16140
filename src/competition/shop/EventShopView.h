#pragma once

#include "data/cost/Money.h"
#include "data/sales/ActionInfoAdapter.h"
#include "framework/time/BackTime.h"
#include "items/auction/AuchanView.h"
#include "items/auction/IPricedView.h"
#include "ui/progress/BacktimeView.h"

/// Something that an event sells for its points.
struct EventOffer {
  /// Its `SlotType` is that of the shop.
  Ref<ArtifactData> Item;
  Money Price;
  /// Of a sale; none if it is always sold.
  Ref<IActionInfo> Action;
  /// Until the sale ends.
  Ref<BackTime> Left;
};

/// A thing on its part of the shelf, with the price on the shelf's edge.
class EventShopItemView final : public ArtifactView, public IPricedView {
 public:
  void SetOffer(const EventOffer& offer, const Ref<::Payer>& payer);

  const char* InfoWindowId() const override {
    return "Prefabs/UI/Windows/Auchan/AuchanArtifactInfoPopupWindow";
  }
  Ref<IActionInfo> Info() const override { return _offer.Action; }
  Ref<BackTime> Backtime() const override { return _offer.Left; }
  const Money& Cost() const override { return _offer.Price; }
  const Ref<::Payer>& Purse() const override { return _payer; }

 private:
  Authored<Price> _price{"_price"};
  Authored<OfferSeal> _marker{"_marker"};
  Authored<AbstractBacktimeView> _countdown{"_countdown"};
  EventOffer _offer;
  Ref<::Payer> _payer;
};

/// The shelves of an event's shop: `<EventShop field="_shop" board="board-ice"/>`.
class EventShopView final : public Component {
 public:
  /// In place of what was there. Prices follow the purse.
  void Show(std::vector<EventOffer> offers, const Ref<Payer>& payer);

  /// The player asks for one, in its menu or in its window. Nothing has been tested yet.
  Event<const EventOffer&> BuyEvent;

  void Awake() override;
  void OnDestroy() override;

 private:
  void HandleBuy(const Ref<ArtifactData>& item, bool equip);

  Authored<SceneObject> _shopContentContainer{"_shopContentContainer"};
  Template<EventShopItemView> _itemViewTemplate{"_itemViewTemplate"};
  /// None for sale.
  Authored<SceneObject> _nothing{"_nothing"};
  std::vector<EventOffer> _offers;
  std::vector<Ref<EventShopItemView>> _views;
};
