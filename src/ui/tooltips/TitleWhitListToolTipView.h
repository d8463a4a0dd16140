#pragma once

#include <string>
#include <vector>

#include "ui/tooltips/ToolTipData.h"

class Text;

struct TitleWhitListToolTipData {
  std::string Title;
  std::vector<std::string> Rows;
};

/// The panel of a title with lines below it.
class TitleWhitListToolTipView final : public BaseToolTip<TitleWhitListToolTipData> {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/TitleWhitListToolTipView";

 private:
  void HandleDataChanged() override;

  Authored<Text> _title{"_title"};
  Authored<SceneObject> _rowsContainer{"_rowsContainer"};
  Template<Text> _rowTemplate{"_rowTemplate"};
  /// The look of every second row.
  Authored<std::string> _notEvenLook{"_notEvenLook"};
};
