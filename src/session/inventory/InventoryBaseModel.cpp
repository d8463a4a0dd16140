/*
 * Maps slot numbers to items and works the item lists, lookups and counts out of that one map.
 * ParseSlotChanges writes changes through SetArtifact, then UpdateCache rebuilds what is derived
 * from scratch, so no list has to be kept in step by hand. Reservations and filters stand apart
 * and survive a rebuild.
 */
#include "session/inventory/InventoryBaseModel.h"

#include <algorithm>

#include "data/caches/ArtifactCache.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "protocol/Common.pb.h"
#include "protocol/DicItems.pb.h"

InventoryBaseModel::InventoryBaseModel(Ref<IDictProvider> dictionaries, Ref<ArtifactCache> artifacts,
                                       Ref<UserData> user)
    : AbstractModel(std::move(user)), _dictionaries(std::move(dictionaries)), _cache(std::move(artifacts)) {}

InventoryBaseModel::~InventoryBaseModel() = default;

void InventoryBaseModel::Dispose() {
  _bySlot.clear();
  UpdateCache();
  _filters.clear();
  AbstractModel::Dispose();
}

// What lies where

Ref<ArtifactData> InventoryBaseModel::GetArtifactBySlotId(int32_t slotId) const {
  const auto found = _bySlot.find(slotId);
  return found == _bySlot.end() ? Ref<ArtifactData>() : found->second;
}

Ref<ArtifactData> InventoryBaseModel::GetArtifactById(uint64_t artifactId) const {
  const auto found = _byId.find(artifactId);
  return found == _byId.end() ? Ref<ArtifactData>() : found->second;
}

bool InventoryBaseModel::Holds(const ArtifactData& artifact) const {
  return GetArtifactById(artifact.ArtifactId()) == &artifact;
}

uint32_t InventoryBaseModel::GetCount(uint32_t artikulId) const {
  const auto found = _counts.find(artikulId);
  return found == _counts.end() ? 0 : found->second;
}

// Slots

std::vector<int32_t> InventoryBaseModel::EmptySlots(InvetoryScope scope) const {
  // The scope is a set of bits, and each part is added if its bit is set. With bag slots 3 and 5
  // free, 3 reserved, and chest slot 40 free, a scope with both bits gives 5, 40.
  std::vector<int32_t> slots;
  const auto add = [&](InvetoryScope part, const std::vector<int32_t>& empty) {
    if (static_cast<int>(scope) & static_cast<int>(part)) {
      std::ranges::copy_if(empty, std::back_inserter(slots),
                           [this](int32_t slotId) { return !_reserved.contains(slotId); });
    }
  };
  add(InvetoryScope::BAG, _emptyBagSlots);
  add(InvetoryScope::CHEST, _emptyChestSlots);
  return slots;
}

int32_t InventoryBaseModel::GetFirstEmptySlot(InvetoryScope scope) const {
  const auto slots = EmptySlots(scope);
  return slots.empty() ? -1 : slots.front();
}

int32_t InventoryBaseModel::MaxChestSlots() const {
  const Dicts& dicts = _dictionaries->D();
  return DictExt::GetIntParameter(dicts, "chest_pages_count") *
         DictExt::GetIntParameter(dicts, "slots_per_chest_page");
}

// The same slot can be reserved more than once, as the multiset keeps one entry for each. `_place`
// stays valid whatever other reservations come and go, and `_model` must be initialised before it.
InventoryBaseModel::Reservation::Reservation(Ref<InventoryBaseModel> model, int32_t slotId)
    : _model(std::move(model)), _place(_model->_reserved.insert(slotId)) {}
// Erases by iterator to remove just this entry; erasing by slot number would end all reservations
// of that slot.
InventoryBaseModel::Reservation::~Reservation() { _model->_reserved.erase(_place); }

// Wearing

bool InventoryBaseModel::IsArtifactCanBeEquipped(const ArtifactData& artifact) const {
  const UserData& owner = *OwnerUser();
  // 0 asks for nothing and a negative value fits nobody; the sign is tested before the cast, which
  // would make -1 a huge number. Cult and rank must match exactly: an item for rank 3 is refused
  // at rank 5.
  const auto allows = [](int32_t wanted, uint32_t given) {
    return wanted == 0 || (wanted > 0 && static_cast<uint32_t>(wanted) == given);
  };
  const int32_t level = artifact.MinLevel();
  return allows(artifact.Cult(), owner.CultId()) &&
         (level < 0 || owner.Level() >= static_cast<uint32_t>(level)) &&
         allows(artifact.Rank(), owner.RankId());
}

InventoryBaseModel::FitSlot InventoryBaseModel::GetFitSlot(const ArtifactData& artifact) const {
  Ref<ArtifactData> weakest;
  int32_t taken = 0;
  // The first free slot wins. If all are taken, the weakest worn item's slot is given, and on
  // equal power the earlier one: with 120 in slot 4 and 80 in slot 5, that is 5. Empty but
  // reserved slots matter only if nothing is worn; then the first of them is given.
  for (const auto slot : artifact.ArtikulTypeDic()->possible_slots()) {
    const auto slotId = static_cast<int32_t>(slot);
    const auto worn = GetArtifactBySlotId(slotId);
    const bool isReserved = _reserved.contains(slotId);
    if (!worn && !isReserved) {
      return {slotId, true};
    }
    if (worn && (!weakest || worn->PowerNormalizedTotal < weakest->PowerNormalizedTotal)) {
      weakest = worn;
    }
    taken = taken ? taken : slotId;
  }
  return {weakest ? weakest->SlotId() : taken, false};
}

