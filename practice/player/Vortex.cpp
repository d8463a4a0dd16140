/*
 * Lets the player into a fight of two mages against two, and pays him if he wins. EnterVortex
 * picks the other three by a running number, hands the fight its rules as a FightMode, and answers
 * with the search time or an error. The functions in the mode run later, when the fight needs
 * them: one dresses a fighter, the other settles the profit. Greatness keeps the running number
 * and the victories from one fight to the next.
 */
#include <algorithm>
#include <map>
#include <set>

#include "practice/ContentServer.h"
#include "practice/Fights.h"
#include "practice/Keeping.h"
#include "practice/Letters.h"
#include "practice/PartyFights.h"
#include "practice/Player.h"
#include "practice/Purse.h"
#include "practice/World.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModRating.pb.h"

using namespace protocol::combat;
using practice::GameServer;
using practice::Referee;
using protocol::consts::RATING;
using std::chrono::milliseconds;
namespace dic = protocol::dic;
namespace party = protocol::partycombat;
namespace rating = protocol::rating;

namespace {

/// What the player has done for his fame, and the gift for those who like him.
struct Greatness {
  uint32_t victories = 0;
  uint32_t set = 1;
  std::set<uint64_t> voted;
  // The number of the last mage drawn. It goes up by three with each entry, so the next fight has
  // other mages.
  uint32_t lastMate = 60;
};
const practice::PlayerKept<Greatness> KEPT("greatness", [](practice::Fields& fields, Greatness& greatness) {
  fields("victories", greatness.victories)("set", greatness.set)("voted", greatness.voted)(
      "lastMate", greatness.lastMate);
});
const practice::PlayerDay NEW_VOTES([](GameServer& server) { server.Remembered<Greatness>().voted.clear(); });

// The fight

/// Each mage has a colour of his own, and what the vortex lends him.
void Dress(GameServer& server, Referee::Fighter& fighter) {
  constexpr int OWN_SPELLS = 2;
  constexpr int BOOST = 20;
  // Three numbers in a row get three different colours: 61, 62 and 63 leave 1, 2 and 0.
  fighter.info.set_stone_type(static_cast<StonesTypes>(RED + fighter.Id() % 3));
  fighter.info.mutable_user_skills(Referee::MAX_BOOST)->set_absolute_value(BOOST);
  // Spells that come from an artikul go first. If the list were cut before, they could take the
  // places of the two own spells that may stay.
  std::erase_if(fighter.spells, [](const auto& spell) { return spell.told.spell_key().artikul_id() != 0; });
  // Takes the smaller size, so a mage with one spell isn't given an empty second one. With the two
  // lent spells nobody has more than four.
  fighter.spells.resize(std::min<size_t>(fighter.spells.size(), OWN_SPELLS));
  for (const uint32_t lent : {31, 32}) {
    fighter.spells.push_back(practice::SpellOf(server, lent, 1));
  }
}

void EnterVortex(GameServer& server, const party::ProtoRequestCombatCmd&,
                 party::ProtoRequestCombatAns& answer) {
  constexpr milliseconds SEARCH(3000);
  constexpr uint32_t MAGES = 4;
  const auto& hero = server.Remembered<practice::Hero>();
  const auto& level = practice::GetRow<dic::UserLevelDic>(server, hero.info.level());
  const auto& price = HasBattleAccount(server) ? level.party_combat_battle_cost() : level.party_combat_cost();
  // A reference, so each call of next moves the remembered number on, even if the fight then can't
  // begin.
  uint32_t& last = server.Remembered<Greatness>().lastMate;
  const auto next = [&] { return practice::FighterOf(server, ++last); };
  practice::FightMode mode;
  mode.service = protocol::consts::PARTY_COMBAT;
  mode.state = protocol::main::PARTY_COMBAT;
  mode.type = PARTY_COMBAT;
  mode.mates = {next()};
  mode.rival = next();
  mode.rivals = {next()};
  mode.prepare = [&server](Referee::Fighter& fighter) { Dress(server, fighter); };
  // Captures only the server, since the local names here are gone when the fight ends. The hero is
  // looked up again, and his level at that time counts.
  mode.end = [&server](bool isWin) {
    PlayerProfit profit;
    if (isWin) {
      // At level 10 this is 120 + 50 = 170, paid both as money and as experience. A lost fight
      // returns an empty profit and counts no victory.
      const uint32_t worth = 120 + 5 * server.Remembered<practice::Hero>().info.level();
      profit.mutable_resources()->set_money_game(worth);
      profit.set_experience(static_cast<int32_t>(worth));
      AddRating(server, 0, profit);
      Reward(server, profit);
      ++server.Remembered<Greatness>().victories;
    }
    return profit;
  };
  answer.set_error_code(server.Remembered<practice::Fights>().Begin(std::move(mode), price, SEARCH));
  // The client hears of a search only if the fight was accepted.
  if (answer.error_code() == 0) {
    answer.set_time_out(static_cast<uint64_t>(SEARCH.count()));
    // The player himself is the one who has joined; a mate and two rivals make up the four.
    answer.mutable_join_info()->set_joined_players(1);
    answer.mutable_join_info()->set_total_players(MAGES);
  }
}
const practice::PartyFight VORTEX(PARTY_COMBAT, EnterVortex);

}  // namespace
