/*
 * Adds two entries to the item menu, one to buy an item of the store and one to buy it and put it
 * on. Validate decides whether an entry suits the item, and Handle raises the shared purchase
 * event, whose flag tells the two apart. The entries neither check the price nor talk to the
 * server.
 */
#include "data/items/ArtifactData.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "items/auction/ArtifactViewEvents.h"
#include "items/menu/ItemMenu.h"
#include "protocol/DicInterface.pb.h"
#include "session/inventory/InventoryModel.h"
#include "session/managers/InventoryManager.h"
#include "ui/elements/IArtifactView.h"

// What can be done with an item of the auction store.

using protocol::dic::ArtikulMenuActionDic;

namespace {

// AuchanModel sets this slot type on the items it offers, and AuchanController checks it again
// before buying.
bool IsOnOffer(const ArtifactData& artifact) { return artifact.SlotType == InventorySlotType::AUCHAN; }

class BuyAuchanContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::BUY_ACTION; }
  Scope ItemScope() const override { return Scope::ANY; }
  bool Validate(IArtifactView& view) const override { return IsOnOffer(*view.Artifact()); }
  void Handle(IArtifactView& view) override {
    ArtifactViewEvents::RequestBuyAuchanItemEvent(view.Artifact(), false);
  }
};

class BuyAuchanAndEquipContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::BUY_AND_EQUIP_ACTION; }
  Scope ItemScope() const override { return Scope::ANY; }
  // The slot is looked up last, only for equipment that the player can use. Slot 0 means that
  // there is no place to wear it.
  bool Validate(IArtifactView& view) const override {
    const ArtifactData& artifact = *view.Artifact();
    return IsOnOffer(artifact) && !artifact.IsRestorable() && artifact.IsUserItem() &&
           artifact.IsEquipment() &&
           Game::Instance()->Get<InventoryManager>()->Model()->GetFitSlot(artifact).slotId != 0;
  }
  // Validate asks whether a fitting slot exists, this asks whether it is free. An empty text means
  // no obstacle.
  std::string FindObstacle(IArtifactView& view) const override {
    const auto fit = Game::Instance()->Get<InventoryManager>()->Model()->GetFitSlot(*view.Artifact());
    return fit.isFree ? "" : GameLocalization::GetValue("INVENTORY/SLOT_TAKEN");
  }
  void Handle(IArtifactView& view) override {
    ArtifactViewEvents::RequestBuyAuchanItemEvent(view.Artifact(), true);
  }
};

// Exists for its initialisation, which registers the entries at program start. A class without a
// line here never gets into the menu.
const bool ARE_KNOWN[] = {
    ItemMenu::Add<BuyAuchanContextMenuElement>(ItemMenuPlace::BuyAuchan),
    ItemMenu::Add<BuyAuchanAndEquipContextMenuElement>(ItemMenuPlace::BuyAuchanAndEquip),
};

}  // namespace
