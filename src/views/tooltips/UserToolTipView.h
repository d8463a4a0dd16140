#pragma once

#include "data/player/UserData.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"
#include "ui/tooltips/ToolTipData.h"

/// Tells who a player is.
class UserToolTipView final : public BaseToolTip<Ref<UserData>> {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/UserToolTipView";

 private:
  void HandleDataChanged() override;

  Authored<Text> _nick{"_nick"};
  Authored<Text> _level{"_level"};
  Authored<GameRawImage> _apr{"_apr"};
  Authored<Text> _cultTitle{"_cultTitle"};
  Authored<GameRawImage> _cult{"_cult"};
};
