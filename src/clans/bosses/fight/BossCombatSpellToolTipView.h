#pragma once

#include "clans/bosses/fight/BossCombat.h"
#include "combat/panels/CombatSpellToolTipView.h"
#include "views/looks/AprView.h"

namespace boss {

/// A helper whose cult has the spell, and what else he adds.
class MercenarieRowView final : public Component {
 public:
  void SetData(const TeamAssistantData& data);

 private:
  Authored<Text> _title{"_title"};
  Authored<AprViewSmall> _avatar{"_avatar"};
  Authored<SceneObject> _skillsContainer{"_skillsContainer"};
  Template<Text> _skillRowTemplate{"_skillRowTemplate"};
};

/// Explains a spell of a fight with a boss, and names the helpers who have brought it.
class BossCombatSpellToolTipView final : public CombatSpellToolTipView {
 private:
  void HandleModifiers(const CombatSpellData& spell) override;

  Authored<SceneObject> _mercenariesContainerRoot{"_mercenariesContainerRoot"};
  Authored<SceneObject> _mercenariesContainer{"_mercenariesContainer"};
  Template<MercenarieRowView> _mercenariesTemplate{"_mercenariesTemplate"};
};

}  // namespace boss
