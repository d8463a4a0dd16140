/*
 * Sends the requests of the WORLD service and ties twelve of its pushes to the public events.
 * Several commands are given a text built from their arguments, and the arguments are then passed
 * a second time as the content of the request. The two lists are independent, so a new parameter
 * has to be added to both where both should show it. Nothing is kept here between calls: answers
 * come through the tokens, and changes on the isles through the events.
 */
#include "net/services/WorldService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModWorld.pb.h"

using namespace protocol;
using namespace protocol::world;
using protocol::combat::ProtoRequestCombatAns;

// Each push is tied to an event of its own, and all of it is done before the first request can be
// sent through this object.
WorldService::WorldService() : AbstractService(consts::WORLD) {
  RaiseOn(BUILDING_ACCELERATED, BuildingAcceleratedEvent);
  RaiseOn(BUILDING_FINISHED, BuildingFinishedEvent);
  RaiseOn(BUILDING_CANCELED, BuildingCanceledEvent);
  RaiseOn(BUILDING_STARTED, BuildingStartedEvent);
  RaiseOn(GO_HOME, GoHomeEvent);
  RaiseOn(USER_APR_CHANGED, UserAprChangedEvent);
  RaiseOn(ANIMATION_STARTED, AnimationStartedEvent);
  RaiseOn(ISLE_MONSTER_INFO_CHANGED, IsleMonsterInfoChangedEvent);
  RaiseOn(USER_ISLE_BUILDING_VIEW_CHANGED, UserIsleBuildingViewChangedEvent);
  RaiseOn(USER_ISLE_DECORATION_ADDED, UserIsleDecorationAddedEvent);
  RaiseOn(USER_ISLE_DECORATION_REMOVED, UserIsleDecorationRemovedEvent);
  RaiseOn(ISLE_MONSTER_FLEW_AWAY, IsleMonsterFlewAwayEvent);
}

Ref<AnswerToken<ProtoGetUserIsleInfoAns>> WorldService::GetUserIsleInfo(
    uint64_t userId, ProtoGetUserIsleInfoCmd_RequestedTypeInfo flag) {
  // Both the user and the kind of information go into the text, so requests for different kinds
  // about one user get different texts.
  return Request<ProtoGetUserIsleInfoAns>(
      ServiceCommand::Named(GET_USER_ISLE_INFO, "WorldService.GET_USER_ISLE_INFO_{}_{}", userId,
                            ProgramName(flag)),
      userId, flag);
}

Ref<AnswerToken<ProtoDefaultAns>> WorldService::KickFromIsle(uint64_t userId) {
  return Request<ProtoDefaultAns>(KICK_FROM_ISLE, userId);
}

// Takes no owner, unlike AccelerateBuilding, which can name another player's isle.
Ref<AnswerToken<ProtoStartBuildingAns>> WorldService::StartBuilding(uint32_t buildingType) {
  return Request<ProtoStartBuildingAns>(
      ServiceCommand::Named(START_BUILDING, "WorldService.StartBuilding {}", buildingType), buildingType);
}

Ref<AnswerToken<ProtoAccelerateBuildingAns>> WorldService::AccelerateBuilding(uint64_t ownerId,
                                                                              uint32_t buildingType) {
  // The text puts the type before the owner, and the request does the reverse: for owner 42 and
  // type 7 the text is "WorldService.AccelerateBuilding. 7 42", while 42 and then 7 are sent.
  return Request<ProtoAccelerateBuildingAns>(
      ServiceCommand::Named(ACCELERATE_BUILDING, "WorldService.AccelerateBuilding. {} {}", buildingType,
                            ownerId),
      ownerId, buildingType);
}

Ref<AnswerToken<ProtoDefaultAns>> WorldService::CancelBuilding(uint32_t buildingType) {
  return Request<ProtoDefaultAns>(
      ServiceCommand::Named(CANCEL_BUILDING, "WorldService.CancelBuilding. {}", buildingType), buildingType);
}

Ref<AnswerToken<ProtoGetMonsterInfoAns>> WorldService::GetMonsterInfo(uint64_t ownerId) {
  return Request<ProtoGetMonsterInfoAns>(
      ServiceCommand::Named(GET_MONSTER_INFO, "WorldService.GetMonsterInfo {}", ownerId), ownerId);
}

Ref<AnswerToken<ProtoKickMonsterAns>> WorldService::KickMonster(uint64_t ownerId, uint32_t monsterId) {
  // The braces build the command in place, with a text of the arguments alone: owner 42 and
  // monster 7 give " 42 7".
  return Request<ProtoKickMonsterAns>({KICK_MONSTER, " {} {}", ownerId, monsterId}, ownerId, monsterId);
}

// The answer is the combat module's, not one of the world's.
Ref<AnswerToken<ProtoRequestCombatAns>> WorldService::AttackMonster(uint64_t ownerId) {
  return Request<ProtoRequestCombatAns>(
      ServiceCommand::Named(ATTACK_MONSTER, "WorldService.AttackMonster {}", ownerId), ownerId);
}

Ref<AnswerToken<ProtoGetHordeInfoAns>> WorldService::GetHordeInfo(bool isCave) {
  return Request<ProtoGetHordeInfoAns>(GET_HORDE_STATE_INFO, isCave);
}

Ref<AnswerToken<ProtoDefaultAns>> WorldService::ExitHorde(bool isCave) {
  return Request<ProtoDefaultAns>(EXIT_HORDE, isCave);
}

Ref<AnswerToken<ProtoStartAnimationAns>> WorldService::StartAnimation(uint32_t animationId,
                                                                      uint64_t ownerId) {
  // The owner is sent first, though the method takes the animation first.
  return Request<ProtoStartAnimationAns>(START_ANIMATION, ownerId, animationId);
}

Ref<AnswerToken<ProtoGetAnimationsInfoAns>> WorldService::GetAnimationsInfo() {
  return Request<ProtoGetAnimationsInfoAns>(GET_ANIMATIONS_INFO);
}
