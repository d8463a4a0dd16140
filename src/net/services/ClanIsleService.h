#pragma once

#include "net/services/AbstractService.h"

namespace protocol {
class ProtoDefaultAns;
}  // namespace protocol
namespace protocol::clanIsle {
class ProtoAccelerateBuildingAns;
class ProtoBuildingAcceleratedEvt;
class ProtoBuildingCanceledEvt;
class ProtoBuildingFinishedEvt;
class ProtoBuildingStartedEvt;
class ProtoClanRemovedEvt;
class ProtoGetIsleInfoAns;
class ProtoGolemStateChangedEvt;
class ProtoKickFromIsleAns;
class ProtoStartBuildingAns;
}  // namespace protocol::clanIsle
namespace protocol::consts {
enum ClanBuildingTypes : int;
}  // namespace protocol::consts

/// The isles of clans and the buildings on them.
class ClanIsleService final : public AbstractService {
 public:
  ClanIsleService();

  Ref<AnswerToken<protocol::clanIsle::ProtoGetIsleInfoAns>> GetClanIsleInfo(uint64_t clanId, uint32_t flags);
  Ref<AnswerToken<protocol::clanIsle::ProtoStartBuildingAns>> StartClanBuild(
      protocol::consts::ClanBuildingTypes typeId);
  Ref<AnswerToken<protocol::clanIsle::ProtoAccelerateBuildingAns>> AccelerateClanBuilding(
      protocol::consts::ClanBuildingTypes typeId);
  Ref<AnswerToken<protocol::ProtoDefaultAns>> CancelClanBuilding(protocol::consts::ClanBuildingTypes typeId);
  Ref<AnswerToken<protocol::clanIsle::ProtoKickFromIsleAns>> KickFromIsle(uint64_t userId);

  Event<Shared<protocol::clanIsle::ProtoBuildingAcceleratedEvt>> BuildingAcceleratedEvent;
  Event<Shared<protocol::clanIsle::ProtoBuildingFinishedEvt>> BuildingFinishedEvent;
  Event<Shared<protocol::clanIsle::ProtoBuildingStartedEvt>> BuildingStartedEvent;
  Event<Shared<protocol::clanIsle::ProtoBuildingCanceledEvt>> BuildingCanceledEvent;
  Event<Shared<protocol::clanIsle::ProtoGolemStateChangedEvt>> GolemStateChangedEvent;
  Event<Shared<protocol::clanIsle::ProtoClanRemovedEvt>> ClanRemovedEvent;
};
