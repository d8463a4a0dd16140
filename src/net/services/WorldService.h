/*
 * Declares what can be asked of and done on the players' isles, and the events that report changes
 * there. Each request returns a token for its own type of answer, and those with nothing special
 * to tell share ProtoDefaultAns. The events carry the server's messages and are raised by pushes,
 * without a request from this side. The message types are only named here, so code that reads
 * their fields must include the generated headers itself.
 */
#pragma once

#include "net/services/AbstractService.h"

namespace protocol {
class ProtoDefaultAns;
}  // namespace protocol
namespace protocol::combat {
class ProtoRequestCombatAns;
}  // namespace protocol::combat
namespace protocol::world {
// An unscoped enum can be declared ahead only with its underlying type, which must match the
// generated definition. This is enough to pass the flag by value below.
enum ProtoGetUserIsleInfoCmd_RequestedTypeInfo : int;
class ProtoAccelerateBuildingAns;
class ProtoAnimationStartedEvt;
class ProtoBuildingAcceleratedEvt;
class ProtoBuildingCanceledEvt;
class ProtoBuildingFinishedEvt;
class ProtoBuildingStartedEvt;
class ProtoGetAnimationsInfoAns;
class ProtoGetHordeInfoAns;
class ProtoGetMonsterInfoAns;
class ProtoGetUserIsleInfoAns;
class ProtoGoHomeEvt;
class ProtoIsleMonsterFlewAwayEvt;
class ProtoIsleMonsterInfoChangedEvt;
class ProtoKickMonsterAns;
class ProtoStartAnimationAns;
class ProtoStartBuildingAns;
class ProtoUserAprChangedEvt;
class ProtoUserIsleBuildingViewChangedEvt;
class ProtoUserIsleDecorationAddedEvt;
class ProtoUserIsleDecorationRemovedEvt;
}  // namespace protocol::world

/// The players' isles: buildings, monsters and their hordes, animations and visitors.
class WorldService final : public AbstractService {
 public:
  WorldService();

  Ref<AnswerToken<protocol::world::ProtoGetUserIsleInfoAns>> GetUserIsleInfo(
      uint64_t userId, protocol::world::ProtoGetUserIsleInfoCmd_RequestedTypeInfo flag);
  Ref<AnswerToken<protocol::ProtoDefaultAns>> KickFromIsle(uint64_t userId);

  Ref<AnswerToken<protocol::world::ProtoStartBuildingAns>> StartBuilding(uint32_t buildingType);
  // The owner is 64 bits wide and the type 32, so swapped arguments still compile and cut the
  // owner's id short.
  Ref<AnswerToken<protocol::world::ProtoAccelerateBuildingAns>> AccelerateBuilding(uint64_t ownerId,
                                                                                   uint32_t buildingType);
  Ref<AnswerToken<protocol::ProtoDefaultAns>> CancelBuilding(uint32_t buildingType);

  Ref<AnswerToken<protocol::world::ProtoGetMonsterInfoAns>> GetMonsterInfo(uint64_t ownerId);
  Ref<AnswerToken<protocol::world::ProtoKickMonsterAns>> KickMonster(uint64_t ownerId, uint32_t monsterId);
  // Takes no monster's id, unlike KickMonster: the owner of the isle is enough.
  Ref<AnswerToken<protocol::combat::ProtoRequestCombatAns>> AttackMonster(uint64_t ownerId);
  Ref<AnswerToken<protocol::world::ProtoGetHordeInfoAns>> GetHordeInfo(bool isCave);
  Ref<AnswerToken<protocol::ProtoDefaultAns>> ExitHorde(bool isCave);

  // Here the animation comes before the owner, whereas the methods for monsters and buildings put
  // the owner first.
  Ref<AnswerToken<protocol::world::ProtoStartAnimationAns>> StartAnimation(uint32_t animationId,
                                                                           uint64_t ownerId);
  Ref<AnswerToken<protocol::world::ProtoGetAnimationsInfoAns>> GetAnimationsInfo();

  // The four building events are separate, so a listener who follows a building from start to end
  // has to subscribe to each.
  Event<Shared<protocol::world::ProtoBuildingAcceleratedEvt>> BuildingAcceleratedEvent;
  Event<Shared<protocol::world::ProtoBuildingFinishedEvt>> BuildingFinishedEvent;
  Event<Shared<protocol::world::ProtoBuildingCanceledEvt>> BuildingCanceledEvent;
  Event<Shared<protocol::world::ProtoBuildingStartedEvt>> BuildingStartedEvent;
  Event<Shared<protocol::world::ProtoGoHomeEvt>> GoHomeEvent;
  Event<Shared<protocol::world::ProtoUserAprChangedEvt>> UserAprChangedEvent;
  Event<Shared<protocol::world::ProtoAnimationStartedEvt>> AnimationStartedEvent;
  Event<Shared<protocol::world::ProtoIsleMonsterInfoChangedEvt>> IsleMonsterInfoChangedEvent;
  Event<Shared<protocol::world::ProtoUserIsleBuildingViewChangedEvt>> UserIsleBuildingViewChangedEvent;
  Event<Shared<protocol::world::ProtoUserIsleDecorationAddedEvt>> UserIsleDecorationAddedEvent;
  Event<Shared<protocol::world::ProtoUserIsleDecorationRemovedEvt>> UserIsleDecorationRemovedEvent;
  // Has a message of its own, apart from IsleMonsterInfoChangedEvent, so a view of the monster
  // needs both.
  Event<Shared<protocol::world::ProtoIsleMonsterFlewAwayEvt>> IsleMonsterFlewAwayEvent;
};
