/*
 * Declares the tooltip for an isle's monster, whose data it turns into four texts.
 */
#pragma once

#include "engine/ui/Text.h"
#include "ui/tooltips/ToolTipData.h"
#include "views/tooltips/ToolTipValues.h"

namespace world {

class IslandMonsterToolTipView final : public BaseToolTip<Ref<AbstractMonsterToolTipVO>> {
 public:
  // IsleMonsterView::GetData hands this id over together with the data.
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/IslandMonsterToolTipView";

 private:
  void HandleDataChanged() override;

  Authored<Text> _title{"_title"};
  Authored<Text> _subTitle{"_subTitle"};
  Authored<Text> _description{"_description"};
  Authored<Text> _subDescription{"_subDescription"};
};

}  // namespace world
