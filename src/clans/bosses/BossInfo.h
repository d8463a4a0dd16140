#pragma once

#include <string>
#include <vector>

#include "data/rewards/RewardData.h"
#include "data/skills/Skills.h"
#include "data/tables/Row.h"

class IDictProvider;
namespace protocol {
class ResourceSet;
}
namespace protocol::dic {
class AprDic;
class BossCategoryDic;
class BossTypeDic;
class BossTypeDic_AttackOption;
class BossTypeDic_AttackOption_OptionVariant;
class CultDic;
class MonsterDic;
class SpellDic;
}  // namespace protocol::dic

namespace boss {

/// How hard an attack is, and what that costs.
class BossAttackOptionVariant final : public Object {
 public:
  explicit BossAttackOptionVariant(Row<protocol::dic::BossTypeDic_AttackOption_OptionVariant> row);

  int32_t VariantId() const;
  const protocol::ResourceSet& Price() const;
  /// The amount of the first resource that it costs; "" if it is free.
  std::string ValuePickerStringPresentation() const;
  /// By the captain's skills.
  const Skills& BonusSkills() const { return _bonusSkills; }
  bool HasBonusSkills() const;

 private:
  Row<protocol::dic::BossTypeDic_AttackOption_OptionVariant> _row;
  Skills _bonusSkills;
};

/// A way to attack a boss.
class BossAttackOption final : public Object {
 public:
  explicit BossAttackOption(const Row<protocol::dic::BossTypeDic_AttackOption>& row);

  int64_t OptionId() const;
  /// Never empty in an option that is shown.
  const std::vector<Ref<BossAttackOptionVariant>>& Variants() const { return _variants; }

 private:
  Row<protocol::dic::BossTypeDic_AttackOption> _row;
  std::vector<Ref<BossAttackOptionVariant>> _variants;
};

/// What the captains in these places get, or whoever has won or lost a fight.
struct BossRewardRangeData {
  uint32_t SortOrder = 0;
  /// Its place in the list.
  int32_t Index = 0;
  std::string Label;
  std::vector<RewardData> CaptainRewards;
  /// Empty for a fight: helpers only share the treasure.
  std::vector<RewardData> AssistantRewards;
};

/// The spell that helpers of a cult bring with them.
struct BossCultSpellData {
  Row<protocol::dic::CultDic> CultDic;
  Row<protocol::dic::SpellDic> SpellDic;

  uint32_t CultId() const;
  uint32_t SpellId() const;
};

/// What the static data say about a kind of boss.
class BossInfo final : public Object {
 public:
  /// None, with a warning, if they lack the kind, its monster or the category.
  static Ref<BossInfo> Create(int32_t typeId, int32_t categoryId, const IDictProvider& provider);
  BossInfo(Row<protocol::dic::BossTypeDic> type, Row<protocol::dic::BossCategoryDic> category,
           Row<protocol::dic::MonsterDic> monster, const Dicts& dicts);

  const Row<protocol::dic::BossTypeDic> BossTypeDic;
  const Row<protocol::dic::BossCategoryDic> BossCategoryDic;
  const Row<protocol::dic::MonsterDic> MonsterDic;
  const Row<protocol::dic::AprDic> AprDic;
  /// None if no cult is stronger than the others.
  Row<protocol::dic::CultDic> DominateCultDic;

  // In whole percent, for a helper of that cult, and for everybody.

  int32_t DominateBonusPercent = 0;
  int32_t AssistantBonusPercent = 0;
  /// What helpers raise, by its position from 0.
  int32_t AssistantBonusSkillId = 0;

  /// Those with at least one variant.
  std::vector<Ref<BossAttackOption>> BossAttackOptions;
  /// As they are shown to players.
  SkillCollection BossSkills;
  /// By places, then for a won and for a lost fight.
  std::vector<BossRewardRangeData> Rewards;
  /// Each spell once.
  std::vector<BossCultSpellData> CultSpells;

  /// As his window shows him.
  std::string FigureAssetId() const;
  int32_t LicenceCountMax() const;
  const protocol::ResourceSet& LicencePrice() const;
  bool HasLossReward() const;
  /// 0 if the static data don't say.
  uint64_t TotalHealth() const;

 private:
  void ReadBonuses(const Dicts& dicts);
  void ReadRewards();
  void ReadCultSpells(const Dicts& dicts);
};

}  // namespace boss
