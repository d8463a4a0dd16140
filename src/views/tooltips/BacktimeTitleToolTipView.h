/*
 * Declares a tooltip that pairs a title with a remaining time, and the args that it reads through
 * Data().
 */
#pragma once

#include "engine/ui/Text.h"
#include "ui/progress/BacktimeView.h"
#include "ui/tooltips/ToolTipData.h"

struct BacktimeTitleArgs {
  std::string Title;
  // May be null, and then HandleDataChanged changes neither the title nor the time.
  Ref<::BackTime> Backtime;
};

/// Tells how long something still lasts.
class BacktimeTitleToolTipView final : public BaseToolTip<BacktimeTitleArgs> {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/BacktimeTitleToolTipView";

 private:
  void HandleDataChanged() override;

  Authored<Text> _title{"_title"};
  Authored<BacktimeViewUi> _backtimeView{"_backtimeView"};
};
