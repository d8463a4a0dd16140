/*
 * Turns the server's answer into sorted rows with places, finds the player's clan among them, and
 * fills a short table from the result. Sorting comes before numbering, because a place is the
 * row's index in the sorted list plus one.
 */
#include "competition/season/ColossusRating.h"

#include <algorithm>

#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "framework/Collections.h"
#include "protocol/ModColossus.pb.h"
#include "protocol/ModRating.pb.h"

COMPONENT(TopRatingTable);

namespace {

using Row = ClanInRatingListElementArgs;

Ref<Row> MakeRow(const protocol::ClanInfo& clan, int64_t score, const Dicts& dicts) {
  // Each row gets a record of its own with a copy of the clan, as the place is written into it
  // later.
  const auto record = std::make_shared<protocol::rating::ClanInRating>();
  *record->mutable_clan_info() = clan;
  record->set_rating_value(static_cast<double>(score));
  return Make<Row>(record, dicts);
}

}  // namespace

ColossusRating ReadColossusRating(const protocol::colossus::ProtoGetColossusRatingAns& answer,
                                  const UserData& user, const Dicts& dicts) {
  ColossusRating rating;
  for (const auto& clan : answer.rating()) {
    rating.Rows.push_back(MakeRow(clan.clan_info(), ValueAt(clan.scores(), 0), dicts));
  }
  // Stable, so equal scores keep the order of the answer: 5, 9, 5 becomes 9, then the first 5,
  // then the second, with places 1, 2 and 3.
  std::ranges::stable_sort(rating.Rows, std::greater(),
                           [](const auto& row) { return row->ExtraClanInfo->rating_value(); });
  uint32_t place = 0;
  for (const auto& row : rating.Rows) {
    row->ExtraClanInfo->set_position(++place);
    row->MyClan = user.ClanData && row->ClanId() == user.ClanId();
    if (row->MyClan) {
      rating.Own = row;
    }
  }
  // A clan missing from the answer gets a row with score 0 and no place, which stays out of Rows.
  if (user.ClanData && !rating.Own) {
    rating.Own = MakeRow(*user.ClanData->ClanInfo(), 0, dicts);
    rating.Own->MyClan = true;
  }
  return rating;
}

void TopRatingTable::Init(const ColossusRating& rating) {
  for (size_t i = 0; i < _topRows.Count(); ++i) {
    // The number of rows is fixed by the layout: with three rows and two clans the third is
    // hidden.
    _topRows[i]->GetObject().SetActive(i < rating.Rows.size());
    if (i < rating.Rows.size()) {
      _topRows[i]->SetData(rating.Rows[i]);
    }
  }
  _myRow->GetObject().SetActive(static_cast<bool>(rating.Own));
  if (rating.Own) {
    _myRow->SetData(rating.Own);
  }
}
