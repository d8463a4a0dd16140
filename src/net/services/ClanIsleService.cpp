#include "net/services/ClanIsleService.h"

#include "net/services/ServiceTable.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModClanIsle.pb.h"

using namespace protocol;
using namespace protocol::clanIsle;

ClanIsleService::ClanIsleService() : AbstractService(consts::CLAN_ISLAND) {
  RaiseOn(BUILDING_ACCELERATED, BuildingAcceleratedEvent);
  RaiseOn(BUILDING_FINISHED, BuildingFinishedEvent);
  RaiseOn(BUILDING_STARTED, BuildingStartedEvent);
  RaiseOn(BUILDING_CANCELED, BuildingCanceledEvent);
  RaiseOn(GOLEM_STATE_CHANGED, GolemStateChangedEvent);
  RaiseOn(CLAN_REMOVED, ClanRemovedEvent);
}

Ref<AnswerToken<ProtoGetIsleInfoAns>> ClanIsleService::GetClanIsleInfo(uint64_t clanId, uint32_t flags) {
  return Request<ProtoGetIsleInfoAns>({GET_CLAN_ISLE_INFO, " {} {}", clanId, flags}, clanId, flags);
}

Ref<AnswerToken<ProtoStartBuildingAns>> ClanIsleService::StartClanBuild(consts::ClanBuildingTypes typeId) {
  return Request<ProtoStartBuildingAns>({START_CLAN_BUILDING, " {}", ProgramName(typeId)}, typeId);
}

Ref<AnswerToken<ProtoAccelerateBuildingAns>> ClanIsleService::AccelerateClanBuilding(
    consts::ClanBuildingTypes typeId) {
  return Request<ProtoAccelerateBuildingAns>({ACCELERATE_CLAN_BUILDING, " {}", ProgramName(typeId)}, typeId);
}

Ref<AnswerToken<ProtoDefaultAns>> ClanIsleService::CancelClanBuilding(consts::ClanBuildingTypes typeId) {
  return Request<ProtoDefaultAns>({CANCEL_CLAN_BUILDING, " {}", ProgramName(typeId)}, typeId);
}

Ref<AnswerToken<ProtoKickFromIsleAns>> ClanIsleService::KickFromIsle(uint64_t userId) {
  return Request<ProtoKickFromIsleAns>({KICK_FROM_ISLE, " {}", userId}, userId);
}
