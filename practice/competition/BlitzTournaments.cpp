/*
 * Runs one quick tournament for each player, from the queue to the final. Join takes the price and
 * AwaitMage adds rivals until the queue is full. Then Announce starts a break, Fight hands the
 * player's battle to Fights, and EndBattle either closes the tournament or lets GoOn play out the
 * rest of the round, which leads back to Announce. The steps share the remembered Blitz and its
 * one timer, so only one of them is pending at a time. A prize is kept apart in BlitzPrize,
 * because Forget wipes the Blitz as soon as the final is over.
 */
#include <bit>
#include <istream>

#include "practice/combat/Fights.h"
#include "practice/competition/Cups.h"
#include "practice/content/ContentServer.h"
#include "practice/liveops/Letters.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModBlitzTournament.pb.h"
#include "protocol/ModTournaments.pb.h"

// Quick tournaments: the queue fills up, then the player fights as long as he wins.

using namespace protocol::blitz_tournaments;
using practice::Cup;
using practice::Fights;
using practice::GameServer;
using protocol::consts::BLITZ_TOURNAMENT;
using protocol::dic::BlitzTournamentsDic;
using protocol::main::ADEPTS_TOURNAMENT;
using std::chrono::milliseconds;
using Info = ProtoGetTournamentInfoAns::TournamentInfo;

