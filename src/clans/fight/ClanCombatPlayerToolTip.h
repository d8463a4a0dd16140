#pragma once

#include "combat/core/CombatPlayer.h"
#include "combat/panels/SkillsInfo.h"
#include "engine/ui/Text.h"
#include "ui/tooltips/ToolTipData.h"
#include "views/looks/AprView.h"
#include "views/players/CultViews.h"
#include "views/players/LevelView.h"
#include "views/tooltips/RatingBackground.h"

/// Tells who fights for a clan, and what he can do. Enemies of legend keep that to themselves.
class ClanCombatPlayerToolTip final : public BaseToolTip<Ref<CombatPlayer>> {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/ClanCombat/ClanPlayerToolTipView";

 private:
  void HandleDataChanged() override;

  Authored<Text> _nick{"_nick"};
  Authored<AprViewSmall> _apr{"_apr"};
  Authored<CultView> _cult{"_cult"};
  Authored<LevelView> _levelView{"_levelView"};
  Authored<RankView> _rankView{"_rankView"};
  Authored<RatingBackground> _headerBackground{"_headerBackground"};
  Authored<SkillsInfo> _skillsInfo{"_skillsInfo"};
};
