#include <istream>
#include <stdexcept>

#include "engine/SystemClock.h"
#include "practice/combat/Fights.h"
#include "practice/content/ContentServer.h"
#include "practice/Player.h"
#include "practice/World.h"

using practice::GameServer;
using practice::PlayerOrder;
using practice::ServerOrder;

namespace {

const ServerOrder DATA("data", "NAME VALUE: new static data with this parameter changed",
                       [](GameServer& server, std::istream& words) {
                         std::string name;
                         std::string value;
                         std::getline(words >> name >> std::ws, value);
                         Content(server).SetParameter(name, value);
                         TellNewData(server);
                       });

const ServerOrder EVENING("evening",
                          "SECONDS: new static data in which it is evening from now on, for up to 3600",
                          [](GameServer& server, std::istream& words) {
                            int64_t seconds = 0;
                            words >> seconds;
                            const int64_t now = SystemClock().UtcMillis();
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
                         if (!(words >> pace) || pace < 0.01) {
                           throw std::runtime_error("pace wants a number like 10");
                         }
                         server.SetPace(pace);
                         server.Remembered<practice::FightRules>(GameServer::EVERYBODY).pace =
                             static_cast<float>(1 / pace);
                       });

const PlayerOrder DAY("day", ": the day ends now",
                      [](GameServer& server, std::istream&) { practice::EndDay(server); });

const practice::PlayerDay NEW_COUNTERS([](GameServer& server) {
  for (const int32_t trigger : {901, 902, 903, 904}) {
    practice::Count(server, trigger, -server.Remembered<practice::Counters>().totals[trigger]);
  }
});

}  // namespace
