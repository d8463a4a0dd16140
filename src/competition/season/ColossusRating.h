#pragma once

#include "competition/ratings/RatingModel.h"

namespace protocol::colossus {
class ProtoGetColossusRatingAns;
}

/// The clans by what they have won in battles for a colossus, and that of whoever plays: without a place if
/// it isn't among them.
using ColossusRating = RatingLists<ClanInRatingListElementArgs>::List;

/// The best first.
ColossusRating ReadColossusRating(const protocol::colossus::ProtoGetColossusRatingAns& answer,
                                  const UserData& user, const Dicts& dicts);

/// The best clans and the player's own.
class TopRatingTable final : public Component {
 public:
  void Init(const ColossusRating& rating);

 private:
  AuthoredList<ClanInRatingListElement> _topRows{"_topRows"};
  Authored<MyClanInRatingListElement> _myRow{"_myRow"};
};
