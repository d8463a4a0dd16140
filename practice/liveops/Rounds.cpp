/*
 * Counts hours, days and rounds from one moment, shared by all players, and has the tables
 * rewritten each hour. HourOfTables objects register their functions; TurnTables sets the timer
 * for the next hour, runs them in one Change and, if the data's name has changed by that, calls
 * BeginEvents for the players who are there. PresentRun reckons from the same moment.
 */
#include "practice/liveops/Rounds.h"

#include <algorithm>
#include <vector>

#include "practice/content/ContentServer.h"
#include "practice/liveops/LiveEvents.h"
#include "practice/Player.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"

using namespace std::chrono_literals;
using std::chrono::milliseconds;

namespace practice {
namespace {

using Turn = void (*)(GameServer& server, protocol::dic::Dictionaries& tables);
std::vector<Turn>& Turns() {
  // Made at the first call, because global HourOfTables objects in other files may register before
  // this file's own globals exist.
  static std::vector<Turn> turns;
  return turns;
}

struct Rounds {
  /// A moment, so that it goes back with a clock that somebody puts back, as timers do.
  WorldClock::time_point began = WorldClock::now();
  Timer nextHour;
};
Rounds& AllRounds(GameServer& server) { return server.Remembered<Rounds>(GameServer::EVERYBODY); }

void AwaitHour(GameServer& server);

void TurnTables(GameServer& server) {
  // The timer comes first: BeginEvents below calls KeepTablesInTime, which would turn the tables
  // again if none were running.
  AwaitHour(server);
  const std::string before = Content(server).DataName();
  Content(server).Change([&](protocol::dic::Dictionaries& tables) {
    for (const Turn turn : Turns()) {
      turn(server, tables);
    }
  });
  if (Content(server).DataName() != before) {
    server.DoForPresent([&] {
      BeginEvents(server);
      TellNewData(server);
    });
  }
}

void AwaitHour(GameServer& server) {
  Rounds& rounds = AllRounds(server);
  const auto now = WorldClock::now();
  // Hours count from began, not from the clock's full hour: begun at 10:20, at 12:50 half an hour
  // has passed, so the next turn is at 13:20.
  rounds.nextHour = server.At(now + 1h - (now - rounds.began) % 1h, [&server] { TurnTables(server); });
}

const PlayerKept<Rounds> KEPT("rounds", [](Fields& fields, Rounds& rounds) {
  fields("began", rounds.began);
  if (fields.IsReading()) {
    // Older games don't say when they were written.
    rounds.began = std::min(rounds.began, WorldClock::now());
    TurnTables(fields.server);
  }
});
const PlayerScript BEGIN([](GameServer& server) { AwaitHour(server); });

}  // namespace

HourOfTables::HourOfTables(Turn turn) { Turns().push_back(turn); }

void KeepTablesInTime(GameServer& server) {
  if (!AllRounds(server).nextHour.Left()) {
    TurnTables(server);
  }
}

Run PresentRun(GameServer& server, milliseconds time) {
  const auto began = AllRounds(server).began;
  const auto since = std::chrono::floor<milliseconds>(WorldClock::now() - began);
  const milliseconds periods[] = {1h, 24h, ROUND, 2 * ROUND};
  // The time must be shorter than 144 hours, or no period is found. Something there for 30 hours
  // gets the period of 72: 80 hours after the beginning its number is 1 and 22 hours are left.
  const milliseconds period = *std::ranges::find_if(periods, [&](milliseconds one) { return one > time; });
  const int64_t number = since / period;
  return {.left = std::max(time - since % period, 0ms),
          .number = number,
          .begin = static_cast<uint64_t>((began + number * period).time_since_epoch() / 1ms)};
}

}  // namespace practice
