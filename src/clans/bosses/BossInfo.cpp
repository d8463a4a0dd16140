/*
 * Turns the static rows of a boss into the data that his windows show. Create looks up the rows
 * and hands out nothing unless type, monster and category are all found. The constructor then
 * reads bonuses, attack options, rewards and spells one after the other, and the lists it fills
 * are not changed here afterwards. Simple values, such as prices and the number of licences, are
 * read from the kept rows when somebody asks.
 */
#include "clans/bosses/BossInfo.h"

#include <algorithm>
#include <cmath>

#include "data/cost/ResourceSetExt.h"
#include "data/rewards/RewardInfoExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/Format.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/Common.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicBoss.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"

using GameLocalization::GetValue;
namespace dic = protocol::dic;

namespace boss {
namespace {

// Rounds instead of cutting, since products of doubles can fall just short: 0.29 * 100 gives
// 28.999999999999996, which a plain cast would turn into 28 and nearbyint turns into 29.
int32_t ToPercent(double fraction) { return static_cast<int32_t>(std::nearbyint(fraction * 100)); }

// Places 4 to 10 sort under 4 and take the label of a range; places 1 to 1 take the label of a
// single place.
BossRewardRangeData RewardOfPlaces(const dic::BossTypeDic::RewardPlace& row) {
  return {.SortOrder = static_cast<uint32_t>(row.place_range_lower()),
          .Label = StringExt::Replacer(
              GetValue(row.place_range_lower() == row.place_range_upper() ? "BOSS/REWARDS/PLACE_LABEL"
                                                                          : "BOSS/REWARDS/RANGE_LABEL"),
              {{"lower", std::to_string(row.place_range_lower())},
               {"upper", std::to_string(row.place_range_upper())}}),
          .CaptainRewards = RewardInfoExt::ToRewardDataArray(row.captain_rewards()),
          .AssistantRewards = RewardInfoExt::ToRewardDataArray(row.rewards())};
}

// The greatest uint32_t as SortOrder puts a fight behind all places. AssistantRewards stay empty.
BossRewardRangeData RewardOfFight(const RewardInfoExt::Records& rewards, std::string_view key) {
  return {.SortOrder = ~uint32_t{0},
          .Label = GetValue(key),
          .CaptainRewards = RewardInfoExt::ToRewardDataArray(rewards)};
}

}  // namespace

// How he is attacked

BossAttackOptionVariant::BossAttackOptionVariant(Row<dic::BossTypeDic_AttackOption_OptionVariant> row)
    : _row(std::move(row)), _bonusSkills(Skills::ParseSkills(_row->skill_bonuses())) {}

int32_t BossAttackOptionVariant::VariantId() const { return _row->variant_id(); }
const protocol::ResourceSet& BossAttackOptionVariant::Price() const { return _row->price(); }

std::string BossAttackOptionVariant::ValuePickerStringPresentation() const {
  const auto parts = ResourceSetExt::GetResourcesAsList(Price());
  return parts.empty() ? "" : ToText(parts.front().Value);
}

// A skill that is listed with the value 0 is no bonus, so a list that isn't empty is not enough.
bool BossAttackOptionVariant::HasBonusSkills() const {
  return std::ranges::any_of(_bonusSkills, [](const auto& skill) { return skill.second.Value != 0; });
}

BossAttackOption::BossAttackOption(const Row<dic::BossTypeDic_AttackOption>& row) : _row(row) {
  for (const auto& variant : row->variant_set()) {
    _variants.push_back(Make<BossAttackOptionVariant>(PartOf(row, variant)));
  }
}

int64_t BossAttackOption::OptionId() const { return _row->option_id(); }

uint32_t BossCultSpellData::CultId() const { return CultDic->cult_id(); }
uint32_t BossCultSpellData::SpellId() const { return SpellDic->spell_id(); }

// Who he is

Ref<BossInfo> BossInfo::Create(int32_t typeId, int32_t categoryId, const IDictProvider& provider) {
  const Dicts dicts = provider.D();
  const auto type = DictExt::GetBossTypeDic(dicts, typeId);
  const auto category = DictExt::GetBossCategoryDic(dicts, categoryId);
  // Without a type there is no monster id to look up. The empty row then fails the check below,
  // which is why that check needn't test the type itself.
  const auto monster = type ? DictExt::GetMonsterDic(dicts, type->monster_id()) : Row<dic::MonsterDic>();
  if (!monster || !category) {
    Debug::LogWarning("The static data lack the boss of type {0} and category {1}", typeId, categoryId);
    return {};
  }
  return Make<BossInfo>(type, category, monster, dicts);
}

// The three rows are read at once and must not be empty; Create sees to that. The parameters are
// moved from, so later initialisers read the fields instead. This works because the class declares
// MonsterDic before AprDic and BossTypeDic before BossSkills; keep that order.
BossInfo::BossInfo(Row<dic::BossTypeDic> type, Row<dic::BossCategoryDic> category,
                   Row<dic::MonsterDic> monster, const Dicts& dicts)
    : BossTypeDic(std::move(type)),
      BossCategoryDic(std::move(category)),
      MonsterDic(std::move(monster)),
      AprDic(DictExt::GetApr(dicts, MonsterDic->apr_id())),
      BossSkills(UserSkillUtils::GetUserSkills(SkillCollection(BossTypeDic->monster_skills()))) {
  ReadBonuses(dicts);
  for (const auto& option : BossTypeDic->attack_option_set()) {
    // An option without variants is dropped, so whoever gets one from the list can count on a
    // first variant.
    if (option.variant_set_size() > 0) {
      BossAttackOptions.push_back(Make<BossAttackOption>(PartOf(BossTypeDic, option)));
    }
  }
  ReadRewards();
  ReadCultSpells(dicts);
}

void BossInfo::ReadBonuses(const Dicts& dicts) {
  const auto& coefs = BossTypeDic->mercenary_skill_coefs();
  // The first coefficient above 0 decides, and its position is the id of the skill: {0, 0, 0.05}
  // gives id 2 and 5 percent. If there is none, both stay 0, so an id of 0 alone doesn't prove a
  // bonus.
  const auto first = std::ranges::find_if(coefs, [](double coef) { return coef > 0; });
  if (first != coefs.end()) {
    AssistantBonusSkillId = static_cast<int32_t>(first - coefs.begin());
    AssistantBonusPercent = ToPercent(*first);
  }
  if (BossTypeDic->has_dominate_cult()) {
    DominateBonusPercent = ToPercent(BossTypeDic->dominate_cult().skill_bonus());
    DominateCultDic = DictExt::GetCult(dicts, BossTypeDic->dominate_cult().cult_id());
  }
}

void BossInfo::ReadRewards() {
  for (const auto& places : BossTypeDic->reward_set()) {
    Rewards.push_back(RewardOfPlaces(places));
  }
  // Ranges that begin at the same place keep the order of the static data.
  std::ranges::stable_sort(Rewards, {}, &BossRewardRangeData::SortOrder);
  if (!BossTypeDic->battle_win_rewards().empty()) {
    Rewards.push_back(RewardOfFight(BossTypeDic->battle_win_rewards(), "BOSS/REWARDS/WIN_REWARD"));
  }
  if (HasLossReward()) {
    Rewards.push_back(RewardOfFight(BossTypeDic->battle_loss_rewards(), "BOSS/REWARDS/LOSE_REWARD"));
  }
  // Numbered last, when the order is final: three ranges and a reward for winning get 0 to 3.
  for (size_t i = 0; i < Rewards.size(); ++i) {
    Rewards[i].Index = static_cast<int32_t>(i);
  }
}

void BossInfo::ReadCultSpells(const Dicts& dicts) {
  for (const auto& row : BossTypeDic->mercenary_cult_spells()) {
    const BossCultSpellData spell{DictExt::GetCult(dicts, row.cult_id()),
                                  DictExt::GetSpell(dicts, row.spell_id())};
    // The spell id alone decides what is a duplicate, so the same spell under a second cult is
    // left out too and the first one stays. Only entries with both rows get into the list, which
    // lets the search read SpellId from them unchecked.
    if (!spell.CultDic || !spell.SpellDic ||
        std::ranges::find(CultSpells, row.spell_id(), &BossCultSpellData::SpellId) != CultSpells.end()) {
      Debug::LogWarning("Spell {0} of cult {1} is left out at boss {2}", row.spell_id(), row.cult_id(),
                        BossTypeDic->type_id());
      continue;
    }
    CultSpells.push_back(spell);
  }
}

// Create doesn't insist on this row, so it can be missing in a valid boss.
std::string BossInfo::FigureAssetId() const { return AprDic ? AprDicExt::Get1024AssetId(*AprDic) : ""; }
int32_t BossInfo::LicenceCountMax() const { return BossTypeDic->max_license_count(); }
const protocol::ResourceSet& BossInfo::LicencePrice() const { return BossTypeDic->license_price(); }
bool BossInfo::HasLossReward() const { return !BossTypeDic->battle_loss_rewards().empty(); }

uint64_t BossInfo::TotalHealth() const {
  constexpr int MAX_HEALTH = static_cast<int>(UserSkillsIndexes::MAX_HEALTH_SKILL);
  const auto& skills = BossTypeDic->monster_skills();
  // The number of a skill is its position, so the list must be longer than that number. A negative
  // value is raised to 0 before the cast, which would turn -1 into 18446744073709551615.
  return skills.size() > MAX_HEALTH ? static_cast<uint64_t>(std::max(skills[MAX_HEALTH], 0)) : 0;
}

}  // namespace boss
