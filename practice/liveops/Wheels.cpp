// The lucky wheels: free spins, paid ones, and a jackpot on each machine.

#include <algorithm>
#include <istream>
#include <random>

#include "practice/content/ContentServer.h"
#include "practice/items/Items.h"
#include "practice/liveops/Letters.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/server/WorldClock.h"
#include "practice/World.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModSmallGames.pb.h"

using namespace protocol::small_games;
using practice::GameServer;
using practice::Items;
using practice::Place;
using practice::WorldClock;
using protocol::ResourceSet;
using protocol::consts::SMALL_GAME;
using Symbols = std::vector<uint32_t>;
using protocol::dic::SlotMachineDic;
using protocol::dic::WinCombinationDic;
using namespace std::chrono_literals;

namespace {

constexpr int32_t SPINS_TODAY = 903;
/// Then the wheels stand.
constexpr auto WHEELS_TURN = 4400ms;
constexpr double FIRST_JACKPOT = 300;
/// It grows no further, however often they are turned.
constexpr double LAST_JACKPOT = 500;

struct Machine {
  uint32_t freeAttempts = 0;
  // Runs while there are fewer free attempts than the machine's row allows; with all of them there
  // it is off.
  practice::Timer next;
  // In whole units, from FIRST_JACKPOT to LAST_JACKPOT. TakeJackpot turns diamonds into
  // hundredths.
  double jackpot = FIRST_JACKPOT;
  uint64_t winner = 0;
  uint64_t wonAt = 0;
  double won = 0;
};

struct Wheels {
  explicit Wheels(GameServer& server) {
    const int64_t now = WorldClock::UtcMillis();
    for (const SlotMachineType type : {DIAMOND_MACHINE, ONYX_MACHINE}) {
      Machine& machine = machines[type];
      machine.freeAttempts = practice::GetRow<SlotMachineDic>(server, type).max_free_attempts();
      // Somebody has to be shown as the last winner before the player has won himself, so each
      // machine starts with a winner, a time and an amount.
      machine.winner = type == DIAMOND_MACHINE ? 3 : 8;
      // The division turns the hours into a plain number of milliseconds: a type of 1 would give
      // 93,600,000, which is 26 hours ago.
      machine.wonAt = static_cast<uint64_t>(now - type * 26h / 1ms);
      machine.won = type == DIAMOND_MACHINE ? 431 : 318;
    }
  }
  std::map<int, Machine> machines;
  /// Money that is won, and paid once the wheels stand.
  std::vector<protocol::RewardInfo> owed;
  practice::Timer payment;
};

void PayOut(GameServer& server) {
  auto& wheels = server.Remembered<Wheels>();
  // Launch calls this as well, before the timer is due, so the timer is dropped here.
  wheels.payment = {};
  // The exchange leaves owed empty, so the same money can't be paid by a second call.
  Earn(server.Remembered<practice::Purse>(), practice::MoneyOf(std::exchange(wheels.owed, {})));
}

void HandleFreeAttemptDue(GameServer& server, int type);

// Starts the wait for one more attempt, unless the machine is full or a wait is running already,
// so it may be called after every change. What has passed of the wait is taken off: with 60
// minutes for each and a timer that is 150 minutes late, the next wait is -90 minutes, so that
// attempt is overdue too.
void AwaitFreeAttempt(GameServer& server, int type, std::chrono::milliseconds passed = 0ms) {
  const auto& row = practice::GetRow<SlotMachineDic>(server, type);
  Machine& machine = server.Remembered<Wheels>().machines[type];
  if (machine.freeAttempts < row.max_free_attempts() && !machine.next.IsOn()) {
    machine.next = server.After(std::chrono::milliseconds(row.free_spin_time_regen()) - passed,
                                [&server, type] { HandleFreeAttemptDue(server, type); });
  }
}
void HandleFreeAttemptDue(GameServer& server, int type) {
  Machine& machine = server.Remembered<Wheels>().machines[type];
  // While the game was away several may have become due.
  const auto late = machine.next.Late();
  // Cleared after Late has been read and before AwaitFreeAttempt, which starts nothing while a
  // timer is on.
  machine.next = {};
  ++machine.freeAttempts;
  AwaitFreeAttempt(server, type, late);
}

const practice::PlayerKept<Wheels> KEPT("wheels", [](practice::Fields& fields, Wheels& wheels) {
  auto& server = fields.server;
  fields("machines", wheels.machines, [&server](practice::Fields& place, int type, Machine& machine) {
    place("freeAttempts", machine.freeAttempts)("jackpot", machine.jackpot)("winner", machine.winner);
    place("wonAt", machine.wonAt)("won", machine.won);
    // A function can't be written into a kept game, so the timer is given its own again here. It
    // has to do the same as the one in AwaitFreeAttempt, and that of the payment the same as in
    // Launch.
    place("next", machine.next, [&server, type] { HandleFreeAttemptDue(server, type); });
  });
  fields("owed", wheels.owed)("payment", wheels.payment, [&server] { PayOut(server); });
});

/// What the next spin stops on, as somebody has ordered.
struct Wishes {
  // Empty if nothing was ordered. SpinAll takes it out, so an order holds for one launch.
  Symbols next;
  std::mt19937 random{std::random_device()()};
};
const practice::PlayerForgets<Wishes> FORGOTTEN;

void SetAmount(ResourceSet& set, int type, double amount) {
  type == DIAMOND_MACHINE ? set.set_money_real(amount) : set.set_new_resource(amount);
}

void TellFreeAttempts(GameServer& server, const ProtoGetJackpotInfoCmd& request, FreeAttemptsInfo& answer) {
  const Machine& machine = server.Remembered<Wheels>().machines[request.machine_id()];
  if (machine.freeAttempts > 0) {
    answer.set_free_attempts(machine.freeAttempts);
  } else {
    // At least 1, so that a player without a free attempt is never told a remaining time of 0.
    answer.set_remain_time(static_cast<uint32_t>(std::max<uint64_t>(machine.next.Left(), 1)));
  }
}

void TellWinner(GameServer& server, const ProtoGetJackpotInfoCmd& request,
                ProtoGetLastJackpotInfoAns& answer) {
  const Machine& machine = server.Remembered<Wheels>().machines[request.machine_id()];
  *answer.mutable_user_info() = practice::Person(server, machine.winner);
  answer.set_time(machine.wonAt);
  SetAmount(*answer.mutable_jackpot(), request.machine_id(), machine.won);
}

/// One picture for each wheel.
Symbols Spin(GameServer& server, int type) {
  const uint32_t money = type == DIAMOND_MACHINE ? DIAMOND_SYMBOL : ONYX_SYMBOL;
  const uint32_t chest = type == DIAMOND_MACHINE ? DIAMOND_CHEST_SYMBOL : ONYX_CHEST_SYMBOL;
  // How often a picture stands here is its chance: of ten places crystals and energy have three
  // each, money two, the chest and the clover one. Three clovers come about once in 1000 spins.
  const uint32_t reel[] = {CLOVER_SYMBOL,  CRYSTAL_SYMBOL, money,          ENERGY_SYMBOL, chest,
                           CRYSTAL_SYMBOL, money,          CRYSTAL_SYMBOL, ENERGY_SYMBOL, ENERGY_SYMBOL};
  Symbols symbols(3);
  std::ranges::generate(symbols,
                        [&] { return reel[server.Remembered<Wishes>().random() % std::size(reel)]; });
  return symbols;
}

/// One launch may be so many spins. If somebody has said what it stops on, the others win nothing.
std::vector<Symbols> SpinAll(GameServer& server, int type, uint32_t count) {
  std::vector<Symbols> spins(count, {CRYSTAL_SYMBOL, ENERGY_SYMBOL, CRYSTAL_SYMBOL});
  if (auto& wish = server.Remembered<Wishes>().next; !wish.empty()) {
    // Needs at least one spin, so count may not be 0.
    spins.front() = std::exchange(wish, {});
  } else {
    std::ranges::generate(spins, [&] { return Spin(server, type); });
  }
  return spins;
}

bool IsJackpot(const Symbols& symbols) {
  return std::ranges::count(symbols, static_cast<uint32_t>(CLOVER_SYMBOL)) == std::ssize(symbols);
}

/// Null if nothing is won.
const WinCombinationDic* FindWin(GameServer& server, int type, const Symbols& symbols) {
  const uint32_t level = server.Remembered<practice::Hero>().info.level();
  const auto& rows = Content(server).Tables().slot_machine_combinations();
  // A 0 in the row stands for any picture: a row with 5, 5, 0 fits whatever the third wheel shows.
  const auto fits = [](uint32_t wanted, uint32_t symbol) { return wanted == 0 || wanted == symbol; };
  // The first row that fits is taken, so their order in the table decides when several do. The
  // pointer leads into the tables and is meant for use at once.
  const auto win = std::ranges::find_if(rows, [&](const WinCombinationDic& row) {
    return row.machine_id() == type && level >= row.min_level() && level <= row.max_level() &&
           fits(row.slot_1(), symbols[0]) && fits(row.slot_2(), symbols[1]) && fits(row.slot_3(), symbols[2]);
  });
  return win == rows.end() ? nullptr : &*win;
}

/// The same kind of money is told once.
void AddReward(ProtoLaunchWheelsAns& answer, const protocol::RewardInfo& reward) {
  const auto same =
      std::ranges::find(*answer.mutable_rewards(), reward.reward_id(), &protocol::RewardInfo::reward_id);
  if (same == answer.mutable_rewards()->end() ||
      reward.reward_id() == protocol::consts::ARTIKUL_GROUP_REWARD) {
    *answer.add_rewards() = reward;
  } else {
    // Two wins of 300 and 500 of one kind are told as 800. Things of a group stay apart, as Give
    // hands out one for each.
    same->set_params(0, same->params(0) + reward.params(0));
  }
}

// Things go into the drop at once, while money waits in owed until PayOut, so that the purse
// doesn't give the result away while the wheels still turn.
void Give(GameServer& server, const protocol::RewardInfo& reward) {
  if (reward.reward_id() == protocol::consts::ARTIKUL_GROUP_REWARD) {
    constexpr uint32_t THINGS[] = {51, 31, 5, 34, 26, 33, 12};
    auto& items = server.Remembered<Items>();
    const Place place{Place::DROP, protocol::main::SLOT_MACHINE};
    // What already lies in the drop chooses the thing: with nothing there it is 51, with two
    // things 5, and with seven it begins again at 51.
    items.Give(THINGS[items.InDrop(place.slot).size() % std::size(THINGS)], 1, place);
  } else {
    server.Remembered<Wheels>().owed.push_back(reward);
  }
}

protocol::RewardInfo TakeJackpot(GameServer& server, int type) {
  Machine& machine = server.Remembered<Wheels>().machines[type];
  machine.winner = server.Player();
  machine.wonAt = static_cast<uint64_t>(WorldClock::UtcMillis());
  // Keeps the amount for TellWinner and starts the jackpot anew in one step. A second jackpot in
  // the same launch therefore wins FIRST_JACKPOT.
  machine.won = std::exchange(machine.jackpot, FIRST_JACKPOT);
  const auto amount = static_cast<int64_t>(machine.won);
  // Diamonds count in hundredths, so 431 becomes 43100; the other money goes in as it is.
  return type == DIAMOND_MACHINE ? practice::Reward(protocol::consts::DIAMONDS_REWARD, {100 * amount})
                                 : practice::Reward(protocol::consts::NEW_RESOURCE_REWARD, {amount});
}

/// Free, as long as there is a free one; then so many as are paid for.
void Launch(GameServer& server, int type, uint32_t count, ProtoLaunchWheelsAns& answer) {
  Machine& machine = server.Remembered<Wheels>().machines[type];
  if (machine.freeAttempts > 0) {
    --machine.freeAttempts;
    // After the decrement, as a full machine starts no timer. If one is running already, it goes
    // on undisturbed.
    AwaitFreeAttempt(server, type);
    // A free launch is one spin, whatever the client asked for, and doesn't raise the jackpot.
    count = 1;
  } else {
    const auto& ranges = practice::GetRow<SlotMachineDic>(server, type).step_ranges();
    // Relies on the row having at least one range, and on the ranges going upwards, as the first
    // gives the least and the last the most.
    count = std::clamp(count, ranges.begin()->lower_bound(), ranges.rbegin()->upper_bound());
    ResourceSet price;
    SetAmount(price, type, count);
    // One unit of the machine's money for each spin. If it can't be paid, the return below comes
    // before the jackpot, the wheels or the money owed have changed.
    answer.set_error_code(Pay(server.Remembered<practice::Purse>(), price));
    if (answer.error_code() != 0) {
      return;
    }
    machine.jackpot = std::min(machine.jackpot + count, LAST_JACKPOT);
  }
  // Settles what the launch before still owes, because the timer set below takes the place of the
  // one that would have paid it.
  PayOut(server);
  // The best of them is seen.
  Symbols best;
  int bestRank = 0;
  for (const Symbols& symbols : SpinAll(server, type, count)) {
    const bool isJackpot = IsJackpot(symbols);
    const auto* win = FindWin(server, type, symbols);
    // The jackpot beats all, then the lower combination_id: 12 gives 988, 30 gives 970. This needs
    // ids between 1 and 999, as 0 means that nothing was won.
    const int rank = isJackpot ? 1000 : win ? 1000 - static_cast<int>(win->combination_id()) : 0;
    // The first spin is taken even with rank 0, so there are pictures to show when nothing is won.
    if (best.empty() || rank > bestRank) {
      best = symbols;
      bestRank = rank;
    }
    if (isJackpot || win) {
      // Three clovers bring the jackpot even if a row of the table fits them too. A row that wins
      // needs at least one reward, and only its first is given.
      const auto reward = isJackpot ? TakeJackpot(server, type) : win->rewards(0);
      AddReward(answer, reward);
      Give(server, reward);
    }
  }
  answer.mutable_slot_ids()->Assign(best.begin(), best.end());
  // Read after the spins, so a jackpot that was just won is told with its new start.
  SetAmount(*answer.mutable_jackpot(), type, machine.jackpot);
  server.Remembered<Wheels>().payment = server.After(WHEELS_TURN, [&server] { PayOut(server); });
  // Counts spins, not launches: ten at once count as ten.
  practice::Count(server, SPINS_TODAY, count);
}

const practice::PlayerOrder WHEELS("wheels", "5 5 5: what the wheels stop on next",
                                   [](GameServer& server, std::istream& words) {
                                     Symbols symbols(3);
                                     if (!(words >> symbols[0] >> symbols[1] >> symbols[2])) {
                                       throw std::runtime_error("wheels wants three numbers from 1 to 7");
                                     }
                                     // Belongs to the player and not to a machine, so it holds for
                                     // whichever he launches next.
                                     server.Remembered<Wishes>().next = symbols;
                                   });

const practice::PlayerScript ANSWERS([](GameServer& server) {
  server.On(SMALL_GAME, GET_JACKPOT_INFO,
            [](GameServer& server, const ProtoGetJackpotInfoCmd& request, ProtoGetJackpotInfoAns& answer) {
              SetAmount(*answer.mutable_resources(), request.machine_id(),
                        server.Remembered<Wheels>().machines[request.machine_id()].jackpot);
            });
  server.On(SMALL_GAME, GET_LAST_JACKPOT_INFO, TellWinner);
  server.On(SMALL_GAME, GET_FREE_ATTEMPTS, TellFreeAttempts);
  server.On(SMALL_GAME, LAUNCH_WHEELS_DIAMOND,
            [](GameServer& server, const ProtoLaunchWheelsDiamondCmd& request, ProtoLaunchWheelsAns& answer) {
              // The command itself says which machine is meant; the request brings just the number
              // of spins, which Launch limits.
              Launch(server, DIAMOND_MACHINE, request.scroll_count(), answer);
            });
  server.On(SMALL_GAME, LAUNCH_WHEELS_ONYX,
            [](GameServer& server, const ProtoLaunchWheelsOnyxCmd& request, ProtoLaunchWheelsAns& answer) {
              Launch(server, ONYX_MACHINE, request.scroll_count(), answer);
            });
});

}  // namespace
