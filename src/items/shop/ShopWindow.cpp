/*
 * Puts an isle's shop on screen and keeps its slots in step with the shop model. OnShow chooses
 * the controller, the game's own one for the player's shop or a new one for a visit, and then
 * makes the mediator that ties window, model and events together. The mediator has the slots
 * built, sets the texts and redraws when the shop's events report new items. A click goes the
 * other way, from slot to window event to mediator, which opens the chest. Slots have to be made
 * before artifacts are shown, since the update methods fill only what is there.
 */
#include "items/shop/ShopWindow.h"

#include "data/cost/Payer.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictWrappers.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "items/shop/Shop.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/isles/IsleOpeners.h"
#include "session/managers/InventoryManager.h"
#include "session/user/UserManager.h"
#include "ui/assets/GameAssetView.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;
using protocol::dic::ArtikulMenuActionDic;

COMPONENT(ShopWindow);

namespace {

// Registered during static initialisation for its side effect: opening a building of type
// BUILDING_SHOP then shows this window.
const bool IS_KNOWN = IsleOpeners::Add(protocol::consts::BUILDING_SHOP, [](const Ref<world::UserIsle>& isle) {
  IApp::Instance().PopupController().Show<ShopWindow>(
      Make<ShopWindowArgs>(isle, protocol::consts::BUILDING_SHOP));
});

// An artifact always makes the slot Occupy; defaultState counts only without one. The price is set
// up against the viewing player's payer, and only when there is an artifact to price.
void Show(ShopItem& slot, const ShopArtifactDataDecorator& decorated, SlotStates defaultState) {
  slot.SetSlotState(decorated.Artifact ? SlotStates::Occupy : defaultState);
  slot.SetArtifactData(decorated.Artifact);
  if (decorated.Artifact) {
    slot.Price().Init(Game::Instance()->Get<UserManager>()->Payer(), decorated.Price);
  }
}

}  // namespace

void ShopWindow::OnShow(ShopWindowArgs& args) {
  BaseBuildingWindow::OnShow(args);
  const auto game = Game::Instance();
  const auto user = game->Get<UserManager>()->User();
  const auto owner = args.Isle->Model()->User();
  const bool isMine = owner == user;
  _tradeAccount->SetActive(isMine);
  _host->SetActive(!isMine);
  Ref<ShopController> controller = game->Get<Shop>()->Controller();
  if (!isMine) {
    // A visit gets a model of its own, with the viewer first and the owner second, so the game's
    // shared shop controller keeps describing the player's own shop.
    const auto model = Make<ShopModel>(user, owner, args.Isle, game->Get<IDictProvider>());
    controller = Own(Make<ShopController>(model, Make<ShopEvents>()));
    Listen(owner, &UserData::OnUserAprChangedEvent, {this, &ShopWindow::ShowHost});
    // The event reports later changes only, so the present look is drawn here.
    ShowHost(owner->Apr());
  }
  // Made before the items are requested, because the mediator is what listens for their arrival.
  Own(Make<ShopViewMediator>(this, controller->Model(), controller->Events(), controller));
  if (isMine) {
    controller->RequestShopItems();
  } else {
    controller->Run();
  }
}

void ShopWindow::ShowHost(const Ref<AprDicWrapper>& apr) {
  _shopkeeper->SetAssetId(apr ? AprDicExt::Get1024AssetId(*apr->Data()) : "");
}

// The index runs on through both groups. With 6 normal and 3 extra places, 0 to 5 go to _items as
// Bronze and 6 to 8 to _goldItems as Silver. It appends without clearing, so a second call would
// add another set.
void ShopWindow::Init(int normalSlotsCount, int vellmarketSlotsCount) {
  for (int i = 0; i < normalSlotsCount + vellmarketSlotsCount; ++i) {
    const bool isNormal = i < normalSlotsCount;
    const auto slot = _shopItemTemplate.Make(_shopTable.Get());
    slot->SetSlotType(isNormal ? SlotTypes::Bronze : SlotTypes::Silver);
    slot->SetSlotState(SlotStates::Lock);
    slot->SetArtifactData({});
    slot->Init(i);
    slot->ClickEvent += {this, &ShopWindow::OnShopItemClick};
    (isNormal ? _items : _goldItems).push_back(slot);
  }
}

