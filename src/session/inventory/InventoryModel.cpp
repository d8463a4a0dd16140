/*
 * Answers questions about the player's items by computing them from the slots, the equipment and
 * the dictionaries on each call. Slot prices rise in steps with the highest slot, and both horde
 * queries walk the worn items through one helper, differing only in their test.
 */
#include "session/inventory/InventoryModel.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "data/cost/ResourceSetExt.h"
#include "data/items/ArtifactData.h"
#include "data/tables/DictExt.h"
#include "protocol/Common.pb.h"

bool InventoryModel::CanFitTwoHandedWeapon() const {
  return !GetArtifactBySlotId(static_cast<int32_t>(EquipmentSlotIds::RIGHT_HAND)) &&
         !GetArtifactBySlotId(static_cast<int32_t>(EquipmentSlotIds::LEFT_HAND));
}

protocol::ResourceSet InventoryModel::GetSlotPrice(uint32_t slotCount) const {
  const Dicts& dicts = Dictionaries()->D();
  const auto step = static_cast<float>(DictExt::GetIntParameter(dicts, "slot_price_step"));
  const auto first = static_cast<float>(DictExt::GetIntParameter(dicts, "slot_price_step_first_number"));
  const auto start = DictExt::GetResourceSetParameter(dicts, "slot_price_start_value");
  auto price = DictExt::GetResourceSetParameter(dicts, "slot_price_per_step_modifier");
  // Zero slots cost nothing, and this comes before the check of the step, so asking for none never
  // throws.
  if (slotCount == 0) {
    return {};
  }
  if (step == 0) {
    throw std::domain_error("Slots can't be priced: slot_price_step is 0");
  }
  // With a first number of 21 and a step of 5, a highest slot of 24 gives 5 above and one step; 25
  // gives 6 and, rounded up, two. Up to 19 it is 0, leaving just the start value.
  const float above = std::max(0.0f, static_cast<float>(HighestSlot() + 2) - first);
  // Works in place: price becomes the cost of a single slot, which then applies to the whole
  // purchase even if that crosses a step.
  ResourceSetExt::Add(ResourceSetExt::Multiply(price, std::ceil(above / step)), start);
  return ResourceSetExt::Multiply(price, slotCount);
}

InventoryModel::Items InventoryModel::GetComparableItems() const {
  Items items = Artifacts();
  std::erase_if(items, [](const auto& item) {
    return !item->IsEquipment() || item->IsDollItem() || item->IsGolemItem();
  });
  return items;
}

namespace {

InventoryModel::Items WornThat(const InventoryModel& model, const std::function<bool(ArtifactData&)>& is) {
  InventoryModel::Items items;
  for (const auto& [slotId, artifact] : model.Equipment()) {
    if (artifact && is(*artifact)) {
      items.push_back(artifact);
    }
  }
  return items;
}

}  // namespace

InventoryModel::Items InventoryModel::GetArtifactsToRepairForHorde(int32_t hordeLength) const {
  return WornThat(*this, [=](const ArtifactData& item) {
    const int32_t left = item.CurrentDurability();
    // For 10 fights, 4 left of 30 qualifies. A maximum of 10 doesn't, since even a full repair
    // wouldn't outlast them; that item falls to the takeoff list, and no item can be in both.
    return left >= 1 && left <= hordeLength && hordeLength < item.MaxDurability() && item.IsRepairable() &&
           !item.IsEternal();
  });
}

InventoryModel::Items InventoryModel::GetArtifactsToTakeoffForHorde(int32_t hordeLength) const {
  return WornThat(*this, [=](const ArtifactData& item) {
    const int32_t left = item.CurrentDurability();
    const int32_t most = item.MaxDurability();
    return left == 0 || (left <= hordeLength && !item.IsRepairable()) || (most >= 1 && most <= hordeLength);
  });
}
