/*
 * Moves the practice world's clock by hours and days and checks what has become of gifts, spins,
 * letters, events, offers and ratings. Most tests act through the client's services, jump with
 * ComeBack, which ends in a new login, and ask the same services again. What only the server knows
 * is read or changed inside server.Do. The jumps add up within a test, and ClockBack undoes their
 * sum.
 */
#include <future>
#include <thread>

#include "net/services/EventsService.h"
#include "net/services/RatingService.h"
#include "net/services/SmallGamesService.h"
#include "practice/items/Items.h"
#include "practice/liveops/Letters.h"
#include "practice/liveops/LiveEvents.h"
#include "practice/liveops/Rounds.h"
#include "practice/server/WorldClock.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModEvents.pb.h"
#include "protocol/ModRating.pb.h"
#include "protocol/ModSmallGames.pb.h"
#include "tests/net/PracticeGame.h"

using namespace protocol::small_games;
using namespace std::chrono_literals;
using practice::WorldClock;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// The letter of a milestone.
constexpr uint32_t LANTERN_LIT = 5;

/// Other tests find the clock as it was.
struct ClockBack {
  static WorldClock::duration Lead() {
    return WorldClock::now().time_since_epoch() - std::chrono::system_clock::now().time_since_epoch();
  }
  // Only the change of the lead is undone, so the real time the test took stays counted: after
  // jumps of 49 and 24 hours this moves the clock by -73 hours.
  ~ClockBack() { WorldClock::Move(before - Lead()); }
  const WorldClock::duration before = Lead();
};

// ClockBack is the first base, so it notes the lead before PracticeGame is built and sets the
// clock back after PracticeGame is gone; a running game never sees that step.
class DaysTest : ClockBack, public PracticeGame {
 protected:
  /// He comes back after so many hours, or at this time of day.
  void ComeBack(const std::string& time) {
    practice::Obey(server, "clock " + time);
    EXPECT_TRUE(test.RunUntil([&] { return connection->CurrentState().State == ConnectionStates::CLOSE; }));
    SrvCommand::SessionId.clear();
    Connect();
    LogIn();
  }
  std::vector<protocol::events::ProtoGetEventsListAns::EventInfo> Letters() {
    const auto answer = Ask(Get<EventsService>()->GetEventsList());
    return {answer->events().begin(), answer->events().end()};
  }
};

// Each visit comes 23 hours and 50 minutes after the last, so a gift counted as 24 hours from the
// previous one would be refused. Three jumps cross three midnights, hence first + 3.
TEST_F(DaysTest, EachDayHasItsGiftForWhoComesALittleEarlier) {
  ComeBack("12:00");
  const uint32_t first = Ask(Get<SmallGamesService>()->RegisterVisit())->day_number();
  for (const char* time : {"11:50", "11:40", "11:30"}) {
    EXPECT_EQ(Ask(Get<SmallGamesService>()->TakeDailyBonus())->error_code(), 0) << time;
    EXPECT_NE(Ask(Get<SmallGamesService>()->TakeDailyBonus())->error_code(), 0) << time;
    ComeBack(time);
  }
  EXPECT_EQ(Ask(Get<SmallGamesService>()->RegisterVisit())->day_number(), first + 3);
}

TEST_F(DaysTest, WhatIsOverdueComesAtOnceHoweverBusyTheServerIs) {
  std::promise<void> came;
  practice::Timer hour;
  server.Do([&] { hour = server.At(WorldClock::now() + 1h, [&] { came.set_value(); }); });
  // Longer than it waits between two looks at the clock.
  server.Later({}, [] { std::this_thread::sleep_for(1200ms); });
  // Two hours pass the one-hour timer while the server still sleeps. Ten real seconds can't reach
  // that hour by themselves, so a ready future shows that the jump was noticed.
  practice::Obey(server, "clock 2");
  EXPECT_EQ(came.get_future().wait_for(10s), std::future_status::ready);
  server.Do([&] { hour = {}; });
}

