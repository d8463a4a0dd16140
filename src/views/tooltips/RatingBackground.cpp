/*
 * Picks the look behind a player by his place, counted from 1.
 */
#include "views/tooltips/RatingBackground.h"

COMPONENT(RatingBackground);

void RatingBackground::Show(int32_t ratingPlace) {
  const auto& looks = *_availBackgroundSprites;
  const bool hasOwn = ratingPlace >= 1 && static_cast<size_t>(ratingPlace) <= looks.size();
  if (!looks.empty()) {
    // With 4 looks, place 2 takes index 1, while 0 and 9 take the last.
    GetRect().SetLook(hasOwn ? looks[static_cast<size_t>(ratingPlace) - 1] : looks.back());
  }
}

void RatingBackground::Show(int32_t ratingPlace, bool itsMe) {
  // Places up to 3 keep their own ground, whoever the player is.
  if (itsMe && ratingPlace > MIN_COOL_RATING_PLACE) {
    GetRect().SetLook(*_availBackgoundSpriteForLoggedUser);
  } else {
    Show(ratingPlace);
  }
}
