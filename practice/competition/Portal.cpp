// The portal: three stages that all players beat together, each under a seal for a while, and what there is
// beside them: bets on the others, a rating, and a merchant who takes embers.

#include <algorithm>
#include <cmath>
#include <istream>
#include <stdexcept>

#include "practice/combat/Fights.h"
#include "practice/competition/EventGoods.h"
#include "practice/liveops/Letters.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/server/WorldClock.h"
#include "practice/World.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModPortal.pb.h"
#include "protocol/ModRating.pb.h"

using namespace protocol::portal;
using namespace std::chrono_literals;
using practice::Fields;
using practice::Fights;
using practice::GameServer;
using practice::WorldClock;
using protocol::consts::PORTAL;
using BuyAnswer = ProtoBuyArtifactItemAns;
namespace dic = protocol::dic;

namespace {

constexpr uint32_t PORTAL_ID = 1;
constexpr uint32_t LAST_STAGE = 3;
constexpr uint32_t GUARD = 120;
/// What he adds to the stage by a victory, and what he finds.
constexpr uint64_t POINTS = 50;
constexpr uint64_t EMBERS = 10;
/// The letter behind a stage.
constexpr uint32_t STAGE_DONE = 43;
/// In diamonds. Thirty others beat the last stage, too.
constexpr int64_t JACKPOT = 1240;
constexpr int64_t SHARERS = 31;
/// All others bring so much each time. They leave the player time for a second try.
constexpr uint64_t OTHERS_POINTS = 5;
constexpr uint64_t OTHERS_POINTS_BEFORE_HIS = 2;
constexpr auto OTHERS_TIME = 5s;
constexpr auto PAUSE_TIME = 15s;
/// The client's countdown has run out by then.
constexpr auto LATER = 500ms;
/// The embers have to be spent by then.
constexpr auto LAST_TIME = 180s;
constexpr auto CLOSED_TIME = 30s;

// OPEN and SEALED alternate until the last stage is full; then LAST_SEAL and CLOSED follow, and a
// new portal begins. The timer's GoOn makes these steps, except that EndStage sets the seals.
enum class Phase { OPEN = 0, SEALED = 1, LAST_SEAL = 2, CLOSED = 3 };

/// On each of them he has said who wins and who loses.
struct Bet {
  // Counts from 1, since a request for list 0 means the one now offered.
  uint64_t id = 0;
  uint32_t stage = 0;
  uint64_t date = 0;
  protocol::portal::Bet::State state = protocol::portal::Bet::NOTSET;
  std::map<uint64_t, protocol::portal::Bet::State> picks;

  void Keep(Fields& fields) {
    fields("id", id)("stage", stage)("date", date)("state", state)("picks", picks);
  }
};

void GoOn(GameServer& server);

// The common course and the player's part in it. ownStage is never ahead of `stage`: it falls
// behind when a stage ends without enough victories of his, and then he has to pay before he can
// fight again. AddPoints keeps `points` within what the stage requires.
struct Portal {
  uint32_t stage = 1;
  uint64_t points = 0;
  Phase phase = Phase::OPEN;
  practice::Timer next;

  // The player.
  bool isRegistered = false;
  practice::EventPoints embers;
  // Victories in the present stage; they count from 0 again in the next one.
  uint32_t wins = 0;
  uint32_t ownStage = 1;
  /// All others stay at home.
  bool isAlone = false;

