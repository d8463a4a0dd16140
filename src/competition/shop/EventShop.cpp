/*
 * Turns records of the portal and theme duel shops into offers, and finds a place in the inventory
 * for what is bought. Both MakeOffer overloads share one template and differ only in the shop's
 * slot type and the currency. That slot type, written into the item, later decides which buy
 * button its context menu shows. FindSlot makes the checks before a purchase and gives a slot, or
 * -1 if there is to be none; paying is left to the caller.
 */
#include "competition/shop/EventShop.h"

#include "data/items/ArtifactData.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/locale/GameLocalization.h"
#include "items/auction/ArtifactViewEvents.h"
#include "items/menu/ItemMenu.h"
#include "protocol/Common.pb.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/ModPortal.pb.h"
#include "protocol/ModThemeDuel.pb.h"
#include "session/user/UserManager.h"
#include "ui/canvas/ConfirmationMessage.h"
#include "ui/elements/IArtifactView.h"

namespace {

/// The menu's button for the things of one shop.
template <InventorySlotType SHOP>
class BuyFromEventElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return protocol::dic::ArtikulMenuActionDic::BUY_ACTION; }
  Scope ItemScope() const override { return Scope::ANY; }
  // Matches the slot type that OfferOf puts on the item, so a button appears only for things of
  // its own shop.
  bool Validate(IArtifactView& view) const override { return view.Artifact()->SlotType == SHOP; }
  void Handle(IArtifactView& view) override {
    ArtifactViewEvents::RequestBuyAuchanItemEvent(view.Artifact(), false);
  }
};

// The array exists so that both elements are added to the menu during static initialization.
const bool ARE_KNOWN[] = {
    ItemMenu::Add<BuyFromEventElement<InventorySlotType::THEME_DUEL_SHOP>>(ItemMenuPlace::BuyThemeDuel),
    ItemMenu::Add<BuyFromEventElement<InventorySlotType::PORTALS_SHOP>>(ItemMenuPlace::BuyPortals),
};

template <class Record>
EventOffer OfferOf(const IGame& game, const Shared<Record>& record, InventorySlotType shop,
                   MoneyType points) {
  const auto& details = record->artifact();
  // A fresh record: only the two ids, the modifiers and the skills are copied from the shop's
  // details, and other fields keep their defaults.
  const auto info = std::make_shared<protocol::ArtifactInfo>();
  info->set_art_id(details.art_id());
  info->set_artikul_id(details.artikul_id());
  *info->mutable_modifiers() = details.modifiers();
  *info->mutable_skills() = details.skills();

  const Ref<UserData> user = game.Get<UserManager>()->User();
  EventOffer offer;
  offer.Item = ArtifactData::Create(Shared<protocol::ArtifactInfo>(info), user, *game.Get<IDictProvider>());
  offer.Item->OwnerUser = user;
  offer.Item->SlotType = shop;
  offer.Price = Money::FromResource(points, static_cast<double>(details.sell_price()));
  // Checked first because mutable_action_info would create an empty action in a record that has
  // none.
  if (record->has_action_info()) {
    auto* action = record->mutable_action_info();
    // The pointer leads to the action inside the record but shares ownership of the whole record,
    // so the record lives as long as the action is used.
    offer.Action = ActionInfoAdapter::Create(Shared<std::remove_pointer_t<decltype(action)>>(record, action));
    if (const uint32_t left = record->action_info().remain_time()) {
      // The cast comes before the division, which keeps fractions: 90500 becomes 90.5. A remaining
      // time of 0 leaves Left unset.
      offer.Left = Make<BackTime>(static_cast<float>(left) / 1000);
    }
  }
  return offer;
}

}  // namespace

EventOffer EventShop::MakeOffer(const IGame& game, const Shared<protocol::portal::ArtifactItem>& record) {
  return OfferOf(game, record, InventorySlotType::PORTALS_SHOP, MoneyType::PORTAL_POINTS);
}

EventOffer EventShop::MakeOffer(const IGame& game,
                                const Shared<protocol::themeduel::EventStoreItem>& record) {
  return OfferOf(game, record, InventorySlotType::THEME_DUEL_SHOP, MoneyType::THEME_DUEL_POINTS);
}

// Arguments are taken by value because the coroutine may be suspended for long, and references to
// the caller's objects could dangle by then.
Task<int32_t> EventShop::FindSlot(Ref<IGame> game, Ref<Payer> payer, EventOffer offer,
                                  std::function<bool()> isOpen) {
  constexpr int32_t NONE = -1;
  // Comes before the check of the price, so a second press during a payment ends quietly, without
  // a refusal.
  if (payer->IsPaying()) {
    co_return NONE;
  }
  if (!payer->CanPay(offer.Price)) {
    payer->Refuse(offer.Price);
    co_return NONE;
  }
  const auto middleware = game->Get<InventoryManager>()->Controller()->MiddlewareActions();
  // What was checked above may no longer hold after the wait, so it is checked again. With a price
  // of 50, a player who had 60 before and has 40 now gets -1, as does one who has closed the shop.
  const int32_t slot = co_await middleware->ResolveEmptySlots(1, InvetoryScope::ALL, isOpen);
  // He may have thought about more slots for a while.
  co_return isOpen() && !payer->IsPaying() && payer->CanPay(offer.Price) ? slot : NONE;
}

void EventShop::TellBought() {
  IApp::Instance().ConfirmationMessageController().Show(GameLocalization::GetValue("ITEM_BOUGHT"));
}
