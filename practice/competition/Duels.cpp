// One player attacks another, who may buy himself off before the fight begins. Whoever was beaten comes back
// for revenge.

#include <cstdlib>

#include "engine/Rounding.h"
#include "practice/clans/Talk.h"
#include "practice/combat/Fights.h"
#include "practice/competition/Ratings.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModDuel.pb.h"

using namespace protocol::duel;
using practice::Business;
using practice::GameServer;
using protocol::combat::PlayerProfit;
using std::chrono::milliseconds;
namespace dic = protocol::dic;

namespace {

// The one type on offer: it is told to the client and picks the row with the prices.
constexpr uint32_t TYPE = 1;
constexpr milliseconds BEFORE_ATTACK(10'000);
constexpr milliseconds BEFORE_REVENGE(15'000);
// How long a beaten rival waits before he comes, and again whenever the player has no time. With
// the countdown, revenge begins 35 seconds after the defeat at the earliest.
constexpr milliseconds REST(20'000);

/// The duel that was announced, and who has yet to take revenge.
struct Duel {
  void Keep(practice::Fields& fields);

  // Both stay after the duel is over. Whether one is still to come is seen from start alone.
  uint64_t attacker = 0;
  uint64_t defender = 0;
  practice::Timer start;
  /// What the player has paid for it, until it begins.
  protocol::ResourceSet price;
  /// Who was beaten, until he comes back; 0: nobody.
  uint64_t beaten = 0;
  // On as long as somebody waits for his revenge; beaten says who.
  practice::Timer revenge;
};
const practice::PlayerKept<Duel> KEPT("duel");

// The stronger the opponent, the more it costs, and the more it brings.

float AttackCoefficient(GameServer& server, uint64_t opponent) {
  // Level 5 gives 1.5, so the attack costs half as much again as its row says.
  return 1 + 0.1F * static_cast<float>(practice::Person(server, opponent).level());
}
constexpr float PAYOFF_COEFFICIENT = 1.5F;

uint32_t Prize(GameServer& server, uint64_t opponent) {
  // Level 5 brings 200.
  return 100 + 20 * practice::Person(server, opponent).level();
}

void TellDuels(GameServer& server, const ProtoGetDuelsInfoCmd& request, ProtoGetDuelsInfoAns& answer) {
  auto& duel = *answer.add_duels();
  duel.set_type_id(TYPE);
  duel.set_attack_price_coef(AttackCoefficient(server, request.opponent_id()));
  duel.set_payoff_price_coef(PAYOFF_COEFFICIENT);
  auto& reward = *duel.add_rewards();
  reward.set_reward_id(protocol::consts::CRYSTALS_REWARD);
  // The client is told a hundred times the number that BeginFight puts into the profit: 20,000 for
  // a prize of 200.
  reward.add_params(static_cast<int64_t>(Prize(server, request.opponent_id())) * 100);
}

// The price is a copy of the row, so the tables stay as they are. Only the game money is
// multiplied; whatever else the row asks for is the same against everybody.
protocol::ResourceSet Price(GameServer& server, bool isAttack, float coefficient) {
  const auto& type = practice::GetRow<dic::DuelTypesDict>(server, TYPE);
  protocol::ResourceSet price =
      practice::GetRow<dic::RequirementDic>(
          server, isAttack ? type.attack_requirement_id() : type.payoff_requirement_id())
          .price();
  price.set_money_game(price.money_game() * ToDecimal(coefficient));
  return price;
}

DuelStateInfo Announcement(const Duel& duel) {
  DuelStateInfo info;
  info.set_attacker(duel.attacker);
  info.set_defender(duel.defender);
  info.set_backtimer(duel.start.Left());
  info.set_duel_type(TYPE);
  return info;
}

// Announce starts the countdown to BeginFight, a fight may lead to TakeRevenge, and that announces
// the next duel.
void BeginFight(GameServer& server);
void TakeRevenge(GameServer& server);

bool IsIdle(GameServer& server) {
  return server.Remembered<Business>().Tell().state() == protocol::main::IDLE;
}

// Stands apart from Announce because a countdown that is read back needs it too.
void Occupy(GameServer& server) {
  server.Remembered<Business>().Begin(protocol::main::DUEL, [] { return std::vector<uint64_t>(); });
}

/// While the countdown runs it isn't a fight yet.
void Announce(GameServer& server, uint64_t attacker, uint64_t defender, milliseconds wait) {
  Occupy(server);
  auto& duel = server.Remembered<Duel>();
  duel.attacker = attacker;
  duel.defender = defender;
  // Set before the news goes out, because Announcement tells how much time is left.
  duel.start = server.After(wait, [&server] { BeginFight(server); });
  server.PushBehind(protocol::consts::DUEL, NEW_DUEL, Announcement(duel));
}

void BeginFight(GameServer& server) {
  auto& duel = server.Remembered<Duel>();
  // The occupation belongs to the countdown, and it is given up before Fights takes over.
  server.Remembered<Business>().End(protocol::main::DUEL);
  const bool isAttacker = duel.attacker == server.Player();
  const uint64_t rival = isAttacker ? duel.defender : duel.attacker;
  practice::FightMode mode;
  mode.rival = practice::FighterOf(server, rival);
  mode.type = protocol::combat::DUEL_COMBAT;
  // The price passes to the fight and is emptied here, so the duel no longer holds it. In a
  // revenge the player has paid nothing, and it is empty already.
  mode.paid = std::exchange(duel.price, {});
  mode.end = [&server, rival](bool isWin) {
    PlayerProfit profit;
    // Only a victory brings something. Against level 5 it is 200 money and 85 experience, and the
    // rating on top; after a defeat the profit stays empty.
    if (isWin) {
      const uint32_t level = practice::Person(server, rival).level();
      profit.mutable_resources()->set_money_game(Prize(server, rival));
      profit.set_experience(static_cast<int32_t>(60 + 5 * level));
      AddRating(server, practice::LevelsAbove(server, level), profit, protocol::rating::MARSHAL);
      Reward(server, profit);
    }
    return profit;
  };
  mode.after = [&server, rival, isAttacker](bool isWin) {
    auto& duel = server.Remembered<Duel>();
    // Only a rival whom the player attacked and beat comes back. One who loses his revenge
    // doesn't, so a quarrel ends there.
    const bool isBeaten = isWin && isAttacker;
    if (isBeaten) {
      // There is room for one: a new loser takes the place of somebody who was still waiting.
      duel.beaten = rival;
    }
    // Whoever has waited for the end of this duel lets the player rest as well.
    if (isBeaten || duel.revenge.IsOn()) {
      duel.revenge = server.After(REST, [&server] { TakeRevenge(server); });
    }
  };
  server.Remembered<practice::Fights>().Begin(std::move(mode), {}, milliseconds(0));
}

// Expects beaten to be set. Whoever it names becomes the attacker and the player the defender,
// which is what PayOff asks for.
void TakeRevenge(GameServer& server) {
  auto& duel = server.Remembered<Duel>();
  // Nobody is called away from his friends, nor from the spoils of another fight.
  if (IsIdle(server) && !server.Remembered<practice::Fights>().IsLookingOn()) {
    const uint64_t attacker = std::exchange(duel.beaten, 0);
    practice::Say(server, practice::Room::LOCATION_ROOM, attacker, "I'm coming over. With my wand.",
                  server.Player());
    Announce(server, attacker, server.Player(), BEFORE_REVENGE);
    // ATTACKED may come here while an earlier timer is running. Left on, it would call again with
    // nobody in beaten.
    duel.revenge = {};
  } else {
    // He waits until the player has time for him.
    duel.revenge = server.After(REST, [&server] { TakeRevenge(server); });
  }
}

void Duel::Keep(practice::Fields& fields) {
  GameServer& server = fields.server;
  fields("attacker", attacker)("defender", defender)("price", price)("beaten", beaten);
  // Timers are read back with the time they have left, so what they call has to be given again.
  fields("start", start, [&server] { BeginFight(server); });
  fields("revenge", revenge, [&server] { TakeRevenge(server); });
  // A countdown that goes on after a restart must occupy the player as before, or he could begin
  // something else meanwhile.
  if (fields.IsReading() && start.IsOn()) {
    server.Later({}, [&server] { Occupy(server); });
  }
}

void Attack(GameServer& server, const ProtoAttackUserCmd& request, ProtoAttackUserAns& answer) {
  const uint64_t opponent = request.opponent_id();
  // Each check returns before anything has changed. Paying comes last, since nothing after it can
  // refuse the attack.
  if (!practice::MayBeAttacked(server, opponent)) {
    answer.set_error_code(ProtoAttackUserAns::LEVEL_DIFF_MISSMATCH);
    answer.set_state_flags(LEVEL_MISSMATCH);
    return;
  }
  if (!IsIdle(server)) {
    answer.set_error_code(ProtoAttackUserAns::USER_CURRENT_STATE_INVALID);
    answer.set_state_flags(ATTACKER_NOT_IDLE);
    return;
  }
  const auto price = Price(server, true, AttackCoefficient(server, opponent));
  answer.set_error_code(Pay(server.Remembered<practice::Purse>(), price));
  if (answer.error_code() == 0) {
    // Remembered until BeginFight, so a restart during the countdown doesn't lose what was paid.
    server.Remembered<Duel>().price = price;
    Announce(server, server.Player(), opponent, BEFORE_ATTACK);
  }
}

void PayOff(GameServer& server, const ProtoPayOffCmd& request, ProtoPayOffAns& answer) {
  auto& duel = server.Remembered<Duel>();
  // Only the one who is attacked can buy himself off, and he has to name the right attacker.
  if (duel.defender != server.Player() || duel.attacker != request.opponent_id()) {
    answer.set_error_code(ProtoPayOffAns::DUEL_NOT_FOUND);
  } else if (!duel.start.IsOn()) {
    answer.set_error_code(ProtoPayOffAns::TOO_LATE_TO_PAYOFF);
  } else {
    answer.set_error_code(
        Pay(server.Remembered<practice::Purse>(), Price(server, false, PAYOFF_COEFFICIENT)));
    if (answer.error_code() == 0) {
      // Without the timer BeginFight isn't called. TakeRevenge has cleared beaten before, so the
      // attacker doesn't come again.
      duel.start = {};
      server.Remembered<Business>().End(protocol::main::DUEL);
      server.PushBehind(protocol::consts::DUEL, PAID_OFF, ProtoDuelPaidOffEvt());
    }
  }
}

const practice::PlayerScript DUELS([](GameServer& server) {
  using protocol::consts::DUEL;
  server.On(DUEL, GET_DUELS_INFO, TellDuels);
  server.On(DUEL, ATTACK, Attack);
  server.On(DUEL, PAYOFF, PayOff);
  server.On(DUEL, GET_DUEL_STATE_INFO, [](GameServer& server, ProtoGetDuelStateInfoAns& answer) {
    // The answer is left empty when no countdown runs, also during the fight itself.
    if (const auto& duel = server.Remembered<Duel>(); duel.start.IsOn()) {
      *answer.mutable_duel_info() = Announcement(duel);
    }
  });
});

const practice::PlayerOrder ATTACKED("attacked",
                                     "26: this person attacks the player in a duel, unless somebody does",
                                     [](GameServer& server, std::istream& words) {
                                       uint64_t person = 0;
                                       // Anything that isn't a number is refused, and so is the
                                       // player's own.
                                       if (!(words >> person) || practice::Hero::IsPlayer(person)) {
                                         throw std::runtime_error(
                                             "attacked wants somebody's number, like 26");
                                       }
                                       auto& duel = server.Remembered<Duel>();
                                       if (!duel.start.IsOn()) {
                                         // The person is treated like somebody beaten before, so
                                         // he too tries again every 20 seconds until the player
                                         // has time. He replaces whoever was waiting.
                                         duel.beaten = person;
                                         TakeRevenge(server);
                                       }
                                     });

}  // namespace

// The player himself is never a target. Eight levels above or below are still allowed, nine are
// not.
bool practice::MayBeAttacked(GameServer& server, uint64_t person) {
  constexpr int MOST_LEVELS = 8;
  return !Hero::IsPlayer(person) &&
         std::abs(LevelsAbove(server, Person(server, person).level())) <= MOST_LEVELS;
}
