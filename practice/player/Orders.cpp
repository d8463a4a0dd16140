/*
 * Registers typed orders that steer the running server: they change static data, the pace, the
 * clock or the day. An order reads its arguments from the rest of the line. Those that set
 * parameters call TellNewData last, so that it finds the new values in place. "pace" and "clock"
 * throw on input they can't use before they have changed anything.
 */
#include <cmath>
#include <cstdio>
#include <istream>
#include <stdexcept>

#include "practice/combat/Fights.h"
#include "practice/content/ContentServer.h"
#include "practice/Player.h"
#include "practice/server/WorldClock.h"
#include "practice/World.h"

using practice::GameServer;
using practice::PlayerOrder;
using practice::ServerOrder;
using namespace std::chrono_literals;
using practice::WorldClock;

namespace {

const ServerOrder DATA("data", "NAME VALUE: new static data with this parameter changed",
                       [](GameServer& server, std::istream& words) {
                         std::string name;
                         std::string value;
                         // The value is the rest of the line behind the name, so it may hold
                         // spaces: "data title good day" sets "title" to "good day".
                         std::getline(words >> name >> std::ws, value);
                         Content(server).SetParameter(name, value);
                         TellNewData(server);
                       });

const ServerOrder EVENING("evening",
                          "SECONDS: new static data in which it is evening from now on, for up to 3600",
                          [](GameServer& server, std::istream& words) {
                            // Without a readable number this stays 0, and evening stops at the
                            // moment it starts.
                            int64_t seconds = 0;
                            words >> seconds;
                            const int64_t now = WorldClock::UtcMillis();
                            Content(server).SetParameter("world_evening_clouds_start_ts",
                                                         std::to_string(now));
                            Content(server).SetParameter("world_evening_clouds_stop_ts",
                                                         std::to_string(now + 1000 * seconds));
                            TellNewData(server);
                          });

const ServerOrder SPOIL("spoil", ": the next download of static data breaks off in the middle",
                        [](GameServer& server, std::istream&) { Content(server).SpoilNext(); });

const ServerOrder PACE("pace", "10: what begins from now on takes a tenth of its time; 0.5: twice its time",
                       [](GameServer& server, std::istream& words) {
                         double pace = 0;
                         // The lower bound also keeps the inverse below finite: it can't exceed
                         // 100.
                         if (!(words >> pace) || pace < 0.01) {
                           throw std::runtime_error("pace wants a number like 10");
                         }
                         // The server takes the speed, the fight rules its inverse: 10 becomes
                         // 0.1, and 0.5 becomes 2.
                         server.SetPace(pace);
                         server.Remembered<practice::FightRules>(GameServer::EVERYBODY).pace =
                             static_cast<float>(1 / pace);
                       });

/// Hours, or the time of day that comes next.
std::chrono::milliseconds ReadWait(const std::string& text) {
  double hours = 0;
  int minutes = 0;
  int seconds = 0;
  // How many parts were read decides the meaning: "72" gives 1 and is a duration, "23:59" gives 2
  // and is a time of day with 0 seconds.
  const int count = std::sscanf(text.c_str(), "%lf:%d:%d", &hours, &minutes, &seconds);
  if (count < 1 || hours < 0 || hours > 24 * 1000) {
    throw std::runtime_error("clock wants hours, like 72, or a time of day, like 23:59:30");
  }
  // Hours may have a fraction: "1.5" gives 5400 seconds.
  const auto time = std::chrono::seconds(std::lround(3600 * hours) + 60 * minutes + seconds);
  if (count == 1) {
    return time;
  }
  const std::chrono::milliseconds now(WorldClock::UtcMillis());
  // The remainder is the time since midnight UTC. At 22:00:00, "23:59:30" waits 1:59:30; at
  // 23:59:45 the difference is -15 seconds, so a day is added. The present moment itself means
  // tomorrow.
  const auto wait = time - now % 24h;
  return wait > 0ms ? wait : wait + 24h;
}
const ServerOrder CLOCK("clock",
                        "72: so many hours pass, as if the computer slept; 23:59:30: until then, by UTC",
                        [](GameServer& server, std::istream& words) {
                          std::string wait;
                          words >> wait;
                          server.Sleep(ReadWait(wait));
                        });

const PlayerOrder DAY("day", ": the day ends now",
                      [](GameServer& server, std::istream&) { practice::EndDay(server); });

// Each of these counters is counted down by its own total: one that stands at 7 gets -7.
const practice::PlayerDay NEW_COUNTERS([](GameServer& server) {
  for (const int32_t trigger : {901, 902, 903, 904}) {
    practice::Count(server, trigger, -server.Remembered<practice::Counters>().totals[trigger]);
  }
});

}  // namespace
