/*
 * Puts three entries for the dismantling helper into the item menu: two that give him an item and
 * one that takes it back. Whether an entry is offered and what it does both go through
 * Assistants::Manufacture(), which can be none, so Handle relies on Validate having passed.
 */
#include "data/items/ArtifactData.h"
#include "items/assistants/Assistants.h"
#include "items/assistants/ManufactureAssistController.h"
#include "items/menu/ItemMenu.h"
#include "protocol/DicInterface.pb.h"
#include "ui/elements/IArtifactView.h"

// What the helper takes apart for the player.

using protocol::dic::ArtikulMenuActionDic;

namespace {

class PutInManufactureAssistantContextMenuElement : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::PUT_IN_MANUFACTURE_ASSISTANT; }
  bool Validate(IArtifactView& view) const override {
    // Without the second half Handle would call TryPut on a controller that isn't there.
    return view.Artifact()->IsDismantleManufactureAssistant() && Assistants::Manufacture();
  }
  void Handle(IArtifactView& view) override { Assistants::Manufacture()->TryPut(view.Artifact()); }
};

/// In a chest that was opened to choose something for him.
class PutInManufactureAssistantCustomContextMenuElement final
    : public PutInManufactureAssistantContextMenuElement {
  // Validate and Handle are inherited, so both entries accept the same items. The id of its own
  // lets the account view's chest window list this action and close on it.
  Actions ActionId() const override { return ArtikulMenuActionDic::PUT_IN_MANUFACTURE_ASSISTANT_CUSTOM; }
};

class TakeFromManufactureAssistantContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::TAKE_FROM_MANUFACTURE_ASSISTANT; }
  Scope ItemScope() const override { return Scope::ANY; }
  bool Validate(IArtifactView& view) const override {
    // ManufactureAssistModel::SetInfo gives this slot type to the item that lies with him and
    // takes it off again when another or none follows.
    return view.Artifact()->SlotType == InventorySlotType::MANUFACTURE_ASSISTANT && Assistants::Manufacture();
  }
  void Handle(IArtifactView&) override { Assistants::Manufacture()->Take(); }
};

// Filled for the sake of the calls: initialising the array at program start is what registers the
// entries.
const bool ARE_KNOWN[] = {
    ItemMenu::Add<PutInManufactureAssistantContextMenuElement>(ItemMenuPlace::PutInManufactureAssistant),
    ItemMenu::Add<PutInManufactureAssistantCustomContextMenuElement>(
        ItemMenuPlace::PutInManufactureAssistantCustom),
    ItemMenu::Add<TakeFromManufactureAssistantContextMenuElement>(
        ItemMenuPlace::TakeFromManufactureAssistant),
};

}  // namespace
