/*
 * Fills the panel with a title and one row for each line of its data.
 */
#include "ui/tooltips/TitleWhitListToolTipView.h"

#include "engine/ui/Text.h"

void TitleWhitListToolTipView::HandleDataChanged() {
  _title->SetText(Data().Title);
  for (size_t i = 0; i < Data().Rows.size(); ++i) {
    const auto row = _rowTemplate.Make(_rowsContainer.Get());
    row->SetText(Data().Rows[i]);
    // Counted from 0, so rows 1, 3 and 5 get the other look.
    if (i % 2 == 1) {
      row->GetRect().SetLook(*_notEvenLook);
    }
  }
}

COMPONENT(TitleWhitListToolTipView);
