/*
 * Lets the base card draw itself first, then adds the title, the quality's name in its own colour
 * and the look of the stage.
 */
#include "views/items/NamedArtikulView.h"

#include "data/rows/DicItemsExt.h"
#include "engine/ui/RectTransform.h"
#include "protocol/DicItems.pb.h"

void NamedArtikulView::HandleDataChanged() {
  ArtikulView::HandleDataChanged();
  const auto& artikul = Data();
  const auto quality = artikul ? artikul->ArtikulQuality() : nullptr;
  _titleLabel->SetText(artikul ? artikul->Title() : "");
  _qualityLabel->SetText(quality ? ItemQualityDicExt::GetTitle(*quality) : "");
  if (quality) {
    // A colour that can't be parsed becomes white, so the label never keeps the colour of the
    // previous quality here.
    _qualityLabel->SetColor(Color::Parse("#" + quality->text_color()).value_or(WHITE));
  }
  if (artikul) {
    _stage->GetRect().SetLook(LookOfQuality("art", *artikul));
  }
}

COMPONENT(NamedArtikulView);
