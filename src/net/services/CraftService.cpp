/*
 * Sends the requests for professions, schemes, craft slots and dismantling, and raises events when
 * any of the four registered commands arrives. The methods hold no state of their own: arguments
 * go into Request and the result comes back through the returned token. Progress of the
 * manufacture is also reported by an event, so it can be followed without asking again.
 */
#include "net/services/CraftService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModCraft.pb.h"

using namespace protocol;
using namespace protocol::craft;

CraftService::CraftService() : AbstractService(consts::CRAFT) {
  // Profession and scheme events carry one UserProfession or UserScheme message, not the answer
  // type of the matching list request.
  RaiseOn(PROFESSION_CHANGED, ProfessionChangedEvent);
  RaiseOn(CRAFT_SCHEME_CHANGED, SchemeChangedEvent);
  RaiseOn(CRAFT_SLOTS_CHANGED, CraftSlotsChangedEvent);
  // The payload has the type that ManufactureGetInfo answers with, so one handler can serve the
  // first load and the later progress.
  RaiseOn(MANUFACTURE_DISMANTLE_PROGRESS, ManufactureDismantleProgressEvent);
}

Ref<AnswerToken<ProtoGetUserProfessionsAns>> CraftService::GetUserProfessions() {
  return Request<ProtoGetUserProfessionsAns>(GET_USER_PROFESSIONS);
}

Ref<AnswerToken<ProtoAcquireProfessionAns>> CraftService::AcquireProfession(uint32_t professionId) {
  return Request<ProtoAcquireProfessionAns>(ACQUIRE_PROFESSION, professionId);
}

Ref<AnswerToken<ProtoGetUserSchemesAns>> CraftService::GetUserSchemes() {
  return Request<ProtoGetUserSchemesAns>(GET_USER_SCHEMES);
}

Ref<AnswerToken<ProtoDefaultAns>> CraftService::RemoveUserSheme(uint32_t schemeId) {
  // The method name and the command are spelled differently; the command is what decides which
  // request is sent.
  return Request<ProtoDefaultAns>(REMOVE_USER_SCHEME, schemeId);
}

Ref<AnswerToken<ProtoGetUserCraftSlotsInfoAns>> CraftService::GetUserCraftSlotsInfo() {
  return Request<ProtoGetUserCraftSlotsInfoAns>(GET_USER_CRAFT_SLOTS_INFO);
}

Ref<AnswerToken<ProtoOpenCraftSlotAns>> CraftService::OpenCraftSlot(uint32_t craftSlotId) {
  return Request<ProtoOpenCraftSlotAns>(OPEN_CRAFT_SLOT, craftSlotId);
}

Ref<AnswerToken<ProtoStartCraftAns>> CraftService::StartCraft(uint32_t schemeId, uint32_t quantity) {
  // No craft slot is chosen by the caller, yet cancelling and speeding up need a slot id.
  return Request<ProtoStartCraftAns>(START_CRAFT, schemeId, quantity);
}

Ref<AnswerToken<ProtoCancelCraftAns>> CraftService::CancelCraft(uint32_t craftSlotId) {
  return Request<ProtoCancelCraftAns>(CANCEL_CRAFT, craftSlotId);
}

Ref<AnswerToken<ProtoSpeedupCraftAns>> CraftService::SpeedupCraft(uint32_t craftSlotId) {
  return Request<ProtoSpeedupCraftAns>(SPEEDUP_CRAFT, craftSlotId);
}

Ref<AnswerToken<ProtoDismantleArtifactAns>> CraftService::DismantleArtifact(int32_t slotId, bool sellDrop,
                                                                            bool wholeStack,
                                                                            uint64_t ownerId) {
  // The request order differs from the parameter order: the owner moves up to second place.
  // DismantleArtifact(3, true, false, 42) passes 3, 42, true, false. Keep this order when adding a
  // parameter, because the signature does not show it.
  return Request<ProtoDismantleArtifactAns>(DISMANTLE_ARTIFACT, slotId, ownerId, sellDrop, wholeStack);
}

Ref<AnswerToken<ProtoDismantleArtifactFromDropAns>> CraftService::DismantleArtifactFromDrop(
    uint64_t artifactId, bool sellDrop, bool wholeStack) {
  // Identifies the item by artifact id instead of slot and takes no owner; here the arguments keep
  // the order of the signature.
  return Request<ProtoDismantleArtifactFromDropAns>(DISMANTLE_ARTIFACT_FROM_DROP, artifactId, sellDrop,
                                                    wholeStack);
}

Ref<AnswerToken<ProtoManufactureGetInfoAns>> CraftService::ManufactureGetInfo() {
  return Request<ProtoManufactureGetInfoAns>(MANUFACTURE_GET_INFO);
}

Ref<AnswerToken<ProtoManufacturePutArtifactAns>> CraftService::ManufacturePutArtifact(uint64_t artifactId) {
  return Request<ProtoManufacturePutArtifactAns>(MANUFACTURE_PUT_ARTIFACT, artifactId);
}

Ref<AnswerToken<ProtoManufactureTakeArtifactAns>> CraftService::ManufactureTakeArtifact(uint64_t artifactId,
                                                                                        uint32_t slotId) {
  // Taking out needs a slot as well as the artifact, while putting in names the artifact alone.
  return Request<ProtoManufactureTakeArtifactAns>(MANUFACTURE_TAKE_ARTIFACT, artifactId, slotId);
}

Ref<AnswerToken<ProtoManufactureDismantleAns>> CraftService::ManufactureDismantle(uint32_t stackSize) {
  // Gets a stack size and no artifact id, so the items must be named beforehand through
  // ManufacturePutArtifact.
  return Request<ProtoManufactureDismantleAns>(MANUFACTURE_DISMANTLE, stackSize);
}
