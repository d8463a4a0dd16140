// The event of theme duels: fights for points, a shop that takes them, and after a pause all of it anew.

#include "practice/competition/ThemeDuel.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "practice/combat/Fights.h"
#include "practice/competition/EventGoods.h"
#include "practice/competition/Ratings.h"
#include "practice/content/ContentServer.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModThemeDuel.pb.h"

using namespace protocol::themeduel;
using namespace std::chrono_literals;
using practice::GameServer;
using protocol::combat::PlayerProfit;
using protocol::consts::THEMEDUEL;
using BuyAnswer = ProtoBuyEventStoreItemAns;
namespace dic = protocol::dic;

namespace {

// Told to the client as the id of the running event, and also the key of the ThemeDuelDic row that
// gives the prices and the points limit.
constexpr uint64_t EVENT = 1;
// Counted from the opening. The shop's end adds SHOP to it, so a whole round lasts 60 + 20 = 80
// minutes before the pause.
constexpr auto FIGHTS = 60min;
/// The shop is open for so much longer.
constexpr auto SHOP = 20min;
constexpr auto PAUSE = 1min;

// One round and the player's part in it. The timers tell the phase: with fightsEnd and shopEnd
// running one may fight and buy, with shopEnd alone only buy, and with next alone the event is
// paused.
struct Ball {
  explicit Ball(GameServer& server);
  void Keep(practice::Fields& fields);
  bool IsOn() const { return shopEnd.IsOn(); }

