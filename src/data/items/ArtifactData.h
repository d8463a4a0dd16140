#pragma once

#include "data/items/ArtikulData.h"

class BackTime;
class IGuideTarget;
class UserData;
namespace protocol {
class ArtifactInfo;
}

/// Which kind of inventory shows an item.
enum class InventorySlotType {
  UNKNOWN,
  USER,
  DROP,
  AUCHAN,
  SHOP,
  MANUFACTURE_ASSISTANT,
  THEME_DUEL_SHOP,
  PORTALS_SHOP,
};

/// An item that somebody owns. One object serves all places that show it.
class ArtifactData final : public ArtikulData {
 public:
  /// The record is held, not copied. `loggedUser`: who plays on this device.
  static Ref<ArtifactData> Create(Shared<protocol::ArtifactInfo> artifactInfo, Ref<UserData> loggedUser,
                                  const IDictProvider& provider);
  /// An empty place: without a kind and a record, only for what is said of its slot.
  static Ref<ArtifactData> CreateEmpty();

  /// While one lives, no item tells of its changes: all do at its end, once each. So whoever listens finds
  /// the whole inventory as it is then. A listener that throws is logged.
  class Batch {
   public:
    Batch();
    Batch(const Batch&) = delete;
    ~Batch();
  };

  ArtifactData();
  ~ArtifactData() override;

  /// None for an empty place.
  const Shared<protocol::ArtifactInfo>& ArtifactInfo() const { return _artifactInfo; }
  /// A newer record of this item.
  void SetArtifactInfo(Shared<protocol::ArtifactInfo> value);
  /// 0 without a record.
  uint64_t ArtifactId() const;

  // By `ArtSkillsConsts`; 0 for what the record lacks.

  int32_t GetArtSkillValue(int skill) const;
  void SetArtSkillValue(int skill, int64_t value);
  int32_t StackLimit() const override;
  int32_t CurrentDurability() const override;
  int32_t MaxDurability() const override;
  int32_t MinLevel() const;

  int32_t Cult() const;
  int32_t Rank() const;
  /// For searches.
  std::string TitleToLower() const;

  /// Broken, but not for good yet.
  bool IsRestorable() const;
  bool IsForgeable() const;
  bool IsTempWithCriticalLifetime() const;
  bool IsTempWithExpiredLifetime() const;
  /// What is left to a temporary item.
  const Ref<BackTime>& LifeDurationTime() const { return _lifeDurationTime; }

  protocol::ResourceSet Price() const;
  /// Nothing without a record.
  const protocol::ResourceSet& SellPrice() const;
  void SetSellPrice(const protocol::ResourceSet& value);

  /// Those that change the same are one.
  const std::vector<ModifierData>& Modifiers() const { return _modifiers; }
  // Of these, the last comes first.
  std::vector<ModifierData> SpellsModifierData() const;
  std::vector<ModifierData> CommonModifierData() const;

  /// Whether the guide points at such an item.
  bool IsGuideTarget(IGuideTarget& target) const;

  // Each tells of a change by its event.

  bool IsFavorite() const { return _isFavorite; }
  void SetIsFavorite(bool value) { Change(_isFavorite, value, &ArtifactData::IsFavoriteChangedEvent); }
  /// Newly received.
  bool IsFresh() const { return _isFresh; }
  void SetIsFresh(bool value) { Change(_isFresh, value, &ArtifactData::IsFreshChangedEvent); }
  bool IsFreshWatched() const { return _isFreshWatched; }
  void SetIsFreshWatched(bool value) {
    Change(_isFreshWatched, value, &ArtifactData::IsFreshWatchedChangedEvent);
  }
  /// Of its kind, by the comparer.
  bool IsMostPowerful() const { return _isMostPowerful; }
  void SetIsMostPowerful(bool value) {
    Change(_isMostPowerful, value, &ArtifactData::IsMostPowerfulChangedEvent);
  }
  int32_t SlotId() const { return _slotId; }
  void SetSlotId(int32_t value) { Change(_slotId, value, &ArtifactData::SlotIdChangedEvent); }

  /// For the log.
  std::string ToString() const;

  Event<> IsFavoriteChangedEvent;
  Event<> IsFreshChangedEvent;
  Event<> IsFreshWatchedChangedEvent;
  Event<> ArtifactInfoChangedEvent;
  Event<> IsMostPowerfulChangedEvent;
  Event<> SlotIdChangedEvent;

  /// What the item gives to whoever wears it, with the percentages of its modifiers.
  SkillCollection UserSkills;
  // By the comparer.
  SkillCollection Power;
  SkillCollection PowerNormalized;
  int64_t PowerNormalizedTotal = 0;

  Ref<UserData> LoggedUser;
  Ref<UserData> OwnerUser;
  InventorySlotType SlotType = InventorySlotType::UNKNOWN;

 private:
  template <class T>
  void Change(T& field, T value, Event<> ArtifactData::*changed) {
    if (std::exchange(field, value) != value) {
      Raise(changed);
    }
  }
  /// Or later, in a batch.
  void Raise(Event<> ArtifactData::*changed);
  void UpdateSkills();
  void UpdateLifetime();
  double ArtSkill(int skill) const;

  Shared<protocol::ArtifactInfo> _artifactInfo;
  std::vector<ModifierData> _modifiers;
  Ref<BackTime> _lifeDurationTime;
  bool _isFavorite = false;
  bool _isFresh = false;
  bool _isFreshWatched = false;
  bool _isMostPowerful = false;
  int32_t _slotId = 0;
};
