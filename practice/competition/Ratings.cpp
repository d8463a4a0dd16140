/*
 * Answers requests for the rankings of players, cults and clans, and pays prizes by letter for the
 * places reached. The rows of a list get their values from RatingPoints, which takes the daily and
 * weekly points of the player and his clan from PointsByDay and works out those of others as a
 * share of their record. Rank then sorts the rows, finds the asker's place and cuts the list, so
 * his own rating has to be read before that. PAYDAY compares the remembered day with today and has
 * PayPlace rank the points of the day or week gone by.
 */
#include "practice/competition/Ratings.h"

#include <algorithm>
#include <cmath>

#include "practice/clans/Clan.h"
#include "practice/content/ContentServer.h"
#include "practice/liveops/Letters.h"
#include "practice/Player.h"
#include "practice/server/Keeping.h"
#include "practice/server/WorldClock.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModRating.pb.h"

using namespace protocol::rating;
using practice::GameServer;
using practice::WorldClock;

namespace {

/// How much of all time lies in a period, in hundredths; `day` tells people and days apart.
double PartOfAllTime(int period, uint64_t day) {
  // From 1 to 9, and the same for the same `day`, so a list asked for twice shows the same shares.
  // With 3, today is 7.5 hundredths of all time, this week 22 and the last season 39.
  const auto luck = static_cast<double>(1 + day % 9);
  switch (period) {
    case TODAY:
    case YESTERDAY:
      return luck * 2.5;
    case THIS_WEEK:
    case LAST_WEEK:
      return 10 + luck * 4;
    case LAST_SEASON:
      return 30 + luck * 3;
    default:
      return 100;
  }
}

/// The first day of all was a Thursday, and weeks begin on Monday.
int64_t WeekOf(int64_t day) { return (day + 3) / 7; }

/// What the player has earned in it is counted.
bool IsByDay(int period) {
  // The last season isn't among them: RatingPoints takes it from the record even for the player
  // himself.
  return period == TODAY || period == YESTERDAY || period == THIS_WEEK || period == LAST_WEEK;
}

// A new record starts with today, so PAYDAY finds no earlier day to pay for.
struct OwnRatings {
  practice::PointsByDay points;
  /// The day whose places haven't been paid yet.
  int64_t day = WorldClock::Today();
};
const practice::PlayerKept<OwnRatings> KEPT("ratings", [](practice::Fields& fields, OwnRatings& own) {
  fields("points", own.points)("day", own.day);
});

/// The best first, cut to the length that rankings are told in. Returns the place of `own`, from 1; 0: none.
template <class Rows, class IsOwn>
int32_t Rank(GameServer& server, Rows& rows, IsOwn isOwn) {
  // Equal ratings keep the order in which the rows were gathered. RankedPlayers puts the player
  // first, so he stands above those who have just as much.
  std::ranges::stable_sort(rows, std::greater(), [](const auto& row) { return row.rating_value(); });
  const auto own = std::ranges::find_if(rows, isOwn);
  // Counted before the list is cut: whoever is 120th learns so even when only 100 rows are told.
  const auto place = own == rows.end() ? 0 : static_cast<int32_t>(own - rows.begin()) + 1;
  const auto limit = static_cast<size_t>(practice::NumberParameter(server, "rating_limit"));
  rows.resize(std::min(rows.size(), limit));
  return place;
}

std::vector<UserInRating> Players(GameServer& server, const ProtoGetRatingCmd& request) {
  std::vector<UserInRating> players;
  for (const uint64_t id : practice::RankedPlayers(server)) {
    auto& player = players.emplace_back();
    *player.mutable_user_info() = practice::Person(server, id);
    // Reads the user_info filled in just above, so that has to come first.
    player.set_rating_value(practice::RatingPoints(
        server, player.user_info(), static_cast<int>(request.rating_type()), request.rating_period()));
  }
  return players;
}

void TellPlayers(GameServer& server, const ProtoGetRatingCmd& request, ProtoGetUsersRatingAns& answer) {
  auto players = Players(server, request);
  const auto isOwn = [&](const auto& player) { return player.user_info().user_id() == server.Player(); };
  // Has to precede Rank, which may cut the player's row away. The result of the search is used
  // unchecked because RankedPlayers puts him in.
  answer.set_owner_rating(std::ranges::find_if(players, isOwn)->rating_value());
  answer.set_owner_place(Rank(server, players, isOwn));
  answer.mutable_users()->Assign(players.begin(), players.end());
}

/// What all their followers have together.
void TellCults(GameServer& server, const ProtoGetRatingCmd& request, ProtoGetCultsRatingAns& answer) {
  std::vector<CultInRating> cults;
  for (const auto& player : Players(server, request)) {
    const uint32_t id = player.user_info().cult_id();
    auto cult = std::ranges::find(cults, id, &CultInRating::cult_id);
    // A cult gets its row with its first follower, and the sums below start from 0. Two followers
    // with 30 and 20 points make a cult with a rating of 50 and 2 users.
    if (cult == cults.end()) {
      cult = cults.emplace(cults.end());
      cult->set_cult_id(id);
    }
    cult->set_rating_value(cult->rating_value() + player.rating_value());
    cult->set_users_total(cult->users_total() + 1);
  }
  // Wanted here for the sorting and the cut; no row counts as the asker's, so the place it returns
  // is dropped.
  Rank(server, cults, [](const auto&) { return false; });
  answer.mutable_cults()->Assign(cults.begin(), cults.end());
}

void TellClans(GameServer& server, const ProtoGetRatingCmd& request, ProtoGetClansRatingAns& answer) {
  const auto* own = practice::OwnClan(server);
  std::vector<ClanInRating> clans;
  const auto add = [&](uint64_t id) {
    auto& clan = clans.emplace_back();
    *clan.mutable_clan_info() = practice::TellClan(server, id);
    clan.set_rating_value(practice::RatingPoints(
        server, clan.clan_info(), static_cast<int>(request.rating_type()), request.rating_period()));
  };
  for (uint64_t id = practice::FIRST_CLAN; id <= practice::LAST_CLAN; ++id) {
    add(id);
  }
  // A clan of his own with an id up to LAST_CLAN is in the list already and would stand there
  // twice.
  if (own && own->Id() > practice::LAST_CLAN) {
    add(own->Id());
  }
  const auto isOwn = [&](const auto& clan) { return own && clan.clan_info().clan_id() == own->Id(); };
  const auto mine = std::ranges::find_if(clans, isOwn);
  // Without a clan the rating is -1 and the place 0. Like the player's rating, it is read before
  // Rank moves and cuts the rows.
  answer.set_owner_rating(mine == clans.end() ? -1 : mine->rating_value());
  answer.set_owner_place(Rank(server, clans, isOwn));
  answer.mutable_clans()->Assign(clans.begin(), clans.end());
}

// Prizes

/// What a rating has for the place of whoever has earned so many points comes by letter.
void PayPlace(GameServer& server, int kind, int period, int64_t points) {
  constexpr uint32_t PRIZE = 44;
  if (points <= 0) {
    return;
  }
  // One more than the number of others who have strictly more, so a tie counts in the player's
  // favour. With three people above him he is fourth.
  uint32_t place = 1;
  for (const uint64_t id : practice::RankedPlayers(server)) {
    // His own row is passed over: `points` may belong to a day gone by, while RatingPoints would
    // tell his present ones.
    const bool isOwn = id == server.Player();
    place += !isOwn && practice::RatingPoints(server, practice::Person(server, id), kind, period) >
                           static_cast<double>(points);
  }
  for (const auto& row : practice::Content(server).Tables().user_rating_prizes()) {
    if (row.kind_id() == static_cast<uint32_t>(kind) && row.type_id() == static_cast<uint32_t>(period) &&
        place >= row.place_lower_bound() && place <= row.place_upper_bound()) {
      Post(server, {.type = PRIZE,
                    .numbers = {static_cast<double>(place)},
                    .rewards = {row.rewards().begin(), row.rewards().end()}});
    }
  }
}

/// Nobody earns anything while he is away: what counts is the day on which he was here last, and its week.
const practice::PlayerDay PAYDAY([](GameServer& server) {
  auto& own = server.Remembered<OwnRatings>();
  // Today is stored at once, so a second run on the same day finds both days equal and pays
  // nothing.
  const int64_t last = std::exchange(own.day, WorldClock::Today());
  if (last != own.day) {
    PayPlace(server, USER_WINS, TODAY, own.points.Sum(USER_WINS, TODAY, last));
  }
  // Weeks change from Sunday to Monday: days 95 to 101 are week 14, and day 102 begins week 15. If
  // he was here last on day 100 and returns on day 103, both the day and the week are paid, each
  // summed as seen from day 100.
  if (WeekOf(last) != WeekOf(own.day)) {
    PayPlace(server, GREAT, THIS_WEEK, own.points.Sum(GREAT, THIS_WEEK, last));
  }
});

const practice::PlayerScript RATINGS([](GameServer& server) {
  using protocol::consts::RATING;
  server.On(RATING, GET_USERS_RATING, TellPlayers);
  server.On(RATING, GET_CULTS_RATING, TellCults);
  server.On(RATING, GET_CLANS_RATING, TellClans);
});

}  // namespace

