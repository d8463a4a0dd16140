// What the season of the colossi remembers: its battles, and who has won most in them.

#include <algorithm>
#include <cstdlib>

#include "practice/clans/Clan.h"
#include "practice/competition/Ratings.h"
#include "practice/competition/Season.h"
#include "practice/content/ContentServer.h"
#include "practice/Player.h"
#include "practice/server/Keeping.h"
#include "practice/server/WorldClock.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModColossus.pb.h"

using namespace protocol::colossus;
using practice::GameServer;
using practice::WorldClock;
using protocol::consts::COLOSSUS;

namespace {

/// Clans that fight for colossi: so many from the first one on, and that of the player.
constexpr uint64_t CLANS = 60;

// Battles. Those of others follow from their numbers, of which the latest is the highest.

constexpr std::chrono::minutes BETWEEN_BATTLES(47);
// The list shows battles of the latest 45 numbers, which at one number every 47 minutes reach back
// 2115 minutes, a little over 35 hours.
constexpr uint64_t REMEMBERED = 45;

// One shape serves both the battles computed from their number in BattleOf and those recorded by
// NoteBattle, so the telling code needs no difference between them.
struct Battle {
  uint64_t id = 0;
  /// Unix time in milliseconds.
  uint64_t date = 0;
  uint32_t colossus = 0;
  uint64_t winner = 0;
  uint64_t loser = 0;
  std::vector<uint64_t> winners;
  /// All of them fell.
  std::vector<uint64_t> losers;
  // What the winning side gains. TellBattle shows the losers minus half of it.
  int64_t points = 0;

