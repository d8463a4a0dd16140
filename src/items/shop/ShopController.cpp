/*
 * Keeps a shop's model in step with the server and carries out the player's moves into and out of
 * shops. Answers and news change the model first and raise OnItemsUpdatedEvent after it, so
 * listeners read the new places. The moves run as routines: find or reserve a slot, send the
 * request, then let the inventory receive the result. They can outlast the window that began them,
 * so they keep what they need after a wait in locals and parameters taken by value.
 */
#include "items/shop/ShopController.h"

#include "data/cost/Payer.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/bus/ShopScope.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/ItemErrors.h"
#include "net/services/ServiceFactory.h"
#include "net/services/ServicesService.h"
#include "net/services/ShopService.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModShop.pb.h"
#include "session/inventory/InventoryController.h"
#include "session/isles/UserIsle.h"
#include "session/managers/InventoryManager.h"
#include "session/ThingToasts.h"
#include "session/user/UserManager.h"
#include "ui/toasts/ToastController.h"

using ExpectedErrorsHandler::HandleErrorChain;
using GameLocalization::GetValue;

namespace {

Ref<ShopService> Shops() { return ServiceFactory::GetService<ShopService>(); }
Ref<InventoryController> Inventory() { return Game::Instance()->Get<InventoryManager>()->Controller(); }

/// The slot of the player's that the item can go to, or less than 1, of which he has been told.
Task<int32_t> FindSlot(Ref<InventoryController> inventory, Ref<ArtifactData> shopItem, bool equip) {
  const auto& middleware = inventory->MiddlewareActions();
  if (equip) {
    co_return middleware->ResolveEquipFromDrop(shopItem);
  }
  // While the player thinks about more room, somebody else may buy it.
  const auto isThere = [shopItem] { return shopItem->SlotType == InventorySlotType::SHOP; };
  // When the item is sold meanwhile, RemoveArtifactById sets SlotType to UNKNOWN on the object
  // that the model holds. If shopItem is that same object, isThere turns false without any further
  // message.
  const int32_t slotId = co_await middleware->ResolveEmptySlots(1, InvetoryScope::ALL, isThere);
  co_return slotId;
}

}  // namespace

void ShopController::HandleRun() {
  using Self = ShopController;
  Listen(Shops(), &ShopService::ArtifactBuyedEvent, {this, &Self::OnArtifactBuyed});
  Listen(Shops(), &ShopService::ArtifactMovedEvent, {this, &Self::OnArtifactMoved});
  Listen(Model()->UserIsle()->Events(), &world::BaseIsleEvents::BuildingStateChangedEvent,
         {this, &Self::HandleBuildingStateChanged});
  Listen(ServiceFactory::GetService<ServicesService>(), &ServicesService::AccountChangedEvent,
         {this, &Self::HandleAccountChanged});
}

// Asked at the start, when the shop building changes and when the market account does. The answer
// replaces all places, so nothing has to be merged.
void ShopController::RequestShopItems() {
  AddRequestToken(Shops()->GetShopItemsInfo(Model()->User()->UserId()))
      ->AddResultHandler({this, &ShopController::HandleShopItems});
}
void ShopController::HandleShopItems(AnswerToken<protocol::shop::ProtoGetShopItemsInfoAns>& token) {
  Model()->UpdateItems(token.Result());
  // Called for later answers too, not just the first. OnArtifactMoved passes over its news until
  // the controller is initialised.
  CompleteInit();
  Events()->OnItemsUpdatedEvent();
}

void ShopController::HandleBuildingStateChanged(uint32_t buildingType) {
  if (buildingType == protocol::consts::BUILDING_SHOP) {
    // The level comes first, because the answer's slot ids are read by the number of open places.
    // If that grows from 4 to 6, id 5 no longer means the first extra place but the fifth normal
    // one.
    Model()->UpdateShopLevel();
    RequestShopItems();
  }
}

void ShopController::HandleAccountChanged(const Shared<protocol::AccountInfo>& account) {
  // The answer also tells whether the owner has a market account, on which the extra places
  // depend.
  if (Model()->IsOwn() && account->account_id() == protocol::dic::AccountDic::MARKET_ACCOUNT) {
    RequestShopItems();
  }
}

void ShopController::OnArtifactBuyed(const Shared<protocol::shop::ProtoArtifactBuyedEvt>& news) {
  // The owner isn't compared: an artifact that isn't in this shop isn't found by its id, so there
  // is no toast. The update event is raised either way.
  const auto sold = Model()->RemoveArtifactById(news->art_id());
  if (sold && Model()->IsOwn()) {
    ThingToasts::Get().ShowItem(ToastTheme::Inventory, GetValue("SHOP/ITEM_SOLD"), sold);
  }
  Events()->OnItemsUpdatedEvent();
}

