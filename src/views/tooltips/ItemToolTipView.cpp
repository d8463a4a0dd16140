/*
 * Fills the item tooltip: the header from the kind of item, the information box from the whole
 * provider.
 */
#include "views/tooltips/ItemToolTipView.h"

COMPONENT(ArtikulViewWhitTitle);
COMPONENT(ItemToolTipView);

void ArtikulViewWhitTitle::SetData(const Ref<ArtikulData>& artikul) {
  _artikulView->SetData(artikul);
  // No item gives an empty title, so the previous name doesn't linger.
  _title->SetText(artikul ? artikul->Title() : "");
}

void ItemToolTipView::HandleDataChanged() {
  if (Data()) {
    _header->SetData(Data()->Artikul());
    _infoBox->SetData(Data());
  }
}
