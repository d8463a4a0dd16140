#pragma once

#include "competition/shop/EventShop.h"
#include "competition/themeduel/ThemeDuelStateModel.h"
#include "framework/AbstractController.h"
#include "ui/tabs/TabPages.h"

class ThemeDuels;
class ThemeDuelService;
namespace protocol::themeduel {
class ProtoGetEventStoreItemsInfoAns;
}

class ThemeDuelShopModel final : public AbstractModel {
 public:
  using AbstractModel::AbstractModel;

  /// What is sold; none before the server has said.
  std::optional<std::vector<EventOffer>> Items;
};

class ThemeDuelEvents final : public AbstractMVCEvents {
 public:
  Event<> GetStoreItemsInfoEvent;
};

/// Sells what the event has for its points.
class ThemeDuelShopController final : public AbstractController<ThemeDuelShopModel, ThemeDuelEvents> {
 public:
  explicit ThemeDuelShopController(Ref<ThemeDuels> duels);
  ~ThemeDuelShopController() override;

  const Ref<ThemeDuels>& Duels() const { return _duels; }

  /// Once in its life; `GetStoreItemsInfoEvent` tells when they are there.
  void GetEventStoreItemsInfo();
  /// What is paid for arrives, whatever becomes of the window.
  void BuyShopItem(const EventOffer& offer) { Routine::Start(Buy(offer)); }

 private:
  void HandleStoreItemsInfo(AnswerToken<protocol::themeduel::ProtoGetEventStoreItemsInfoAns>& token);
  Task<> Buy(EventOffer offer);
  static bool IsRefused(int32_t errorCode);

  const Ref<ThemeDuels> _duels;
  const Ref<ThemeDuelService> _themeDuelService;
};

class ThemeDuelShopView final : public Component {
 public:
  EventShopView& Shop() const { return *_shop; }
  AbstractBacktimeView& Timer() const { return *_timer; }

 private:
  Authored<EventShopView> _shop{"_shop"};
  Authored<AbstractBacktimeView> _timer{"_timer"};
};

class ThemeDuelShopMediator final
    : public TabMediator<ThemeDuelShopModel, ThemeDuelEvents, ThemeDuelShopController, ThemeDuelShopView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<ThemeDuelShopView>& view) override;
  void ResetView(const Ref<ThemeDuelShopView>& view) override;
  void ShowItems();
  /// The player learns when the shop closes once there are no more fights.
  void ShowTime();
  void HandleDuelsOver();

  Ref<BackTime::DelayedCall> _duelsEnd;
};
