/*
 * Offers the menu actions that put equipment on, take it off, and compare it. Validate decides by
 * the item's kind and place whether an entry applies, while a level that is too low is reported
 * apart from that, as a text from FindObstacle. Handle passes the item on: owned items go through
 * the inventory manager, dropped ones through the controller of the drop manager.
 */
#include "data/items/ArtifactData.h"
#include "data/items/InventorySlots.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "items/menu/ItemMenu.h"
#include "protocol/DicInterface.pb.h"
#include "session/inventory/InventoryController.h"
#include "session/managers/ArtifactDropManager.h"
#include "session/managers/InventoryManager.h"
#include "ui/elements/IArtifactView.h"

// What is worn, and what might be.

using protocol::dic::ArtikulMenuActionDic;

namespace {

Ref<InventoryManager> Inventory() { return Game::Instance()->Get<InventoryManager>(); }

// Shared by both equip entries, so that bag, chest and drop follow one rule. An item that must
// first be restored can't be worn.
bool IsWearable(const ArtifactData& artifact) {
  return !artifact.IsRestorable() && artifact.IsUserItem() && artifact.IsEquipment();
}

// Gives the text with the required level, or an empty string if nothing stands in the way. With a
// minimum of 10, a player of level 8 gets the text with 10 in it, and one of level 10 gets none.
// Without a logged user there is no level to compare, so the result is empty, too.
std::string LevelThatLacks(const ArtifactData& artifact) {
  const auto& player = artifact.LoggedUser;
  // cmp_greater compares the values correctly even where one type is signed and the other is not.
  return player && std::cmp_greater(artifact.MinLevel(), player->Level())
             ? StringExt::ReplaceTag(GameLocalization::GetValue("INVENTORY/FROM_LEVEL"), "level",
                                     std::to_string(artifact.MinLevel()))
             : "";
}

class EquipArtifactContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::EQUIP_ACTION; }
  bool Validate(IArtifactView& view) const override {
    const ArtifactData& artifact = *view.Artifact();
    // Being wearable is not enough: a worn item lies in neither place and is left to the unequip
    // entry.
    return IsWearable(artifact) &&
           (ArtifactDataUtils::IsInBag(artifact) || ArtifactDataUtils::IsInChest(artifact));
  }
  std::string FindObstacle(IArtifactView& view) const override { return LevelThatLacks(*view.Artifact()); }
  void Handle(IArtifactView& view) override {
    // Starts the routine and returns without waiting for it to end.
    Routine::Start(Inventory()->Controller()->Equip(view.Artifact()));
  }
};

class UnEquipUserItemContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::UNEQUIP_ACTION; }
  bool Validate(IArtifactView& view) const override { return ArtifactDataUtils::IsInEquip(*view.Artifact()); }
  void Handle(IArtifactView& view) override {
    Routine::Start(Inventory()->Controller()->Unequip(view.Artifact()));
  }
};

class EquipArtifactFromDropContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::EQUIP_FROM_DROP; }
  Scope ItemScope() const override { return Scope::DROP; }
  bool Validate(IArtifactView& view) const override { return IsWearable(*view.Artifact()); }
  std::string FindObstacle(IArtifactView& view) const override { return LevelThatLacks(*view.Artifact()); }
  void Handle(IArtifactView& view) override {
    Game::Instance()->Get<ArtifactDropManager>()->Controller()->EquipArtifact(view.Artifact());
  }
};

class CompareArtifactContextMenuElements final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::COMPARE; }
  Scope ItemScope() const override { return Scope::ANY; }
  bool Validate(IArtifactView& view) const override {
    // Unlike IsWearable, this lets restorable equipment through: it can be compared though not put
    // on.
    return view.Artifact()->IsEquipment() && view.Artifact()->IsUserItem();
  }
  void Handle(IArtifactView& view) override { Inventory()->ShowArtifactComparerWindow(view.Artifact()); }
};

const bool ARE_KNOWN[] = {
    ItemMenu::Add<EquipArtifactContextMenuElement>(ItemMenuPlace::Equip),
    ItemMenu::Add<UnEquipUserItemContextMenuElement>(ItemMenuPlace::UnEquip),
    ItemMenu::Add<EquipArtifactFromDropContextMenuElement>(ItemMenuPlace::EquipFromDrop),
    ItemMenu::Add<CompareArtifactContextMenuElements>(ItemMenuPlace::Compare),
};

}  // namespace
