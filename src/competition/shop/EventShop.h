#pragma once

#include <functional>

#include "competition/shop/EventShopView.h"
#include "data/cost/Payer.h"
#include "engine/Task.h"
#include "framework/app/IGame.h"
#include "session/inventory/InventoryController.h"
#include "session/managers/InventoryManager.h"

namespace protocol::portal {
class ArtifactItem;
}
namespace protocol::themeduel {
class EventStoreItem;
}

/// What the shops of events have in common. One is an `EventShopView` that is given offers, and a controller
/// that buys:
///
///     view->Show(offers, payer);
///     Listen(view, &EventShopView::BuyEvent, {Controller(), &EventShopController::Buy});
///
///     Task<> EventShopController::Purchase(EventOffer offer) {
///       const auto request = [this, offer] { return _service->BuyShopItem(offer.Price.Value(), ...); };
///       if (co_await EventShop::Buy(_game, _payer, offer, isOpen, request, {this, &...::IsRefused})) { ... }
///     }
namespace EventShop {

// An offer as the server tells it. Its time counts from now on.

EventOffer MakeOffer(const IGame& game, const Shared<protocol::portal::ArtifactItem>& record);
EventOffer MakeOffer(const IGame& game, const Shared<protocol::themeduel::EventStoreItem>& record);

/// The slot that a bought thing will lie in; -1 if there is none, if the player has too few points, or if
/// another purchase is under way. He has been told.
Task<int32_t> FindSlot(Ref<IGame> game, Ref<Payer> payer, EventOffer offer, std::function<bool()> isOpen);
void TellBought();

/// True once the player has it. He is told of all that stands in the way. `isOpen`: the event still runs; he
/// may be asked for more slots first. `request` sends the purchase, once he can pay and there is room.
template <class Request>
Task<bool> Buy(Ref<IGame> game, Ref<Payer> payer, EventOffer offer, std::function<bool()> isOpen,
               Request request, Callback<bool(int32_t)> isRefused) {
  const int32_t slot = co_await FindSlot(game, payer, offer, isOpen);
  if (slot < 0) {
    co_return false;
  }
  const auto inventory = game->Get<InventoryManager>()->Controller();
  const bool isBought = co_await inventory->Receive(slot, payer->Await(request()), isRefused);
  if (isBought) {
    TellBought();
  }
  co_return isBought;
}

}  // namespace EventShop
