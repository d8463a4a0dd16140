#pragma once

#include "data/skills/Skills.h"
#include "ui/elements/Labels.h"

namespace boss {

/// A skill's icon with what is added to it.
class SkillIconValue final : public SimpleIconValue {
 public:
  /// `skill`: a packed bonus, its id the position from 0.
  void SetSkill(const Skill& skill);
  /// What a team's helpers add in all, behind its label. Without a bonus that says so, and stands alone.
  void ShowTotal(const Skill& bonus, Text& label);
};

}  // namespace boss
