/*
 * Does the arithmetic and formatting of skill bonuses. `Skill` and `Skills` keep the packed
 * number, with ids from 0, while `SkillData` and `SkillCollection` hold amount and percentage
 * apart, with ids from 1. `CreateFromRaw` leads from the packed form to the split one, where both
 * parts can be summed side by side.
 */
#include "data/skills/Skills.h"

#include <algorithm>

#include "engine/Rounding.h"
#include "framework/text/StringUtils.h"

using protocol::PackSkillBonus;
using protocol::SkillBonus;
using protocol::UnpackSkillBonus;

Skill Skill::operator+(const Skill& other) const {
  // The amounts are unpacked first, as a packed number also carries the kind. 5% and 3% give 8%.
  const int64_t sum = int64_t{Bonus().amount} + other.Bonus().amount;
  return {Id, PackSkillBonus({static_cast<int32_t>(sum), IsProcent()})};
}

std::string Skill::FormatUserSkillValue(int64_t value, bool polar) {
  const SkillBonus bonus = UnpackSkillBonus(static_cast<uint32_t>(value));
  // A minus comes from `to_string`, and 0 gets no sign.
  return (polar && bonus.amount > 0 ? "+" : "") + std::to_string(bonus.amount) + (bonus.relative ? "%" : "");
}

Skills Skills::AddMods(const Skills& first, const Skills& second) {
  Skills sums;
  // Relies on ids that run from 0 without gaps, as `ParseSkills` makes them; `at` throws
  // otherwise. Lists of 3 and 2 skills give 2 sums.
  for (int32_t id = 0; id < std::min(first.Count(), second.Count()); ++id) {
    sums.AddSkill(first._skills.at(id) + second._skills.at(id));
  }
  return sums;
}

SkillData SkillData::CreateFromRaw(int32_t skillId, int64_t skillRawValue) {
  const SkillBonus bonus = UnpackSkillBonus(static_cast<uint32_t>(skillRawValue));
  return bonus.relative ? SkillData{skillId, 0, bonus.amount} : SkillData{skillId, bonus.amount, 0};
}

SkillData SkillData::operator+(const SkillData& other) const {
  return {Id, AbsoluteValue + other.AbsoluteValue, RelativeValue + other.RelativeValue};
}

SkillData SkillData::operator-(const SkillData& other) const {
  return {Id, AbsoluteValue - other.AbsoluteValue, RelativeValue - other.RelativeValue};
}

std::string SkillData::ToFormattedString() const {
  const auto write = [](int64_t value) {
    return StringUtils::GetNumberStringWithSpaces(static_cast<double>(value));
  };
  // Only the percentage gets a plus. It is left out when 0, unless the amount is 0 too, which
  // gives a plain "0".
  const std::string relative = (RelativeValue > 0 ? "+" : "") + write(RelativeValue) + "%";
  if (AbsoluteValue == 0) {
    return RelativeValue == 0 ? "0" : relative;
  }
  return RelativeValue == 0 ? write(AbsoluteValue) : write(AbsoluteValue) + "  " + relative;
}

SkillCollection SkillCollection::operator+(const SkillCollection& other) const {
  SkillCollection sum = *this;
  for (const auto& [id, skill] : other) {
    // For an id that is new here, the subscript makes a zero entry and sets its `Id`, which the
    // addition then takes over from the left side.
    sum[id] = sum[id] + skill;
  }
  return sum;
}

SkillCollection SkillCollection::operator-(const SkillCollection& other) const {
  SkillCollection rest = *this;
  for (auto& [id, skill] : rest) {
    // An id that `other` lacks keeps its value.
    if (const SkillData* taken = other.Find(id)) {
      skill = skill - *taken;
    }
  }
  return rest;
}

SkillCollection SkillCollection::GetRelative() const {
  SkillCollection skills = *this;
  for (auto& [id, skill] : skills) {
    // The entry stays even if nothing is left in it, so `Count` does not change.
    skill.AbsoluteValue = 0;
  }
  return skills;
}

SkillCollection SkillCollection::GetAbsolute() const {
  SkillCollection skills = *this;
  for (auto& [id, skill] : skills) {
    skill.RelativeValue = 0;
  }
  return skills;
}

SkillCollection& SkillCollection::MultiplyThisAbsoluteByRelative(const SkillCollection& multiplier) {
  for (auto& [id, skill] : *this) {
    // The percentage is used as a whole number, without dividing by 100: 10 with 50 becomes 500. A
    // missing id makes `at` throw, with the entries before it already multiplied.
    skill.AbsoluteValue *= multiplier._skills.at(id).RelativeValue;
  }
  return *this;
}

SkillCollection& SkillCollection::MultiplyByFloat(float multiplier) {
  const auto multiply = [&](int64_t& value) {
    // Each part is cut on its own: 7 times 0.5 becomes 3.
    value = ToWhole<int64_t>(static_cast<float>(value) * multiplier);
  };
  for (auto& [id, skill] : *this) {
    multiply(skill.AbsoluteValue);
    multiply(skill.RelativeValue);
  }
  return *this;
}

int64_t SkillCollection::GetAbsoluteTotal() const {
  int64_t total = 0;
  for (const auto& [id, skill] : *this) {
    total += skill.AbsoluteValue;
  }
  return total;
}

bool SkillCollection::HasAnyAbsolute() const {
  return std::ranges::any_of(_skills, [](const auto& entry) { return entry.second.AbsoluteValue != 0; });
}

bool SkillCollection::HasAnyRelative() const {
  return std::ranges::any_of(_skills, [](const auto& entry) { return entry.second.RelativeValue != 0; });
}

SkillCollection UserSkillUtils::GetUserSkills(const SkillCollection& skills) {
  SkillCollection shown;
  for (const auto& [id, skill] : skills) {
    // Ids count from 1 and the enum from 0. Id 4 is `CURRENT_HEALTH_SKILL` and is dropped, id 6 is
    // `DAMAGE_SKILL` and stays.
    if (std::ranges::find(ExcludeUserSkillsIndexes, static_cast<UserSkillsIndexes>(id - 1)) ==
        std::end(ExcludeUserSkillsIndexes)) {
      shown[id] = skill;
    }
  }
  return shown;
}
