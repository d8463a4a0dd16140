#include "practice/competition/Ratings.h"

#include <algorithm>
#include <cmath>

#include "practice/clans/Clan.h"
#include "practice/Player.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModRating.pb.h"

using namespace protocol::rating;
using practice::GameServer;

namespace {

/// How much of all time lies in a period, in hundredths; `day` tells people and days apart.
double PartOfAllTime(int period, uint64_t day) {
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

/// The best first, cut to the length that rankings are told in. Returns the place of `own`, from 1; 0: none.
template <class Rows, class IsOwn>
int32_t Rank(GameServer& server, Rows& rows, IsOwn isOwn) {
  std::ranges::stable_sort(rows, std::greater(), [](const auto& row) { return row.rating_value(); });
  const auto own = std::ranges::find_if(rows, isOwn);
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
    player.set_rating_value(practice::RatingPoints(
        player.user_info(), static_cast<int>(request.rating_type()), request.rating_period()));
  }
  return players;
}

void TellPlayers(GameServer& server, const ProtoGetRatingCmd& request, ProtoGetUsersRatingAns& answer) {
  auto players = Players(server, request);
  const auto isOwn = [&](const auto& player) { return player.user_info().user_id() == server.Player(); };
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
    if (cult == cults.end()) {
      cult = cults.emplace(cults.end());
      cult->set_cult_id(id);
    }
    cult->set_rating_value(cult->rating_value() + player.rating_value());
    cult->set_users_total(cult->users_total() + 1);
  }
  Rank(server, cults, [](const auto&) { return false; });
  answer.mutable_cults()->Assign(cults.begin(), cults.end());
}

void TellClans(GameServer& server, const ProtoGetRatingCmd& request, ProtoGetClansRatingAns& answer) {
  const auto* own = practice::OwnClan(server);
  std::vector<ClanInRating> clans;
  const auto add = [&](uint64_t id) {
    auto& clan = clans.emplace_back();
    *clan.mutable_clan_info() = practice::TellClan(server, id);
    clan.set_rating_value(practice::RatingPoints(clan.clan_info(), static_cast<int>(request.rating_type()),
                                                 request.rating_period()));
  };
  for (uint64_t id = practice::FIRST_CLAN; id <= practice::LAST_CLAN; ++id) {
    add(id);
  }
  if (own && own->Id() > practice::LAST_CLAN) {
    add(own->Id());
  }
  const auto isOwn = [&](const auto& clan) { return own && clan.clan_info().clan_id() == own->Id(); };
  const auto mine = std::ranges::find_if(clans, isOwn);
  answer.set_owner_rating(mine == clans.end() ? -1 : mine->rating_value());
  answer.set_owner_place(Rank(server, clans, isOwn));
  answer.mutable_clans()->Assign(clans.begin(), clans.end());
}

const practice::PlayerScript RATINGS([](GameServer& server) {
  using protocol::consts::RATING;
  server.On(RATING, GET_USERS_RATING, TellPlayers);
  server.On(RATING, GET_CULTS_RATING, TellCults);
  server.On(RATING, GET_CLANS_RATING, TellClans);
});

}  // namespace

double practice::RatingPoints(const protocol::UserInfo& user, int kind, int period) {
  const int place = kind - 1;
  const uint64_t all = place >= 0 && place < user.common_ratings_size() ? user.common_ratings(place) : 0;
  const uint64_t day = user.user_id() * 7 + static_cast<uint64_t>(kind * 3 + period * 5);
  return std::floor(static_cast<double>(all) * PartOfAllTime(period, day) / 100);
}

double practice::RatingPoints(const protocol::ClanInfo& clan, int kind, int period) {
  const auto all = static_cast<double>(clan.total_ratings(std::clamp(kind - 1, 0, 4)));
  // Today is a small part of all time, and yesterday was another day.
  switch (period) {
    case TODAY:
      return std::floor(all * (1 + static_cast<double>(clan.clan_id() * 7 % 5)) / 100);
    case YESTERDAY:
      return std::floor(all * (1 + static_cast<double>(clan.clan_id() * 3 % 7)) / 100);
    default:
      return all;
  }
}

std::vector<uint64_t> practice::RankedPlayers(GameServer& server) {
  constexpr uint64_t FIRST = 10;
  constexpr uint64_t LAST = 250;
  std::vector<uint64_t> ids{server.Player()};
  for (uint64_t id = FIRST; id <= LAST; ++id) {
    ids.push_back(id);
  }
  return ids;
}
