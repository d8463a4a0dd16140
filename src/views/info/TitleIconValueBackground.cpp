/*
 * Fills table rows: shading by index, spaced numbers, a badge by place, and a treasury mark whose
 * press is passed on as `ClickEvent`.
 */
#include "views/info/TitleIconValueBackground.h"

#include "engine/ui/RectTransform.h"
#include "framework/text/StringUtils.h"

void TitleIconValueBackground::SetIndex(int32_t index) {
  _index = index;
  GetRect().SetLook(index % 2 ? *_backgundDark : *_backgundLight);
}

void TitleIconValueBackground::SetValue(int64_t value) {
  SetTextValue(StringUtils::GetNumberStringWithSpaces(static_cast<double>(value)));
}

void TitlePlaceIconValueBackground::SetPlace(uint32_t place) {
  const bool isShown = place >= 1 && place <= 100;
  _placeIcon->SetActive(isShown);
  if (isShown) {
    // The tests run from the best place down: 1 gets `_place1`, 2 to 10 `_place10`, 11 to 100
    // `_place100`. Place 0 or 101 hides the badge.
    _placeIcon->GetRect().SetLook(place == 1 ? *_place1 : place <= 10 ? *_place10 : *_place100);
  }
}

void TreasuryTitleIconValueBackground::Awake() {
  Listen(_marker, &Button::ClickedEvent, {this, &TreasuryTitleIconValueBackground::HandleMarkerClicked});
}

COMPONENT(TitleIconValueBackground);
COMPONENT(TitlePlaceIconValueBackground);
COMPONENT(TreasuryTitleIconValueBackground);