namespace {

// The player has the first place himself, so a queue of 8 takes 7 of these, 10.5 seconds.
constexpr milliseconds NEXT_MAGE(1500);
constexpr milliseconds BREAK(8000);
constexpr milliseconds NEXT_BLOW(1200);
/// The cup is admired before it is emptied.
constexpr milliseconds PRIZE(5000);
/// Whoever comes to the first one.
constexpr uint64_t FIRST_RIVAL = 31;

struct Blitz {
  /// 0: the player is in none.
  uint32_t kind = 0;
  // Stays until Forget, during the battles too, so that CALL_OFF and a restart can give it back.
  protocol::ResourceSet price;
  uint32_t inQueue = 0;
  /// 0 in the queue.
  uint32_t round = 0;
  // Unknown as long as the queue lasts; Announce sets it first.
  TournamentStates state = UNKNOWN_TOURNAMENT_STATE;
  // Whatever comes next: another mage, the fight or a blow. Setting it replaces the step before.
  practice::Timer next;
  Cup cup;
  // The number given to the latest rival. AwaitMage adds one before using it, so it starts one
  // below FIRST_RIVAL.
  uint64_t lastRival = FIRST_RIVAL - 1;
};

// Only the price is kept. If one is read back, the server stopped within a tournament, and the
// player gets his money again. The exchange empties it, so it can't be paid out twice.
const practice::PlayerKept<Blitz> KEPT("blitz", [](practice::Fields& fields, Blitz& blitz) {
  fields("price", blitz.price);
  if (fields.IsReading()) {
    // The others have gone with the server.
    fields.server.Later({}, [&server = fields.server] {
      auto& price = server.Remembered<Blitz>().price;
      PayOut(server.Remembered<practice::Purse>(), std::exchange(price, {}));
    });
  }
});

/// Of a cup that is won. It comes when the winner has read of it.
struct BlitzPrize {
  protocol::ResourceSet amounts;
  practice::Timer time;
};

// The amounts are emptied as they are taken, so a second call earns nothing. TellEnd relies on
// this when it calls without knowing whether a prize is waiting.
void PayPrize(GameServer& server) {
  Earn(server.Remembered<practice::Purse>(), std::exchange(server.Remembered<BlitzPrize>().amounts, {}));
}

const practice::PlayerKept<BlitzPrize> PRIZE_KEPT("blitzPrize", [](practice::Fields& fields,
                                                                   BlitzPrize& prize) {
  // A prize that was still waiting is read back with its timer, which needs to be told again what
  // to do.
  fields("amounts", prize.amounts)("time", prize.time, [&server = fields.server] { PayPrize(server); });
});

// Both the list for the client and the payment after the final come from here, so they can't
// differ.
std::vector<protocol::RewardInfo> PrizeOf(uint32_t kind) {
  using namespace protocol::consts;
  return {kind == 1 ? practice::Reward(CRYSTALS_REWARD, {30'000}) : practice::Reward(DIAMONDS_REWARD, {2000}),
          practice::Reward(ENERGY_REWARD, {5})};
}

void Forget(GameServer& server) {
  auto& blitz = server.Remembered<Blitz>();
  // Kind 0 lets the player join again. The price goes as well, so whoever wants to refund it must
  // copy it before. lastRival stays, and the next tournament brings rivals with new numbers.
  blitz = {.lastRival = blitz.lastRival};
  server.Remembered<practice::Business>().End(ADEPTS_TOURNAMENT);
}

// The tournament

void TellState(GameServer& server, TournamentStates state, milliseconds time = {}) {
  ProtoStateChangedEvt news;
  news.set_current_state(state);
  news.set_time_to_next_state(static_cast<uint32_t>(time.count()));
  server.Push(BLITZ_TOURNAMENT, STATE_CHANGED, news);
}

// The steps go round in a circle: Announce leads to Fight, and Fight by way of GoOn to Announce.
void Fight(GameServer& server);

void Announce(GameServer& server, uint32_t round) {
  auto& blitz = server.Remembered<Blitz>();
  blitz.round = round;
  blitz.state = WAITING;
  // Only those still in play are healed, so the losers of earlier rounds keep their 0.
  blitz.cup.Heal();
  blitz.next = server.After(BREAK, [&server] { Fight(server); });
  // The timer has to be set before this, since the time told is what it has left.
  TellState(server, WAITING, milliseconds(blitz.next.Left()));
}

// Kind and round are read from the Blitz, so this has to come before Forget.
void TellEnd(GameServer& server, uint64_t winner, uint64_t loser) {
  const auto& blitz = server.Remembered<Blitz>();
  const practice::BattleEnd end{BLITZ_TOURNAMENT, blitz.kind, winner, loser};
  if (blitz.round == 1) {
    end.Tell(server, FINAL_BATTLE_COMPLETE, protocol::tournaments::ProtoFinalTnmCombatCompleteEvt());
    if (winner == server.Player()) {
      // A prize from an earlier final may still be waiting. It is paid now, or the new amounts
      // would overwrite it.
      PayPrize(server);
      auto& prize = server.Remembered<BlitzPrize>();
      prize.amounts = practice::MoneyOf(PrizeOf(blitz.kind));
      prize.time = server.After(PRIZE, [&server] { PayPrize(server); });
    }
  } else {
    end.Tell(server, CURRENT_BATTLE_COMPLETE, protocol::tournaments::ProtoCurrentTnmCombatCompleteEvt());
  }
}

/// The others of this round, until the last battle is over.
void GoOn(GameServer& server) {
  auto& blitz = server.Remembered<Blitz>();
  // The player's own battle has its loser by now, and Strike passes over such battles, so nobody
  // has to be left out by number.
  const Cup::Fighter* hit = blitz.cup.Strike(blitz.round, 0);
  if (!hit) {
    // This can't reach round 0, because EndBattle doesn't come here after the final.
    Announce(server, blitz.round - 1);
    return;
  }
  ProtoHealthChangedEvt news;
  news.set_user_id(hit->id);
  news.set_health(hit->health);
  server.Push(BLITZ_TOURNAMENT, HEALTH_CHANGED, news);
  if (hit->loseRound) {
    // Somebody who lost in this very round still counts for it, so his opponent can be found.
    TellEnd(server, blitz.cup.OpponentOf(hit->id, blitz.round)->id, hit->id);
  }
  blitz.next = server.After(NEXT_BLOW, [&server] { GoOn(server); });
}

void EndBattle(GameServer& server, bool isWin) {
  auto& blitz = server.Remembered<Blitz>();
  // A defeat ends it at once, and the others don't play on. After a victory in round 1 there is
  // nobody left to fight.
  if (!isWin || blitz.round == 1) {
    Forget(server);
  } else {
    GoOn(server);
  }
}

void Fight(GameServer& server) {
  auto& blitz = server.Remembered<Blitz>();
  const uint64_t own = server.Player();
  const uint64_t rival = blitz.cup.OpponentOf(own, blitz.round)->id;
  blitz.state = BATTLE;
  practice::FightMode mode;
  mode.rival = practice::FighterOf(server, rival);
  mode.health = Cup::HEALTH;
  mode.type = protocol::combat::BLITZ_TNM_COMBAT;
  // The difference in levels is taken as the fight begins, so the rating doesn't depend on levels
  // gained during it.
  const int levels = practice::LevelsAbove(server, practice::Person(server, rival).level());
  mode.end = [&server, levels](bool isWin) {
    protocol::combat::PlayerProfit profit;
    if (isWin) {
      AddRating(server, levels, profit, protocol::rating::MARSHAL);
      Reward(server, profit);
    }
    return profit;
  };
  mode.tellEnd = [&server, own, rival](bool isWin) {
    auto& blitz = server.Remembered<Blitz>();
    // The loser has to be entered before EndBattle calls GoOn, or Strike would go on hitting the
    // two of this battle.
    blitz.cup.Lose(isWin ? rival : own, blitz.round);
    TellEnd(server, isWin ? own : rival, isWin ? rival : own);
  };
  mode.after = [&server](bool isWin) { EndBattle(server, isWin); };
  // Copied before the move below, after which the functions in mode can't be relied on.
  const auto tellEnd = mode.tellEnd;
  if (server.Remembered<Fights>().Begin(std::move(mode), {}, {}) != 0) {
    // He fights elsewhere, and nobody waits for him.
    tellEnd(false);
    EndBattle(server, false);
  }
}

// The queue

void AwaitMage(GameServer& server) {
  auto& blitz = server.Remembered<Blitz>();
  blitz.next = server.After(NEXT_MAGE, [&server] {
    auto& blitz = server.Remembered<Blitz>();
    // He goes to the end of the list, and places decide who meets whom: the player is first, so
    // his first rival is the first mage to come.
    blitz.cup.fighters.push_back({.id = ++blitz.lastRival});
    ProtoFighterCountChangedEvt news;
    news.set_fighters_count(++blitz.inQueue);
    server.Push(BLITZ_TOURNAMENT, FIGHTERS_COUNT_CHANGED, news);
    const auto& row = practice::GetRow<BlitzTournamentsDic>(server, blitz.kind);
    if (blitz.inQueue < row.fighters_count()) {
      AwaitMage(server);
    } else {
      // Rounds are the power of two in the number of fighters. For 8 the width is 4 bits, so the
      // first round is 3, then come 2 and the final, 1.
      Announce(server, static_cast<uint32_t>(std::bit_width(row.fighters_count()) - 1));
    }
  });
}

void Join(GameServer& server, const ProtoJoinQueueCmd& request, ProtoJoinQueueAns& answer) {
  auto& blitz = server.Remembered<Blitz>();
  const auto* row = practice::FindRow<BlitzTournamentsDic>(server, request.tnm_type());
  if (!row || blitz.kind) {
    answer.set_error_code(!row                           ? ProtoJoinQueueAns::TOURNAMENTS_DISABLED
                          : blitz.kind == row->type_id() ? ProtoJoinQueueAns::ALREADY_THERE
                                                         : ProtoJoinQueueAns::ALREADY_IN_OTHER_QUEUE);
    return;
  }
  auto& business = server.Remembered<practice::Business>();
  // The player is occupied before he pays, so a busy one needs no refund. If paying fails, the
  // occupation is given up again.
  if (!business.Begin(ADEPTS_TOURNAMENT, {})) {
    answer.set_error_code(practice::Business::BUSY);
    return;
  }
  answer.set_error_code(Pay(server.Remembered<practice::Purse>(), row->resource_cost()));
  if (answer.error_code()) {
    business.End(ADEPTS_TOURNAMENT);
    return;
  }
  blitz.kind = row->type_id();
  blitz.price = row->resource_cost();
  blitz.inQueue = 1;
  blitz.cup.fighters = {{.id = server.Player()}};
  AwaitMage(server);
}

void Leave(GameServer& server, const ProtoLeaveQueueCmd&, ProtoLeaveQueueAns& answer) {
  auto& blitz = server.Remembered<Blitz>();
  // Once a round is set the queue is over, and there is no leaving and no refund here.
  if (!blitz.kind || blitz.round) {
    answer.set_error_code(ProtoLeaveQueueAns::NOT_IN_QUEUE);
    return;
  }
  // Copied, because Forget clears it.
  const auto price = blitz.price;
  Forget(server);
  PayOut(server.Remembered<practice::Purse>(), price);
}

// What there is to read

void TellList(GameServer& server, ProtoGetTournamentListAns& answer) {
  for (const auto& row : practice::Content(server).Tables().blitz_tournaments()) {
    auto& kind = *answer.add_tournaments();
    kind.set_type_id(row.type_id());
    const auto prize = PrizeOf(row.type_id());
    kind.mutable_rewards()->Add(prize.begin(), prize.end());
  }
}

void TellInfo(GameServer& server, ProtoGetTournamentInfoAns& answer) {
  auto& blitz = server.Remembered<Blitz>();
  // Without a tournament the answer stays without its info.
  if (!blitz.kind) {
    return;
  }
  Info& info = *answer.mutable_tournament_info();
  info.set_user_state(blitz.round ? Info::IN_TOURNAMENT : Info::IN_QUEUE);
  info.set_type_id(blitz.kind);
  info.set_fighters_count(blitz.inQueue);
  info.set_current_state(blitz.state);
  info.set_current_round(blitz.round);
  // The queue has neither battles nor a next state to tell of.
  if (!blitz.round) {
    return;
  }
  info.set_next_state_time(static_cast<uint32_t>(blitz.next.Left()));
  BattleInfo* battle = nullptr;
  for (const Cup::Fighter* fighter : blitz.cup.OfRound(blitz.round)) {
    // OfRound puts opponents side by side, so every two fighters fill a battle: four of them make
    // two.
    if (!battle || battle->fighters_size() == 2) {
      battle = info.add_battles();
    }
    auto& told = *battle->add_fighters();
    *told.mutable_user_info() = practice::Person(server, fighter->id);
    told.set_lose_round(fighter->loseRound);
    told.set_current_health(static_cast<uint32_t>(fighter->health));
    told.set_total_health(Cup::HEALTH);
  }
}

const practice::PlayerScript BLITZ_ANSWERS([](GameServer& server) {
  server.On(BLITZ_TOURNAMENT, GET_TOURNAMENT_LIST, TellList);
  server.On(BLITZ_TOURNAMENT, GET_TOURNAMENT_INFO, TellInfo);
  server.On(BLITZ_TOURNAMENT, JOIN_QUEUE, Join);
  server.On(BLITZ_TOURNAMENT, LEAVE_QUEUE, Leave);
});

const practice::PlayerOrder CALL_OFF("blitz", ": the player's quick tournament is called off",
                                     [](GameServer& server, std::istream&) {
                                       // Taken first, since Forget empties it. Without a
                                       // tournament it is empty, and nothing is paid out.
                                       const auto price = server.Remembered<Blitz>().price;
                                       auto& fights = server.Remembered<Fights>();
                                       if (fights.IsAt(protocol::combat::BLITZ_TNM_COMBAT)) {
                                         fights.Terminate();
                                       }
                                       Forget(server);
                                       PayOut(server.Remembered<practice::Purse>(), price);
                                       TellState(server, CANCELED);
                                     });

}  // namespace
