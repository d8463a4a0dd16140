/*
 * Fills the rows of the rating lists: a cult's row from its arguments, and the own rows of player
 * and clan by letting the base fill them and then replacing the place where there is none to show.
 */
#include "competition/ratings/RatingRows.h"

#include "data/rows/DicPlayerExt.h"
#include "framework/text/StringUtils.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModRating.pb.h"

COMPONENT(CultInRatingListElement);
COMPONENT(MyClanInRatingListElement);
COMPONENT(MyUserInRatingListElement);

namespace {

/// Who stands further behind isn't counted.
constexpr int32_t LAST_PLACE = 100;
const std::string BEYOND_LAST_PLACE = std::to_string(LAST_PLACE) + "+";

}  // namespace

void CultInRatingListElement::ApplyArgs() {
  const auto& args = *Args();
  _placeDecor->Show(static_cast<uint32_t>(args.Place), args.MyCult);
  _cultIcon->SetCultDic(args.CultDic);
  _title->SetText(args.CultDic ? CultDicExt::GetTitle(*args.CultDic) : "");
  _rating->SetText(StringUtils::GetNumberStringWithSpaces(static_cast<double>(args.Rating)));
}

void MyUserInRatingListElement::ApplyArgs() {
  UserInRatingListElement::ApplyArgs();
  // Place 100 is still shown as it is; 101, 0 and negative places become "100+".
  if (Args()->Place <= 0 || Args()->Place > LAST_PLACE) {
    Player().Place().SetText(BEYOND_LAST_PLACE);
  }
}

void MyClanInRatingListElement::ApplyArgs() {
  ClanInRatingListElement::ApplyArgs();
  // Only a position of 0 counts as no place here; unlike with players, one beyond 100 stays as the
  // base shows it.
  if (!Args()->ExtraClanInfo->position()) {
    Clan().Place().SetText(BEYOND_LAST_PLACE);
  }
}
