// A boss's minion bars the player's way, who fights him or pays.

#include <istream>
#include <stdexcept>

#include "practice/clans/Boss.h"
#include "practice/combat/Fights.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "practice/world/Isles.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicPlayer.pb.h"

using namespace protocol::boss;
using protocol::consts::BOSS;
using protocol::main::WAITING_MINION_BATTLE;

namespace practice {
namespace {

using namespace std::chrono_literals;

// The row, the rival in the fight and the monster told to the client all go by this one id, so
// they stay the same creature.
constexpr uint32_t WICK = 105;
constexpr std::chrono::milliseconds WAITS = 2min;

struct BossMinion {
  /// He is there until then.
  Timer attack;
};
/// He doesn't wait for another server.
const PlayerForgets<BossMinion> FORGOTTEN;

const protocol::dic::MonsterDic& Row(GameServer& server) {
  return GetRow<protocol::dic::MonsterDic>(server, WICK);
}

// The timer and the business go together. With only the timer gone the player would stay busy with
// nobody before him; with only the business gone the minion would still count as there.
void Leave(GameServer& server) {
  server.Remembered<BossMinion>().attack = {};
  server.Remembered<Business>().End(WAITING_MINION_BATTLE);
}

FightMode FightWithMinion(GameServer& server) {
  const auto& row = Row(server);
  FightMode mode;
  mode.type = protocol::combat::MINION_COMBAT;
  mode.rival = FighterOfMonster(server, WICK);
  // A loss gives an empty profit. The row and the server are held by reference and must outlive
  // the fight.
  mode.end = [&server, &row](bool isWin) {
    protocol::combat::PlayerProfit profit;
    if (isWin) {
      *profit.mutable_resources() = row.resource_reward();
      profit.set_experience(static_cast<int32_t>(row.reward_exp()));
      AddRating(server, LevelsAbove(server, row.level()), profit);
      Reward(server, profit);
    }
    return profit;
  };
  return mode;
}

/// Keeps the player busy, who comes back to him after a lost line.
bool Wait(GameServer& server) {
  // The numbers are worked out whenever they are asked for, so a player who comes back gets the
  // time left by then, not the whole two minutes.
  return server.Remembered<Business>().Begin(WAITING_MINION_BATTLE, [&server] {
    return std::vector<uint64_t>{server.Remembered<BossMinion>().attack.Left(), WICK};
  });
}

void AttackPlayer(GameServer& server) {
  // Waiting is a business itself and has to end before the fight begins. The price below is empty:
  // being attacked costs the player nothing.
  Leave(server);
  server.Remembered<Fights>().Begin(FightWithMinion(server), {}, 0ms);
}

/// Whoever attacks first pays for it.
void Fight(GameServer& server, MinionJumpToCombatAns& answer) {
  if (!server.Remembered<BossMinion>().attack.IsOn()) {
    answer.set_error_code(MINION_JUMP_TO_COMBAT_NOT_ALLOWED);
    return;
  }
  // The battle account decides which of the row's two prices holds.
  const auto& price =
      HasBattleAccount(server) ? Row(server).attack_battle_price() : Row(server).attack_price();
  // The business ends first to make way for the fight, but the timer runs on. If Begin refuses,
  // the player waits again with the time he had: with 50 seconds left, he doesn't get two new
  // minutes.
  server.Remembered<Business>().End(WAITING_MINION_BATTLE);
  answer.set_ext_error_code(server.Remembered<Fights>().Begin(FightWithMinion(server), price, 0ms));
  if (answer.ext_error_code()) {
    Wait(server);
  } else {
    // The fight has begun, so the timer must go, or AttackPlayer would start another one when it
    // runs out.
    server.Remembered<BossMinion>().attack = {};
  }
}

void PayOff(GameServer& server, MinionAttackCancelAns& answer) {
  if (!server.Remembered<BossMinion>().attack.IsOn()) {
    answer.set_error_code(CANCEL_MINION_ATTACK_NOT_ALLOWED);
    return;
  }
  const auto& price = HasBattleAccount(server) ? Row(server).kick_battle_price() : Row(server).kick_price();
  answer.set_ext_error_code(Pay(server.Remembered<Purse>(), price));
  // The minion leaves only once he is paid. After a failed payment he stays, and his timer runs
  // on.
  if (!answer.ext_error_code()) {
    Leave(server);
  }
}

const PlayerScript MINION([](GameServer& server) {
  server.On(BOSS, MINION_JUMP_TO_COMBAT, Fight);
  server.On(BOSS, MINION_ATTACK_CANCEL, PayOff);
});

const PlayerOrder SENT("minion", "one of the boss's minions bars the player's way",
                       [](GameServer& server, std::istream&) {
                         if (!SendBossMinion(server)) {
                           throw std::runtime_error("minion wants a player who does nothing else");
                         }
                       });

}  // namespace

bool SendBossMinion(GameServer& server) {
  // Nobody is called away from his spoils.
  if (server.Remembered<Business>().Tell().state() != protocol::main::IDLE ||
      server.Remembered<Fights>().IsResultOpen() || !Wait(server)) {
    return false;
  }
  server.Remembered<BossMinion>().attack = server.After(WAITS, [&server] { AttackPlayer(server); });
  MinionAttackEvt news;
  news.set_backtimer(server.Remembered<BossMinion>().attack.Left());
  *news.mutable_monster_info() = TellMonster(WICK);
  server.PushBehind(BOSS, MINION_ATTACK_EVT, news);
  return true;
}

void CallOffBossMinion(GameServer& server) {
  // Without a minion nothing happens, so this can be called whether or not one is there, and the
  // client hears only of one who really leaves.
  if (server.Remembered<BossMinion>().attack.IsOn()) {
    Leave(server);
    server.PushBehind(BOSS, MINION_ATTACK_SERVER_CANCELATION_EVT, MinionAttackServerCancelationEvt());
  }
}

}  // namespace practice
