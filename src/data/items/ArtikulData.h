#pragma once

#include <string>
#include <vector>

#include "data/spells/SpellData.h"
#include "data/tables/DictWrappers.h"

namespace protocol {
class ResourceSet;
namespace dic {
class ArtikulTypeDic;
class ItemQualityDic;
class RequirementDic;
}  // namespace dic
}  // namespace protocol

/// A kind of item. Its row follows newer static data, what else was taken from there stays.
class ArtikulData : public Object {
 public:
  template <class T = ArtikulData>
  static Ref<T> Create(uint32_t artikulId, const IDictProvider& provider) {
    const auto artikul = Make<T>();
    artikul->Fill(provider.WrappersStorage()->ArtikulDicStorage->GetWrapper(artikulId), provider);
    return artikul;
  }
  ~ArtikulData() override;

  const Ref<ArtikulDicWrapper>& Artikul() const { return _artikul; }
  const Row<protocol::dic::ArtikulDic>& ArtikulDic() const;
  const Row<protocol::dic::ArtikulTypeDic>& ArtikulTypeDic() const { return _typeDic; }
  const Row<protocol::dic::ItemQualityDic>& ArtikulQuality() const { return _quality; }

  uint32_t ArtikulId() const;
  uint32_t TypeId() const;
  std::string Title() const;
  /// With the numbers of its spells.
  std::string Description() const;
  /// Of `Spell`, which has to be there.
  std::string SpellDescription() const { return Spell()->Description(); }

  /// The kind's own one, or none.
  const Ref<SpellData>& Spell() const { return _spell; }
  const std::vector<Ref<SpellData>>& Spells() const { return _spells; }
  /// `Spells`, then `Spell`.
  std::vector<Ref<SpellData>> AllAttachedSpells() const;

  /// What the player and the target of dismantling must fulfil; empty if there is nothing.
  const Row<protocol::dic::RequirementDic>& Requirements() const { return _requirements; }
  const Row<protocol::dic::RequirementDic>& TargetRequirements() const { return _targetRequirements; }

  /// "1,2"
  std::string PossibleSlotsString() const;
  bool IsEquipment() const;
  /// For the player: neither for golems nor for dolls.
  bool IsUserItem() const { return !IsDollItem() && !IsGolemItem(); }
  bool IsGolemItem() const;
  bool IsDollItem() const;

  bool IsEternal() const;
  bool IsSellable() const;
  bool IsRepairable() const;
  bool IsDismantleManufactureAssistant() const;
  bool IsDismantable() const;
  bool ShowDismantleAlert() const;
  bool IsDismantableOnClanIsle() const;
  bool IsDismantableInGolemSlot() const;

  bool IsStackable() const { return StackLimit() > 0; }
  /// It vanishes some time after it was received.
  bool IsTemp() const { return LifeDuration() != 0; }
  /// In seconds; 0 for ever.
  uint64_t LifeDuration() const;

  // Of the kind, or of the item if this is one.

  virtual int32_t StackLimit() const;
  virtual int32_t CurrentDurability() const;
  virtual int32_t MaxDurability() const;
  /// From here down it counts as nearly broken.
  int32_t MinDurability() const;

  std::string BigBgSubstrateAssetId() const;
  std::string MiddleBgSubstrateAssetId() const;

 protected:
  void Fill(Ref<ArtikulDicWrapper> artikul, const IDictProvider& provider);
  /// The tables as they are now; empty without a game.
  Dicts CurrentDicts() const;

 private:
  uint64_t KindSkill(int skill) const;
  bool HasFlag(uint32_t flag) const;
  bool HasTypeFlag(uint32_t flag) const;

  Weak<const IDictProvider> _provider;
  Ref<ArtikulDicWrapper> _artikul;
  Row<protocol::dic::ArtikulTypeDic> _typeDic;
  Row<protocol::dic::ItemQualityDic> _quality;
  Ref<SpellData> _spell;
  std::vector<Ref<SpellData>> _spells;
  Row<protocol::dic::RequirementDic> _requirements;
  Row<protocol::dic::RequirementDic> _targetRequirements;
};

/// A kind that is shown with a durability of its own, though nobody has such an item:
/// `ArtikulData::Create<ArtikulDataCustom>(artikulId, provider)`.
class ArtikulDataCustom final : public ArtikulData {
 public:
  int32_t CurrentDurability() const override { return _currentDurability; }
  void SetCurrentDurability(int32_t value) { _currentDurability = value; }

 private:
  int32_t _currentDurability = 0;
};
