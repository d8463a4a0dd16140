#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "practice/server/GameServer.h"
#include "practice/server/WorldClock.h"
#include "protocol/Common.pb.h"
#include "protocol/ModRating.pb.h"

/// What contests are told by: everybody's points in each rating. Those of others are worked out from their
/// records, so all lists agree; the player and his clan have what they have earned.
namespace practice {

/// `kind`: one of the `UserRatingTypes`.
double RatingPoints(GameServer& server, const protocol::UserInfo& user, int kind, int period);
/// `kind`: one of the `ClanRatingTypes`.
double RatingPoints(GameServer& server, const protocol::ClanInfo& clan, int kind, int period);

/// Points by the days on which they were earned.
class PointsByDay {
 public:
  /// Today. `kind`: of a rating.
  void Add(int kind, int64_t points);
  /// Of today, yesterday, this week or the last one.
  int64_t Sum(int kind, int period, int64_t today = WorldClock::Today()) const;
  void Keep(Fields& fields);

 private:
  /// Those of the first kind stand first.
  std::map<int64_t, std::vector<int64_t>> _days;
};
/// The player's own; `EarnRatings` adds to them.
PointsByDay& OwnPoints(GameServer& server, uint64_t player);

/// All who stand in the rankings of players, the player among them.
std::vector<uint64_t> RankedPlayers(GameServer& server);

/// In a duel: he is about as strong as the player.
bool MayBeAttacked(GameServer& server, uint64_t person);

}  // namespace practice
