/*
 * Collects callbacks that features register through small global objects, and runs them when the
 * player is set up, when a day ends and when he arrives somewhere. The day's end is a remembered
 * timer that EndDay replaces each time, so one day leads to the next.
 */
#include "practice/Player.h"

#include <vector>

#include "practice/content/ContentServer.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsRecords.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModTutorial.pb.h"

namespace practice {
namespace {

using Call = void (*)(GameServer& server);

// A static inside the function exists from its first use, so global PlayerScript objects can
// register in whatever order their files are initialized.
std::vector<Call>& Scripts() {
  static std::vector<Call> scripts;
  return scripts;
}
std::vector<Call>& Days() {
  static std::vector<Call> days;
  return days;
}
using Greeting = void (*)(GameServer& server, int type, uint64_t id);
std::vector<Greeting>& Greetings() {
  static std::vector<Greeting> greetings;
  return greetings;
}

struct Day {
  explicit Day(GameServer& server) : end(server.At(WorldClock::Tomorrow(), [&server] { EndDay(server); })) {}
  Timer end;
};
const PlayerKept<Day> KEPT("day", [](Fields& fields, Day& day) {
  GameServer& server = fields.server;
  fields("end", day.end, [&server] { EndDay(server); });
  if (fields.IsReading() &&
      WorldClock::now() + std::chrono::milliseconds(day.end.Left()) > WorldClock::Tomorrow()) {
    // Older games end it 24 hours after the login.
    day = Day(server);
  }
});

}  // namespace

PlayerScript::PlayerScript(void (*script)(GameServer& server)) { Scripts().push_back(script); }
PlayerDay::PlayerDay(void (*begin)(GameServer& server)) { Days().push_back(begin); }
PlayerArrival::PlayerArrival(Greeting greet) { Greetings().push_back(greet); }

uint64_t UntilTomorrow(GameServer& server) { return server.Remembered<Day>().end.Left(); }
void EndDay(GameServer& server) {
  // The new day is in place before the callbacks run, so UntilTomorrow already counts towards the
  // next end for them.
  server.Remembered<Day>() = Day(server);
  for (const Call begin : Days()) {
    begin(server);
  }
}

void Arrive(GameServer& server, int type, uint64_t id) {
  // Set at once, while the greetings run later; anything but an isle is kept as 0.
  server.Remembered<Hero>().isle = type == protocol::consts::USER_ISLE ? id : 0;
  server.Later({}, [&server, type, id] {
    for (const Greeting greet : Greetings()) {
      greet(server, type, id);
    }
  });
}

void ScriptPlayer(GameServer& server, ContentServer& content) {
  server.Do([&] {
    Connect(server, content);
    for (const Call script : Scripts()) {
      script(server);
    }
  });
  server.AskForSession([](int module, int command) {
    return module == protocol::consts::AUTH2 ||
           (module == protocol::consts::TUTORIAL && command == protocol::tutorial::START_TUTORIAL);
  });
}

}  // namespace practice