  /// So many of the winners, the last ones.
  size_t Fallen() const { return winners.empty() ? 0 : id % winners.size(); }
  void Keep(practice::Fields& fields) {
    fields("id", id)("date", date)("colossus", colossus)("winner", winner)("loser", loser);
    fields("winners", winners)("losers", losers)("points", points);
  }
};

/// Those that the player has fought, the latest last.
struct OwnBattles {
  // NoteBattle numbers a new battle by the size of this list, so entries may be appended but not
  // removed: after a removal the next battle would get a number that is already taken.
  std::vector<Battle> all;
};
const practice::PlayerKept<OwnBattles> KEPT("colossusBattles",
                                            [](practice::Fields& fields, OwnBattles& battles) {
                                              fields("all", battles.all);
                                            });
// Far above any number that LatestBattle reaches, so that one id tells a recorded battle from a
// computed one.
constexpr uint64_t FIRST_OWN = 1'000'000'000;

/// Who fights for a clan.
std::vector<uint64_t> SquadOf(GameServer& server, uint64_t clan) {
  constexpr size_t SEATS = 5;
  // The player's clan is taken as it really stands, with the members it has now. Any other is made
  // from its number.
  const practice::Clan* own = practice::OwnClan(server);
  auto members = own && own->Id() == clan ? own->members : practice::MakeClan(server, clan).members;
  // The minimum lets this shorten the list but not lengthen it, as growing would fill the empty
  // seats with user 0.
  members.resize(std::min(members.size(), SEATS));
  return members;
}

uint64_t Milliseconds(WorldClock::duration time) {
  return static_cast<uint64_t>(std::chrono::duration_cast<std::chrono::milliseconds>(time).count());
}
// Dividing one duration by another gives a whole count, so the number rises by one every 47
// minutes and stays the same in between.
uint64_t LatestBattle() {
  return static_cast<uint64_t>(WorldClock::now().time_since_epoch() / BETWEEN_BATTLES);
}

// Recorded battles are looked up first. Any other id is worked out by arithmetic alone, so the
// list and the details of one battle agree without its being stored. The table of colossi must
// have at least one row, since its size is a divisor.
Battle BattleOf(GameServer& server, uint64_t id) {
  const auto& own = server.Remembered<OwnBattles>().all;
  if (const auto found = std::ranges::find(own, id, &Battle::id); found != own.end()) {
    return *found;
  }
  constexpr uint64_t RIVALS = 12;
  const auto colossi = static_cast<uint64_t>(practice::Content(server).Tables().colossus_size());
  // For id 100 the winner is 700 % 12 = 4 places after the first clan and the loser (700 + 1 + 1)
  // % 12 = 6. The loser's distance from the winner runs from 1 to 11 in a circle of 12, so a clan
  // cannot meet itself.
  Battle battle{.id = id,
                .date = id * Milliseconds(BETWEEN_BATTLES),
                .colossus = static_cast<uint32_t>(1 + id % colossi),
                .winner = practice::FIRST_CLAN + id * 7 % RIVALS,
                .loser = practice::FIRST_CLAN + (id * 7 + 1 + id % (RIVALS - 1)) % RIVALS};
  battle.winners = SquadOf(server, battle.winner);
  battle.losers = SquadOf(server, battle.loser);
  // Between 200 and 1099; id 100 gives 200 + 3700 % 900 = 300.
  battle.points = static_cast<int64_t>(200 + id * 37 % 900);
  return battle;
}

void TellBattle(GameServer& server, const Battle& battle, ProtoGetColossusBattlesAns::ColossusBattle& told) {
  told.set_battle_id(battle.id);
  told.set_battle_date(battle.date);
  told.set_colossus_id(battle.colossus);
  // The order of the scores matters: first the points, then how many of the other side this one
  // felled.
  const auto tell = [&server](uint64_t clan, int64_t won, size_t felled, auto& side) {
    *side.mutable_clan_info() = practice::ShortClan(server, clan);
    side.add_scores(won);
    side.add_scores(static_cast<int64_t>(felled));
  };
  tell(battle.winner, battle.points, battle.losers.size(), *told.mutable_clan_winner());
  // The losers felled as many as the winners lost. Half the points are cut towards zero, so 301
  // become -150.
  tell(battle.loser, -battle.points / 2, battle.Fallen(), *told.mutable_clan_loser());
}

void TellBattles(GameServer& server, const ProtoGetColossusBattlesCmd& request,
                 ProtoGetColossusBattlesAns& answer) {
  constexpr size_t PAGE = 15;
  const practice::Clan* own = practice::OwnClan(server);
  const auto& fought = server.Remembered<OwnBattles>().all;
  // Turned round so that the latest comes first, the order in which the computed ones are added
  // after them.
  std::vector<Battle> all(fought.rbegin(), fought.rend());
  const uint64_t latest = LatestBattle();
  for (uint64_t id = latest; id > latest - REMEMBERED; --id) {
    all.push_back(BattleOf(server, id));
  }
  // The player's battles fall between the computed ones in time, so the two runs have to be
  // merged. Being stable, the sort leaves his own in front when dates are equal.
  std::ranges::stable_sort(all, std::greater(), &Battle::date);
  std::vector<Battle> battles;
  for (Battle& battle : all) {
    // Without a clan nothing counts as own, and a request for clan battles gets an empty list.
    const bool isOwn = own && (battle.winner == own->Id() || battle.loser == own->Id());
    // Filtering comes before paging, so that a page is full as long as enough battles match.
    // Colossus 0 in the request stands for all of them.
    if ((isOwn || !request.clan_battles()) &&
        (request.colossus_id() == 0 || request.colossus_id() == battle.colossus)) {
      battles.push_back(std::move(battle));
    }
  }
  // Pages count from 0: page 1 covers entries 15 to 29. A page past the end adds nothing.
  const size_t first = request.page_number() * PAGE;
  for (size_t i = first; i < std::min(first + PAGE, battles.size()); ++i) {
    TellBattle(server, battles[i], *answer.add_battle_list());
  }
  answer.set_page_number(request.page_number());
  // 0 says that no page follows. With 31 battles, page 0 names 1, page 1 names 2, and page 2 names
  // 0.
  answer.set_next_page_number(first + PAGE < battles.size() ? request.page_number() + 1 : 0);
}

void TellSquads(GameServer& server, const ProtoGetColossusBattleInfoCmd& request,
                ProtoGetColossusBattleInfoAns& answer) {
  const Battle battle = BattleOf(server, request.battle_id());
  // The first fighters, as many as are standing, get no killer. Each one after them is given a
  // rival by his own seat, wrapping round when the rivals are fewer.
  const auto tell = [&](uint64_t clan, const std::vector<uint64_t>& squad,
                        const std::vector<uint64_t>& rivals, size_t standing) {
    for (size_t i = 0; i < squad.size(); ++i) {
      auto& fighter = *answer.add_participants();
      fighter.set_clan_id(clan);
      fighter.set_user_id(squad[i]);
      fighter.set_nick(practice::Person(server, squad[i]).nick());
      fighter.set_doll_id(practice::DollOf(server, squad[i]));
      fighter.set_position(static_cast<int32_t>(i));
      fighter.set_killer_id(i < standing ? 0 : rivals[i % rivals.size()]);
    }
  };
  // Fallen is a remainder of the squad's size, so at least one winner is left. With five winners
  // and id 103 three fell, and seats 0 and 1 stand.
  tell(battle.winner, battle.winners, battle.losers, battle.winners.size() - battle.Fallen());
  tell(battle.loser, battle.losers, battle.winners, 0);
}

// Ratings

/// The first of a list.
int64_t VictoryPoints(GameServer& server) {
  // The first character is skipped and reading stops at the first that is no digit, so a text like
  // [250,100] would give 250.
  return std::atoll(practice::Parameter(server, "colossus_scores").c_str() + 1);
}

std::vector<uint64_t> Clans(GameServer& server) {
  std::vector<uint64_t> clans;
  for (uint64_t id = practice::FIRST_CLAN; id < practice::FIRST_CLAN + CLANS; ++id) {
    clans.push_back(id);
  }
  const practice::Clan* own = practice::OwnClan(server);
  // Added only if its number lies outside the range, or it would stand in the rating twice.
  if (own && std::ranges::count(clans, own->Id()) == 0) {
    clans.push_back(own->Id());
  }
  return clans;
}

/// What a clan has won in battles for this colossus.
int64_t PointsOf(GameServer& server, uint64_t clan, uint32_t colossus) {
  // A start computed from both numbers, from 1200 to 47820: clan 100 at colossus 2 has the
  // remainder 3822 % 127 = 12 and so 5640 points. A clan past the range begins at zero and has
  // just what it won in recorded battles.
  int64_t points = clan < practice::FIRST_CLAN + CLANS
                       ? static_cast<int64_t>(1200 + (clan * 37 + colossus * 61) % 127 * 370)
                       : 0;
  // Wins add up here, but a defeat takes nothing away, though the list of battles shows the loser
  // a negative score.
  for (const Battle& battle : server.Remembered<OwnBattles>().all) {
    points += battle.colossus == colossus && battle.winner == clan ? battle.points : 0;
  }
  return points;
}
/// In the whole season.
int64_t VictoriesOf(GameServer& server, uint64_t clan) {
  const auto& fought = server.Remembered<OwnBattles>().all;
  // The start is between 3 and 42 and, unlike that of the points, is given to a clan of any
  // number. Rivals who beat the player gain a victory as well.
  return static_cast<int64_t>(3 + clan * 11 % 40) + std::ranges::count(fought, clan, &Battle::winner);
}

/// The best first.
template <class Rating>
void Rank(google::protobuf::RepeatedPtrField<Rating>& rating) {
  // Compares the first score, so each entry must have one before this is called. Equal entries
  // keep the order in which they were added.
  std::stable_sort(rating.begin(), rating.end(),
                   [](const auto& one, const auto& other) { return one.scores(0) > other.scores(0); });
}

void TellColossusRating(GameServer& server, const ProtoGetColossusRatingCmd& request,
                        ProtoGetColossusRatingAns& answer) {
  for (const uint64_t clan : Clans(server)) {
    auto& rating = *answer.add_rating();
    *rating.mutable_clan_info() = practice::TellClan(server, clan);
    rating.add_scores(PointsOf(server, clan, request.colossus_id()));
  }
  Rank(*answer.mutable_rating());
}

void TellSeasonRating(GameServer& server, ProtoGetSeasonRatingAns& answer) {
  for (const uint64_t clan : Clans(server)) {
    auto& rating = *answer.add_rating();
    *rating.mutable_clan_info() = practice::TellClan(server, clan);
    int64_t points = 0;
    for (const auto& row : practice::Content(server).Tables().colossus()) {
      points += PointsOf(server, clan, row.colossus_id());
    }
    // The points must be added before the victories, because Rank goes by the first score.
    rating.add_scores(points);
    rating.add_scores(VictoriesOf(server, clan));
  }
  Rank(*answer.mutable_rating());
}

void TellHeroes(GameServer& server, ProtoGetHeroesRatingAns& answer) {
  for (const uint64_t id : practice::RankedPlayers(server)) {
    const auto& fought = server.Remembered<OwnBattles>().all;
    auto& rating = *answer.add_rating();
    *rating.mutable_user_info() = practice::Person(server, id);
    // A start from the player's number: id 10 has the remainder 530 % 97 = 45, which makes 1800
    // points and 11 victories.
    int64_t points = static_cast<int64_t>(id * 53 % 97 * 40);
    int64_t victories = static_cast<int64_t>(id * 53 % 97 / 4);
    for (const Battle& battle : fought) {
      const bool hasWon = std::ranges::count(battle.winners, id) > 0;
      // Each winner is credited with the full points of the battle, not with a share. This holds
      // for rivals who won against the player too.
      points += hasWon ? battle.points : 0;
      victories += hasWon;
    }
    rating.add_scores(points);
    rating.add_scores(victories);
  }
  Rank(*answer.mutable_rating());
}

const practice::PlayerScript ANSWERS([](GameServer& server) {
  server.On(COLOSSUS, GET_COLOSSUS_BATTLES, TellBattles);
  server.On(COLOSSUS, GET_COLOSSUS_BATTLE_INFO, TellSquads);
  server.On(COLOSSUS, GET_COLOSSUS_RATING, TellColossusRating);
  server.On(COLOSSUS, GET_SEASON_RATING, TellSeasonRating);
  server.On(COLOSSUS, GET_HEROES_RATING, TellHeroes);
});

}  // namespace

// The player must be in a clan, as its number is read without a check; the caller in the fights
// looks for the clan first.
void practice::NoteBattle(GameServer& server, uint32_t colossus, bool isWin, uint64_t rival,
                          std::vector<uint64_t> rivals) {
  auto& battles = server.Remembered<OwnBattles>().all;
  // Filled in as if the player had won; a defeat is put right below. The points are the same
  // whichever side wins.
  Battle battle{.id = FIRST_OWN + battles.size(),
                .date = Milliseconds(WorldClock::now().time_since_epoch()),
                .colossus = colossus,
                .winner = OwnClan(server)->Id(),
                .loser = rival,
                .winners = SquadOfPlayer(server),
                .losers = std::move(rivals),
                .points = VictoryPoints(server)};
  if (!isWin) {
    // Clans and squads must change places together, or the members would be listed under the wrong
    // clan.
    std::swap(battle.winner, battle.loser);
    std::swap(battle.winners, battle.losers);
  }
  battles.push_back(std::move(battle));
}
