/*
 * Fills a player's row from the list's arguments: the user, the place and the rating.
 */
#include "clans/rows/UserInRatingListElement.h"

COMPONENT(UserInRatingListElement);

void UserInRatingListElement::ApplyArgs() {
  const auto& args = *Args();
  _player->SetUser(args.UserData);
  _player->SetPlace(static_cast<uint32_t>(args.Place), args.MyPlayer);
  _player->SetValue(static_cast<int64_t>(args.Rating));
}
