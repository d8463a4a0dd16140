/*
 * Decides which slot an item goes to and tells the player if there is none. ResolveEmptySlots
 * counts what is missing, asks the player and buys, and a failure at any step gives -1.
 * ResolveEquip uses it when a two-handed item needs room for what is taken off.
 * ResolveEquipFromDrop answers at once and never offers slots.
 */
#include "session/inventory/InventoryActionsMiddlewareBase.h"

#include "data/items/ArtifactData.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "net/PlayerNotices.h"
#include "protocol/Consts.pb.h"
#include "session/inventory/InventoryBaseController.h"
#include "session/ThingToasts.h"

namespace {

void TellOf(const Ref<ArtifactData>& artifact, std::string_view key) {
  ThingToasts::Get().ShowItem(ToastTheme::Inventory, GameLocalization::GetValue(key), artifact);
}

bool IsTwoHanded(const ArtifactData& artifact) {
  return artifact.TypeId() == protocol::consts::ARTIKUL_TWO_HANDED;
}

}  // namespace

InventoryActionsMiddlewareBase::InventoryActionsMiddlewareBase(Ref<InventoryBaseModel> model)
    : _model(std::move(model)) {}
InventoryActionsMiddlewareBase::~InventoryActionsMiddlewareBase() = default;

void InventoryActionsMiddlewareBase::SetController(const Ref<InventoryBaseController>& controller) {
  // Kept as a weak reference, so this object doesn't keep the controller alive.
  _controller = controller.Get();
}

Task<int32_t> InventoryActionsMiddlewareBase::ResolveEmptySlots(int32_t count, InvetoryScope scope,
                                                                std::function<bool()> isWanted) {
  const int32_t need = count - _model->EmptySlotsNum(scope);
  if (need > 0) {
    // If 3 slots are wanted and 1 is empty, 2 are needed. A chest with 39 of at most 40 slots can
    // grow by only 1, so the player is told instead of being asked.
    if (_model->MaxChestSlots() - _model->ChestTotalSlotsNum() < need) {
      ShowNotAvaliableSlotsWindow(need);
      co_return -1;
    }
    const bool isAccepted = co_await OfferSlots(need);
    if (!isAccepted || (isWanted && !isWanted())) {
      co_return -1;
    }
    const bool isBought = co_await BuySlots(need);
    if (!isBought) {
      co_return -1;
    }
  }
  // Looked up only after the waiting, since the purchase changes which slots there are.
  co_return _model->GetFirstEmptySlot(scope);
}

Task<bool> InventoryActionsMiddlewareBase::BuySlots(int32_t need) {
  // The controller may have gone while the player was deciding; then nothing is bought. The locked
  // reference keeps it alive during the purchase.
  const auto controller = _controller.Lock();
  if (!controller) {
    co_return false;
  }
  const bool isBought = co_await controller->BuySlots(static_cast<uint32_t>(need));
  co_return isBought;
}

Task<int32_t> InventoryActionsMiddlewareBase::ResolveEquip(Ref<ArtifactData> artifact) {
  const auto fit = _model->GetFitSlot(*artifact);
  if (!_model->IsArtifactCanBeEquipped(*artifact) || fit.slotId == 0) {
    TellOf(artifact, "ARTIFACT_CANNOT_BE_EQUIPPED_TOAST");
    co_return -1;
  }
  if (!fit.isFree && IsTwoHanded(*artifact)) {
    // What the other hand holds needs a place, too.
    const auto isWanted = [model = _model, artifact] { return model->Holds(*artifact); };
    const int32_t slotId = co_await ResolveEmptySlots(1, InvetoryScope::ALL, isWanted);
    if (slotId < 0) {
      co_return -1;
    }
  }
  // The slot found above is only room for what comes off; the item itself goes to the slot where
  // it is worn.
  co_return fit.slotId;
}

int32_t InventoryActionsMiddlewareBase::ResolveEquipFromDrop(const Ref<ArtifactData>& artifact) {
  const auto fit = _model->GetFitSlot(*artifact);
  if (!_model->IsArtifactCanBeEquipped(*artifact) || fit.slotId == 0) {
    TellOf(artifact, "ARTIFACT_CANNOT_BE_EQUIPPED_TOAST");
    return -1;
  }
  // For a two-handed weapon a free fitting slot isn't enough of an answer, so the model is asked
  // about it separately.
  if (IsTwoHanded(*artifact) ? _model->CanFitTwoHandedWeapon() : fit.isFree) {
    return fit.slotId;
  }
  TellOf(artifact, "INVENTORY/FIT_SLOT_OCCUPIED");
  return -1;
}

void InventoryActionsMiddlewareBase::ShowNotAvaliableSlotsWindow(int32_t slotsCount) {
  using GameLocalization::GetValue;
  PlayerNotices::Get().ShowDialog(
      DialogNotice::Simple(GetValue("NOT_AVAILABLE_SLOTS_WND_TITLE"),
                           StringExt::Replacer(GetValue("NOT_AVAILABLE_SLOTS_TEXT"),
                                               {{"slotsCount", std::to_string(slotsCount)}})));
}
