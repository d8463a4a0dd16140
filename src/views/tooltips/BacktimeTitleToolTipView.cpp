/*
 * Passes a title and a remaining time to the tooltip's views.
 */
#include "views/tooltips/BacktimeTitleToolTipView.h"

COMPONENT(BacktimeTitleToolTipView);

void BacktimeTitleToolTipView::HandleDataChanged() {
  // Without a Backtime neither view is touched.
  if (Data().Backtime) {
    _title->SetText(Data().Title);
    _backtimeView->SetBackTime(Data().Backtime);
  }
}