void ShopController::OnArtifactMoved(const Shared<protocol::shop::ProtoArtifactMovedEvt>& news) {
  // Before the first answer, that will tell it.
  if (IsInit() && news->owner_id() == Model()->User()->UserId()) {
    // Points to the part inside the news while sharing ownership of the whole, so the part stays
    // alive with it.
    Model()->AddArtifact({news, news->mutable_artifact_info()});
    Events()->OnItemsUpdatedEvent();
  }
}

// What the player does

void ShopController::MoveItemToLastSelectedOrFirstEmpty(const Ref<ArtifactData>& item, bool toVellMarket) {
  // Reserved before the request goes out, so that a second move made before the answer gets
  // another place. A negative slot means that none was free, and nothing is sent.
  const int slot = Model()->ReserveSlot(toVellMarket);
  if (slot < 0) {
    IApp::Instance().ToastController().Show(ToastTheme::Error,
                                            GetValue("MOVE_ARTIFACT_TO_SHOP_NO_EMPTY_SLOT"));
    return;
  }
  Routine::Start(PutIn(item->ArtifactId(), slot));
}
void ShopController::TakeoffArtifactFromShop(Ref<ArtifactData> shopItem, bool equip) {
  Routine::Start(TakeBack(std::move(shopItem), equip));
}
void ShopController::BuyArtifactFromAnotherShop(Ref<ArtifactData> shopItem, bool equip) {
  Routine::Start(Buy(std::move(shopItem), equip));
}

// The slot comes in reserved. After success the mark stays until the model is given the place
// anew, by news or by a full answer; after a refusal it is taken off here. The model is held in a
// local because the wait may outlast the controller's use.
Task<> ShopController::PutIn(uint64_t artifactId, int slot) {
  const auto inventory = Inventory();
  const auto model = Model();
  const auto isRefused = [](int32_t code) { return HandleErrorChain(code, ExpectedFromUser2ShopErrors()); };
  const auto request = Shops()->MoveArtifactFromUserToShop(artifactId, model->ToServerId(slot));
  // What comes back is that its slot is free.
  const bool isMoved = co_await inventory->Receive(0, request, isRefused);
  if (!isMoved) {
    model->ReleaseSlot(slot);
  }
}

Task<> ShopController::TakeBack(Ref<ArtifactData> shopItem, bool equip) {
  const auto inventory = Inventory();
  const int32_t slotId = co_await FindSlot(inventory, shopItem, equip);
  // Nothing has been sent yet, so there is nothing to undo. This routine doesn't touch the shop's
  // model either: the place changes when the server tells of it.
  if (slotId < 1) {
    co_return;
  }
  const auto isRefused = [](int32_t code) { return HandleErrorChain(code, ExpectedFromShop2UserErrors()); };
  const auto request =
      Shops()->MoveArtifactFromShopToUser(shopItem->ArtifactId(), static_cast<uint32_t>(slotId));
  co_await inventory->Receive(slotId, request, isRefused);
}

Task<> ShopController::Buy(Ref<ArtifactData> shopItem, bool equip) {
  const auto inventory = Inventory();
  const auto payer = Game::Instance()->Get<UserManager>()->Payer();
  const int32_t slotId = co_await FindSlot(inventory, shopItem, equip);
  // Asked after FindSlot and not before, since another payment may have begun while the player was
  // making room.
  if (slotId < 1 || payer->IsPaying()) {
    co_return;
  }
  const auto isRefused = [](int32_t code) {
    return HandleErrorChain(code, ExpectedBillingErrors(), ExpectedBuyArtifactErrors());
  };
  // OwnerUser is the seller here: Decorate sets it to the owner of the shop that the item lies in.
  const auto request = payer->Await(Shops()->BuyArtifact(
      shopItem->OwnerUser->UserId(), shopItem->ArtifactId(), static_cast<uint32_t>(slotId)));
  const bool isBought = co_await inventory->Receive(slotId, request, isRefused);
  if (!isBought) {
    co_return;
  }
  IApp::Instance().ToastController().Show(ToastTheme::Info, GetValue("ITEM_BOUGHT"));
  // The toast and this event don't depend on the controller, so they come even if it was disposed
  // of during the wait. Its own event below is held back in that case.
  EventBus::Instance().ShopScope->BuyShopArtifactEvent.Publish(
      [&](auto& args) { args.ShopArtifact = shopItem; });
  if (!IsDisposed()) {
    Events()->OnItemsUpdatedEvent();
  }
}
