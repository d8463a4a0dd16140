/*
 * Runs the cup as a chain of timed steps over one remembered Gladiators object: Collect takes
 * stakes, CloseStakes seats the player, BeginRound opens the bets, Fight starts the battles, and
 * EndRound leads to the final or to the ceremony, after which Collect begins anew. The timer
 * `next` moves the cup from step to step, while `others` repeats bets or blows within a step. Once
 * a cup is under way its battles end in EndBattle, whether the player fights, watches or does
 * neither. Messages are built from the shared object, so it has to be changed before they are
 * sent.
 */
#include <algorithm>
#include <cmath>
#include <istream>

#include "engine/Rounding.h"
#include "practice/combat/Fights.h"
#include "practice/competition/Cups.h"
#include "practice/liveops/Letters.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "practice/world/Isles.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModTournaments.pb.h"

// The gladiators' tournament: four fight for the bank, and everybody else bets on them.

using namespace protocol::tournaments;
using practice::Cup;
using practice::Fights;
using practice::GameServer;
using practice::Purse;
using protocol::consts::TOURNAMENT;
using protocol::dic::TournamentDic;
using protocol::main::GLADIATORS_TOURNAMENT;
using protocol::main::GLADIATORS_TOURNAMENT_VIEWER;
using std::chrono::milliseconds;

