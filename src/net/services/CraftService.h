/*
 * Declares the crafting requests and their events. Requests fall into three groups: professions
 * and schemes, craft slots, and dismantling, either directly or through the manufacture calls.
 * Message types are only forward declared, so a caller includes ModCraft.pb.h when it reads an
 * answer or an event payload.
 */
#pragma once

#include "net/services/AbstractService.h"

namespace protocol {
// Lives in the outer protocol namespace, unlike the crafting messages, and therefore needs its own
// block.
class ProtoDefaultAns;
}  // namespace protocol
namespace protocol::craft {
class ProtoAcquireProfessionAns;
class ProtoCancelCraftAns;
// An event payload only; no request here answers with it.
class ProtoCraftSlotsChangedEvt;
class ProtoDismantleArtifactAns;
class ProtoDismantleArtifactFromDropAns;
class ProtoGetUserCraftSlotsInfoAns;
class ProtoGetUserProfessionsAns;
class ProtoGetUserSchemesAns;
class ProtoManufactureDismantleAns;
// Serves as both the answer of ManufactureGetInfo and the payload of
// ManufactureDismantleProgressEvent.
class ProtoManufactureGetInfoAns;
class ProtoManufacturePutArtifactAns;
class ProtoManufactureTakeArtifactAns;
class ProtoOpenCraftSlotAns;
class ProtoSpeedupCraftAns;
class ProtoStartCraftAns;
class UserProfession;
class UserScheme;
}  // namespace protocol::craft

/// Professions, schemes and the slots in which items are made; items taken apart, also by the manufacture
/// assistant.
class CraftService final : public AbstractService {
 public:
  CraftService();

  Ref<AnswerToken<protocol::craft::ProtoGetUserProfessionsAns>> GetUserProfessions();
  Ref<AnswerToken<protocol::craft::ProtoAcquireProfessionAns>> AcquireProfession(uint32_t professionId);
  Ref<AnswerToken<protocol::craft::ProtoGetUserSchemesAns>> GetUserSchemes();
  // The definition must use this same spelling, or it will not match the declaration.
  Ref<AnswerToken<protocol::ProtoDefaultAns>> RemoveUserSheme(uint32_t schemeId);

  Ref<AnswerToken<protocol::craft::ProtoGetUserCraftSlotsInfoAns>> GetUserCraftSlotsInfo();
  Ref<AnswerToken<protocol::craft::ProtoOpenCraftSlotAns>> OpenCraftSlot(uint32_t craftSlotId);
  // The first argument is a scheme id, whereas the calls around it take a craft slot id. Both are
  // uint32_t, so a mix-up compiles.
  Ref<AnswerToken<protocol::craft::ProtoStartCraftAns>> StartCraft(uint32_t schemeId, uint32_t quantity);
  Ref<AnswerToken<protocol::craft::ProtoCancelCraftAns>> CancelCraft(uint32_t craftSlotId);
  Ref<AnswerToken<protocol::craft::ProtoSpeedupCraftAns>> SpeedupCraft(uint32_t craftSlotId);

  // The slot is signed here, unlike the uint32_t slot ids elsewhere in the class. The two flags
  // stand side by side and convert from integers silently, so check their order at the call.
  Ref<AnswerToken<protocol::craft::ProtoDismantleArtifactAns>> DismantleArtifact(int32_t slotId,
                                                                                 bool sellDrop,
                                                                                 bool wholeStack,
                                                                                 uint64_t ownerId);
  Ref<AnswerToken<protocol::craft::ProtoDismantleArtifactFromDropAns>> DismantleArtifactFromDrop(
      uint64_t artifactId, bool sellDrop, bool wholeStack);

  Ref<AnswerToken<protocol::craft::ProtoManufactureGetInfoAns>> ManufactureGetInfo();
  Ref<AnswerToken<protocol::craft::ProtoManufacturePutArtifactAns>> ManufacturePutArtifact(
      uint64_t artifactId);
  Ref<AnswerToken<protocol::craft::ProtoManufactureTakeArtifactAns>> ManufactureTakeArtifact(
      uint64_t artifactId, uint32_t slotId);
  Ref<AnswerToken<protocol::craft::ProtoManufactureDismantleAns>> ManufactureDismantle(uint32_t stackSize);

  Event<Shared<protocol::craft::UserProfession>> ProfessionChangedEvent;
  Event<Shared<protocol::craft::UserScheme>> SchemeChangedEvent;
  // Has a message type of its own, so a handler for the answer of GetUserCraftSlotsInfo cannot
  // take this payload directly.
  Event<Shared<protocol::craft::ProtoCraftSlotsChangedEvt>> CraftSlotsChangedEvent;
  Event<Shared<protocol::craft::ProtoManufactureGetInfoAns>> ManufactureDismantleProgressEvent;
};
