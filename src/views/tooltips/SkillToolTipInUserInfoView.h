#pragma once

#include "engine/ui/Text.h"
#include "ui/tooltips/ToolTipData.h"
#include "views/tooltips/ToolTipValues.h"

/// Tells what a skill of a player comes from.
class SkillToolTipInUserInfoView final : public BaseToolTip<SkillToolTipInUserInfoVO> {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/SkillToolTipInUserInfoView";

 private:
  /// Amounts, but for the percentage.
  struct Values {
    int64_t total = 0;
    int64_t bonus = 0;
    int64_t bonusPercent = 0;
    int64_t items = 0;
    int64_t medals = 0;
    int64_t character = 0;
  };

  void HandleDataChanged() override;
  Values GetValues() const;
  void AddRow(const char* textKey, int64_t value);

  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<Text> _total{"_total"};
  Authored<Text> _bonus{"_bonus"};
  Authored<SceneObject> _content{"_content"};
  Template<Text> _rowTemplate{"_rowTemplate"};
  // Looks of the rows in turn.
  Authored<std::string> _evenSprite{"_evenSprite"};
  Authored<std::string> _notEvenSprite{"_notEvenSprite"};
  int32_t _rowCount = 0;
};