namespace {

constexpr uint32_t LIONS_CUP = 1;
// Rounds count down: 2 is the semifinal, 1 the final, and 0 stands while stakes are collected.
constexpr uint32_t SEMIFINAL = 2;
constexpr size_t GLADIATORS = 4;
/// What the others have staked, and so the least for a gladiator.
constexpr int STAKE = 300;
constexpr uint32_t VIEWERS = 30;
/// Each of them stakes as much.
constexpr int VIEWERS_STAKE = 100;
constexpr milliseconds COLLECTING(30'000);
constexpr milliseconds BETTING(15'000);
/// Nobody keeps a gladiator waiting: he can't go away meanwhile.
constexpr milliseconds LAST_STAKES(5000);
constexpr milliseconds BETTING_ON_PLAYER(8000);
/// Whoever has fought a round comes back, and reads how it was before the next one.
constexpr milliseconds WAY_BACK(20'000);
constexpr milliseconds BREATHER(8000);
/// The last one comes some time before the battles.
constexpr milliseconds NEXT_BET(2600);
constexpr milliseconds NEXT_BLOW(1500);
constexpr milliseconds CEREMONY(20'000);
// lastRival begins one below and is raised before use, so the first cup draws 51 to 54 and the
// next one 55 to 58.
constexpr uint64_t FIRST_RIVAL = 51;
/// The letter about the final.
constexpr uint32_t CUP_LOST = 42;

// Between calls, a role other than NOBODY means that a state of Business is held for the player.
// Release gives up both together.
struct Gladiators {
  TournamentStates state = COLLECT_BETS;
  /// Of the state.
  practice::Timer next;
  /// A bet or a blow, whatever others do meanwhile.
  practice::Timer others;
  // It has no action of its own: GoOn only asks whether it still runs before it ends the round.
  practice::Timer breather;
  uint32_t round = 0;
  UserTNMStatus role = NOBODY;
  protocol::ResourceSet stake;
  /// If the cup is called off: nothing once he has lost, or the final is over.
  protocol::ResourceSet refund;
  /// Whom the player has bet on, and whom he watches.
  uint64_t pick = 0;
  // The fighter from whose side he looks at the battle; 0 if he watches none.
  uint64_t watched = 0;
  Cup cup;
  /// How many of the others have bet on whom.
  std::map<uint64_t, uint32_t> bets;
  TournamentHistory now;
  TournamentHistory last;
  uint64_t lastRival = FIRST_RIVAL - 1;
  /// The player looks at the tournaments.
  bool isSeen = false;
};

// Only the refund and the last history are kept. All else starts from its defaults, which means
// COLLECT_BETS without a running timer, and TellList then begins a new cup.
const practice::PlayerKept<Gladiators> KEPT("gladiators", [](practice::Fields& fields, Gladiators& cup) {
  fields("refund", cup.refund)("last", cup.last);
  if (fields.IsReading()) {
    // The others have gone with the server.
    fields.server.Later({}, [&server = fields.server] {
      PayOut(server.Remembered<Purse>(), std::exchange(server.Remembered<Gladiators>().refund, {}));
    });
  }
});

protocol::ResourceSet Crystals(double amount) {
  protocol::ResourceSet set;
  set.set_money_game(amount);
  return set;
}

const TournamentDic& Row(GameServer& server) { return practice::GetRow<TournamentDic>(server, LIONS_CUP); }

// Depends on the player's own arena. Without a row for its level it is 0, and so are the prizes
// from the banks, but not the fixed reward for winning the final.
double PrizeCoef(GameServer& server) {
  const auto arena = practice::Building(server, server.Player(), protocol::consts::BUILDING_ARENA);
  const auto* row = practice::FindRow<protocol::dic::ArenaLevelDic>(server, arena.building_info().level());
  return row ? ToDecimal(row->tournament_prize_coef()) : 0;
}

// The banks

/// A place is kept for the player until the stakes are closed.
size_t Rivals(const Gladiators& cup) {
  return cup.role == GLADIATOR || cup.state == COLLECT_BETS ? GLADIATORS - 1 : GLADIATORS;
}
double GladiatorsBank(const Gladiators& cup) {
  // Three rivals bring 900, and with a gladiator's stake of 450 the bank holds 1350. Once the
  // stakes are closed without him, four rivals bring 1200.
  return STAKE * static_cast<double>(Rivals(cup)) + (cup.role == GLADIATOR ? cup.stake.money_game() : 0);
}
uint32_t BetsOn(const Gladiators& cup, uint64_t id) {
  const auto found = cup.bets.find(id);
  return found == cup.bets.end() ? 0 : found->second;
}
double BankOn(const Gladiators& cup, uint64_t id) {
  // A gladiator's stake belongs to the other bank, so only a viewer's counts, and only for his
  // pick: 4 bets and his own 200 make 600.
  const double own = cup.role == VIEWER && cup.pick == id ? cup.stake.money_game() : 0;
  return VIEWERS_STAKE * static_cast<double>(BetsOn(cup, id)) + own;
}
/// Also of those who bet on nobody: it doesn't change while one looks at what there is to win.
double ViewersBank(const Gladiators& cup) {
  // With a viewer's stake of 250 it is 3000 + 250 = 3250.
  return VIEWERS_STAKE * static_cast<double>(VIEWERS) + (cup.role == VIEWER ? cup.stake.money_game() : 0);
}

// What there is to read

void TellFighter(GameServer& server, const Gladiators& cup, const Cup::Fighter& fighter, Fighter& told) {
  *told.mutable_user_info() = practice::Person(server, fighter.id);
  *told.mutable_bank() = Crystals(BankOn(cup, fighter.id));
  told.set_bet_count(BetsOn(cup, fighter.id) + (cup.role == VIEWER && cup.pick == fighter.id ? 1 : 0));
  told.set_lose_round(fighter.loseRound);
  told.set_current_health(static_cast<uint32_t>(fighter.health));
}

StateInfo State(GameServer& server) {
  const auto& cup = server.Remembered<Gladiators>();
  StateInfo state;
  state.set_current_state(cup.state);
  state.set_next_state_backtimer(static_cast<uint32_t>(cup.next.Left()));
  state.set_my_status(cup.role);
  state.set_current_round(cup.round);
  state.set_user_id(cup.pick);
  *state.mutable_battle_bank() = Crystals(GladiatorsBank(cup));
  *state.mutable_user_bank() = Crystals(ViewersBank(cup));
  for (const auto& fighter : cup.cup.fighters) {
    TellFighter(server, cup, fighter, *state.add_fighters());
  }
  return state;
}

void TellState(GameServer& server) {
  ProtoStateChangedEvt news;
  news.set_tnm_type(LIONS_CUP);
  *news.mutable_state_info() = State(server);
  server.Push(TOURNAMENT, STATE_CHANGED, news);
}

ProtoBetChangedEvt Stakes(const Gladiators& cup) {
  ProtoBetChangedEvt news;
  news.set_tnm_type(LIONS_CUP);
  *news.mutable_min_bet() = Crystals(STAKE);
  // Before the stakes close that is 3 + 30 = 33, and 34 once the player has staked, whichever role
  // he has.
  news.set_participiants_count(static_cast<uint32_t>(Rivals(cup)) + VIEWERS + (cup.role == NOBODY ? 0 : 1));
  *news.mutable_fighters_bank() = Crystals(GladiatorsBank(cup));
  return news;
}

// How it ends

void Record(Gladiators& cup, uint64_t winner, uint64_t loser) {
  // The semifinal is kept at index 0 and the final at 1. In round 1 the index is 2 - 1 = 1, so the
  // loop adds entries until there are two, and the battle goes into the last. This needs rounds
  // that only count down within a cup.
  while (cup.now.rounds_size() <= static_cast<int>(SEMIFINAL - cup.round)) {
    cup.now.add_rounds();
  }
  auto& battle = *cup.now.mutable_rounds(cup.now.rounds_size() - 1)->add_battles();
  battle.set_winner_id(winner);
  battle.set_loser_id(loser);
  battle.set_winner_health(std::ranges::find(cup.cup.fighters, winner, &Cup::Fighter::id)->health);
}

// Has to run after the final's loser is marked, since the winner is the one whose loseRound is
// still 0, and before Release or Collect, which clear the stake and the fighters that go into the
// record.
void WriteHistory(GameServer& server, Gladiators& cup) {
  cup.now.set_participiants_count(GLADIATORS + VIEWERS);
  *cup.now.mutable_fighters_bank() = Crystals(GladiatorsBank(cup));
  *cup.now.mutable_viewers_bank() = Crystals(ViewersBank(cup));
  for (const auto& fighter : cup.cup.fighters) {
    TellFighter(server, cup, fighter, *cup.now.add_fighters());
    if (fighter.loseRound == 0) {
      *cup.now.mutable_winner_info()->mutable_user_info()->mutable_user_info() =
          practice::Person(server, fighter.id);
    }
  }
  cup.last = std::exchange(cup.now, {});
}

// Frees the player without paying anything. Whoever wants to pay the refund has to copy it first,
// as Leave and CallOff do, because it is cleared here.
void Release(GameServer& server) {
  auto& cup = server.Remembered<Gladiators>();
  if (cup.role != NOBODY) {
    server.Remembered<practice::Business>().End(cup.role == GLADIATOR ? GLADIATORS_TOURNAMENT
                                                                      : GLADIATORS_TOURNAMENT_VIEWER);
  }
  cup.role = NOBODY;
  cup.stake.Clear();
  cup.refund.Clear();
}

// The next one

void CloseStakes(GameServer& server);

// Release comes first, while the old role is still known. Clearing `others` ends the bets or blows
// of the old cup, which set themselves again and again.
void Collect(GameServer& server) {
  auto& cup = server.Remembered<Gladiators>();
  Release(server);
  cup.state = COLLECT_BETS;
  cup.round = 0;
  cup.pick = 0;
  cup.bets.clear();
  cup.others = {};
  cup.cup.fighters.clear();
  while (cup.cup.fighters.size() < GLADIATORS) {
    cup.cup.fighters.push_back({.id = ++cup.lastRival});
  }
  cup.next = server.After(COLLECTING, [&server] { CloseStakes(server); });
}

void TellNewCup(GameServer& server) {
  Collect(server);
  TellState(server);
  server.Push(TOURNAMENT, BET_CHANGED, Stakes(server.Remembered<Gladiators>()));
}

/// One that nobody has seen, so that there is something to read.
void PlayAlone(GameServer& server) {
  auto& cup = server.Remembered<Gladiators>();
  Collect(server);
  // Rivals keeps a place free while stakes are collected. In FINISHED it counts all four, so the
  // recorded bank is 4 * 300 = 1200.
  cup.state = FINISHED;
  for (const auto& fighter : cup.cup.fighters) {
    cup.bets[fighter.id] = static_cast<uint32_t>(1 + cup.cup.chance() % 4);
  }
  for (cup.round = SEMIFINAL; cup.round > 0; --cup.round) {
    cup.cup.Heal();
    // The cup plays without timers here: Strike gives blow after blow until the round has none
    // left and returns null. It marks the loser itself, so only the record is left to write.
    while (const auto* hit = cup.cup.Strike(cup.round, 0)) {
      if (hit->loseRound) {
        Record(cup, cup.cup.OpponentOf(hit->id, cup.round)->id, hit->id);
      }
    }
  }
  WriteHistory(server, cup);
  Collect(server);
}

// The rounds

void Fight(GameServer& server);
void GoOn(GameServer& server);

/// Others bet too, as long as they may.
void AwaitBets(GameServer& server) {
  // Each call arms `others` for one change of the bets, which then calls it again. Nothing in here
  // ends the chain; Fight does, by resetting the timer.
  auto& cup = server.Remembered<Gladiators>();
  cup.others = server.After(NEXT_BET, [&server] {
    auto& cup = server.Remembered<Gladiators>();
    ProtoBetChangedOnPlayerEvt news;
    news.set_tnm_type(LIONS_CUP);
    uint32_t undecided = VIEWERS;
    for (const auto& [fighter, count] : cup.bets) {
      undecided -= count;
    }
    for (const auto* fighter : cup.cup.OfRound(cup.round)) {
      // No fighter gets more bets than there are viewers left, so the subtraction can't go below
      // 0. With 28 bets placed 2 are left: if the first fighter takes both, the rest get none.
      const auto more = std::min(static_cast<uint32_t>(cup.cup.chance() % 3), undecided);
      undecided -= more;
      cup.bets[fighter->id] += more;
      TellFighter(server, cup, *fighter, *news.add_fighters());
    }
    server.Push(TOURNAMENT, BET_CHANGED_ON_PLAYER, news);
    AwaitBets(server);
  });
}

void BeginRound(GameServer& server, uint32_t round) {
  auto& cup = server.Remembered<Gladiators>();
  cup.state = DO_BETS;
  cup.round = round;
  cup.pick = 0;
  cup.cup.Heal();
  cup.bets.clear();
  for (const auto* fighter : cup.cup.OfRound(round)) {
    // Two bets to begin with, so the others' bank on each fighter starts at 200.
    cup.bets[fighter->id] = 2;
  }
  cup.next = server.After(cup.role == GLADIATOR ? BETTING_ON_PLAYER : BETTING, [&server] { Fight(server); });
  AwaitBets(server);
  TellState(server);
}

void CloseStakes(GameServer& server) {
  auto& cup = server.Remembered<Gladiators>();
  if (cup.role == NOBODY) {
    // Whoever comes later finds a new one.
    if (cup.isSeen) {
      TellNewCup(server);
    }
    // If nobody looks, no timer is set again: the cup rests in COLLECT_BETS until TellList wakes
    // it.
    return;
  }
  if (cup.role == GLADIATOR) {
    // He takes the place of the first rival, before BeginRound hands out bets by the fighters'
    // ids.
    cup.cup.fighters.front().id = server.Player();
  }
  BeginRound(server, SEMIFINAL);
}

/// What a battle has brought comes off what he gets back if the next ones are called off.
void PayPrize(GameServer& server, double won) {
  PayOut(server.Remembered<Purse>(), Crystals(won));
  auto& refund = server.Remembered<Gladiators>().refund;
  // With 500 to refund, a prize of 200 leaves 300, and one of 700 leaves 0.
  refund.set_money_game(std::max(refund.money_game() - won, 0.0));
}

void PayViewer(GameServer& server, uint64_t winner) {
  const auto& cup = server.Remembered<Gladiators>();
  if (cup.role == VIEWER && cup.pick == winner) {
    // His part of what was staked on the winner. With 200 of his own and 5 others the bank on him
    // is 700 and the share 2/7; of 3200 in the viewers' bank that is 914, rounded down, at a
    // coefficient of 1. His own stake keeps the divisor above 0.
    const double share = cup.stake.money_game() / BankOn(cup, winner);
    PayPrize(server, std::floor(ViewersBank(cup) * (share * PrizeCoef(server))));
  }
}

void PayGladiator(GameServer& server) {
  const auto& cup = server.Remembered<Gladiators>();
  const double coef = PrizeCoef(server);
  double won = std::floor(GladiatorsBank(cup) * coef) +
               std::ceil(BankOn(cup, server.Player()) * (Row(server).fighter_bonus() * coef));
  // A semifinal is paid into the purse at once. The final's prize goes out by letter, with the
  // fixed rewards added.
  if (cup.round > 1) {
    PayPrize(server, won);
    return;
  }
  // Like all rewards the prize of the final counts in hundredths.
  const auto& rewards = Row(server).winner_rewards();
  won += practice::MoneyOf({rewards.begin(), rewards.end()}).money_game();
  Post(server, {.type = practice::CUP_WON,
                .rewards = {practice::Reward(protocol::consts::CRYSTALS_REWARD, {std::llround(won * 100)})}});
}

// The loser is marked first, because WriteHistory takes whoever is unmarked for the winner.
// `round` still names the round just fought; EndRound changes it later.
void EndBattle(GameServer& server, uint64_t winner, uint64_t loser) {
  auto& cup = server.Remembered<Gladiators>();
  cup.cup.Lose(loser, cup.round);
  if (cup.round == 1 || loser == server.Player()) {
    cup.refund.Clear();
  }
  Record(cup, winner, loser);
  PayViewer(server, winner);
  const practice::BattleEnd end{TOURNAMENT, LIONS_CUP, winner, loser};
  if (cup.round == 1) {
    // Who has fought it reads there at once that he has won.
    WriteHistory(server, cup);
    end.Tell(server, FINAL_BATTLE_COMPLETE, ProtoFinalTnmCombatCompleteEvt());
    if (loser == server.Player()) {
      // Only a lost final brings this letter; after a lost semifinal there is none.
      Post(server, {.type = CUP_LOST, .numbers = {cup.stake.money_game()}});
    }
  }
  ProtoCurrentTnmCombatCompleteEvt news;
  news.set_current_round(cup.round);
  end.Tell(server, CURRENT_BATTLE_COMPLETE, news);
}

// GoOn gets here once no blow is left, no breather runs and no battle is watched. After the final
// the player is free during the ceremony already.
void EndRound(GameServer& server) {
  auto& cup = server.Remembered<Gladiators>();
  if (cup.round > 1) {
    BeginRound(server, cup.round - 1);
    return;
  }
  Release(server);
  cup.state = FINISHED;
  cup.next = server.After(CEREMONY, [&server] { TellNewCup(server); });
  TellState(server);
}

/// The cup knows how they fare whom the player watches. Whoever has turned to another fight watches no more.
void FollowWatched(GameServer& server) {
  auto& cup = server.Remembered<Gladiators>();
  auto& fights = server.Remembered<Fights>();
  if (!fights.IsAt(protocol::combat::TNM_COMBAT)) {
    cup.watched = 0;
    return;
  }
  for (auto& fighter : cup.cup.fighters) {
    // The cup takes over the health from the fight that is shown. Fighters of another battle
    // aren't found in it and keep theirs.
    if (const auto* seen = fights.Current()->Find(fighter.id)) {
      fighter.health = static_cast<int>(seen->info.user_skills(practice::Referee::HEALTH).absolute_value());
    }
  }
}

/// The battles in which the player neither fights nor watches.
void GoOn(GameServer& server) {
  // One blow per call, and each blow arms the next. A decided battle doesn't end the round by
  // itself: a later tick does, when Strike has nothing left to do.
  auto& cup = server.Remembered<Gladiators>();
  cup.others = server.After(NEXT_BLOW, [&server] {
    auto& cup = server.Remembered<Gladiators>();
    FollowWatched(server);
    const auto* hit = cup.cup.Strike(cup.round, cup.watched);
    if (!hit) {
      // Nothing is left to strike, but the round waits for the breather or for the battle that the
      // player still watches.
      if (cup.breather.IsOn() || cup.watched) {
        GoOn(server);
      } else {
        EndRound(server);
      }
      return;
    }
    ProtoHealtChangedEvt news;
    news.set_tnm_type(LIONS_CUP);
    news.set_user_id(hit->id);
    news.set_healt(hit->health);
    server.Push(TOURNAMENT, HEALT_CHANGED, news);
    if (hit->loseRound) {
      EndBattle(server, cup.cup.OpponentOf(hit->id, cup.round)->id, hit->id);
    }
    GoOn(server);
  });
}

/// The player's own battle is over, or the one that he has watched.
void TakeBreath(GameServer& server) {
  // Only the semifinal has a round behind it, so only then is there something to wait for.
  if (auto& cup = server.Remembered<Gladiators>(); cup.round > 1) {
    cup.breather = server.After(WAY_BACK, [] {});
  }
  GoOn(server);
}

// Sets up a fight that feeds the cup: `end` pays for a victory, `tellEnd` records the result,
// `after` lets the cup go on. They run later, so ids and levels are captured by value.
void FightHimself(GameServer& server, uint64_t rival) {
  const uint64_t own = server.Player();
  practice::FightMode mode;
  mode.rival = practice::FighterOf(server, rival);
  mode.health = Cup::HEALTH;
  mode.type = protocol::combat::TNM_COMBAT;
  const int levels = practice::LevelsAbove(server, practice::Person(server, rival).level());
  mode.end = [&server, levels](bool isWin) {
    protocol::combat::PlayerProfit profit;
    if (isWin) {
      AddRating(server, levels, profit, protocol::rating::MARSHAL);
      Reward(server, profit);
      PayGladiator(server);
    }
    return profit;
  };
  mode.tellEnd = [&server, own, rival](bool isWin) {
    EndBattle(server, isWin ? own : rival, isWin ? rival : own);
  };
  mode.after = [&server](bool) { TakeBreath(server); };
  // Copied because `mode` is moved away on the next line, and the refusal below still needs it.
  const auto tellEnd = mode.tellEnd;
  if (server.Remembered<Fights>().Begin(std::move(mode), {}, {}) != 0) {
    // He fights elsewhere, and nobody waits for him.
    tellEnd(false);
    // There was no fight to come back from, so no breather is set.
    GoOn(server);
  }
}

void Fight(GameServer& server) {
  auto& cup = server.Remembered<Gladiators>();
  cup.state = BATTLE;
  // Both timers are stopped. The order `stakes` can get here before `next` has run out, which
  // would start the battles a second time, and AwaitBets would go on by itself.
  cup.next = {};
  cup.others = {};
  const auto* rival = cup.cup.OpponentOf(server.Player(), cup.round);
  // A gladiator beaten in the semifinal has no opponent in the final, and the cup goes on without
  // him. While he does fight, the other battle waits: its blows begin in TakeBreath.
  if (cup.role == GLADIATOR && rival) {
    FightHimself(server, rival->id);
  } else {
    TellState(server);
    GoOn(server);
  }
}

// What the player does

int Refusal(const Gladiators& cup, const protocol::ResourceSet& bet, const TournamentDic& row) {
  // The whole stake has to reach the minimum, not each part: with a start bet of 100 and 100
  // already staked, 10 more are accepted.
  const double whole = cup.stake.money_game() + bet.money_game();
  return cup.state != COLLECT_BETS                                       ? INCORRECT_STATE
         : bet.money_game() <= 0 || whole < row.start_bet().money_game() ? BET_IS_SMALL
                                                                         : ALL_OK;
}

void AddBet(GameServer& server, const ProtoAddBetCmd& request, ProtoAddBetAns& answer) {
  auto& cup = server.Remembered<Gladiators>();
  answer.set_error_code(Refusal(cup, request.bet_value(), Row(server)));
  const double whole = cup.stake.money_game() + request.bet_value().money_game();
  // A viewer who has staked 200 and adds 100 reaches 300 and becomes a gladiator.
  const UserTNMStatus role = whole < STAKE ? VIEWER : GLADIATOR;
  auto& business = server.Remembered<practice::Business>();
  const auto state = role == GLADIATOR ? GLADIATORS_TOURNAMENT : GLADIATORS_TOURNAMENT_VIEWER;
  if (answer.error_code() == ALL_OK && !business.Begin(state, {})) {
    answer.set_error_code(practice::Business::BUSY);
  }
  if (answer.error_code() != ALL_OK) {
    return;
  }
  answer.set_error_code(Pay(server.Remembered<Purse>(), Crystals(request.bet_value().money_game())));
  if (answer.error_code()) {
    business.End(state);
    return;
  }
  // The new state has been begun above, so that of the earlier stake ends now. This has to happen
  // before `role`, which names it, is overwritten.
  if (cup.role != NOBODY) {
    business.End(cup.role == GLADIATOR ? GLADIATORS_TOURNAMENT : GLADIATORS_TOURNAMENT_VIEWER);
  }
  cup.role = role;
  cup.stake = Crystals(whole);
  cup.refund = cup.stake;
  if (role == GLADIATOR) {
    // This cuts the collecting short to 5 seconds, counted anew from each further stake of his.
    cup.next = server.After(LAST_STAKES, [&server] { CloseStakes(server); });
  }
  *answer.mutable_current_bet() = cup.stake;
  server.PushBehind(TOURNAMENT, BET_CHANGED, Stakes(cup));
}

void SetBet(GameServer& server, const ProtoSetBetCmd& request, ProtoSetBetAns& answer) {
  auto& cup = server.Remembered<Gladiators>();
  // OpponentOf finds nobody for a fighter who isn't in this round, so bets on those who are out
  // are refused.
  if (cup.state != DO_BETS || cup.role != VIEWER || !cup.cup.OpponentOf(request.user_id(), cup.round)) {
    answer.set_error_code(INCORRECT_STATE);
    return;
  }
  cup.pick = request.user_id();
  answer.set_fighter_id(cup.pick);
  ProtoBetChangedOnPlayerEvt news;
  news.set_tnm_type(LIONS_CUP);
  for (const auto* fighter : cup.cup.OfRound(cup.round)) {
    TellFighter(server, cup, *fighter, *news.add_fighters());
  }
  server.PushBehind(TOURNAMENT, BET_CHANGED_ON_PLAYER, news);
}

void Leave(GameServer& server, const ProtoLeaveTournamentCmd&, ProtoLeaveTournamentAns& answer) {
  auto& cup = server.Remembered<Gladiators>();
  // The order of the tests matters: the found fighter is read only after OpponentOf has shown that
  // the player is in this round.
  const bool isFighting =
      cup.role == GLADIATOR && cup.cup.OpponentOf(server.Player(), cup.round) &&
      std::ranges::find(cup.cup.fighters, server.Player(), &Cup::Fighter::id)->loseRound == 0;
  if (cup.role == NOBODY || cup.state == DO_BETS || isFighting) {
    answer.set_error_code(ProtoLeaveTournamentAns::USER_INVALID_STATE);
    return;
  }
  // Copied before Release clears it. Once the stakes are closed, leaving costs the whole stake.
  const auto refund = cup.state == COLLECT_BETS ? cup.refund : protocol::ResourceSet();
  Release(server);
  PayOut(server.Remembered<Purse>(), refund);
}

// Watching

void Watch(GameServer& server, const ProtoJoinForBrowsingCombatCmd& request,
           protocol::combat::ProtoJoinToCombatAns& answer) {
  auto& cup = server.Remembered<Gladiators>();
  const uint64_t own = request.user_id();
  const auto* rival = cup.cup.OpponentOf(own, cup.round);
  const auto isStanding = [&](uint64_t id) {
    return std::ranges::find(cup.cup.fighters, id, &Cup::Fighter::id)->loseRound == 0;
  };
  auto& fights = server.Remembered<Fights>();
  // The test for a rival stands before isStanding, which reads a fighter without asking whether he
  // was found.
  if (cup.state != BATTLE || !rival || !isStanding(own) || !isStanding(rival->id) || fights.IsFighting()) {
    answer.set_error_code(protocol::combat::NO_SUCH_GAME);
    return;
  }
  practice::FightMode mode;
  mode.own = practice::FighterOf(server, own);
  mode.rival = practice::FighterOf(server, rival->id);
  mode.type = protocol::combat::TNM_COMBAT;
  // A battle may be joined in the middle: both fighters get the cup's maximum health, and as
  // present health what the blows so far have left them.
  mode.prepare = [&server](practice::Referee::Fighter& fighter) {
    const auto& fighters = server.Remembered<Gladiators>().cup.fighters;
    auto& skills = *fighter.info.mutable_user_skills();
    skills[practice::Referee::MAX_HEALTH].set_absolute_value(Cup::HEALTH);
    skills[practice::Referee::HEALTH].set_absolute_value(
        std::ranges::find(fighters, fighter.Id(), &Cup::Fighter::id)->health);
  };
  mode.tellEnd = [&server, own, id = rival->id](bool isWin) {
    EndBattle(server, isWin ? own : id, isWin ? id : own);
  };
  mode.after = [&server](bool) { TakeBreath(server); };
  // From now on the cup leaves this battle to the fight that is shown.
  cup.watched = own;
  fights.Begin(std::move(mode), {}, {});
  fights.Join(answer);
}

void StopWatching(GameServer& server, const ProtoUnJoinForBrowsingCombatCmd&, protocol::ProtoEmptyAns&) {
  // This clears `watched` if he is no longer at a tournament battle, and then LookAway isn't
  // called.
  FollowWatched(server);
  if (server.Remembered<Gladiators>().watched) {
    server.Remembered<Fights>().LookAway();
  }
}

/// Its results are old, but its people are told as they are now: clients take each record for the newest.
TournamentHistory LastCup(GameServer& server) {
  TournamentHistory history = server.Remembered<Gladiators>().last;
  const auto renew = [&](protocol::UserInfo& person) { person = practice::Person(server, person.user_id()); };
  for (auto& fighter : *history.mutable_fighters()) {
    renew(*fighter.mutable_user_info());
  }
  if (history.has_winner_info()) {
    renew(*history.mutable_winner_info()->mutable_user_info()->mutable_user_info());
  }
  return history;
}

void TellList(GameServer& server, ProtoGetTournamentListAns& answer) {
  auto& cup = server.Remembered<Gladiators>();
  if (cup.last.rounds().empty()) {
    PlayAlone(server);
  }
  // Wakes a cup that rests because nobody was looking. After PlayAlone the timer already runs, and
  // this is skipped.
  if (cup.state == COLLECT_BETS && !cup.next.IsOn()) {
    Collect(server);
  }
  const auto stakes = Stakes(cup);
  auto& info = *answer.add_tournament_list();
  info.set_type_id(LIONS_CUP);
  info.set_participiants_count(stakes.participiants_count());
  *info.mutable_minimal_bet() = stakes.min_bet();
  *info.mutable_current_bet() = cup.stake;
  *info.mutable_state_info() = State(server);
  *info.mutable_previous_winner_info() = LastCup(server).winner_info();
}

void TellHistory(GameServer& server, ProtoGetHistoryAns& answer) {
  *answer.mutable_history() = LastCup(server);
}

const practice::PlayerScript GLADIATORS_ANSWERS([](GameServer& server) {
  server.On(TOURNAMENT, GET_TOURNAMENTS_LIST, TellList);
  server.On(TOURNAMENT, GET_TOURNAMENT_HISTORY, TellHistory);
  server.On(TOURNAMENT, ADD_BET, AddBet);
  server.On(TOURNAMENT, SET_BET, SetBet);
  server.On(TOURNAMENT, LEAVE_TOURNAMENT, Leave);
  server.On(TOURNAMENT, JOIN_BATTLE_AS_VIEWER, Watch);
  server.On(TOURNAMENT, SUBSCRIBE, [](GameServer& server, protocol::ProtoEmptyAns&) {
    auto& cup = server.Remembered<Gladiators>();
    cup.isSeen = true;
    // He is back from his battle, so what is left of the 20 seconds becomes 8 from now.
    if (cup.breather.IsOn()) {
      cup.breather = server.After(BREATHER, [] {});
    }
  });
  server.On(TOURNAMENT, UNSUBSCRIBE, [](GameServer& server, protocol::ProtoEmptyAns&) {
    server.Remembered<Gladiators>().isSeen = false;
  });
  server.On(TOURNAMENT, UNJOIN_BATTLE, StopWatching);
});

const practice::PlayerOrder CLOSE("stakes", ": the gladiators' stakes, or the bets on them, are closed now",
                                  [](GameServer& server, std::istream&) {
                                    const auto state = server.Remembered<Gladiators>().state;
                                    if (state != COLLECT_BETS && state != DO_BETS) {
                                      throw std::runtime_error("the gladiators take no bets now");
                                    }
                                    state == COLLECT_BETS ? CloseStakes(server) : Fight(server);
                                  });

void CallOff(GameServer& server, std::istream&) {
  auto& cup = server.Remembered<Gladiators>();
  // Copied first, because Release clears it.
  const auto refund = cup.refund;
  if (auto& fights = server.Remembered<Fights>(); fights.IsAt(protocol::combat::TNM_COMBAT)) {
    fights.Terminate();
  }
  Release(server);
  PayOut(server.Remembered<Purse>(), refund);
  cup.state = CANCELED;
  cup.others = {};
  cup.next = server.After(NEXT_BET, [&server] { TellNewCup(server); });
  TellState(server);
}
const practice::PlayerOrder CALL_OFF("gladiators", ": the gladiators' tournament is called off", CallOff);

}  // namespace
