/*
 * Describes the golem's inventory in the terms of the common base: his own equipment slots, his
 * slot price, and the bag borrowed from the player's model.
 */
#include "clans/golem/GolemInventoryModel.h"

#include "data/cost/ResourceSetExt.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "protocol/Common.pb.h"
#include "protocol/DicOptions.pb.h"

GolemInventoryModel::GolemInventoryModel(Ref<IDictProvider> dictionaries, Ref<ArtifactCache> artifacts,
                                         Ref<UserData> user, Ref<UserData> golem,
                                         Ref<InventoryBaseModel> players)
    : InventoryBaseModel(std::move(dictionaries), std::move(artifacts), std::move(user)),
      _golem(std::move(golem)),
      _players(std::move(players)) {}
GolemInventoryModel::~GolemInventoryModel() = default;

void GolemInventoryModel::Dispose() {
  InventoryBaseModel::Dispose();
  // The player's model is only borrowed, so it is released and not disposed of. BagArtifacts falls
  // back to the base afterwards.
  _players = nullptr;
}

const InventoryBaseModel::Slots& GolemInventoryModel::BagArtifacts() const {
  return _players ? _players->BagArtifacts() : InventoryBaseModel::BagArtifacts();
}

InventoryBaseModel::Items GolemInventoryModel::GetComparableItems() const {
  Items items = Artifacts();
  // Works on a copy, so the inventory itself loses nothing.
  std::erase_if(items, [](const auto& item) { return !item->IsEquipment() || !item->IsGolemItem(); });
  return items;
}

// A two-handed weapon needs both hands empty; one occupied hand is enough to refuse.
bool GolemInventoryModel::CanFitTwoHandedWeapon() const {
  return !GetArtifactBySlotId(static_cast<int32_t>(GolemEquipmentSlotIds::RIGHT_HAND)) &&
         !GetArtifactBySlotId(static_cast<int32_t>(GolemEquipmentSlotIds::LEFT_HAND));
}

protocol::ResourceSet GolemInventoryModel::GetSlotPrice(uint32_t slotCount) const {
  const auto row =
      DictExt::GetServiceOptionDic(Dictionaries()->D(), protocol::dic::ServiceOptionsDic::BUY_GOLEM_SLOT);
  if (!row) {
    throw std::domain_error("A golem's slots have no price");
  }
  protocol::ResourceSet price = row->base_option().resources();
  // A price of 5 for one slot makes 15 for three. A missing row throws above, so no slot passes as
  // free.
  return ResourceSetExt::Multiply(price, slotCount);
}
