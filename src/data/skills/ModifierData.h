#pragma once

#include <google/protobuf/repeated_field.h>

#include <vector>

#include "data/skills/Skills.h"
#include "data/tables/Row.h"

namespace protocol {
class SpellModifierInfo;
namespace dic {
class ModifierDic;
}
}  // namespace protocol

/// A change of a player's, an item's or a spell's skills that an item, a medal or a clan's league brings.
struct ModifierData {
  ModifierData(Row<protocol::dic::ModifierDic> dic, Shared<const protocol::SpellModifierInfo> modInfo);

  /// 0 for a change of a player or an item.
  uint32_t SpellId() const;
  uint32_t EffectId() const;

  /// All user skills are of the same kinds, percentages or amounts, as those at their positions in `other`.
  bool CompareTypeOfSkills(const ModifierData& other) const;
  /// With the row and source of the first.
  static ModifierData AddModificator(const ModifierData& first, const ModifierData& second);

  /// Makes one of those that change the same spell, or none, and have the same kinds of user skills. It
  /// stands in the place of the first of them.
  static std::vector<ModifierData> CalculateSummMods(const std::vector<ModifierData>& modifiers);
  /// What a fighter or an item has, made one where it comes from the same source: first items, then medals,
  /// then leagues. A record without a source belongs to that before it.
  static std::vector<ModifierData> ParseModifiers(
      const Dicts& dicts, const google::protobuf::RepeatedPtrField<protocol::SpellModifierInfo>& records);

  Row<protocol::dic::ModifierDic> ModifierDic;
  /// Where it comes from.
  Shared<const protocol::SpellModifierInfo> ModifierInfo;
  Skills UserSkills;
  Skills ArtifactSkills;
  Skills SpellSkills;
};
