#pragma once

#include <cstdint>

namespace protocol {
class ClanInfo;
namespace clanIsle {
class ProtoGetIsleInfoAns_ClanIsleInformation;
}
namespace consts {
enum ClanBuildingTypes : int;
}
namespace rating {
enum ClanRatingTypes : int;
}
}  // namespace protocol

/// What the lists of a clan's record mean. What a list doesn't reach reads 0.
namespace ClanInfoExt {

int64_t GetClanRating(const protocol::ClanInfo& clan, protocol::rating::ClanRatingTypes type);
uint32_t GetHonorRating(const protocol::ClanInfo& clan);

int GetTotalMembersNum(const protocol::ClanInfo& clan);
int GetGeneralMembersNum(const protocol::ClanInfo& clan);
int GetLegendMembersNum(const protocol::ClanInfo& clan);

/// 0 for what the clan hasn't built.
uint32_t GetBuildingLevel(const protocol::clanIsle::ProtoGetIsleInfoAns_ClanIsleInformation& isle,
                          protocol::consts::ClanBuildingTypes type);

}  // namespace ClanInfoExt
