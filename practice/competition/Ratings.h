#pragma once

#include "practice/server/GameServer.h"
#include "protocol/Common.pb.h"
#include "protocol/ModRating.pb.h"

/// What contests are told by: everybody's points in each rating. They are worked out from the records, so all
/// lists agree.
namespace practice {

/// `kind`: one of the `UserRatingTypes`.
double RatingPoints(const protocol::UserInfo& user, int kind, int period);
/// `kind`: one of the `ClanRatingTypes`.
double RatingPoints(const protocol::ClanInfo& clan, int kind, int period);

/// All who stand in the rankings of players, the player among them.
std::vector<uint64_t> RankedPlayers(GameServer& server);

/// In a duel: he is about as strong as the player.
bool MayBeAttacked(GameServer& server, uint64_t person);

}  // namespace practice