TEST_F(DaysTest, FreeSpinsComeEachHourAlsoWhileNobodyPlays) {
  const auto wheels = Get<SmallGamesService>();
  for (int i = 0; i < 3; ++i) {
    Ask(wheels->LaunchWheelsDiamond(1));
  }
  EXPECT_EQ(Ask(wheels->GetFreeAttempts(DIAMOND_MACHINE))->free_attempts(), 0u);
  // Two hours give two spins; the 72 that follow would give far more, but the store stops at
  // three.
  ComeBack("2");
  EXPECT_EQ(Ask(wheels->GetFreeAttempts(DIAMOND_MACHINE))->free_attempts(), 2u);
  ComeBack("72");
  EXPECT_EQ(Ask(wheels->GetFreeAttempts(DIAMOND_MACHINE))->free_attempts(), 3u);
}

TEST_F(DaysTest, ALetterWaitsAsLongAsSomethingLiesInIt) {
  const auto post = [&](std::vector<protocol::RewardInfo> rewards) {
    server.Do([&] { practice::Post(server, {.type = practice::PURCHASE, .rewards = rewards}); });
  };
  const auto ids = [&] {
    std::vector<uint64_t> all;
    for (const auto& letter : Letters()) {
      EXPECT_GT(letter.event_expiration_ts(), static_cast<uint64_t>(WorldClock::UtcMillis()));
      all.push_back(letter.event_id());
    }
    return all;
  };
  // The letters are numbered as posted: 1 is empty, 2 holds crystals, 3 a sword. After 1440 hours,
  // or 60 days, other letters may have come, hence a superset and not an exact list.
  post({});
  post({practice::Reward(protocol::consts::CRYSTALS_REWARD, {5000})});
  post({practice::Reward(protocol::consts::ARTIFACTS_REWARD, {21})});
  EXPECT_THAT(ids(), ElementsAre(1, 2, 3));
  // Its sword stays where it is.
  Ask(Get<EventsService>()->GetEventReward(3));
  ComeBack("1440");
  EXPECT_THAT(ids(), testing::IsSupersetOf({2, 3}));
  EXPECT_THAT(ids(), testing::Not(testing::Contains(1)));
}

TEST_F(DaysTest, WhatIsReadIsNotKept) {
  server.Do([&] { practice::Post(server, {.type = 3, .numbers = {1}}); });
  Ask(Get<EventsService>()->ProcessEvent(1, {}));
  EXPECT_THAT(Letters(), IsEmpty());
  server.Do([&] { EXPECT_THAT(server.Remembered<practice::Letters>().all, IsEmpty()); });
}

// The stops lie 0, 49, 73 and 145 hours after the start and find events 1, 2, 1 and 1. Letters
// stay in the list, so paid() is a running total: 1, 2, 2, 3, 3.
TEST_F(DaysTest, FestivalAndMoonTakeTurnsAndPayOnceInEach) {
  const auto running = [&] {
    std::vector<uint32_t> ids;
    server.Do([&] {
      const auto now = static_cast<uint64_t>(WorldClock::UtcMillis());
      for (const auto& event : content.Tables().game_events()) {
        EXPECT_GT(event.expiration_date(), now);
        EXPECT_EQ(event.active(), event.start_date() <= now);
        if (event.active()) {
          ids.push_back(event.event_id());
        }
      }
    });
    return ids;
  };
  const auto win = [&] {
    practice::Obey(server, "count 911 1");
    // A milestone is paid a little later.
    const auto end = std::chrono::steady_clock::now() + 2200ms;
    // The result is ignored: this only lets the client run for 2.2 real seconds, and the steady
    // clock doesn't follow the jumps of WorldClock.
    test.RunUntil([&] { return std::chrono::steady_clock::now() > end; });
  };
  const auto paid = [&] {
    const auto letters = Letters();
    return std::ranges::count(letters, LANTERN_LIT, [](const auto& letter) { return letter.type_id(); });
  };
  EXPECT_THAT(running(), ElementsAre(1));
  win();
  EXPECT_EQ(paid(), 1);
  ComeBack("49");
  EXPECT_THAT(running(), ElementsAre(2));
  EXPECT_EQ(paid(), 2) << "it is enough to be there";
  ComeBack("24");
  EXPECT_THAT(running(), ElementsAre(1));
  EXPECT_EQ(paid(), 2) << "old victories don't count";
  win();
  EXPECT_EQ(paid(), 3);
  // A whole round later.
  ComeBack("72");
  EXPECT_THAT(running(), ElementsAre(1));
  EXPECT_EQ(paid(), 3);
}