// Only the periods told by day come from what the player has earned; everything else is a share of
// the record, rounded down. A record of 1000 with a share of 7.5 hundredths gives 75. A kind that
// the record doesn't have gives 0.
double practice::RatingPoints(GameServer& server, const protocol::UserInfo& user, int kind, int period) {
  if (Hero::IsPlayer(user.user_id()) && IsByDay(period)) {
    return static_cast<double>(OwnPoints(server, user.user_id()).Sum(kind, period));
  }
  const int place = kind - 1;
  const uint64_t all = place >= 0 && place < user.common_ratings_size() ? user.common_ratings(place) : 0;
  const uint64_t day = user.user_id() * 7 + static_cast<uint64_t>(kind * 3 + period * 5);
  return std::floor(static_cast<double>(all) * PartOfAllTime(period, day) / 100);
}

double practice::RatingPoints(GameServer& server, const protocol::ClanInfo& clan, int kind, int period) {
  const Clan* own = OwnClan(server);
  if (own && own->Id() == clan.clan_id() && IsByDay(period)) {
    return static_cast<double>(own->points.Sum(kind, period));
  }
  // Kinds count from 1 and places in the record from 0; a kind out of range is moved to the
  // nearest of the five.
  const auto all = static_cast<double>(clan.total_ratings(std::clamp(kind - 1, 0, 4)));
  // Today is a small part of all time, and yesterday was another day.
  switch (period) {
    case TODAY:
      // Between 1 and 5 hundredths, fixed by the clan's id. For clan 1005 it is 1 today and 6
      // yesterday, so a record of 2000 tells 20 and 120.
      return std::floor(all * (1 + static_cast<double>(clan.clan_id() * 7 % 5)) / 100);
    case YESTERDAY:
      return std::floor(all * (1 + static_cast<double>(clan.clan_id() * 3 % 7)) / 100);
    default:
      return all;
  }
}

