#pragma once

#include "data/skills/Skills.h"
#include "engine/Shared.h"

namespace protocol::main {
class ProtoSkillsChangedEvt;
}

/// A player's skills by their sources, and all together.
class UserSkillsData {
 public:
  /// None before the first message.
  const Shared<const protocol::main::ProtoSkillsChangedEvt>& RawData() const { return _rawData; }
  /// What the message lacks stays as it was. Until all three sources are known there are no skills.
  void SetRawData(const protocol::main::ProtoSkillsChangedEvt& value);

  const SkillCollection& CharacterSkills() const { return _characterSkills; }
  const SkillCollection& ItemsSkills() const { return _itemsSkills; }
  const SkillCollection& MedalSkills() const { return _medalSkills; }
  /// With all percentages, and never below 0.
  const SkillCollection& TotalAbsoluteSkills() const { return _totalAbsoluteSkills; }
  /// What the percentages add.
  const SkillCollection& BonusAbsoluteSkills() const { return _bonusAbsoluteSkills; }
  const SkillCollection& BonusRelativeSkills() const { return _bonusRelativeSkills; }

 private:
  Shared<const protocol::main::ProtoSkillsChangedEvt> _rawData;
  SkillCollection _characterSkills;
  SkillCollection _itemsSkills;
  SkillCollection _medalSkills;
  SkillCollection _totalAbsoluteSkills;
  SkillCollection _bonusAbsoluteSkills;
  SkillCollection _bonusRelativeSkills;
};
