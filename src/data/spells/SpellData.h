#pragma once

#include <span>
#include <string>
#include <vector>

#include "data/skills/ModifierData.h"

class IBalanceSource;
namespace protocol {
class ResourceSet;
namespace dic {
class EffectDic;
class EffectLevelDic;
class SpellDic;
class SpellLevelDic;
}  // namespace dic
}  // namespace protocol

/// What a spell of some level does to whom it hits. The fight fills in the second half.
class EffectData : public Object {
 public:
  EffectData(Row<protocol::dic::EffectDic> effectDic, Row<protocol::dic::EffectLevelDic> levelDic);
  ~EffectData() override;

  /// In milliseconds; 0 if it lasts for turns.
  int64_t Duration() const;
  int64_t MaxStack() const;

  /// Starts its countdown, in seconds.
  void SetTimeLeft(uint32_t seconds);
  uint32_t TimeLeft() const { return _timeLeft; }
  /// What is left of the countdown, in whole seconds.
  uint32_t CurrentDuration() const;

  std::string Description() const;

  const Row<protocol::dic::EffectDic> EffectDic;
  const Row<protocol::dic::EffectLevelDic> EffectLevelDic;
  uint64_t OwnerUserId = 0;
  int32_t CurrentStackSize = 0;
  uint32_t LeftTurns = 0;
  std::vector<ModifierData> Mods;

 private:
  uint32_t _timeLeft = 0;
  int64_t _finishTime = 0;
};

/// A spell of some level. It keeps its rows when newer static data arrives.
class SpellData : public Object {
 public:
  SpellData() = default;
  /// Without a level there are no skills and no effects.
  SpellData(const Dicts& dicts, Row<protocol::dic::SpellDic> spellDic,
            Row<protocol::dic::SpellLevelDic> spellLevelDic);
  SpellData(const Dicts& dicts, uint32_t spellId, uint32_t level);
  ~SpellData() override;

  uint32_t Id() const;
  virtual uint32_t Level() const;
  /// Only players of one cult learn it.
  bool IsCultSpell() const;

  // A price that the level doesn't name is 0.

  int64_t ManaPriceOfUse() const;
  int64_t ManaBoostPriceOfUse() const;
  protocol::ResourceSet PriceOfUse() const;

  /// With its numbers filled in.
  virtual std::string Description() const;

  /// For lists: common spells first, then by their order. Below, equal to or above 0.
  static int SortSpells(const SpellData& a, const SpellData& b);

  Row<protocol::dic::SpellDic> SpellDic;
  Row<protocol::dic::SpellLevelDic> SpellLevelDic;
  /// In the row's order, those that this level has.
  std::vector<Ref<EffectData>> Effects;
  /// By `SpellSkillsConsts`, plain numbers.
  Skills SpellSkills;

  /// Whose balance its prices are compared with.
  Ref<IBalanceSource> Balance;
  bool Enabled = false;
};

/// Texts of the static data with the numbers of spells and their effects, which stand there as
/// "$(coolDownTimeSEC)$" or "$(12_CURRENT_HEALTH_SKILL)$". A tag without a value stays as it is.
namespace SpellTexts {

/// Shops and the school show the bare numbers and percentages.
std::string SpellsBasedDescription(std::string text, std::span<const Ref<SpellData>> spells);
/// A fight adds what the caster's own skills do, plain amounts by `UserSkillsIndexes`, and writes no percent
/// signs.
std::string CombatSpellDescription(std::string text, const SpellData& spell, const Skills& casterSkills);

}  // namespace SpellTexts
