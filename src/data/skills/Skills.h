#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "protocol/SkillBonus.h"

/// What the positions in a list of a player's skills mean.
enum class UserSkillsIndexes {
  UNKNOWN = -1,
  EXTRA_HEALTH_CURRENT_SKILL = 0,
  MAX_HEALTH_SKILL,
  MAX_MANA_SKILL,
  CURRENT_HEALTH_SKILL,
  CURRENT_MANA_SKILL,
  DAMAGE_SKILL,
  HEALING_SKILL,
  MANA_REGAIN_SKILL,
  ARMOR_SKILL,
  LUCK_SKILL,
  RAGE_SKILL,
  BLOCK_SKILL,
  STUN_SKILL,
  BLOCK_SPELL_SKILL,
  EXTRA_HEALTH_MAX_SKILL,
  TOTAL_MANA_BOOST_SKILL,
  CURRENT_MANA_BOOST_SKILL,
  MANA_BOOST_REGAIN_SKILL,
};

namespace UserSkillUtils {

/// What lists of a player's skills leave out.
inline constexpr UserSkillsIndexes ExcludeUserSkillsIndexes[] = {
    UserSkillsIndexes::CURRENT_HEALTH_SKILL,       UserSkillsIndexes::CURRENT_MANA_SKILL,
    UserSkillsIndexes::BLOCK_SPELL_SKILL,          UserSkillsIndexes::STUN_SKILL,
    UserSkillsIndexes::CURRENT_MANA_BOOST_SKILL,   UserSkillsIndexes::TOTAL_MANA_BOOST_SKILL,
    UserSkillsIndexes::EXTRA_HEALTH_CURRENT_SKILL, UserSkillsIndexes::EXTRA_HEALTH_MAX_SKILL,
};

}  // namespace UserSkillUtils

/// A skill as a list has it: a packed bonus (protocol/SkillBonus.h) for what changes players, a plain number
/// for what a spell or an effect can do.
struct Skill {
  int32_t Id = 0;
  int64_t Value = 0;

  protocol::SkillBonus Bonus() const { return protocol::UnpackSkillBonus(static_cast<uint32_t>(Value)); }
  bool IsProcent() const { return Bonus().relative; }
  /// Both are percentages, or neither is.
  bool EqualType(const Skill& other) const { return IsProcent() == other.IsProcent(); }

  /// Packed, with the id and kind of the first.
  Skill operator+(const Skill& other) const;
  bool operator==(const Skill&) const = default;

  /// "+5%", for a packed bonus; the plus only if `polar`.
  static std::string FormatUserSkillValue(int64_t value, bool polar);
};

/// Skills by id, the position in their list from 0.
class Skills {
 public:
  Skills() = default;
  template <class List>
  static Skills ParseSkills(const List& values) {
    Skills skills;
    for (const auto value : values) {
      skills.AddSkill({skills.Count(), static_cast<int64_t>(value)});
    }
    return skills;
  }
  /// The sums of what both have.
  static Skills AddMods(const Skills& first, const Skills& second);

  /// A second skill of the same id is left out.
  void AddSkill(const Skill& skill) { _skills.emplace(skill.Id, skill); }
  /// Null if there is none.
  const Skill* Find(int32_t id) const {
    const auto found = _skills.find(id);
    return found == _skills.end() ? nullptr : &found->second;
  }
  /// 0 if there is none.
  int64_t ValueOf(int32_t id) const {
    const Skill* skill = Find(id);
    return skill ? skill->Value : 0;
  }

  int32_t Count() const { return static_cast<int32_t>(_skills.size()); }
  auto begin() const { return _skills.begin(); }
  auto end() const { return _skills.end(); }
  bool operator==(const Skills&) const = default;

 private:
  std::map<int32_t, Skill> _skills;
};

/// What changes a skill: an amount, a percentage, or both.
struct SkillData {
  int32_t Id = 0;
  int64_t AbsoluteValue = 0;
  int64_t RelativeValue = 0;

  /// Out of a packed bonus.
  static SkillData CreateFromRaw(int32_t skillId, int64_t skillRawValue);

  SkillData operator+(const SkillData& other) const;
  SkillData operator-(const SkillData& other) const;
  bool operator==(const SkillData&) const = default;
  bool IsZero() const { return AbsoluteValue == 0 && RelativeValue == 0; }

  /// "12 345", "+15%" or "100  -5%"
  std::string ToFormattedString() const;
};

/// Changes of skills by the skills' ids, which is the position in their list from 1: the entry 6 is that of
/// `UserSkillsIndexes` 5.
class SkillCollection {
 public:
  SkillCollection() = default;
  /// From packed bonuses.
  template <class List>
  explicit SkillCollection(const List& values) {
    int32_t id = 0;
    for (const auto value : values) {
      ++id;
      _skills[id] = SkillData::CreateFromRaw(id, static_cast<int64_t>(value));
    }
  }

  /// For all ids of both.
  SkillCollection operator+(const SkillCollection& other) const;
  /// For the ids of the first only.
  SkillCollection operator-(const SkillCollection& other) const;

  // The same ids with only this part of each.

  SkillCollection GetRelative() const;
  SkillCollection GetAbsolute() const;

  // These two change the collection, and return it.

  /// Each amount by the percentage of the same id, which has to be there.
  SkillCollection& MultiplyThisAbsoluteByRelative(const SkillCollection& multiplier);
  /// Fractions are cut off.
  SkillCollection& MultiplyByFloat(float multiplier);

  int64_t GetAbsoluteTotal() const;
  bool HasAnyAbsolute() const;
  bool HasAnyRelative() const;

  /// Null if there is none.
  const SkillData* Find(int32_t id) const {
    const auto found = _skills.find(id);
    return found == _skills.end() ? nullptr : &found->second;
  }
  /// Makes one if there is none.
  SkillData& operator[](int32_t id) {
    SkillData& skill = _skills[id];
    skill.Id = id;
    return skill;
  }
  int32_t Count() const { return static_cast<int32_t>(_skills.size()); }

  // Pairs of id and `SkillData`.

  auto begin() const { return _skills.begin(); }
  auto end() const { return _skills.end(); }
  auto begin() { return _skills.begin(); }
  auto end() { return _skills.end(); }
  bool operator==(const SkillCollection&) const = default;

 private:
  std::map<int32_t, SkillData> _skills;
};

namespace UserSkillUtils {
/// What lists of a player's skills show of them.
SkillCollection GetUserSkills(const SkillCollection& skills);
}  // namespace UserSkillUtils
