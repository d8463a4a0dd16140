/*
 * Lets the player pay to search a cave, where he finds crystals and monsters in turn. A kept
 * counter decides: odd searches give crystals by the level of his cave building, even ones put a
 * monster into the lair. While it is there, further searches are refused. Both requests work on
 * this one lair, and `TellCave` describes it for the answer as well as for the event.
 */
#include "practice/liveops/Letters.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "practice/world/Isles.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCave.pb.h"

using namespace protocol::cave;
using practice::GameServer;
using practice::Purse;
using protocol::consts::CAVE;

namespace {

constexpr uint64_t CAVE_OWNER = 0;
constexpr uint32_t BATTLE_ACCOUNT = 1;
constexpr uint32_t CRYSTALS_FOR_A_LEVEL = 25;

struct Searches {
  uint32_t count = 0;
};
// Kept so that the turns go on where they were with the next server.
const practice::PlayerKept<Searches> KEPT("searches", [](practice::Fields& fields, Searches& searches) {
  fields("count", searches.count);
});

/// Each time another one, but nobody who is too strong for him.
uint32_t WhoWakes(GameServer& server, uint32_t turn) {
  std::vector<uint32_t> monsters{103, practice::GARDEN_PARTY, 104, 105, 106, 107, 108, 109};
  const uint32_t strongest = server.Remembered<practice::Hero>().info.level() + 1;
  // One level above the hero is still allowed: at level 4 he may meet monsters up to level 5.
  std::erase_if(monsters, [&](uint32_t monster) {
    return practice::GetRow<protocol::dic::MonsterDic>(server, monster).level() > strongest;
  });
  // Goes round what is left: with three monsters, turns 1, 2, 3 and 4 take places 1, 2, 0 and 1.
  // At least one must remain, since the remainder needs a size above zero.
  return monsters.at(turn % monsters.size());
}

ProtoGetCaveInfoAns TellCave(GameServer& server) {
  ProtoGetCaveInfoAns info;
  const auto monster = practice::TellLair(server, CAVE_OWNER);
  info.set_monster_id(monster.monster_id());
  *info.mutable_artikul_stack_sizes() = monster.artikul_stack_sizes();
  return info;
}

void Search(GameServer& server, ProtoSearchCaveAns& answer) {
  practice::Lair& lair = practice::LairOf(server, CAVE_OWNER);
  // Checked before paying, so a refused search costs nothing.
  if (lair.monster) {
    answer.set_error_code(ProtoSearchCaveAns::ACCUPIED_BY_MONSTER);
    return;
  }
  const auto& hero = server.Remembered<practice::Hero>();
  const uint32_t level =
      Building(server, hero.info.user_id(), protocol::consts::BUILDING_CAVE).building_info().level();
  const auto& row = practice::GetRow<protocol::dic::CaveLevelDic>(server, level);
  const bool isCheaper = server.Remembered<practice::Accounts>().Has(BATTLE_ACCOUNT);
  auto& purse = server.Remembered<Purse>();
  answer.set_error_code(Pay(purse, isCheaper ? row.search_battle_price() : row.search_price()));
  if (answer.error_code() != 0) {
    return;
  }
  // Every second time somebody sits on the treasure.
  const uint32_t search = ++server.Remembered<Searches>().count;
  if (search % 2) {
    protocol::ResourceSet found;
    // At level 3 the purse gets 75, and the reward below says 7500.
    found.set_money_game(CRYSTALS_FOR_A_LEVEL * level);
    Earn(purse, found);
    // In hundredths.
    *answer.add_rewards() =
        practice::Reward(protocol::consts::CRYSTALS_REWARD, {100 * CRYSTALS_FOR_A_LEVEL * level});
    return;
  }
  // Searches 2, 4 and 6 become turns 1, 2 and 3. Undivided, even numbers would skip every second
  // monster in a list of even length.
  lair.monster = WhoWakes(server, search / 2);
  // Only after the monster is set, as `TellCave` reads it from the lair.
  const ProtoGetCaveInfoAns info = TellCave(server);
  answer.set_monster_id(info.monster_id());
  *answer.mutable_artikul_stack_sizes() = info.artikul_stack_sizes();
  // Before the answer it would never offer a fight.
  server.PushBehind(CAVE, NEW_MONSTER_IN_CAVE, info);
}

const practice::PlayerScript CAVE_ANSWERS([](GameServer& server) {
  server.On(CAVE, GET_CAVE_INFO,
            [](GameServer& server, ProtoGetCaveInfoAns& answer) { answer = TellCave(server); });
  server.On(CAVE, SEARCH_CAVE, Search);
});

}  // namespace