const std::vector<Ref<InventoryMetaFilterData>>& InventoryBaseModel::GetAllArtikulTypeFilters() {
  constexpr uint32_t CHEST_HANDLER = 32;
  if (_filters.empty()) {
    const Dicts& dicts = _dictionaries->D();
    for (const auto& row : DictExt::GetAllArtikulTypeMetaFilterByType(dicts, CHEST_HANDLER)) {
      _filters.push_back(Make<InventoryMetaFilterData>(dicts, row));
    }
    std::ranges::stable_sort(_filters, {}, [](const auto& filter) { return filter->SortOrder(); });
  }
  return _filters;
}

// Changes

InventoryBaseModel::Items InventoryBaseModel::ParseSlotChanges(const SlotChanges& changes) {
  // Copied before the update, so that those no longer held afterwards are the ones that have gone.
  // An item that only changed slots is still held and drops out.
  Items left = _artifacts;
  for (const SlotChange& change : changes) {
    SetArtifact(change);
  }
  UpdateCache();
  std::erase_if(left, [this](const auto& artifact) { return Holds(*artifact); });
  for (const auto& artifact : left) {
    // His golem may have it by now, or his shop.
    if (artifact->OwnerUser == OwnerUser() && artifact->SlotType == InventorySlotType::USER) {
      artifact->SlotType = InventorySlotType::UNKNOWN;
    }
  }
  return left;
}

void InventoryBaseModel::SetArtifact(const SlotChange& change) {
  // The slot stays as a key without an item, since HighestSlot and the chest count go by the keys.
  if (!change.artifact) {
    _bySlot[change.slotId] = {};
    return;
  }
  const auto artifact = _cache->GetArtifact(change.artifact, OwnerUser());
  // News may name only where it has come to.
  const auto before = _bySlot.find(artifact->SlotId());
  // Clears the old slot only if this item still lies there. Swapping A in 3 with B in 7: the first
  // change empties 3 and puts A into 7; for the second, B still names 7, but A is there now, so A
  // stays and B goes into 3.
  if (before != _bySlot.end() && before->second == artifact) {
    before->second = {};
  }
  artifact->SlotType = InventorySlotType::USER;
  artifact->SetSlotId(change.slotId);
  if (change.favorite) {
    artifact->SetIsFavorite(*change.favorite);
  }
  _bySlot[change.slotId] = artifact;
}

void InventoryBaseModel::UpdateCache() {
  _byId.clear();
  _counts.clear();
  _artifacts.clear();
  _chestArtifacts.clear();
  _chestByType.clear();
  _bag.clear();
  _equipment.clear();
  _emptyBagSlots.clear();
  _emptyChestSlots.clear();
  _chestSlots = 0;
  for (const auto& [slotId, artifact] : _bySlot) {
    if (artifact) {
      _byId[artifact->ArtifactId()] = artifact;
      _artifacts.push_back(artifact);
      const int32_t durability = artifact->CurrentDurability();
      uint32_t& count = _counts[artifact->ArtikulId()];
      // Piles of 5 and 3 count as 8, an item worn to 7 of 10 as none. A pile's negative durability
      // is taken as 0, or the cast would make it huge.
      if (artifact->IsStackable()) {
        count += static_cast<uint32_t>(std::max(durability, 0));
      } else if (artifact->IsEternal() || durability >= artifact->MaxDurability()) {
        ++count;
      }
    }
    if (IsEquipmentSlot(slotId)) {
      _equipment[slotId] = artifact;
    }
    if (InventoryUtils::IsBagSlot(slotId)) {
      HandleBagSlot(slotId, artifact);
    }
    if (InventoryUtils::IsChestSlot(slotId)) {
      ++_chestSlots;
      if (artifact) {
        _chestArtifacts.push_back(artifact);
        _chestByType[artifact->TypeId()].push_back(artifact);
      } else {
        _emptyChestSlots.push_back(slotId);
      }
    }
  }
  UpdateMarks();
}

// `_emptyBagSlots` is private, so an override that doesn't call this one leaves the bag without
// free slots to offer.
void InventoryBaseModel::HandleBagSlot(int32_t slotId, const Ref<ArtifactData>& artifact) {
  _bag[slotId] = artifact;
  if (!artifact) {
    _emptyBagSlots.push_back(slotId);
  }
}

// Apart from UpdateCache, so that a changed mark needs no rebuild of the slots. SetFavorite and
// SetFresh must end with it, or the two lists would go stale.
void InventoryBaseModel::UpdateMarks() {
  _favorites.clear();
  _fresh.clear();
  std::ranges::copy_if(_artifacts, std::back_inserter(_favorites),
                       [](const auto& artifact) { return artifact->IsFavorite(); });
  std::ranges::copy_if(_artifacts, std::back_inserter(_fresh),
                       [](const auto& artifact) { return artifact->IsFresh(); });
}

void InventoryBaseModel::SetFavorite(const Ref<ArtifactData>& artifact, bool isFavorite) {
  const ArtifactData::Batch batch;
  artifact->SetIsFavorite(isFavorite);
  UpdateMarks();
}

void InventoryBaseModel::SetFresh(const Items& artifacts, bool isFresh) {
  const ArtifactData::Batch batch;
  for (const auto& artifact : artifacts) {
    artifact->SetIsFresh(isFresh);
    artifact->SetIsFreshWatched(false);
  }
  UpdateMarks();
}