TEST_F(DaysTest, WhoComesBeforeTheTablesHaveTurnedIsPaidByTheNewOnes) {
  constexpr double MOON = 2;
  const auto nightsPaid = [&](std::chrono::hours away) {
    int64_t count = 0;
    // The move and BeginEvents share one task, so that no other task of the server turns the
    // tables between them.
    server.Do([&] {
      // Nobody has looked at the clock yet.
      WorldClock::Move(away);
      practice::BeginEvents(server);
      count = std::ranges::count_if(server.Remembered<practice::Letters>().all, [](const auto& letter) {
        return letter.second.type_id() == LANTERN_LIT && letter.second.int_params(0) == MOON;
      });
    });
    return count;
  };
  EXPECT_EQ(nightsPaid(49h), 1);
  EXPECT_EQ(nightsPaid(24h), 1) << "the night is over";
  // 49 + 24 + 48 makes 121 hours, one round of 72 and again 49, so a second night is paid.
  EXPECT_EQ(nightsPaid(48h), 2);
}

// Each pair is how long an offer stands and after how long it returns. With 28 and 72 the clock
// moves 28 hours, where nothing is left, then 44, where run number 1 has just begun. The minute
// allowed is for real time passing.
TEST_F(DaysTest, WhatIsOnOfferForAWhileComesBack) {
  for (const auto& [time, period] :
       std::vector<std::pair<std::chrono::hours, std::chrono::hours>>{{2h, 24h}, {28h, 72h}, {120h, 144h}}) {
    practice::GameServer game;
    practice::ScriptPlayer(game, content);
    const auto present = [&] {
      practice::Run run{};
      game.Do([&] { run = practice::PresentRun(game, time); });
      return run;
    };
    EXPECT_GT(present().left, time - 1min);
    WorldClock::Move(time);
    EXPECT_EQ(present().left, 0ms);
    WorldClock::Move(period - time);
    EXPECT_GT(present().left, time - 1min);
    EXPECT_EQ(present().number, 1);
  }
}

TEST_F(DaysTest, TheRatingsCountEachDayAndPayForItsPlace) {
  using namespace protocol::rating;
  const auto told = [&] {
    std::vector<int> points;
    for (const auto period : {TODAY, YESTERDAY, THIS_WEEK}) {
      points.push_back(
          static_cast<int>(Ask(Get<RatingService>()->RequestUsersRating(MARSHAL, period))->owner_rating()));
    }
    return points;
  };
  const auto earn = [&](uint64_t points) {
    server.Do([&] {
      google::protobuf::RepeatedField<uint64_t> earned;
      earned.Resize(COLOSSUS_HEROES, 0);
      earned[USER_WINS - 1] = 300;
      earned[MARSHAL - 1] = points;
      earned[GREAT - 1] = 300;
      practice::EarnRatings(server, earned);
    });
  };
  constexpr uint32_t PRIZE = 44;
  const auto prizes = [&] {
    const auto letters = Letters();
    return std::ranges::count(letters, PRIZE, [](const auto& letter) { return letter.type_id(); });
  };
  // A Tuesday: the first day of all was a Thursday.
  if (const int64_t wait = (5 - WorldClock::Today() % 7 + 7) % 7) {
    // Day 0 was a Thursday, so a Tuesday leaves 5 when divided by 7. On a Wednesday, remainder 6,
    // the wait is (5 - 6 + 7) % 7 = 6 days, or 144 hours; on a Tuesday it is 0 and there is no
    // jump.
    ComeBack(std::to_string(24 * wait));
  }
  earn(100);
  EXPECT_THAT(told(), ElementsAre(100, 0, 100));
  EXPECT_EQ(prizes(), 0);
  ComeBack("24");
  earn(7);
  EXPECT_THAT(told(), ElementsAre(7, 100, 107));
  EXPECT_EQ(prizes(), 1);
  // He is away for a while, and has nothing to do with the days between.
  ComeBack("72");
  EXPECT_THAT(told(), ElementsAre(0, 0, 107));
  EXPECT_EQ(prizes(), 2);
  // The next midnight ends his last day here and its week: each has a letter of its own.
  earn(1);
  // From Saturday to Tuesday: the day with its 1 point and the week of 108 each bring a letter, so
  // 2 becomes 4. The empty week after that brings none.
  ComeBack("72");
  EXPECT_THAT(told(), ElementsAre(0, 0, 0));
  EXPECT_EQ(prizes(), 4);
  ComeBack("168");
  EXPECT_EQ(prizes(), 4);
}

}  // namespace
