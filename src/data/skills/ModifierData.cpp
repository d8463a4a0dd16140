/*
 * Turns the modifier records of a fighter or an item into a short list of summed changes.
 * `ParseModifiers` sorts the records into groups by source, and `CalculateSummMods` then joins,
 * within each group, those of the same spell whose user skills are of the same kinds. Changes from
 * different sources are thus never added together.
 */
#include "data/skills/ModifierData.h"

#include <algorithm>
#include <optional>

#include "data/tables/DictExt.h"
#include "protocol/Common.pb.h"
#include "protocol/DicItems.pb.h"

using protocol::SpellModifierInfo;

namespace {

/// The order in which sources are listed.
enum class SourceKind { ARTIKUL, MEDAL, CLAN_LEAGUE };
using Source = std::pair<SourceKind, uint32_t>;

std::optional<Source> SourceOf(const SpellModifierInfo& record) {
  // An id of 0 counts as not set. If several are set, the item goes before the medal and the medal
  // before the league.
  return record.artikul_id()       ? std::optional<Source>({SourceKind::ARTIKUL, record.artikul_id()})
         : record.medal_id()       ? std::optional<Source>({SourceKind::MEDAL, record.medal_id()})
         : record.clan_league_id() ? std::optional<Source>({SourceKind::CLAN_LEAGUE, record.clan_league_id()})
                                   : std::nullopt;
}

/// The list of this key, made at the end if it is the first.
template <class Key>
std::vector<ModifierData>& GroupOf(std::vector<std::pair<Key, std::vector<ModifierData>>>& groups, Key key) {
  // A linear search in a vector keeps the groups in the order in which their keys first came. The
  // returned reference holds only until the next group is added, which may move the others.
  const auto found = std::ranges::find(groups, key, [](const auto& group) { return group.first; });
  return found != groups.end() ? found->second : groups.emplace_back(key, std::vector<ModifierData>()).second;
}

}  // namespace

ModifierData::ModifierData(Row<protocol::dic::ModifierDic> dic, Shared<const SpellModifierInfo> modInfo)
    : ModifierDic(std::move(dic)),
      ModifierInfo(std::move(modInfo)),
      UserSkills(Skills::ParseSkills(ModifierDic->user_skills())),
      ArtifactSkills(Skills::ParseSkills(ModifierDic->art_skills())),
      SpellSkills(Skills::ParseSkills(ModifierDic->spell_skills())) {}

uint32_t ModifierData::SpellId() const { return ModifierDic->spell_id(); }
uint32_t ModifierData::EffectId() const { return ModifierDic->effect_id(); }

bool ModifierData::CompareTypeOfSkills(const ModifierData& other) const {
  return std::ranges::all_of(UserSkills, [&](const auto& entry) {
    const Skill* skill = other.UserSkills.Find(entry.first);
    // A position that `other` lacks counts as a different kind.
    return skill && skill->EqualType(entry.second);
  });
}

ModifierData ModifierData::AddModificator(const ModifierData& first, const ModifierData& second) {
  // The copy brings the row and the record of the first; only the three lists of skills are
  // replaced.
  ModifierData sum = first;
  sum.UserSkills = Skills::AddMods(first.UserSkills, second.UserSkills);
  sum.ArtifactSkills = Skills::AddMods(first.ArtifactSkills, second.ArtifactSkills);
  sum.SpellSkills = Skills::AddMods(first.SpellSkills, second.SpellSkills);
  return sum;
}

std::vector<ModifierData> ModifierData::CalculateSummMods(const std::vector<ModifierData>& modifiers) {
  std::vector<std::pair<uint32_t, std::vector<ModifierData>>> groups;
  for (const ModifierData& modifier : modifiers) {
    std::vector<ModifierData>& sums = GroupOf(groups, modifier.SpellId());
    // With +5%, +10 and +3% for one spell, the third joins the first, which leaves +8% and +10.
    const auto same =
        std::ranges::find_if(sums, [&](const auto& sum) { return sum.CompareTypeOfSkills(modifier); });
    if (same == sums.end()) {
      sums.push_back(modifier);
    } else {
      *same = AddModificator(*same, modifier);
    }
  }
  std::vector<ModifierData> result;
  for (const auto& [spellId, sums] : groups) {
    result.insert(result.end(), sums.begin(), sums.end());
  }
  return result;
}

std::vector<ModifierData> ModifierData::ParseModifiers(
    const Dicts& dicts, const google::protobuf::RepeatedPtrField<SpellModifierInfo>& records) {
  std::vector<std::pair<Source, std::vector<ModifierData>>> groups;
  std::optional<Source> source;
  for (const SpellModifierInfo& record : records) {
    if (const auto own = SourceOf(record)) {
      // Remembered even if the row of this record turns out to be missing, so that the records
      // after it still get the right source.
      source = own;
    }
    // Records before the first source belong to nothing and are left out.
    if (!source) {
      continue;
    }
    if (const auto row = DictExt::GetModifier(dicts, record.modifier_id())) {
      // The record is copied, so the result does not depend on the life of `records`.
      GroupOf(groups, *source).emplace_back(row, std::make_shared<SpellModifierInfo>(record));
    } else {
      DictExt::LogGetWarning(record.modifier_id(), "Modifiers");
    }
  }
  // Sorts by the kind of source alone. Being stable, it leaves two items in the order in which
  // they first came.
  std::ranges::stable_sort(groups, {}, [](const auto& group) { return group.first.first; });
  std::vector<ModifierData> result;
  for (const auto& [key, modifiers] : groups) {
    const auto sums = CalculateSummMods(modifiers);
    result.insert(result.end(), sums.begin(), sums.end());
  }
  return result;
}