  std::vector<Bet> bets;
  /// Who is offered now counts from here.
  uint64_t firstOffered = 11;
  /// Behind a bet the next list costs nothing.
  bool isNextListFree = false;
};
const practice::PlayerKept<Portal> KEPT("portal", [](Fields& fields, Portal& portal) {
  fields("stage", portal.stage)("points", portal.points)("phase", portal.phase);
  // The timer's action is given again here, so that one which is read back leads to GoOn, like
  // those that Await sets.
  fields("next", portal.next, [&server = fields.server] { GoOn(server); });
  fields("isRegistered", portal.isRegistered)("embers", portal.embers.left)("won", portal.embers.won);
  fields("wins", portal.wins)("ownStage", portal.ownStage);
  fields("bets", portal.bets)("firstOffered", portal.firstOffered);
  fields("isNextListFree", portal.isNextListFree)("isAlone", portal.isAlone);
});

const dic::PortalStageDic& StageRow(GameServer& server, uint32_t stage) {
  return practice::GetRow<dic::PortalStageDic>(server, stage);
}

// What is told

PortalStageInfo TellStage(GameServer& server) {
  const auto& portal = server.Remembered<Portal>();
  PortalStageInfo info;
  info.set_stage_id(portal.stage);
  info.set_balance(portal.points);
  PortalSeal& seal = *info.mutable_seal();
  if (portal.phase != Phase::OPEN) {
    // The client is told less time than is left: at 15500 ms it reads 15000. The maximum keeps the
    // difference at 1 or more: with 300 ms left it is 501 - 500 = 1, and the unsigned subtraction
    // can't wrap. The last seal has no such extra time.
    const uint64_t later = portal.phase == Phase::SEALED ? static_cast<uint64_t>((LATER).count()) : 0;
    seal.set_state(portal.phase == Phase::SEALED ? PortalSeal::PAUSE : PortalSeal::FINAL);
    seal.set_backtimer(std::max(portal.next.Left(), later + 1) - later);
  }
  return info;
}

PortalUserInfo TellPlayer(GameServer& server) {
  const auto& portal = server.Remembered<Portal>();
  PortalUserInfo info;
  info.set_balance(portal.embers.left);
  info.set_wins(portal.wins);
  // EndFight gives the embers for a victory without a draw.
  info.set_drop_chance(100);
  info.set_stage_id(portal.ownStage);
  // The price is there only when he has fallen behind. ComeBack charges the one that is written
  // here.
  if (portal.ownStage < portal.stage) {
    info.mutable_return_price()->set_money_game(200);
  }
  return info;
}

void PushStage(GameServer& server) {
  ProtoPortalStageInfoChangedEvt news;
  *news.mutable_info() = TellStage(server);
  server.Push(PORTAL, STAGE_CHANGED, news);
}

/// Whoever isn't registered would take it for an invitation.
void PushPlayer(GameServer& server) {
  if (!server.Remembered<Portal>().isRegistered) {
    return;
  }
  ProtoPortalUserInfoChangedEvt news;
  *news.mutable_info() = TellPlayer(server);
  server.Push(PORTAL, USER_INFO_CHANGED, news);
}

// Its course

void Await(GameServer& server, std::chrono::milliseconds time) {
  // The one timer serves the whole course: a new wait takes the place of the one before, and GoOn
  // sees from the phase what is due.
  server.Remembered<Portal>().next = server.After(time, [&server] { GoOn(server); });
}

// Has to run before EndStage raises the stage, since it takes the bets on the present one. A bet
// that has its result is passed over, so none is paid twice. By their ids bet 1 wins, bet 2 loses
// and bet 3 wins.
void DecideBets(GameServer& server) {
  auto& portal = server.Remembered<Portal>();
  for (Bet& bet : portal.bets) {
    if (bet.stage == portal.stage && bet.state == protocol::portal::Bet::NOTSET) {
      // Every second one is right.
      bet.state = bet.id % 2 ? protocol::portal::Bet::WIN : protocol::portal::Bet::LOSS;
      if (bet.state == protocol::portal::Bet::WIN) {
        protocol::ResourceSet prize;
        prize.set_money_real(5);
        Earn(server.Remembered<practice::Purse>(), prize);
      }
    }
  }
}

void EndStage(GameServer& server) {
  auto& portal = server.Remembered<Portal>();
  const auto& row = StageRow(server, portal.stage);
  DecideBets(server);
  const bool isLast = portal.stage == LAST_STAGE;
  // He gets the reward only if he has kept up and won often enough. Otherwise he stays behind on
  // his stage while the portal goes on.
  if (portal.ownStage == portal.stage && portal.wins >= row.required_combat_wins_count()) {
    portal.embers.Win(row.reward_value());
    practice::Letter letter{.type = STAGE_DONE, .numbers = {static_cast<double>(row.reward_value())}};
    if (isLast) {
      // In hundredths: 100 * 1240 / 31 = 4000, which is 40 diamonds.
      letter.rewards = {practice::Reward(protocol::consts::DIAMONDS_REWARD, {100 * JACKPOT / SHARERS})};
    }
    Post(server, letter);
    // Adds 1 unless this was the last stage, in step with `stage` below.
    portal.ownStage += !isLast;
  }
  // After the last stage its number and points stay, so the final seal shows it as full.
  if (!isLast) {
    portal.wins = 0;
    ++portal.stage;
    portal.points = 0;
  }
  portal.phase = isLast ? Phase::LAST_SEAL : Phase::SEALED;
  // A pause takes 15.5 seconds, of which TellStage shows 15. This replaces the wait that GoOn has
  // set for the open stage.
  Await(server, isLast ? std::chrono::milliseconds(LAST_TIME) : PAUSE_TIME + LATER);
  PushPlayer(server);
  PushStage(server);
}

/// It isn't over as long as he fights there.
bool IsFighting(GameServer& server) {
  return server.Remembered<practice::Business>().Tell().state() == protocol::main::PORTAL_COMBAT;
}

void AddPoints(GameServer& server, uint64_t points) {
  auto& portal = server.Remembered<Portal>();
  const uint64_t full = StageRow(server, portal.stage).required_balance_value_for_finish();
  // Points beyond the goal are lost: at a goal of 1000, 980 + 50 gives 1000. If the stage is full
  // while he fights, it stays open, and later calls ask again, among them the one after his fight.
  portal.points = std::min(portal.points + points, full);
  if (portal.points == full && !IsFighting(server)) {
    EndStage(server);
  } else {
    PushStage(server);
  }
}

void Close(GameServer& server) {
  auto& portal = server.Remembered<Portal>();
  portal.phase = Phase::CLOSED;
  // Who still has embers gets diamonds for them, as the shop says.
  protocol::ResourceSet diamonds;
  // The embers are set to 0 as they are read, so they can't be changed twice. Only whole diamonds
  // are paid: with a coefficient of 10, 57 embers give 5. What he has won in all stays for the
  // rating.
  diamonds.set_money_real(std::floor(static_cast<double>(std::exchange(portal.embers.left, 0)) /
                                     practice::NumberParameter(server, "currency_convert_coefficient")));
  PayOut(server.Remembered<practice::Purse>(), diamonds);
  Await(server, CLOSED_TIME);
  server.Push(PORTAL, EVENT_DONE);
}

// A new Portal also forgets the registration, the bets, the embers and the pending timer. No other
// is set here; Register does that.
void Open(GameServer& server) {
  // The clock starts with the player.
  server.Remembered<Portal>() = {};
  ProtoPortalStartedEvt news;
  news.mutable_info()->set_portal_id(PORTAL_ID);
  server.Push(PORTAL, EVENT_STARTED, news);
}

void GoOn(GameServer& server) {
  auto& portal = server.Remembered<Portal>();
  switch (portal.phase) {
    case Phase::OPEN:
      // Set before the points are added, because these may end the stage, and EndStage then puts
      // its own longer wait in place of this one.
      Await(server, OTHERS_TIME);
      // The others bring 2 points every 5 seconds until he has won in this stage, then 5. With 0
      // the call is still needed to end a stage that is already full.
      AddPoints(server, portal.isAlone ? 0 : portal.wins ? OTHERS_POINTS : OTHERS_POINTS_BEFORE_HIS);
      break;
    case Phase::SEALED:
      // The phase changes first, since TellStage tells of a seal unless it is OPEN.
      portal.phase = Phase::OPEN;
      Await(server, OTHERS_TIME);
      PushStage(server);
      break;
    case Phase::LAST_SEAL:
      Close(server);
      break;
    case Phase::CLOSED:
      Open(server);
  }
}

/// What a request that needs a registered player is refused with.
int Refusal(GameServer& server) {
  // A closed portal is named before a missing registration. Callers test the result like a bool,
  // so NO_PORTAL_ERRORS has to be 0.
  const auto& portal = server.Remembered<Portal>();
  return portal.phase == Phase::CLOSED ? PORTAL_NOT_AVAIL
         : portal.isRegistered         ? NO_PORTAL_ERRORS
                                       : PORTAL_RESTRICTED;
}

void TellPortal(GameServer& server, ProtoGetPortalInfoAns& answer) {
  const auto& portal = server.Remembered<Portal>();
  if (portal.phase == Phase::CLOSED) {
    answer.set_error_code(PORTAL_NOT_AVAIL);
    return;
  }
  answer.mutable_info()->set_portal_id(PORTAL_ID);
  if (portal.isRegistered) {
    *answer.mutable_user_info() = TellPlayer(server);
  }
}

void Register(GameServer& server, ProtoPortalRegisterAns& answer) {
  auto& portal = server.Remembered<Portal>();
  if (portal.phase == Phase::CLOSED) {
    answer.set_error_code(PORTAL_NOT_AVAIL);
    return;
  }
  // Registering again changes nothing; above all it doesn't restart the wait of a running portal.
  if (!portal.isRegistered) {
    portal.isRegistered = true;
    Await(server, OTHERS_TIME);
  }
  *answer.mutable_user_info() = TellPlayer(server);
}

template <class Answer>
void AnswerStage(GameServer& server, Answer& answer) {
  const int error = Refusal(server);
  answer.set_error_code(static_cast<decltype(answer.error_code())>(error));
  if (error == NO_PORTAL_ERRORS) {
    *answer.mutable_info() = TellStage(server);
  }
}

void ComeBack(GameServer& server, ProtoComebackToStageAns& answer) {
  auto& portal = server.Remembered<Portal>();
  // Read before ownStage changes, because afterwards there is no price any more.
  const auto price = TellPlayer(server).return_price();
  const int error = Refusal(server);
  // Pay stands last, so nothing is taken from one who is refused or hasn't fallen behind.
  answer.set_error_code(error                             ? error
                        : portal.ownStage == portal.stage ? STAGE_NOT_AVAIL
                                                          : Pay(server.Remembered<practice::Purse>(), price));
  if (answer.error_code() == 0) {
    portal.ownStage = portal.stage;
    portal.wins = 0;
    PushPlayer(server);
    *answer.mutable_info() = TellStage(server);
  }
}

// The fight

void TellGuard(GameServer& server, ProtoGetPortalMonsterInfoAns& answer) {
  const int error = Refusal(server);
  answer.set_error_code(static_cast<PortalCommonErrors>(error));
  if (error == NO_PORTAL_ERRORS) {
    const auto& row = practice::GetRow<dic::MonsterDic>(server, GUARD);
    answer.mutable_info()->set_monster_id(GUARD);
    *answer.mutable_info()->mutable_attack_cost() =
        practice::HasBattleAccount(server) ? row.attack_battle_price() : row.attack_price();
  }
}

protocol::combat::PlayerProfit EndFight(GameServer& server, bool isWin) {
  protocol::combat::PlayerProfit profit;
  auto& portal = server.Remembered<Portal>();
  // A victory after the portal has closed brings nothing.
  if (isWin && portal.phase != Phase::CLOSED) {
    const auto& row = practice::GetRow<dic::MonsterDic>(server, GUARD);
    profit.set_experience(static_cast<int32_t>(row.reward_exp()));
    practice::AddRating(server, practice::LevelsAbove(server, row.level()), profit);
    practice::Reward(server, profit);
    // Added only after Reward has run, so this part just tells of the embers; Win below gives
    // them.
    profit.mutable_reward()->set_reward_id(protocol::consts::PORTAL_CURRENCY_REWARD);
    profit.mutable_reward()->add_params(static_cast<int64_t>(EMBERS));
    portal.embers.Win(EMBERS);
    ++portal.wins;
    PushPlayer(server);
  }
  return profit;
}

void Fight(GameServer& server, ProtoRequestPortalCombatAns& answer) {
  const auto& portal = server.Remembered<Portal>();
  if (const int error = Refusal(server)) {
    answer.set_error_code(error);
    return;
  }
  // One who has fallen behind can't fight; he has to come back first.
  if (portal.phase != Phase::OPEN || portal.ownStage != portal.stage) {
    answer.set_error_code(STAGE_NOT_AVAIL);
    return;
  }
  // Asking TellGuard makes the price that is charged the same as the one shown.
  ProtoGetPortalMonsterInfoAns guard;
  TellGuard(server, guard);
  practice::FightMode mode;
  mode.rival = practice::FighterOfMonster(server, GUARD);
  mode.type = protocol::combat::PORTAL_COMBAT;
  mode.state = protocol::main::PORTAL_COMBAT;
  mode.end = [&server](bool isWin) { return EndFight(server, isWin); };
  mode.after = [&server](bool isWin) {
    // Called after a defeat too, with 0 points: the stage may have become full meanwhile and
    // waited for his fight to end. A victory has to be counted by then, since EndStage compares
    // `wins`.
    if (server.Remembered<Portal>().phase == Phase::OPEN) {
      AddPoints(server, isWin ? POINTS : 0);
    }
  };
  answer.set_error_code(server.Remembered<Fights>().Begin(std::move(mode), guard.info().attack_cost(), 0ms));
}

// The bets

/// His number at the portal.
uint32_t NumberOf(uint64_t person) { return static_cast<uint32_t>(person * 7 % 90 + 3); }
// Reckoned from the id alone, so a person keeps his value without anything being stored. For 11 it
// is 40 + 1573 % 400 = 413; the results lie between 40 and 439.
uint32_t WonBy(uint64_t person) { return static_cast<uint32_t>(40 + person * person * 13 % 400); }

size_t ListSize(GameServer& server) {
  return practice::GetRow<dic::PortalDic>(server, PORTAL_ID).bet_list_max_size();
}

void Add(GameServer& server, uint64_t person, protocol::portal::Bet::State choice, BetList& list) {
  auto& bet = *list.add_bets();
  *bet.mutable_user_info() = practice::Person(server, person);
  bet.set_user_index(NumberOf(person));
  bet.set_user_rating(WonBy(person));
  bet.set_choice(choice);
}

BetList TellOffered(GameServer& server) {
  const auto& portal = server.Remembered<Portal>();
  BetList list;
  // The id that the next bet will get, as TakeBet counts the same way.
  list.set_id(portal.bets.size() + 1);
  list.mutable_accept_price()->set_money_real(2);
  list.mutable_refresh_price()->set_money_game(100);
  // The people follow from firstOffered alone, so TakeBet can build the same list again and
  // compare.
  for (size_t i = 0; i < ListSize(server); ++i) {
    Add(server, portal.firstOffered + i, protocol::portal::Bet::NOTSET, list);
  }
  return list;
}

void TellBet(GameServer& server, const ProtoGetBetListCmd& request, ProtoGetBetListAns& answer) {
  const auto& portal = server.Remembered<Portal>();
  if (Refusal(server)) {
    answer.set_error_code(BET_RESTRICTED);
    return;
  }
  if (request.id() == 0) {
    // The list after a bet is seen now, so the next change costs again.
    server.Remembered<Portal>().isNextListFree = false;
    *answer.mutable_list() = TellOffered(server);
    return;
  }
  const auto bet = std::ranges::find(portal.bets, request.id(), &Bet::id);
  if (bet == portal.bets.end()) {
    answer.set_error_code(INTERNAL_PORTAL_BET_ERROR);
    return;
  }
  answer.mutable_list()->set_id(bet->id);
  for (const auto& [person, pick] : bet->picks) {
    Add(server, person, pick, *answer.mutable_list());
  }
}

void OfferOthers(GameServer& server) {
  auto& first = server.Remembered<Portal>().firstOffered;
  // The start goes round among 30 people. With lists of 5 it moves from 11 to 16 and so on to 36,
  // and then (25 + 5) % 30 = 0 leads back to 11.
  first = 11 + (first - 11 + ListSize(server)) % 30;
}

void UpdateOffered(GameServer& server, ProtoUpdateBetListAns& answer) {
  if (Refusal(server)) {
    answer.set_error_code(BET_RESTRICTED);
    return;
  }
  // The free turn is used up by asking. TakeBet has already gone on to other people then, so the
  // list moves here only when it is paid for.
  if (!std::exchange(server.Remembered<Portal>().isNextListFree, false)) {
    answer.set_error_code(Pay(server.Remembered<practice::Purse>(), TellOffered(server).refresh_price()));
    if (answer.error_code() != 0) {
      return;
    }
    OfferOthers(server);
  }
  *answer.mutable_list() = TellOffered(server);
}

void TakeBet(GameServer& server, const ProtoDoBetCmd& request, ProtoDoBetAns& answer) {
  auto& portal = server.Remembered<Portal>();
  // Under an ordinary seal `stage` is already the next one, so the bet is on that. Under the last
  // seal no stage is left to bet on.
  if (Refusal(server) || portal.phase == Phase::LAST_SEAL) {
    answer.set_error_code(BET_RESTRICTED);
    return;
  }
  const BetList offered = TellOffered(server);
  Bet bet{portal.bets.size() + 1, portal.stage, 0, protocol::portal::Bet::NOTSET, {}};
  for (int i = 0; i < request.bets_size(); ++i) {
    const auto& pick = request.bets(i);
    // The picks have to name the offered people in their order. Testing i first keeps bets(i)
    // within the offered list.
    if (i >= offered.bets_size() || pick.user_id() != offered.bets(i).user_info().user_id() ||
        pick.choice() == protocol::portal::Bet::NOTSET) {
      answer.set_error_code(BET_ORDER_NOT_EQUAL);
      return;
    }
    bet.picks[pick.user_id()] = pick.choice();
  }
  // Too few picks get through the loop, so their number is checked here.
  if (bet.picks.size() != ListSize(server)) {
    answer.set_error_code(BET_ORDER_NOT_EQUAL);
    return;
  }
  // The bet is only a local object until it is paid for, so a refusal leaves nothing behind.
  answer.set_error_code(Pay(server.Remembered<practice::Purse>(), offered.accept_price()));
  if (answer.error_code() == 0) {
    bet.date = static_cast<uint64_t>(WorldClock::UtcMillis());
    answer.set_id(bet.id);
    portal.isNextListFree = true;
    portal.bets.push_back(std::move(bet));
    OfferOthers(server);
  }
}

void TellBets(GameServer& server, ProtoGetBetsHistoryAns& answer) {
  const auto& bets = server.Remembered<Portal>().bets;
  // The latest first.
  for (auto bet = bets.rbegin(); bet != bets.rend(); ++bet) {
    auto& row = *answer.add_history();
    row.set_id(bet->id);
    row.set_stage_id(bet->stage);
    row.set_reg_date(bet->date);
    row.set_state(bet->state);
    if (bet->state == protocol::portal::Bet::WIN) {
      // The same 5 that DecideBets pays.
      row.mutable_resources()->set_money_real(5);
    }
  }
}

// The rating

protocol::rating::UserInPortalRating RatingOf(GameServer& server, uint64_t person) {
  const bool isPlayer = person == server.Player();
  protocol::rating::UserInPortalRating rating;
  *rating.mutable_user_info() = practice::Person(server, person);
  // The player is rated by all the embers he has won, so spending them doesn't cost him his place.
  rating.set_rating_value(isPlayer ? static_cast<uint32_t>(server.Remembered<Portal>().embers.won)
                                   : WonBy(person));
  rating.set_participant_num(NumberOf(person));
  return rating;
}

void TellOwnRating(GameServer& server, protocol::rating::ProtoGetUserPortalRatingAns& answer) {
  if (server.Remembered<Portal>().isRegistered) {
    *answer.mutable_rating() = RatingOf(server, server.Player());
  }
}

void TellRating(GameServer& server, protocol::rating::ProtoGetAllUsersPortalRatingAns& answer) {
  std::vector<protocol::rating::UserInPortalRating> all;
  // Thirty people, 11 to 40, the same range in which OfferOthers lets its lists start.
  for (uint64_t person = 11; person < 41; ++person) {
    all.push_back(RatingOf(server, person));
  }
  if (server.Remembered<Portal>().embers.won) {
    all.push_back(RatingOf(server, server.Player()));
  }
  // Highest first. People with equal values keep their order, which puts the player behind them,
  // as he was added last.
  std::ranges::stable_sort(all, std::ranges::greater(), &protocol::rating::UserInPortalRating::rating_value);
  answer.mutable_ratings()->Assign(all.begin(), all.end());
}

// The merchant

constexpr practice::EventGoods::Row GOODS[] = {
    {23, 1, 2400, JUST_BEGUN, 2400},
    {41, 1, 1150},
    {28, 1, 840, NORMAL, 1000},
    {22, 1, 320, ENDS, 480, 10min},
    {24, 1, 200, HIT, 200},
    {5, 5, 20},
    {51, 5, 20},
    {33, 3, 45},
    {34, 5, 30},
    {52, 1, 60},
};

struct PortalShop : practice::EventGoods {
  explicit PortalShop(GameServer& server) : EventGoods(server, PORTAL, GOODS) {}
};
const practice::PlayerForgets<PortalShop> FORGOTTEN;

void Buy(GameServer& server, const ProtoBuyArtifactItemCmd& request, BuyAnswer& answer) {
  auto& embers = server.Remembered<Portal>().embers;
  if (Refusal(server)) {
    answer.set_error_code(BuyAnswer::ITEM_NOT_FOUND);
  } else if (server.Remembered<PortalShop>().Sell(request, embers, BuyAnswer::NOT_ENOUGH_CURRENCY, answer)) {
    PushPlayer(server);
  }
}

const practice::PlayerOrder PORTAL_ORDER(
    "portal",
    "full, next, close, open, alone or embers COUNT: the stage is full, what is awaited comes now, the "
    "portal "
    "closes or opens, nobody helps the player, he has so many embers",
    [](GameServer& server, std::istream& words) {
      std::string word;
      words >> word;
      auto& portal = server.Remembered<Portal>();
      if (word == "full") {
        // The goal itself is enough on top of whatever points there are, and AddPoints cuts off
        // the rest.
        AddPoints(server, StageRow(server, portal.stage).required_balance_value_for_finish());
      } else if (word == "next") {
        GoOn(server);
      } else if (word == "close") {
        Close(server);
      } else if (word == "open") {
        Open(server);
      } else if (word == "alone") {
        portal.isAlone = true;
      } else if (word == "embers" && words >> portal.embers.left) {
        // Only what he can spend has changed; `won`, and with it his rating, stays.
        PushPlayer(server);
      } else {
        throw std::runtime_error("portal wants full, next, close, open, alone or embers COUNT");
      }
    });

const practice::PlayerScript PORTAL_ANSWERS([](GameServer& server) {
  server.On(PORTAL, GET_PORTAL_INFO, TellPortal);
  server.On(PORTAL, REGISTER_USER, Register);
  server.On(PORTAL, GET_STAGE_INFO, AnswerStage<ProtoGetPortalStageInfoAns>);
  server.On(PORTAL, GET_MONSTER_INFO, TellGuard);
  server.On(PORTAL, COMEBACK_TO_STAGE, ComeBack);
  server.On(PORTAL, REQUEST_COMBAT, Fight);
  server.On(PORTAL, GET_BET_LIST, TellBet);
  server.On(PORTAL, UPDATE_BET_LIST, UpdateOffered);
  server.On(PORTAL, DO_BET, TakeBet);
  server.On(PORTAL, GET_BET_HISTORY, TellBets);
  server.On(PORTAL, GET_BET_POOL_INFO, [](GameServer& game, ProtoGetBetPoolInfoAns& answer) {
    // Each bet adds 2, as much as it costs: after 3 bets the pool shows 488.
    answer.mutable_bet_pool()->set_money_real(482 +
                                              2 * static_cast<double>(game.Remembered<Portal>().bets.size()));
  });
  server.On(PORTAL, GET_JACKPOT_INFO, [](GameServer&, ProtoGetJackpotInfoAns& answer) {
    // The whole sum; a player gets the share that EndStage reckons.
    answer.mutable_jackpot()->set_money_real(JACKPOT);
  });
  server.On(PORTAL, GET_STORE_ARTIFACT_ITEMS, [](GameServer& game, ProtoGetArtifactItemsInfoAns& answer) {
    game.Remembered<PortalShop>().Tell(*answer.mutable_items());
  });
  server.On(PORTAL, BUY_STORE_ARTIFACT_ITEM, Buy);
  server.On(protocol::consts::RATING, protocol::rating::GET_USER_PORTAL_RATING, TellOwnRating);
  server.On(protocol::consts::RATING, protocol::rating::GET_ALL_USERS_PORTAL_RATING, TellRating);
});

}  // namespace
