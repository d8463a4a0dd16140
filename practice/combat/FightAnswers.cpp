/*
 * Starts fights against monsters and arena rivals, and passes what the client does in them on to
 * the player's Fights. To start one, a handler fills a FightMode with the rival and with callbacks
 * for the end, and hands it to Begin with the price. The end callback works out the profit, and
 * only a victory brings any. What is dropped goes into the player's Items at a place of its own
 * and is listed in that profit. Several orders change or end a fight that is going on, and fail if
 * there is none.
 */
#include <algorithm>
#include <array>
#include <cstdlib>
#include <stdexcept>

#include "practice/combat/Fights.h"
#include "practice/competition/ThemeDuel.h"
#include "practice/content/ContentServer.h"
#include "practice/items/Items.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "practice/world/Isles.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModPartyCombat.pb.h"

using namespace protocol::combat;
using practice::Fights;
using practice::GameServer;
using practice::Purse;
using protocol::consts::STONE_GAME;
using protocol::consts::WORLD;
using std::chrono::milliseconds;
namespace dic = protocol::dic;

namespace {

using Kinds = std::vector<std::pair<uint32_t, uint32_t>>;

/// What a monster leaves behind: kinds of items, and how many of each.
struct Loot {
  // The monster's number is the key by which DropLoot finds the entry; the items are pairs of kind
  // and count.
  uint32_t monster;
  Kinds items;
};

/// It lies there until the player takes it, or fights again.
void Drop(GameServer& server, const Kinds& kinds, PlayerProfit& profit) {
  using practice::Place;
  constexpr Place PLACE{Place::DROP, protocol::main::DEFAULT_DROP};
  auto& items = server.Remembered<practice::Items>();
  for (const auto& [kind, count] : kinds) {
    items.Give(kind, count, PLACE);
  }
  // The items are read back from the drop after they are given, since the client needs the items
  // themselves and not just kinds and counts.
  for (const practice::Item* item : items.InDrop(PLACE.slot)) {
    *profit.add_drop_items() = item->info;
  }
}

// Monster 101, for instance, leaves one item of kind 22 and four of kind 12. A monster that isn't
// in the table adds nothing, but Drop is still called with an empty list.
void DropLoot(GameServer& server, uint32_t monster, PlayerProfit& profit) {
  static const std::vector<Loot> LOOT{{101, {{22, 1}, {12, 4}}},         {102, {{51, 2}, {12, 2}}},
                                      {103, {{31, 3}, {5, 1}}},          {104, {{4, 1}, {35, 1}}},
                                      {105, {{34, 2}, {26, 1}}},         {106, {{28, 1}}},
                                      {107, {{11, 1}, {5, 2}}},          {108, {{33, 2}, {32, 3}}},
                                      {109, {{24, 1}, {32, 4}}},         {110, {{31, 4}}},
                                      {111, {{5, 2}, {31, 2}}},          {112, {{45, 1}, {34, 3}, {52, 1}}},
                                      {120, {{23, 1}, {33, 3}, {35, 2}}}};
  const auto found = std::ranges::find(LOOT, monster, &Loot::monster);
  Drop(server, found == LOOT.end() ? Kinds() : found->items, profit);
}

/// Whoever loses in the arena against somebody as strong leaves something of his.
void DropPrize(GameServer& server, uint64_t rival, PlayerProfit& profit) {
  constexpr std::array<uint32_t, 5> PRIZES{51, 5, 34, 31, 35};
  // The rival's id picks the prize, so the same rival always leaves the same kind: id 13 gives 13
  // % 5 = 3, and that is kind 31.
  Drop(server, {{PRIZES[rival % PRIZES.size()], 1}}, profit);
}

void AttackMonster(GameServer& server, const protocol::world::ProtoAttackMonsterCmd& request,
                   ProtoRequestCombatAns& answer) {
  const uint64_t owner = request.owner_id();
  const uint32_t monster = practice::Opponent(server, owner);
  // Zero means that there is nobody to fight at this owner's.
  if (!monster) {
    answer.set_error_code(COMMON_ERROR);
    return;
  }
  const auto& row = practice::GetRow<dic::MonsterDic>(server, monster);
  practice::FightMode mode;
  mode.rival = practice::FighterOfMonster(server, monster);
  // The rival must be set before this call, which is given the whole mode.
  MatchRival(server, mode);
  // This runs when the fight is over, long after the handler has returned. The row is captured by
  // reference, which works because it refers to the content's table and not to a local copy.
  mode.end = [&server, &row](bool isWin) {
    PlayerProfit profit;
    if (isWin) {
      *profit.mutable_resources() = row.resource_reward();
      profit.set_experience(static_cast<int32_t>(row.reward_exp()));
      AddRating(server, LevelsAbove(server, row.level()), profit);
      // The loot comes after the reward, so Reward sees a profit without dropped items; Drop gives
      // those to the player itself.
      Reward(server, profit);
      DropLoot(server, row.monster_id(), profit);
    }
    return profit;
  };
  mode.after = [&server, owner](bool isWin) {
    // After a defeat he is still there, and another attack must find him.
    if (isWin) {
      // He must be beaten before TellLair is asked, so that the news shows the lair as it is after
      // the victory.
      practice::Beat(server, owner);
      protocol::world::ProtoIsleMonsterInfoChangedEvt news;
      news.set_owner_id(owner);
      *news.mutable_monster_info() = practice::TellLair(server, owner);
      server.Push(WORLD, protocol::world::ISLE_MONSTER_INFO_CHANGED, news);
    }
  };
  // The row has two prices, and a battle account decides which one is asked.
  const auto& price = HasBattleAccount(server) ? row.attack_battle_price() : row.attack_price();
  // The last argument is the time for the search. A monster needs none, whereas the arena passes
  // three seconds.
  answer.set_error_code(server.Remembered<Fights>().Begin(std::move(mode), price, {}));
}

struct ArenaRivals {
  // The id of the last rival. FindRival counts up before it looks, so the first one tried is 11.
  uint64_t last = 10;
};
const practice::PlayerKept<ArenaRivals> KEPT("arenaRivals",
                                             [](practice::Fields& fields, ArenaRivals& rivals) {
                                               fields("last", rivals.last);
                                             });

void EnterArena(GameServer& server, const ProtoRequestCombatCmd& request, ProtoRequestCombatAns& answer) {
  // Theme duels come with the same request but have their own rules, so they leave here before
  // anything is looked up or priced.
  if (request.combat_kind() == THEMEDUEL_COMBAT) {
    return practice::EnterThemeDuel(server, request, answer);
  }
  constexpr milliseconds SEARCH(3000);
  const bool isByPower = request.combat_type() == ProtoRequestCombatCmd::ARENA_EQUAL_COMBAT;
  const auto& hero = server.Remembered<practice::Hero>();
  const auto& level = practice::GetRow<dic::UserLevelDic>(server, hero.info.level());
  const bool isCheaper = HasBattleAccount(server);
  // Four prices, all from the row of the player's own level: by equal power or by level, and each
  // with or without a battle account.
  const auto& price = isByPower   ? isCheaper ? level.arena_equal_battle_cost() : level.arena_equal_cost()
                        : isCheaper ? level.arena_level_battle_cost()
                                  : level.arena_level_cost();
  practice::FightMode mode;
  // The rival is at most one level above or below the player, in both kinds of arena fight. The
  // search moves on even if Begin then refuses the fight, so the next request meets somebody else.
  mode.rival = practice::FighterOf(server, practice::FindRival(server, 1));
  MatchRival(server, mode);
  mode.details = {static_cast<uint64_t>(request.combat_type())};
  // Level and id are copied out now, because the mode is moved into Begin and the end callback
  // needs both.
  const uint32_t rivalLevel = mode.rival.info.user_info().level();
  const uint64_t rival = mode.rival.info.user_info().user_id();
  mode.end = [&server, rivalLevel, rival, isByPower](bool isWin) {
    PlayerProfit profit;
    if (isWin) {
      // As much as a monster of his level brings.
      const uint32_t worth = 60 + 5 * rivalLevel;
      // The same number serves as money and as experience: a rival of level 4 is worth 60 + 5 * 4
      // = 80 of each.
      profit.mutable_resources()->set_money_game(worth);
      profit.set_experience(static_cast<int32_t>(worth));
      AddRating(server, LevelsAbove(server, rivalLevel), profit, protocol::rating::MARSHAL);
      Reward(server, profit);
      if (isByPower) {
        DropPrize(server, rival, profit);
      }
    }
    return profit;
  };
  answer.set_error_code(server.Remembered<Fights>().Begin(std::move(mode), price, SEARCH));
  if (answer.error_code() == 0) {
    constexpr int32_t ARENA_HINT = 945;
    practice::ForgetHint(server, ARENA_HINT);
    // The client is told the same three seconds that Begin was given for the search.
    answer.set_time_out(static_cast<uint64_t>(SEARCH.count()));
  }
}

const practice::PlayerScript FIGHTS([](GameServer& server) {
  server.On(WORLD, protocol::world::ATTACK_MONSTER, AttackMonster);
  server.On(STONE_GAME, PUT_JOIN_REQUEST, EnterArena);
  server.On(STONE_GAME, JOIN_TO_COMBAT, [](GameServer& server, ProtoJoinToCombatAns& answer) {
    server.Remembered<Fights>().Join(answer);
  });
  server.On(protocol::consts::PARTY_COMBAT, JOIN_TO_COMBAT,
            [](GameServer& server, protocol::partycombat::ProtoJoinToCombatAns& answer) {
              // This module has an answer type of its own, so the join is done with the ordinary
              // answer, and the error and the contents are then carried over.
              ProtoJoinToCombatAns joined;
              server.Remembered<Fights>().Join(joined);
              answer.set_error_code(joined.error_code());
              *answer.mutable_answer() = std::move(*joined.mutable_answer());
            });
  // From here on both modules work alike, so they share the handlers for actions and for closing
  // the result.
  for (const int module : {STONE_GAME, protocol::consts::PARTY_COMBAT}) {
    server.On(module, PLAYER_ACTION,
              [](GameServer& server, const ProtoPlayerActionCmd& request, protocol::ProtoDefaultAns& answer) {
                answer.set_error_code(server.Remembered<Fights>().Act(request));
              });
    server.On(module, REWARDS_GOT, [](GameServer& server, protocol::ProtoEmptyAns&) {
      server.Remembered<Fights>().CloseResult();
    });
  }
});

// For orders that need a fight: it either returns Fights with a current one or throws, so callers
// may use Current without a check.
Fights& Running(GameServer& server) {
  auto& fights = server.Remembered<Fights>();
  return fights.Current() ? fights : throw std::runtime_error("Nobody fights");
}

// Side 0 is the player and side 1 his rival, as the two orders below use it. The number is read
// before the fight is looked up, so a missing number is reported first. Tell comes after Set, so
// that the new number is what gets told.
void SetNumber(GameServer& server, std::istream& words, int side, practice::Referee::Numbers which) {
  int amount = 0;
  if (!(words >> amount)) {
    throw std::runtime_error("There a number is missing, like 10");
  }
  Fights& fights = Running(server);
  fights.Current()->Set(side, which, amount);
  fights.Tell();
}

const practice::PlayerOrder RIVAL("rival", "HEALTH: what the other fighter has left",
                                  [](GameServer& server, std::istream& words) {
                                    SetNumber(server, words, 1, practice::Referee::HEALTH);
                                  });
const practice::PlayerOrder MANA("mana", "AMOUNT: what the player has for spells in this fight",
                                 [](GameServer& server, std::istream& words) {
                                   SetNumber(server, words, 0, practice::Referee::MANA);
                                 });

const practice::PlayerOrder TURN("turn", "SECONDS: how long turns last, from the next one on",
                                 [](GameServer& server, std::istream& words) {
                                   int seconds = 0;
                                   if (!(words >> seconds) || seconds < 1) {
                                     throw std::runtime_error("turn wants a number like 5");
                                   }
                                   // These rules are remembered for everybody and not for this
                                   // player alone, so the order changes the turns of others too.
                                   auto& rules =
                                       server.Remembered<practice::FightRules>(GameServer::EVERYBODY);
                                   rules.turn = rules.lessonTurn = std::chrono::seconds(seconds);
                                 });

void EndFight(GameServer& server, std::istream& words) {
  std::string end;
  words >> end;
  // If the word is missing, end stays empty and is refused here like any wrong word.
  if (end != "won" && end != "lost" && end != "cancelled") {
    throw std::runtime_error("fight wants its end: won, lost or cancelled");
  }
  Fights& fights = Running(server);
  // Cancelling works before the player has joined, but a victory or defeat needs a fight that he
  // is in.
  if (end == "cancelled") {
    fights.Terminate();
  } else if (!fights.IsJoined()) {
    throw std::runtime_error("He hasn't joined his fight yet");
  } else {
    fights.End(end == "won");
  }
}
const practice::PlayerOrder FIGHT("fight", "won|lost|cancelled: it ends now, the last one without a result",
                                  EndFight);

}  // namespace

uint64_t practice::FindRival(GameServer& server, int levels) {
  // A reference to the remembered number, so each step of the search is kept and the next call
  // goes on from there.
  uint64_t& last = server.Remembered<ArenaRivals>().last;
  // Nobody fights his own twin.
  const uint32_t look = server.Remembered<practice::Hero>().info.apr_id();
  // The difference counts in both directions, and the limit itself still suits: with 1, a player
  // of level 5 meets levels 4 to 6.
  const auto suits = [&](const protocol::UserInfo& person) {
    return person.apr_id() != look && std::abs(LevelsAbove(server, person.level())) <= levels;
  };
  // Moves on at least once, so the last rival isn't offered again at once. If last is 10, 11 looks
  // like the player and 12 is too strong, 13 is returned and the next search begins at 14. The
  // loop ends only at somebody who suits.
  do {
    ++last;
  } while (!suits(practice::Person(server, last)));
  return last;
}