  practice::EventPoints points;
  uint64_t entries = 0;
  practice::Timer fightsEnd;
  practice::Timer shopEnd;
  practice::Timer next;
};
const practice::PlayerKept<Ball> KEPT("ball");

void Open(GameServer& server);
void Close(GameServer& server);

// Both timers start now, with no points and no entries. The end of the fights needs no action,
// because whoever asks looks at the time left; the end of the shop has to close the round.
Ball::Ball(GameServer& server)
    : fightsEnd(server.After(FIGHTS, [] {})),
      shopEnd(server.After(FIGHTS + SHOP, [&server] { Close(server); })) {}

// The actions of shopEnd and next are given along with their fields, for without them a restored
// round would neither close nor open again. They must stay the same as those set in the
// constructor and in Close.
void Ball::Keep(practice::Fields& fields) {
  GameServer& server = fields.server;
  fields("points", points.left)("won", points.won)("entries", entries)("fightsEnd", fightsEnd);
  fields("shopEnd", shopEnd, [&server] { Close(server); });
  fields("next", next, [&server] { Open(server); });
}

// During the pause the message stays empty, which is how the client learns that no event is on.
// While only the shop is open the id is still set, but no time is left for duels.
ThemeduelEventInfo Info(const Ball& ball) {
  ThemeduelEventInfo info;
  if (ball.IsOn()) {
    info.set_current_id(EVENT);
    info.set_event_backtimer(ball.shopEnd.Left());
    info.set_duel_backtimer(ball.fightsEnd.Left());
  }
  return info;
}

// Reads the ball as it stands, so it has to be called after the change it tells of.
void TellState(GameServer& server) {
  ProtoThemeDuelStateChangedEvt news;
  *news.mutable_info() = Info(server.Remembered<Ball>());
  server.PushBehind(THEMEDUEL, STATE_CHANGED_EVENT, news);
}

void TellPoints(GameServer& server) {
  ProtoUserScoreChangedEvt news;
  news.set_event_balance(server.Remembered<Ball>().points.left);
  server.Push(THEMEDUEL, BALANCE_CHANGED_EVENT, news);
}

// Reached by the timer of the shop or early by an order, so it clears both timers itself. Points
// not spent by now are lost. The next opening is set before the state is told.
void Close(GameServer& server) {
  auto& ball = server.Remembered<Ball>();
  ball.fightsEnd = {};
  ball.shopEnd = {};
  ball.points = {};
  ball.entries = 0;
  ball.next = server.After(PAUSE, [&server] { Open(server); });
  TellState(server);
}

// Replacing the whole ball resets points, entries and all three timers at once, so this may also
// be called in the middle of a round, which then starts again at 80 minutes.
void Open(GameServer& server) {
  server.Remembered<Ball>() = Ball(server);
  TellState(server);
}

// Leaves shopEnd running: EnterThemeDuel refuses new fights from now on, while points can still be
// spent.
void EndFights(GameServer& server) {
  server.Remembered<Ball>().fightsEnd = {};
  TellState(server);
}

/// Of the next entry.
protocol::ResourceSet Price(GameServer& server) {
  const auto& row = practice::GetRow<dic::ThemeDuelDic>(server, EVENT);
  protocol::ResourceSet price;
  for (const auto& step : row.prices()) {
    // The last step that fits wins, so the steps must be in rising order. With steps for entries 1
    // and 3 and two entries made, the next is the third, and 3 <= 2 + 1 picks the second step. If
    // none fits, the price stays empty.
    if (step.entry_count() <= server.Remembered<Ball>().entries + 1) {
      price = step.price();
    }
  }
  // Only the energy is scaled, and rounded to a whole number; the other resources of the step stay
  // as they are.
  if (practice::HasBattleAccount(server)) {
    const auto& coefficients = practice::Content(server).Tables().battle_account_coefs(0);
    price.set_energy(std::nearbyint(price.energy() * coefficients.themeduel_equal_attack()));
  }
  return price;
}

/// What others have by now.
uint64_t WonBy(GameServer& server, uint64_t person, int period) {
  return static_cast<uint64_t>(
      practice::RatingPoints(server, practice::Person(server, person), protocol::rating::MARSHAL, period));
}

protocol::rating::UserInThemeduelRating RatingOf(GameServer& server, uint64_t person, int period) {
  using namespace protocol::rating;
  const bool isPlayer = person == server.Player();
  // The player's own points come from the ball and count for today alone; they go back to nothing
  // when Close empties the ball. Everybody else is looked up in the ratings.
  const uint64_t points = !isPlayer         ? WonBy(server, person, period)
                          : period == TODAY ? server.Remembered<Ball>().points.won
                                            : 0;
  UserInThemeduelRating rating;
  *rating.mutable_user_info() = practice::Person(server, person);
  rating.set_rating_value(static_cast<uint32_t>(points));
  rating.set_score_value(rating.rating_value());
  return rating;
}

void TellRating(GameServer& server, const protocol::rating::ProtoGetRatingCmd& request,
                protocol::rating::ProtoGetAllUsersTDRatingAns& answer) {
  std::vector<protocol::rating::UserInThemeduelRating> all;
  for (const uint64_t person : practice::RankedPlayers(server)) {
    all.push_back(RatingOf(server, person, request.rating_period()));
  }
  // Highest first; those with equal points keep the order in which RankedPlayers names them.
  std::ranges::stable_sort(all, std::greater(), &protocol::rating::UserInThemeduelRating::rating_value);
  // The smaller size is taken because resize would otherwise fill a short list up with empty
  // ratings.
  all.resize(std::min<size_t>(all.size(), 100));
  answer.mutable_ratings()->Assign(all.begin(), all.end());
}

constexpr practice::EventGoods::Row GOODS[] = {
    {23, 1, 120, JUST_BEGUN, 120},
    {28, 1, 90},
    {24, 1, 64},
    {25, 1, 78},
    {22, 1, 30, ENDS, 45, 10min},
    {5, 5, 2},
    {51, 5, 4},
    {33, 3, 6},
    {34, 5, 5},
    {52, 1, 8},
};

struct BallShop : practice::EventGoods {
  explicit BallShop(GameServer& server) : EventGoods(server, THEMEDUEL, GOODS) {}
};
const practice::PlayerForgets<BallShop> FORGOTTEN;

// Outside the event nothing is for sale, whatever is asked for. Sell gets this service's own code
// for a wrong price, and the balance is told only if it reports a sale.
void Buy(GameServer& server, const ProtoBuyEventStoreItemCmd& request, BuyAnswer& answer) {
  auto& ball = server.Remembered<Ball>();
  if (!ball.IsOn()) {
    answer.set_error_code(BuyAnswer::ITEM_NOT_FOUND);
  } else if (server.Remembered<BallShop>().Sell(request, ball.points, BuyAnswer::INCORRECT_PRICE, answer)) {
    TellPoints(server);
  }
}

const practice::PlayerScript BALL([](GameServer& server) {
  server.On(THEMEDUEL, GET_EVENT_STATE, [](GameServer& game, ProtoGetThemeDuelEventStateAns& answer) {
    const auto& ball = game.Remembered<Ball>();
    *answer.mutable_event_info() = Info(ball);
    // Filled in even during the pause, when both numbers are zero.
    answer.mutable_user_info()->set_event_balance(ball.points.left);
    answer.mutable_user_info()->set_battle_entry_attempt(ball.entries);
  });
  server.On(THEMEDUEL, GET_EVENT_STORE_ITEMS_INFO,
            [](GameServer& game, ProtoGetEventStoreItemsInfoAns& answer) {
              game.Remembered<BallShop>().Tell(*answer.mutable_items());
            });
  server.On(THEMEDUEL, BUY_EVENT_SHOP_ITEM, Buy);
  using namespace protocol::rating;
  server.On(protocol::consts::RATING, GET_USER_TD_RATING,
            [](GameServer& game, const ProtoGetRatingCmd& request, ProtoGetUserTDRatingAns& answer) {
              *answer.mutable_rating() = RatingOf(game, game.Player(), request.rating_period());
            });
  server.On(protocol::consts::RATING, GET_ALL_USERS_TD_RATING, TellRating);
});

const practice::PlayerOrder BALL_ORDER(
    "ball", "shop, over, again or points COUNT: only its shop stays open, it ends, it begins, so many points",
    [](GameServer& server, std::istream& words) {
      std::string word;
      words >> word;
      if (word == "shop") {
        EndFights(server);
      } else if (word == "over") {
        // Starts the usual pause too, so the event opens again by itself after a minute.
        Close(server);
      } else if (word == "again") {
        Open(server);
      } else if (word == "points" && words >> server.Remembered<Ball>().points.left) {
        // The count goes straight into what is left to spend, not through Win, so the points won,
        // and with them the rating, don't change.
        TellPoints(server);
      } else {
        throw std::runtime_error("ball wants shop, over, again or points COUNT");
      }
    });

}  // namespace

