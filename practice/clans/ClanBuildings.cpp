/*
 * Starts, hurries and cancels the works on a clan's buildings, each on a command from the player.
 * All three first ask practice::LedClan for the clan and answer NOT_NOW when there is none. They
 * share the timer of a building: a running one means that work is under way, so Start needs it
 * idle, while Accelerate and Cancel need it running. The news go out last, once the timer has its
 * new value.
 */
#include "practice/clans/Clan.h"
#include "practice/Player.h"
#include "practice/World.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicIsles.pb.h"

// The head of the player's clan builds on its isle, and the treasury pays.

using namespace protocol::clanIsle;
using practice::Clan;
using practice::GameServer;
using protocol::consts::CLAN_ISLAND;

namespace {

constexpr int NOT_NOW = -1000;
constexpr int ANOTHER_BUILDING_COMES_FIRST = -7;

// Null when the table has no row for level + 1, as with a building at its highest level or an
// unknown type.
const protocol::dic::ClanBuildingLevelDic* NextLevel(GameServer& server, const Clan& clan, uint32_t type) {
  return practice::FindRow<protocol::dic::ClanBuildingLevelDic>(server, type, clan.Level(type) + 1);
}

/// The news name no clan: elsewhere they would change another one's isle.
template <class News>
void Tell(GameServer& server, int event, const News& news) {
  if (practice::IsOnOwnClanIsle(server)) {
    server.PushBehind(CLAN_ISLAND, event, news);
  }
}

void Start(GameServer& server, const ProtoStartBuildingCmd& request, ProtoStartBuildingAns& answer) {
  const uint32_t type = request.building_type();
  Clan* clan = practice::LedClan(server);
  const auto* level = clan ? NextLevel(server, *clan, type) : nullptr;
  if (!level || clan->buildings[type].timer.Left()) {
    answer.set_error_code(NOT_NOW);
    return;
  }
  // Nothing rises by more than one above the ziggurat.
  if (clan->Level(type) > clan->Level(protocol::consts::BUILDING_ZIGGURAT)) {
    // With the ziggurat at 3, a building at 3 may still rise to 4, but one at 4 is refused. The
    // ziggurat itself compares equal and passes.
    answer.set_error_code(ANOTHER_BUILDING_COMES_FIRST);
    return;
  }
  // Paid after all other checks, so that a refusal costs nothing.
  answer.set_error_code(Pay(*clan, level->upgrade_price()));
  if (answer.error_code() == 0) {
    // The callback holds the type by value, as the request may be gone when the time is up.
    clan->buildings[type].timer =
        server.After(std::chrono::milliseconds(level->upgrade_time()),
                     [&server, type] { practice::FinishClanBuilding(server, type); });
    ProtoBuildingStartedEvt news;
    news.set_building_type(type);
    news.set_remain_time(clan->buildings[type].timer.Left());
    Tell(server, BUILDING_STARTED, news);
  }
}

void Accelerate(GameServer& server, const ProtoAccelerateBuildingCmd& request,
                ProtoAccelerateBuildingAns& answer) {
  const auto type = static_cast<uint32_t>(request.building_type());
  Clan* clan = practice::LedClan(server);
  if (!clan || !clan->buildings[type].timer.Left()) {
    answer.set_error_code(NOT_NOW);
    return;
  }
  practice::Timer& work = clan->buildings[type].timer;
  answer.set_error_code(Hurry(server, clan->treasury,
                              practice::NumberParameter(server, "clan_money_real_to_time_rate"), work,
                              [&server, type] { practice::FinishClanBuilding(server, type); }));
  if (answer.error_code() != 0) {
    return;
  }
  ProtoBuildingAcceleratedEvt news;
  news.set_building_type(type);
  // work refers to the clan's own timer, so this is the time left after Hurry.
  news.set_remain_time(work.Left());
  Tell(server, BUILDING_ACCELERATED, news);
}

void Cancel(GameServer& server, const ProtoCancelBuildingCmd& request, protocol::ProtoDefaultAns& answer) {
  const auto type = static_cast<uint32_t>(request.building_type());
  Clan* clan = practice::LedClan(server);
  const auto* level = clan ? NextLevel(server, *clan, type) : nullptr;
  if (!level || !clan->buildings[type].timer.Left()) {
    answer.set_error_code(NOT_NOW);
    return;
  }
  clan->buildings[type].timer = {};
  // The row is that of the level after the present one, the same whose price Start took as long as
  // the level hasn't changed. The parameter gives the share that comes back.
  PayOut(clan->treasury, practice::Share(level->upgrade_price(),
                                         practice::NumberParameter(server, "clan_building_cancel_recoil")));
  ProtoBuildingCanceledEvt news;
  news.set_building_type(type);
  Tell(server, BUILDING_CANCELED, news);
}

const practice::PlayerScript BUILDINGS([](GameServer& server) {
  server.On(CLAN_ISLAND, START_CLAN_BUILDING, Start);
  server.On(CLAN_ISLAND, ACCELERATE_CLAN_BUILDING, Accelerate);
  server.On(CLAN_ISLAND, CANCEL_CLAN_BUILDING, Cancel);
});

}  // namespace
