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
  static std::vector<Turn> turns;
  return turns;
}

struct Rounds {
  /// Since 1970, in milliseconds.
  int64_t began = WorldClock::UtcMillis();
  Timer nextHour;
};
Rounds& AllRounds(GameServer& server) { return server.Remembered<Rounds>(GameServer::EVERYBODY); }

void AwaitHour(GameServer& server);

void TurnTables(GameServer& server) {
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
  const milliseconds passed(WorldClock::UtcMillis() - rounds.began);
  rounds.nextHour = server.At(WorldClock::now() + 1h - passed % 1h, [&server] { TurnTables(server); });
}

const PlayerKept<Rounds> KEPT("rounds", [](Fields& fields, Rounds& rounds) {
  fields("began", rounds.began);
  if (fields.IsReading()) {
    // Somebody may have put the clock back.
    rounds.began = std::min(rounds.began, WorldClock::UtcMillis());
    TurnTables(fields.server);
  }
});
const PlayerScript BEGIN([](GameServer& server) { AwaitHour(server); });

}  // namespace

HourOfTables::HourOfTables(Turn turn) { Turns().push_back(turn); }

Run PresentRun(GameServer& server, milliseconds time) {
  const int64_t began = AllRounds(server).began;
  const milliseconds since(WorldClock::UtcMillis() - began);
  const milliseconds periods[] = {1h, 24h, ROUND, 2 * ROUND};
  const milliseconds period = *std::ranges::find_if(periods, [&](milliseconds one) { return one > time; });
  const int64_t number = since / period;
  return {.left = std::max(time - since % period, 0ms),
          .number = number,
          .begin = static_cast<uint64_t>(began + number * period.count())};
}

}  // namespace practice
