/*
 * Picks the points a clan member is listed by and shows them in his row. SelectUserRating stores
 * the choice in the arguments, and ApplyArgs later reads it from there, so the rating must be
 * selected before the row is filled.
 */
#include "clans/info/ClanMemberListElement.h"

#include "data/player/UserData.h"
#include "framework/text/StringUtils.h"
#include "protocol/Common.pb.h"
#include "protocol/ModRating.pb.h"

COMPONENT(ClanMemberListElement);
COMPONENT(ClanMembersScrollView);

uint64_t ClanMemberListElementArgs::SelectUserRating(uint32_t kindId, uint32_t periodId) {
  // Kind 3 reads index 2. Kind 0 wraps around to the largest size_t and so, like a kind beyond the
  // end, gives 0.
  const auto valueIn = [place = size_t{kindId} - 1](const auto& ratings) {
    return place < static_cast<size_t>(ratings.size())
               ? static_cast<uint64_t>(ratings.begin()[static_cast<ptrdiff_t>(place)])
               : 0;
  };
  switch (periodId) {
    case protocol::rating::TODAY:
      return Rating = valueIn(TodayRating);
    case protocol::rating::YESTERDAY:
      return Rating = valueIn(YesterdayRating);
    // Any other period counts as all time and is read from the user's own record.
    default:
      return Rating = valueIn(UserData->UserInfo()->common_ratings());
  }
}

void ClanMemberListElement::ApplyArgs() {
  const auto& args = *Args();
  _player->SetUser(args.UserData);
  _player->SetPlace(args.Place, args.IsMy);
  _player->SetValueText(StringUtils::GetNumberStringWithSpaces(static_cast<double>(args.Rating)),
                        args.RatingIconAssetId);
  _ribbon->SetActive(args.IsHead);
  // The background may be missing from a template, as its declaration allows.
  if (_ownBackground) {
    _ownBackground->SetActive(args.IsMy);
  }
}
