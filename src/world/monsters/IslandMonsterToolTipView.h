#pragma once

#include "data/monsters/MonsterData.h"
#include "data/player/UserData.h"
#include "engine/ui/Text.h"
#include "ui/tooltips/ToolTipData.h"

namespace world {

/// A monster on an isle, and who asks about it.
struct IslandMonsterToolTip {
  Ref<MonsterData> Monster;
  Ref<UserData> LoggedUser;
};

class IslandMonsterToolTipView final : public BaseToolTip<IslandMonsterToolTip> {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/IslandMonsterToolTipView";

 private:
  void HandleDataChanged() override;

  Authored<Text> _title{"_title"};
  Authored<Text> _subTitle{"_subTitle"};
  Authored<Text> _description{"_description"};
  Authored<Text> _subDescription{"_subDescription"};
};

}  // namespace world