void practice::PointsByDay::Add(int kind, int64_t points) {
  if (!points) {
    return;
  }
  auto& day = _days[WorldClock::Today()];
  // Grows the row but never shortens it. Kind 3 on a new day makes three places, the first two of
  // them 0. `kind` has to be at least 1, as the index is one less.
  day.resize(std::max(day.size(), static_cast<size_t>(kind)));
  day[static_cast<size_t>(kind) - 1] += points;
  // Nobody asks for more than the last week.
  constexpr int64_t REMEMBERED = 14;
  // The last week reaches back 13 days at most, when today is a Sunday, so 14 are enough. On day
  // 100, day 86 stays and day 85 goes.
  std::erase_if(_days, [](const auto& entry) { return entry.first < WorldClock::Today() - REMEMBERED; });
}

// `today` may be a day gone by, as PAYDAY needs it. A period other than the three tested below
// counts as the last week, so callers check with IsByDay first.
int64_t practice::PointsByDay::Sum(int kind, int period, int64_t today) const {
  int64_t sum = 0;
  for (const auto& [day, points] : _days) {
    const bool isMeant = period == TODAY       ? day == today
                         : period == YESTERDAY ? day == today - 1
                         : period == THIS_WEEK ? WeekOf(day) == WeekOf(today)
                                               : WeekOf(day) == WeekOf(today) - 1;
    // A day's row is only as long as the highest kind earned on it; a shorter one has nothing of
    // this kind.
    if (isMeant && static_cast<size_t>(kind) <= points.size()) {
      sum += points[static_cast<size_t>(kind) - 1];
    }
  }
  return sum;
}

practice::PointsByDay& practice::OwnPoints(GameServer& server, uint64_t player) {
  return server.Remembered<OwnRatings>(player).points;
}

void practice::PointsByDay::Keep(Fields& fields) { fields("days", _days); }

// The player comes first, and Rank relies on this order for ties.
std::vector<uint64_t> practice::RankedPlayers(GameServer& server) {
  constexpr uint64_t FIRST = 10;
  constexpr uint64_t LAST = 250;
  std::vector<uint64_t> ids{server.Player()};
  for (uint64_t id = FIRST; id <= LAST; ++id) {
    ids.push_back(id);
  }
  return ids;
}
