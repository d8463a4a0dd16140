/*
 * Chooses a badge by place, or hides it.
 */
#include "views/rows/TitlePlaceIconValueBackground.h"

void TitlePlaceIconValueBackground::SetPlace(uint32_t place) {
  const bool isShown = place >= 1 && place <= 100;
  _placeIcon->SetActive(isShown);
  if (isShown) {
    // Place 1 has its own look, 2 to 10 share one, and 11 to 100 share another.
    _placeIcon->GetRect().SetLook(place == 1 ? *_place1 : place <= 10 ? *_place10 : *_place100);
  }
}

COMPONENT(TitlePlaceIconValueBackground);
