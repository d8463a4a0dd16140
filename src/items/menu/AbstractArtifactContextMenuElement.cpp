/*
 * Decides whether an action suits an item, runs it, and reads its title, icon and position from
 * the static data. The scope is looked at before `Validate`, so a subclass can count on an item
 * that exists and lies in its scope. `Press` repeats the whole check, because the card may have
 * changed since the menu was built.
 */
#include "items/menu/AbstractArtifactContextMenuElement.h"

#include "data/items/ArtifactData.h"
#include "data/rows/DicInterfaceExt.h"
#include "data/tables/DictExt.h"
#include "framework/app/Game.h"
#include "framework/Debug.h"
#include "items/menu/ItemMenu.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/Names.h"
#include "ui/elements/IArtifactView.h"

bool AbstractArtifactContextMenuElement::IsInScope(const ArtifactData& artifact) const {
  const bool isOwn =
      artifact.SlotType == InventorySlotType::USER && artifact.OwnerUser == artifact.LoggedUser;
  const bool isDrop = artifact.SlotType == InventorySlotType::DROP;
  switch (ItemScope()) {
    case Scope::OWN:
      return isOwn;
    case Scope::DROP:
      return isDrop;
    case Scope::OWN_OR_DROP:
      return isOwn || isDrop;
    case Scope::ANY:
      return true;
  }
  return false;
}

bool AbstractArtifactContextMenuElement::IsOffered(IArtifactView& view) const {
  const Ref<ArtifactData> artifact = view.Artifact();
  return artifact && IsInScope(*artifact) && Validate(view);
}

void AbstractArtifactContextMenuElement::Press(IArtifactView& view) {
  if (IsOffered(view)) {
    // What it does may close the menu that holds this object, and `ActionId` is still needed
    // afterwards.
    const Ref<Object> alive(this);
    Handle(view);
    ItemMenu::ActionHandledEvent()(ActionId());
  }
}

void AbstractArtifactContextMenuElement::Setup(IArtifactView& view) {
  const Dicts& dicts = Game::Instance()->Get<IDictProvider>()->D();
  const auto row = DictExt::GetArtikulMenuActionDic(dicts, ActionId());
  if (!row) {
    Debug::LogWarning("AbstractArtifactContextMenuElement: not found ArtikulMenuActionDic for element {0}",
                      protocol::ProgramName(ActionId()));
    return;
  }
  _title = ArtikulMenuActionDicExt::GetTitle(*row);
  _iconAssetId = ArtikulMenuActionDicExt::GetIconAssetId(*row);
  _position = row->menu_position();
  // A row for this type of item goes over the general one. Its position wins even if it is 0: with
  // 3 in general and 0 here, the action ends up with no place.
  if (const auto own = DictExt::GetArtikulTypeMenuActionDic(dicts, ActionId(), view.Artifact()->TypeId())) {
    _title = FirstFilled(ArtikulTypeMenuActionDicExt::GetTitle(*own), _title);
    _iconAssetId = FirstFilled(ArtikulTypeMenuActionDicExt::GetIconAssetId(*own), _iconAssetId);
    _position = own->menu_position();
  }
}
