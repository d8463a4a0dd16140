/*
 * Replaces the number tags in the texts of spells and effects with readable values. The entries
 * for spells meet in FillSpell, which writes the spell's own tags and then passes the text to
 * FillEffect once per effect; an effect's own description goes to FillEffect directly. The text
 * travels by value and comes back with the tags replaced that had a number. The pointer to the
 * caster's skills also picks the style: null keeps percent signs and adds nothing, while a set of
 * skills adds its bonuses and drops the signs.
 */
#include <cmath>

#include "data/rows/DicItemsExt.h"
#include "data/spells/SpellData.h"
#include "engine/EnumNames.h"
#include "engine/Rounding.h"
#include "framework/Collections.h"
#include "framework/text/StringExt.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicItems.pb.h"

using namespace protocol::consts;
using enum UserSkillsIndexes;

namespace {

struct SkillTag {
  int32_t index;
  const char* name;
  bool inSeconds = false;
};

constexpr SkillTag SPELL_TAGS[] = {{SKILL_MANA_PRICE, "manaPrice"},
                                   {SKILL_GAME_PRICE, "gamePrice"},
                                   {SKILL_REAL_PRICE, "realPrice"},
                                   {SKILL_COOLDOWN, "coolDownTime"},
                                   {SKILL_COOLDOWN_MSEC, "coolDownTimeSEC", true},
                                   {SKILL_ENERGY_PRICE, "energyPrice"},
                                   {SKILL_NEW_RESOURCE_PRICE, "newResourcePrice"},
                                   {SKILL_BOOST_MANA_PRICE, "boostManaPrice"},
                                   {SKILL_COLOSSUS_FRAGMENTS_PRICE, "colossusFragmentsPrice"}};

constexpr SkillTag EFFECT_TAGS[] = {{EFFECT_SKILL_TURNS_DURATION, "duration"},
                                    {EFFECT_SKILL_TIME_DURATION, "time_durationSEC", true},
                                    {EFFECT_SKILL_MAX_STACK_SIZE, "maxStackSize"},
                                    {EFFECT_SKILL_CASTER_SCALER_MULTIPLIER, "casterScaler"}};

std::string Whole(float value) { return std::to_string(ToWhole<int64_t>(RoundToEven(value))); }

std::string Write(const SkillTag& tag, int64_t value) {
  // Times are kept in milliseconds but shown in whole seconds, so 12000 is written as "12"; other
  // values are written as they are.
  return tag.inSeconds ? Whole(static_cast<float>(value) / 1000) : std::to_string(value);
}

std::string SkillName(int position) {
  const std::string_view name = EnumName(static_cast<UserSkillsIndexes>(position));
  // A position that the enum doesn't name still gets a tag, under its plain number.
  return name.empty() ? std::to_string(position) : std::string(name);
}

// An empty set instead of null, so that an effect describing itself is written in the style of a
// fight, without percent signs.
const Skills NO_SKILLS;

/// What the caster's own skills add to a skill that the effect changes at once.
int64_t CasterBonus(uint32_t flags, int position, const Skills& casterSkills) {
  // Both flags must be set, otherwise the caster adds nothing.
  if (!(flags & INSTANT) || !(flags & COLLECT)) {
    return 0;
  }
  const bool isForSelf = flags & SELF_TARGET;
  const auto valueOf = [&](UserSkillsIndexes skill) {
    return casterSkills.ValueOf(static_cast<int32_t>(skill));
  };
  switch (static_cast<UserSkillsIndexes>(position)) {
    case CURRENT_MANA_SKILL:
      // Mana gains from the caster only when the effect is on the caster; health takes healing
      // there and damage on others.
      return isForSelf ? valueOf(MANA_REGAIN_SKILL) : 0;
    case CURRENT_HEALTH_SKILL:
      return valueOf(isForSelf ? HEALING_SKILL : DAMAGE_SKILL);
    default:
      return 0;
  }
}

/// `casterSkills`: those of a fight, or none.
std::string FillEffect(std::string text, const EffectData& effect, const std::string& prefix,
                       const Skills* casterSkills) {
  const auto& level = *effect.EffectLevelDic;
  const auto fill = [&](const std::string& name, const std::string& value) {
    text = StringExt::ReplaceTag(std::move(text), prefix + name, value);
  };
  for (int i = 0; i < level.user_skills_size(); ++i) {
    const protocol::SkillBonus bonus = protocol::UnpackSkillBonus(level.user_skills(i));
    const int64_t own = casterSkills ? CasterBonus(effect.EffectDic->flags(), i, *casterSkills) : 0;
    // The sign is dropped before the bonus is added: a stored -30 with 12 of the caster's own
    // damage reads "42". A relative 15 reads "15%" without a caster and "15" with one.
    fill(SkillName(i), std::to_string(std::abs(int64_t{bonus.amount}) + own) +
                           (bonus.relative && !casterSkills ? "%" : ""));
  }
  for (const SkillTag& tag : EFFECT_TAGS) {
    // A row may hold fewer skills than the tag's index asks for; the tag is then left in the text.
    if (tag.index < level.effect_skills_size()) {
      fill(tag.name, Write(tag, level.effect_skills(tag.index)));
    }
  }
  for (int i = 0; i < level.caster_skills_scaler_size(); ++i) {
    // Scalers are fractions and are shown as hundredths, so 0.25 becomes "25".
    fill("caster_skills_scaler_" + SkillName(i), Whole(level.caster_skills_scaler(i) * 100));
  }
  return text;
}

std::string FillSpell(std::string text, const SpellData& spell, const Skills* casterSkills) {
  for (const SkillTag& tag : SPELL_TAGS) {
    if (const Skill* skill = spell.SpellSkills.Find(tag.index)) {
      text = StringExt::ReplaceTag(std::move(text), tag.name, Write(tag, skill->Value));
    }
  }
  for (const Ref<EffectData>& effect : spell.Effects) {
    // Effect 12 owns the tags that begin with "12_", which keeps the effects of one spell apart.
    const std::string prefix = std::to_string(effect->EffectDic->effect_id()) + "_";
    text = FillEffect(std::move(text), *effect, prefix, casterSkills);
  }
  return text;
}

}  // namespace

std::string SpellTexts::SpellsBasedDescription(std::string text, std::span<const Ref<SpellData>> spells) {
  for (const Ref<SpellData>& spell : spells) {
    text = FillSpell(std::move(text), *spell, nullptr);
  }
  return text;
}

std::string SpellTexts::CombatSpellDescription(std::string text, const SpellData& spell,
                                               const Skills& casterSkills) {
  return FillSpell(std::move(text), spell, &casterSkills);
}

std::string SpellData::Description() const {
  return FillSpell(SpellDicExt::GetDescription(*SpellDic), *this, nullptr);
}

std::string EffectData::Description() const {
  // It stands for itself, so its tags have no number, and nobody's skills count.
  return FillEffect(EffectDictExt::GetDescription(*EffectDic), *this, "", &NO_SKILLS);
}