// Slots past the end of the span are left alone. If 4 of 6 are open, 0 to 3 become Occupy or Empty
// and 4 and 5 keep the Lock from Init.
void ShopWindow::UpdateCommonItems(std::span<const ShopArtifactDataDecorator> artifacts) {
  for (size_t i = 0; i < std::min(artifacts.size(), _items.size()); ++i) {
    Show(*_items[i], artifacts[i], SlotStates::Empty);
  }
}

// Without a trade account an artifact already lying here still shows as Occupy; only places
// without one fall back to Lock.
void ShopWindow::UpdateGoldItems(std::span<const ShopArtifactDataDecorator> artifacts, bool hasTradeAccount) {
  for (size_t i = 0; i < std::min(artifacts.size(), _goldItems.size()); ++i) {
    Show(*_goldItems[i], artifacts[i], hasTradeAccount ? SlotStates::Empty : SlotStates::Lock);
    _goldItems[i]->SetSlotType(hasTradeAccount ? SlotTypes::Gold : SlotTypes::Silver);
  }
}

void ShopViewMediator::SetupView(const Ref<ShopWindow>& view) {
  Listen(view, &ShopWindow::SelectSlotEvent, {this, &ShopViewMediator::OnSelectSlotEvent});
  Listen(Events(), &ShopEvents::OnItemsUpdatedEvent, {this, &ShopViewMediator::HandleItemsUpdated});
  Model()->UpdateShopLevel();

  const bool isMine = Model()->IsOwn();
  // The nick is text of the player's choosing, so it is escaped lest its markup be applied in the
  // tip.
  view->SetShopTip(isMine ? GetValue("SHOP/MY_SHOP_TIP")
                          : StringExt::Replacer(GetValue("SHOP/ANOTHER_SHOP_TIP"),
                                                {{"name", EscapeMarkup(Model()->User()->Nick())}}));
  view->SetItemsTip(GetValue(isMine ? "SHOP/MY_ITEMS_TIP" : "SHOP/ANOTHER_ITEMS_TIP"));
  view->Init(Model()->MaxNormalSlots(), Model()->VellMarketSlots());
  for (const auto& slot : view->Items()) {
    slot->SetLockNote(StringExt::Replacer(GetValue("SHOP/OPENS_AT_LEVEL"),
                                          {{"level", std::to_string(Model()->LevelOfSlot(slot->Index()))}}));
    slot->Button().GetObject().SetActive(isMine);
  }
  for (const auto& slot : view->GoldItems()) {
    slot->SetLockNote(GetValue("SHOP/OPENS_WITH_ACCOUNT"));
    slot->Button().GetObject().SetActive(isMine);
  }
  // A controller that is ready has its items already, so they are drawn now and not at the next
  // event.
  if (Controller()->IsInit()) {
    HandleItemsUpdated();
  }
}

// Slot ids start at 0, so -1 stands for no slot chosen.
void ShopViewMediator::ResetView(const Ref<ShopWindow>&) { Model()->LastSelectedSlotId = -1; }

// The model keeps both groups in one list, normal places first. With 6 normal places of which 4
// are open, entries 0 to 3 go to the common slots and those from 6 on to the extra ones. The list
// must reach at least to both bounds, as a span does not check them.
void ShopViewMediator::HandleItemsUpdated() {
  const std::span all(Model()->Artifacts());
  View()->UpdateCommonItems(all.first(static_cast<size_t>(Model()->OpenSlots())));
  View()->UpdateGoldItems(all.subspan(static_cast<size_t>(Model()->MaxNormalSlots())),
                          Model()->HasTradeAccount());
}

void ShopViewMediator::OnSelectSlotEvent(int shopSlotId, ShopItem& item) {
  if (!Model()->IsOwn() || item.SlotState() != SlotStates::Empty) {
    return;
  }
  // Kept in the model because the chest window is not told which slot it was opened for.
  Model()->LastSelectedSlotId = shopSlotId;
  const auto intoShop = ArtikulMenuActionDic::TO_SHOP_ACTION_SHOP_CONTEXT;
  Game::Instance()->Get<InventoryManager>()->ShowChestWindow(
      {.CustomActions = {{intoShop, ArtikulMenuActionDic::COMPARE, ArtikulMenuActionDic::INFO_ACTION}},
       .CloseWindowActions = {intoShop},
       .CustomFilter = [](const ArtifactData& artifact) { return artifact.IsSellable(); }});
}
