/*
 * Adds two actions to the item menu that move things between the golem's chest and a doll.
 * Validate decides whether an action is offered for an item, and Handle gives the item's id to the
 * season's controller. Equipping needs the item to be held in the golem's inventory and
 * unequipping needs it not to be, so the two exclude each other.
 */
#include "data/items/ArtifactData.h"
#include "data/items/InventorySlots.h"
#include "framework/app/Game.h"
#include "items/menu/ItemMenu.h"
#include "protocol/DicInterface.pb.h"
#include "session/inventory/InventoryBaseController.h"
#include "session/managers/GolemInventoryManager.h"
#include "session/managers/WorldAxisManager.h"
#include "session/season/WorldAxisController.h"
#include "ui/elements/IArtifactView.h"

// What the player's dolls wear in the season comes out of his clan's golem's chest, and goes back there.

using protocol::dic::ArtikulMenuActionDic;

namespace {

// Fetched at each use, so registering the actions doesn't need a running game.
Ref<WorldAxisController> Season() { return Game::Instance()->Get<WorldAxisManager>()->Controller(); }

/// The golem owns the dolls' things as well.
bool IsGolems(const ArtifactData& artifact) {
  const auto golem = Game::Instance()->Get<GolemInventoryManager>()->InventoryController();
  // False without a golem's inventory, which rules out equipping but not unequipping.
  return golem && golem->Model()->Holds(artifact);
}

class EquipDollArtifactContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::EQUIP_TO_DOLL; }
  Scope ItemScope() const override { return Scope::ANY; }
  bool Validate(IArtifactView& view) const override {
    return view.Artifact()->IsDollItem() && IsGolems(*view.Artifact());
  }
  void Handle(IArtifactView& view) override { Season()->FromGolemToDoll(view.Artifact()->ArtifactId()); }
};

class UnequipDollArtifactContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::UNEQUIP_FROM_DOLL; }
  Scope ItemScope() const override { return Scope::ANY; }
  bool Validate(IArtifactView& view) const override {
    // The owner can't tell a worn item from a stored one, so the slot and the inventory are asked
    // instead.
    return view.Artifact()->IsDollItem() && InventoryUtils::IsEquipmentSlot(view.Artifact()->SlotId()) &&
           !IsGolems(*view.Artifact());
  }
  void Handle(IArtifactView& view) override {
    Season()->FromDollToGolem(view.Artifact()->ArtifactId(),
                              static_cast<uint32_t>(view.Artifact()->SlotId()));
  }
};

// Exists for its initialisers, which register both actions during static initialisation.
const bool ARE_KNOWN[] = {
    ItemMenu::Add<EquipDollArtifactContextMenuElement>(ItemMenuPlace::EquipDoll),
    ItemMenu::Add<UnequipDollArtifactContextMenuElement>(ItemMenuPlace::UnequipDoll),
};

}  // namespace