void practice::EnterThemeDuel(GameServer& server, const protocol::combat::ProtoRequestCombatCmd& request,
                              protocol::combat::ProtoRequestCombatAns& answer) {
  constexpr std::chrono::milliseconds SEARCH(3000);
  const auto& ball = server.Remembered<Ball>();
  // Covers the time of the shop and the pause alike, since fightsEnd has nothing left in both.
  if (!ball.fightsEnd.Left()) {
    answer.set_error_code(protocol::combat::THEMEDUEL_COMBAT_END);
    return;
  }
  FightMode mode;
  mode.rival = FighterOf(server, FindRival(server, 1));
  mode.state = protocol::main::THEMEDUEL_COMBAT;
  mode.type = protocol::combat::THEMEDUEL_COMBAT;
  mode.details = {static_cast<uint64_t>(request.combat_type())};
  mode.pointsLimit = GetRow<dic::ThemeDuelDic>(server, EVENT).battle_points_limit();
  // Taken out now, because mode is moved into Begin and the end of the fight needs the level
  // later.
  const uint32_t rivalLevel = mode.rival.info.user_info().level();
  mode.end = [&server, rivalLevel](bool isWin) {
    PlayerProfit profit;
    auto& ball = server.Remembered<Ball>();
    // Asks for the open shop and not for fightsEnd, so a fight begun in minute 59 still brings its
    // points when it ends in minute 62. Points are given for a lost fight too.
    if (const uint64_t points = server.Remembered<Fights>().Points(); points && ball.IsOn()) {
      auto& reward = *profit.mutable_reward();
      reward.set_reward_id(protocol::consts::THEMEDUEL_POINTS_REWARD);
      reward.add_params(static_cast<int64_t>(points));
      ball.points.Win(points);
      TellPoints(server);
    }
    if (isWin) {
      // A rival of level 10 brings 60 + 5 * 10 = 110 experience. A lost fight brings none and
      // doesn't touch the rating.
      profit.set_experience(static_cast<int32_t>(60 + 5 * rivalLevel));
      AddRating(server, LevelsAbove(server, rivalLevel), profit, protocol::rating::MARSHAL);
      Reward(server, profit);
    }
    return profit;
  };
  // The price is worked out before entries grows, as Price itself counts one further. Anything but
  // 0 from Begin means that there is no fight, and then the entry isn't counted and the next one
  // costs no more.
  answer.set_error_code(server.Remembered<Fights>().Begin(std::move(mode), Price(server), SEARCH));
  if (answer.error_code() == 0) {
    answer.set_time_out(static_cast<uint64_t>(SEARCH.count()));
    ProtoUserEntryAttempsChangedEvt news;
    news.set_attempts(++server.Remembered<Ball>().entries);
    server.PushBehind(THEMEDUEL, ENTRY_ATTEMP_CHANGED_EVENT, news);
  }
}
