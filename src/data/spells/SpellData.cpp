/*
 * Joins the static rows of a spell and its level with the effects of that level, and answers
 * questions about cost, duration and order. The constructor fills `SpellSkills` and `Effects`,
 * from which the prices are later read. An effect's remaining time is not counted down but worked
 * out from the game clock on demand.
 */
#include "data/spells/SpellData.h"

#include <algorithm>

#include "data/tables/DictExt.h"
#include "engine/Time.h"
#include "framework/Collections.h"
#include "framework/cost/MoneyUtils.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicItems.pb.h"

using namespace protocol::consts;

namespace {

int64_t GameSeconds() { return static_cast<int64_t>(Time::Game()); }

}  // namespace

EffectData::EffectData(Row<protocol::dic::EffectDic> effectDic, Row<protocol::dic::EffectLevelDic> levelDic)
    : EffectDic(std::move(effectDic)), EffectLevelDic(std::move(levelDic)) {}

EffectData::~EffectData() = default;

int64_t EffectData::Duration() const {
  return ValueAt(EffectLevelDic->effect_skills(), EFFECT_SKILL_TIME_DURATION);
}

int64_t EffectData::MaxStack() const {
  return ValueAt(EffectLevelDic->effect_skills(), EFFECT_SKILL_MAX_STACK_SIZE);
}

void EffectData::SetTimeLeft(uint32_t seconds) {
  _timeLeft = seconds;
  // Storing the end makes updates needless: 30 seconds set at 100 end at 130, so 18 are left at
  // 112.
  _finishTime = GameSeconds() + seconds;
}

uint32_t EffectData::CurrentDuration() const {
  // Raised to 0 before the cast, since a negative rest would become a huge unsigned number.
  return static_cast<uint32_t>(std::max<int64_t>(0, _finishTime - GameSeconds()));
}

SpellData::SpellData(const Dicts& dicts, Row<protocol::dic::SpellDic> spellDic,
                     Row<protocol::dic::SpellLevelDic> spellLevelDic)
    : SpellDic(std::move(spellDic)), SpellLevelDic(std::move(spellLevelDic)) {
  // Without both rows the skills and effects stay empty. `Id` and `Level` must not be called on a
  // spell that lacks their row.
  if (!SpellDic || !SpellLevelDic) {
    return;
  }
  SpellSkills = Skills::ParseSkills(SpellLevelDic->spell_skills());
  for (const uint32_t effectId : SpellDic->effects()) {
    auto effect = DictExt::GetEffect(dicts, effectId);
    auto level = DictExt::GetEffectLevelDic(dicts, effectId, SpellLevelDic->level());
    // An effect without a row for the spell's level is left out, so positions in `Effects` may
    // differ from those in the spell's row.
    if (effect && level) {
      Effects.push_back(Make<EffectData>(std::move(effect), std::move(level)));
    }
  }
}

SpellData::SpellData(const Dicts& dicts, uint32_t spellId, uint32_t level)
    : SpellData(dicts, DictExt::GetSpell(dicts, spellId), DictExt::GetSpellLevelDic(dicts, spellId, level)) {}

SpellData::~SpellData() = default;

uint32_t SpellData::Id() const { return SpellDic->spell_id(); }
uint32_t SpellData::Level() const { return SpellLevelDic->level(); }
bool SpellData::IsCultSpell() const { return SpellDic && SpellDic->cult_id() != 0; }

int64_t SpellData::ManaPriceOfUse() const { return SpellSkills.ValueOf(SKILL_MANA_PRICE); }
int64_t SpellData::ManaBoostPriceOfUse() const { return SpellSkills.ValueOf(SKILL_BOOST_MANA_PRICE); }

protocol::ResourceSet SpellData::PriceOfUse() const {
  std::map<int32_t, int64_t> skills;
  // Protobuf's array size is the highest value plus one, so each id gets an entry, 0 where the
  // spell has no such skill.
  for (int32_t id = 0; id < SpellSkillsConsts_ARRAYSIZE; ++id) {
    skills[id] = SpellSkills.ValueOf(id);
  }
  return MoneyUtils::ExtractSpellCost(skills);
}

int SpellData::SortSpells(const SpellData& a, const SpellData& b) {
  const auto key = [](const SpellData& spell) {
    // `false` sorts before `true`, so spells without a cult come first, and `sort_order` decides
    // within each part. Both spells need their `SpellDic`.
    return std::pair(spell.IsCultSpell(), spell.SpellDic->sort_order());
  };
  const auto order = key(a) <=> key(b);
  return order < 0 ? -1 : order > 0 ? 1 : 0;
}
