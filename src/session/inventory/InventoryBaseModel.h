#pragma once

#include <map>
#include <set>
#include <unordered_map>
#include <vector>

#include "data/items/InventorySlots.h"
#include "data/tables/IDictProvider.h"
#include "framework/AbstractModel.h"
#include "session/inventory/InventoryMetaFilterData.h"
#include "session/inventory/SlotChanges.h"

class ArtifactCache;
class ArtifactData;
namespace protocol {
class ResourceSet;
}

/// Somebody's slots and what lies in them, as the server has told last: the player's, or his clan's golem's.
/// All lists are in the order of the slots.
class InventoryBaseModel : public AbstractModel {
 public:
  using Items = std::vector<Ref<ArtifactData>>;
  using Slots = std::map<int32_t, Ref<ArtifactData>>;

  InventoryBaseModel(Ref<IDictProvider> dictionaries, Ref<ArtifactCache> artifacts, Ref<UserData> user);
  ~InventoryBaseModel() override;
  void Dispose() override;

  const Ref<IDictProvider>& Dictionaries() const { return _dictionaries; }
  /// Whose items they are.
  virtual Ref<UserData> OwnerUser() const = 0;

  // ---- What lies where. None for a free or unknown slot.

  Ref<ArtifactData> GetArtifactBySlotId(int32_t slotId) const;
  Ref<ArtifactData> GetArtifactById(uint64_t artifactId) const;
  /// Whether it is still here. Ask before you name an item's slot to the server, and again after every
  /// question to the player: the item may have gone, and another one have come into its slot.
  bool Holds(const ArtifactData& artifact) const;
  /// How many of a kind can be used: piles by their size, worn things not at all.
  uint32_t GetCount(uint32_t artikulId) const;

  const Items& Artifacts() const { return _artifacts; }
  const Items& Favorites() const { return _favorites; }
  /// New ones, until the chest closes.
  const Items& Fresh() const { return _fresh; }
  const Items& ChestArtifacts() const { return _chestArtifacts; }
  const std::map<uint32_t, Items>& ChestArtifactsByArtikulType() const { return _chestByType; }
  /// With the free ones.
  virtual const Slots& BagArtifacts() const { return _bag; }
  const Slots& Equipment() const { return _equipment; }
  /// What the comparer ranks.
  virtual Items GetComparableItems() const = 0;

  // ---- Slots

  virtual bool IsEquipmentSlot(int32_t slotId) const = 0;
  /// 0 without slots, as before the first data.
  int32_t HighestSlot() const { return _bySlot.empty() ? 0 : _bySlot.rbegin()->first; }
  int32_t ChestTotalSlotsNum() const { return _chestSlots; }
  int32_t EmptySlotsNum(InvetoryScope scope) const { return static_cast<int32_t>(EmptySlots(scope).size()); }
  /// The bag's come first. Not those that something is on its way to.
  std::vector<int32_t> EmptySlots(InvetoryScope scope) const;
  /// -1 if there is none.
  int32_t GetFirstEmptySlot(InvetoryScope scope) const;
  /// So many the chest may have in the end.
  int32_t MaxChestSlots() const;
  int32_t TotalSlotsAvailable() const { return InventoryUtils::SLOT_ID_STORE_FROM + MaxChestSlots() - 1; }
  /// Of so many more chest slots.
  virtual protocol::ResourceSet GetSlotPrice(uint32_t slotCount) const = 0;

  /// Keeps a slot for what is on its way there, as long as it lives.
  class Reservation {
   public:
    Reservation(Ref<InventoryBaseModel> model, int32_t slotId);
    Reservation(const Reservation&) = delete;
    ~Reservation();

   private:
    Ref<InventoryBaseModel> _model;
    std::multiset<int32_t>::iterator _place;
  };

  // ---- Wearing

  /// Whether the owner may wear it.
  virtual bool IsArtifactCanBeEquipped(const ArtifactData& artifact) const;
  struct FitSlot {
    /// The first free one of its kind, else that of the weakest item; 0 if nobody can wear it.
    int32_t slotId = 0;
    bool isFree = false;
  };
  FitSlot GetFitSlot(const ArtifactData& artifact) const;
  /// Whether both hands are free.
  virtual bool CanFitTwoHandedWeapon() const = 0;

  /// The tabs of bag and chest.
  const std::vector<Ref<InventoryMetaFilterData>>& GetAllArtikulTypeFilters();

  // ---- For the controller.

  /// Returns the items that have gone. Those are nobody's now, unless somebody else has them already.
  Items ParseSlotChanges(const SlotChanges& changes);
  void SetFavorite(const Ref<ArtifactData>& artifact, bool isFavorite);
  void SetFresh(const Items& artifacts, bool isFresh);

 protected:
  /// The golem has no bag of its own: it shows the player's.
  virtual void HandleBagSlot(int32_t slotId, const Ref<ArtifactData>& artifact);

 private:
  void SetArtifact(const SlotChange& change);
  void UpdateCache();
  void UpdateMarks();

  Ref<IDictProvider> _dictionaries;
  Ref<ArtifactCache> _cache;
  /// Free ones too; all else is worked out from them.
  Slots _bySlot;
  std::unordered_map<uint64_t, Ref<ArtifactData>> _byId;
  std::unordered_map<uint32_t, uint32_t> _counts;
  Items _artifacts;
  Items _favorites;
  Items _fresh;
  Items _chestArtifacts;
  std::map<uint32_t, Items> _chestByType;
  Slots _bag;
  Slots _equipment;
  std::vector<int32_t> _emptyBagSlots;
  std::vector<int32_t> _emptyChestSlots;
  int32_t _chestSlots = 0;
  std::multiset<int32_t> _reserved;
  std::vector<Ref<InventoryMetaFilterData>> _filters;
};
