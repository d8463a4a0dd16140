/*
 * Reads figures out of the lists in a clan's record by their place, and a building's level out of
 * an isle's record by its type. With rank counts of 10, 3 and 1, `GetTotalMembersNum` gives 14,
 * `GetGeneralMembersNum` 3 and `GetLegendMembersNum` 1.
 */
#include "framework/users/ClanInfoExt.h"

#include <algorithm>
#include <numeric>

#include "framework/Collections.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "protocol/ModRating.pb.h"

using protocol::ClanInfo;

namespace {

// Places in the numbers of members by rank.
constexpr int GENERAL = 1;
// Place 0 has no name here: it counts in the total alone.
constexpr int LEGEND = 2;

}  // namespace

int64_t ClanInfoExt::GetClanRating(const ClanInfo& clan, protocol::rating::ClanRatingTypes type) {
  // Types count from 1 and places from 0, so type 1 is read from the front of the list.
  return ValueAt(clan.total_ratings(), type - 1);
}

uint32_t ClanInfoExt::GetHonorRating(const ClanInfo& clan) {
  return static_cast<uint32_t>(GetClanRating(clan, protocol::rating::HONOR));
}

int ClanInfoExt::GetTotalMembersNum(const ClanInfo& clan) {
  return static_cast<int>(
      std::accumulate(clan.user_rank_counts().begin(), clan.user_rank_counts().end(), 0u));
}

int ClanInfoExt::GetGeneralMembersNum(const ClanInfo& clan) {
  return static_cast<int>(ValueAt(clan.user_rank_counts(), GENERAL));
}

int ClanInfoExt::GetLegendMembersNum(const ClanInfo& clan) {
  return static_cast<int>(ValueAt(clan.user_rank_counts(), LEGEND));
}

uint32_t ClanInfoExt::GetBuildingLevel(
    const protocol::clanIsle::ProtoGetIsleInfoAns_ClanIsleInformation& isle,
    protocol::consts::ClanBuildingTypes type) {
  // The list needs no order by type. If a type is in it twice, the first entry decides.
  const auto building = std::ranges::find(isle.buildings(), static_cast<uint32_t>(type),
                                          [](const protocol::BuildingInfo& info) { return info.type(); });
  return building == isle.buildings().end() ? 0 : building->level();
}
