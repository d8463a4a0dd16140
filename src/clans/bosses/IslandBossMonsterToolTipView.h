#pragma once

#include "clans/bosses/BossInstanceModel.h"
#include "views/requirements/RequirementsView.h"
#include "world/monsters/IslandMonsterToolTipView.h"

namespace boss {

/// Tells who a boss is, and who may hunt him.
class IslandBossMonsterToolTipView final : public BaseToolTip<Ref<BossInstanceModel>> {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/IslandBossMonsterToolTipView";

 private:
  void HandleDataChanged() override;

  Authored<world::IslandMonsterToolTipView> _monsterToolTipView{"_monsterToolTipView"};
  Authored<RequirementsView> _requirementsView{"_requirementsView"};
};

}  // namespace boss
