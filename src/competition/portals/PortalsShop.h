#pragma once

#include "competition/portals/PortalsEvents.h"
#include "competition/portals/PortalsModel.h"
#include "competition/shop/EventShop.h"
#include "framework/AbstractController.h"
#include "ui/GameTable.h"
#include "ui/tabs/TabPages.h"

class MetaFiltersView;
class PortalsService;
namespace protocol::portal {
class ProtoGetArtifactItemsInfoAns;
}

/// What is sold for the portal's currency.
class PortalsShopModel final : public AbstractModel {
 public:
  /// The bit of the item filters that the shop offers.
  static constexpr uint32_t FilterType = 32;

  explicit PortalsShopModel(Ref<PortalsModel> portal);

  const Ref<PortalsModel>& Portal() const { return _portal; }
  /// Those of these groups, in the server's order; all if there are none.
  std::vector<EventOffer> ItemsOf(const std::vector<MetaFilter>& groups) const;

  std::vector<EventOffer> ShopItems;

 private:
  const Ref<PortalsModel> _portal;
};

class PortalsShopController final : public AbstractController<PortalsShopModel, PortalsEvents> {
 public:
  PortalsShopController(Ref<PortalsShopModel> model, Ref<PortalsEvents> events, Ref<PortalsService> service,
                        Ref<Payer> payer);
  ~PortalsShopController() override;

  const Ref<Payer>& GetPayer() const { return _payer; }

  void GetStoreItemsInfo();
  /// What is paid for arrives, whatever becomes of the window.
  void BuyShopItem(const EventOffer& offer) { Routine::Start(Buy(offer)); }

 private:
  void HandleStoreItemsInfo(AnswerToken<protocol::portal::ProtoGetArtifactItemsInfoAns>& token);
  Task<> Buy(EventOffer offer);
  static bool IsRefused(int32_t errorCode);

  const Ref<PortalsService> _service;
  const Ref<Payer> _payer;
};

class PortalsShopView final : public Component {
 public:
  EventShopView& Shop() const { return *_shop; }
  ::MetaFiltersView& MetaFiltersView() const { return *_metaFiltersView; }
  /// So much of the currency is one diamond when the portal closes.
  void SetExchange(int64_t from, int64_t to, const std::string& iconAssetId);
  /// None while nobody knows when the portal closes.
  void SetBackTime(const Ref<BackTime>& backTime);

 private:
  Authored<EventShopView> _shop{"_shop"};
  Authored<::MetaFiltersView> _metaFiltersView{"_metaFiltersView"};
  Authored<Text> _fromCount{"_fromCount"};
  Authored<Text> _toCount{"_toCount"};
  Authored<GameRawImage> _icon{"_icon"};
  Authored<AbstractBacktimeView> _timer{"_timer"};
};

class PortalsShopViewMediator final
    : public TabMediator<PortalsShopModel, PortalsEvents, PortalsShopController, PortalsShopView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<PortalsShopView>& view) override;
  void ShowItems();
  void ShowTime();
};
