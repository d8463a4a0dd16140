/*
 * Turns a clan's rating record into the arguments of a list row, and fills the row's clan, place
 * and points from them.
 */
#include "clans/rows/ClanListElement.h"

#include "protocol/Common.pb.h"
#include "protocol/ModRating.pb.h"

COMPONENT(ClanInRatingListElement);

ClanInRatingListElementArgs::ClanInRatingListElementArgs(Shared<protocol::rating::ClanInRating> clan,
                                                         const Dicts& dicts) {
  // Points into the record while sharing its ownership, so the record may be moved from only
  // afterwards.
  ClanData = world::ClanData::Create(Shared<protocol::ClanInfo>(clan, clan->mutable_clan_info()), dicts);
  ExtraClanInfo = std::move(clan);
}

void ClanInRatingListElement::ApplyArgs() {
  const auto& args = *Args();
  Clan().SetClan(args.ClanData);
  Clan().SetPlace(args.ExtraClanInfo->position(), args.MyClan);
  Clan().SetValue(args.ExtraClanInfo->rating_value());
}
