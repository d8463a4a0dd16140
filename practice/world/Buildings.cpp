/*
 * Answers the player's requests to start, speed up and cancel the upgrade of one of his own
 * buildings, and completes it. The work is a timer for each building type in the record of his
 * isle, while the level stands in the building. Here the level moves only in `FinishBuilding`, so
 * during the work `NextLevel` still finds the row that was paid for. `Start` takes the price and
 * sets the timer, whose call is `FinishBuilding`; each successful step sends an event.
 */
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/World.h"
#include "practice/world/Isles.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModWorld.pb.h"

using namespace protocol::world;
using practice::GameServer;
using practice::Purse;
using protocol::consts::WORLD;

namespace {

constexpr int REQUIREMENTS_ARE_NOT_MET = -1000;

uint64_t OwnId(GameServer& server) { return server.Remembered<practice::Hero>().info.user_id(); }

/// What is left of the work on one of the player's own buildings.
practice::Timer& WorkOn(GameServer& server, uint32_t type) {
  // A reference, so callers start or stop the work by assigning to it.
  return practice::RecordOfIsle(server, OwnId(server)).work[type];
}

// Null if the table has no row for the level above the present one, as with a building that is
// fully upgraded. Callers must test for it.
const protocol::dic::UserBuildingLevelDic* NextLevel(GameServer& server, uint32_t type) {
  const uint32_t level = Building(server, OwnId(server), type).building_info().level();
  return practice::FindRow<protocol::dic::UserBuildingLevelDic>(server, type, level + 1);
}

// Used for paying and for the refund, so both start from the same reduced or raised price.
protocol::ResourceSet PriceOf(GameServer& server, const protocol::dic::UserBuildingLevelDic& level) {
  protocol::ResourceSet price =
      practice::GetRow<protocol::dic::RequirementDic>(server, level.requirement_id()).price();
  return practice::Share(price, practice::NumberParameter(server, "user_buildings_build_price_coef"));
}

void Start(GameServer& server, const ProtoStartBuildingCmd& request, ProtoStartBuildingAns& answer) {
  const uint32_t type = request.building_type();
  const auto* level = NextLevel(server, type);
  // `level` has to be tested before its requirement is looked up. Work that is still running
  // refuses a second start, which would be charged and would replace the first timer.
  if (!level || WorkOn(server, type).Left() || !practice::Meets(server, level->requirement_id())) {
    answer.set_error_code(REQUIREMENTS_ARE_NOT_MET);
    return;
  }
  // Zero means paid; with any other code no timer is set and no event goes out.
  answer.set_error_code(Pay(server.Remembered<Purse>(), PriceOf(server, *level)));
  if (answer.error_code() == 0) {
    WorkOn(server, type) = server.After(std::chrono::milliseconds(level->upgrade_time()),
                                        [&server, type] { practice::FinishBuilding(server, type); });
    ProtoBuildingStartedEvt news;
    news.set_building_type(type);
    // Read after the timer is set, so the client gets the full time of the new work.
    news.set_back_timer(WorkOn(server, type).Left());
    news.set_owner_id(OwnId(server));
    server.PushBehind(WORLD, BUILDING_STARTED, news);
  }
}

void Accelerate(GameServer& server, const ProtoAccelerateBuildingCmd& request,
                ProtoAccelerateBuildingAns& answer) {
  const uint32_t type = request.building_type();
  practice::Timer& work = WorkOn(server, type);
  if (request.owner_id() != OwnId(server) || !work.Left()) {
    answer.set_error_code(ProtoAccelerateBuildingAns::ACTION_IMPOSSIBLE);
    return;
  }
  // `work` refers to the stored timer, so the event below tells the time that is left after
  // hurrying. The call is the same as in `Start`, and the work ends in the same way.
  answer.set_error_code(Hurry(server, server.Remembered<Purse>(),
                              practice::NumberParameter(server, "money_real_to_time_rate"), work,
                              [&server, type] { practice::FinishBuilding(server, type); }));
  if (answer.error_code() != 0) {
    return;
  }
  ProtoBuildingAcceleratedEvt news;
  news.set_building_type(type);
  news.set_user_id(OwnId(server));
  news.set_owner_id(OwnId(server));
  news.set_remain_time(work.Left());
  server.PushBehind(WORLD, BUILDING_ACCELERATED, news);
}

void Cancel(GameServer& server, const ProtoCancelBuildingCmd& request, protocol::ProtoDefaultAns& answer) {
  const uint32_t type = request.building_type();
  const auto* level = NextLevel(server, type);
  if (!level || !WorkOn(server, type).Left()) {
    answer.set_error_code(REQUIREMENTS_ARE_NOT_MET);
    return;
  }
  // Without this the building would still be finished after its price has been returned.
  WorkOn(server, type) = {};
  // The share is taken of the price with its coefficient, that is of what was paid, and not of the
  // price in the table.
  PayOut(
      server.Remembered<Purse>(),
      practice::Share(PriceOf(server, *level), practice::NumberParameter(server, "building_cancel_recoil")));
  ProtoBuildingCanceledEvt news;
  news.set_building_type(type);
  news.set_owner_id(OwnId(server));
  server.PushBehind(WORLD, BUILDING_CANCELED, news);
}

const practice::PlayerScript BUILDINGS([](GameServer& server) {
  server.On(WORLD, START_BUILDING, Start);
  server.On(WORLD, ACCELERATE_BUILDING, Accelerate);
  server.On(WORLD, CANCEL_BUILDING, Cancel);
});

}  // namespace

void practice::FinishBuilding(GameServer& server, uint32_t type) {
  auto& building = Building(server, OwnId(server), type);
  const uint32_t level = building.building_info().level() + 1;
  building.mutable_building_info()->set_level(level);
  // Type 4 at level 3 gives 43. The last digit is the level, so the numbers stay distinct up to
  // level 9.
  building.set_building_view_id(10 * type + level);
  // The work may be ended before its time is up; a timer left here would block the next start.
  WorkOn(server, type) = {};
  ProtoBuildingFinishedEvt news;
  news.set_building_view_id(building.building_view_id());
  news.set_level(level);
  news.set_owner_id(OwnId(server));
  // Without it the client shows the work as almost done for ever.
  Announce(server, WORLD, BUILDING_FINISHED, news);
  if (type == protocol::consts::BUILDING_SCHOOL) {
    Count(server, Counters::SCHOOL_LEVEL);
  }
}
