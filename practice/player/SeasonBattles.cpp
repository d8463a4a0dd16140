// What the season of the colossi remembers: its battles, and who has won most in them.

#include <algorithm>

#include "practice/Clan.h"
#include "practice/ContentServer.h"
#include "practice/Player.h"
#include "practice/Ratings.h"
#include "practice/World.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModColossus.pb.h"

using namespace protocol::colossus;
using practice::GameServer;
using protocol::consts::COLOSSUS;

namespace {

/// Clans that fight for colossi: so many from the first one on, and that of the player.
constexpr uint64_t CLANS = 60;

// Battles. Each follows from its number, the latest have the highest.

constexpr std::chrono::minutes BETWEEN_BATTLES(47);
// 45 battles of 47 minutes each reach back a little more than 35 hours.
constexpr uint64_t REMEMBERED = 45;

// Nothing of it is stored. BattleOf makes it anew from the number whenever it is asked for, so the
// list and the details of a battle agree as long as the squads stay the same.
struct Battle {
  uint64_t id = 0;
  uint32_t colossus = 0;
  uint64_t winner = 0;
  uint64_t loser = 0;
  std::vector<uint64_t> winners;
  std::vector<uint64_t> losers;
  /// So many of the winners, the last ones; of the losers all.
  size_t fallen = 0;
};

/// Who fights for a clan.
std::vector<uint64_t> SquadOf(GameServer& server, uint64_t clan) {
  constexpr size_t SEATS = 5;
  const practice::Clan* own = practice::OwnClan(server);
  // The player's own clan is taken with the members it has now, any other is made from its number.
  auto members = own && own->Id() == clan ? own->members : practice::MakeClan(server, clan).members;
  // A clan with fewer members than seats sends all it has; resize must not grow the list, or
  // players with the number 0 would fight.
  members.resize(std::min(members.size(), SEATS));
  return members;
}

// Counts the whole spans of 47 minutes since the clock's epoch, so a new battle appears every 47
// minutes without anything having to start it.
uint64_t LatestBattle() {
  return static_cast<uint64_t>(std::chrono::system_clock::now().time_since_epoch() / BETWEEN_BATTLES);
}

Battle BattleOf(GameServer& server, uint64_t id) {
  constexpr uint64_t RIVALS = 12;
  Battle battle{.id = id};
  const auto colossi = static_cast<uint64_t>(practice::Content(server).Tables().colossus_size());
  battle.colossus = static_cast<uint32_t>(1 + id % colossi);
  // 7 and 12 have no common divisor, so twelve battles in a row have twelve different winners.
  // Battle 100 gives 700 % 12 = 4, the fifth clan.
  battle.winner = practice::FIRST_CLAN + id * 7 % RIVALS;
  // The step from winner to loser lies between 1 and 11, never a full round of 12, so no clan
  // fights itself. In battle 100 it is 1 + 100 % 11 = 2, which leads from clan 4 to clan 6,
  // counted from the first.
  battle.loser = practice::FIRST_CLAN + (id * 7 + 1 + id % (RIVALS - 1)) % RIVALS;
  battle.winners = SquadOf(server, battle.winner);
  battle.losers = SquadOf(server, battle.loser);
  // The remainder is smaller than the squad, so at least one winner is left standing.
  battle.fallen = id % battle.winners.size();
  return battle;
}

void TellBattle(GameServer& server, const Battle& battle, ProtoGetColossusBattlesAns::ColossusBattle& told) {
  // Between 200 and 1099 points. Battle 100 brings 200 + 3700 % 900 = 300, and its loser gets
  // -150.
  const auto points = static_cast<int64_t>(200 + battle.id * 37 % 900);
  told.set_battle_id(battle.id);
  // The reverse of LatestBattle: the milliseconds from the epoch to the start of the battle's
  // span.
  told.set_battle_date(battle.id * static_cast<uint64_t>(std::chrono::milliseconds(BETWEEN_BATTLES).count()));
  told.set_colossus_id(battle.colossus);
  const auto tell = [&server](uint64_t clan, int64_t won, size_t felled, auto& side) {
    *side.mutable_clan_info() = practice::ShortClan(server, clan);
    // The order counts: first the points, then how many of the other side were felled. The winners
    // have felled all losers, the losers only the fallen winners.
    side.add_scores(won);
    side.add_scores(static_cast<int64_t>(felled));
  };
  tell(battle.winner, points, battle.losers.size(), *told.mutable_clan_winner());
  tell(battle.loser, -points / 2, battle.fallen, *told.mutable_clan_loser());
}

void TellBattles(GameServer& server, const ProtoGetColossusBattlesCmd& request,
                 ProtoGetColossusBattlesAns& answer) {
  constexpr size_t PAGE = 15;
  const practice::Clan* own = practice::OwnClan(server);
  std::vector<Battle> battles;
  const uint64_t latest = LatestBattle();
  // Goes from the newest back, so the pages begin with the latest battle.
  for (uint64_t id = latest; id > latest - REMEMBERED; --id) {
    Battle battle = BattleOf(server, id);
    const bool isOwn = own && (battle.winner == own->Id() || battle.loser == own->Id());
    // Colossus 0 stands for all of them. A player without a clan who asks for his clan's battles
    // gets an empty list.
    if ((isOwn || !request.clan_battles()) &&
        (request.colossus_id() == 0 || request.colossus_id() == battle.colossus)) {
      battles.push_back(std::move(battle));
    }
  }
  // Pages count from 0. A page beyond the end leaves the loop without a step, and the answer
  // without battles.
  const size_t first = request.page_number() * PAGE;
  for (size_t i = first; i < std::min(first + PAGE, battles.size()); ++i) {
    TellBattle(server, battles[i], *answer.add_battle_list());
  }
  answer.set_page_number(request.page_number());
  // 0 says that nothing follows. With all 45 battles, page 1 is followed by 2, and after page 2
  // comes 0, since 30 + 15 is not below 45.
  answer.set_next_page_number(first + PAGE < battles.size() ? request.page_number() + 1 : 0);
}

void TellSquads(GameServer& server, const ProtoGetColossusBattleInfoCmd& request,
                ProtoGetColossusBattleInfoAns& answer) {
  const Battle battle = BattleOf(server, request.battle_id());
  const auto tell = [&](uint64_t clan, const std::vector<uint64_t>& squad,
                        const std::vector<uint64_t>& rivals, size_t standing) {
    for (size_t i = 0; i < squad.size(); ++i) {
      auto& fighter = *answer.add_participants();
      fighter.set_clan_id(clan);
      fighter.set_user_id(squad[i]);
      fighter.set_nick(practice::Person(server, squad[i]).nick());
      fighter.set_doll_id(practice::DOLLS + 1 + squad[i] % 3);
      fighter.set_position(static_cast<int32_t>(i));
      // The first ones in the squad stand and have no killer. The rest fell to the rival in the
      // same seat, counted round if there are fewer rivals: of five winners with two fallen, seats
      // 3 and 4 have killers.
      fighter.set_killer_id(i < standing ? 0 : rivals[i % rivals.size()]);
    }
  };
  tell(battle.winner, battle.winners, battle.losers, battle.winners.size() - battle.fallen);
  tell(battle.loser, battle.losers, battle.winners, 0);
}

// Ratings

std::vector<uint64_t> Clans(GameServer& server) {
  std::vector<uint64_t> clans;
  for (uint64_t id = practice::FIRST_CLAN; id < practice::FIRST_CLAN + CLANS; ++id) {
    clans.push_back(id);
  }
  const practice::Clan* own = practice::OwnClan(server);
  // The player's clan may be one of the first sixty already, and must not be listed twice.
  if (own && std::ranges::count(clans, own->Id()) == 0) {
    clans.push_back(own->Id());
  }
  return clans;
}

/// What a clan has won in battles for this colossus.
int64_t PointsOf(uint64_t clan, uint32_t colossus) {
  // A clan from outside the usual ones, such as the player's own, has won nothing and so ranks
  // below the others, who have at least 1200.
  if (clan >= practice::FIRST_CLAN + CLANS) {
    return 0;
  }
  // The remainder is taken before the multiplication, so the points go from 1200 to 1200 + 126 *
  // 370 = 47820 in steps of 370.
  return static_cast<int64_t>(1200 + (clan * 37 + colossus * 61) % 127 * 370);
}

/// The best first.
template <class Rating>
void Rank(google::protobuf::RepeatedPtrField<Rating>& rating) {
  // Clans with equal points keep the order they were added in, so the same request gives the same
  // ranking. Each entry needs its first score before this is called.
  std::stable_sort(rating.begin(), rating.end(),
                   [](const auto& one, const auto& other) { return one.scores(0) > other.scores(0); });
}

void TellColossusRating(GameServer& server, const ProtoGetColossusRatingCmd& request,
                        ProtoGetColossusRatingAns& answer) {
  for (const uint64_t clan : Clans(server)) {
    auto& rating = *answer.add_rating();
    *rating.mutable_clan_info() = practice::TellClan(server, clan);
    rating.add_scores(PointsOf(clan, request.colossus_id()));
  }
  Rank(*answer.mutable_rating());
}

const practice::PlayerScript ANSWERS([](GameServer& server) {
  server.On(COLOSSUS, GET_COLOSSUS_BATTLES, TellBattles);
  server.On(COLOSSUS, GET_COLOSSUS_BATTLE_INFO, TellSquads);
  server.On(COLOSSUS, GET_COLOSSUS_RATING, TellColossusRating);
});

}  // namespace
