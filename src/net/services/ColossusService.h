/*
 * Declares the colossus requests and the events that report changes without a request. The answer
 * types are forward declared from three protocol namespaces, which keeps the generated headers out
 * of code that includes this one; whoever reads a message must include the matching .pb.h. Events
 * reuse answer types, so a screen can load its state through a request and then keep it current
 * from the event of the same type.
 */
#pragma once

#include <vector>

#include "net/services/AbstractService.h"

namespace protocol::colossus {
class ProtoBuyTreasuryItemAns;
class ProtoGetAvailDollsAns;
class ProtoGetColossusBattleInfoAns;
class ProtoGetColossusBattlesAns;
class ProtoGetColossusInfoAns;
class ProtoGetColossusRatingAns;
class ProtoGetDollArtsAns;
class ProtoGetDollsSkillsAns;
class ProtoGetHeroesRatingAns;
class ProtoGetPartyInfoAns;
class ProtoGetScheduleAns;
class ProtoGetSeasonRatingAns;
class ProtoGetTreasuryOptionsAns;
// Used both as the answer to the party and doll selection calls and as an event payload, so a
// change to how it is handled affects both paths.
class ProtoSlotsChanged;
}  // namespace protocol::colossus
namespace protocol::main {
class ProtoStackableChangesAns;
class ProtoSwapSlotsAns;
}  // namespace protocol::main
namespace protocol::school {
class ProtoGetSchoolInfoAns;
}  // namespace protocol::school

/// The colossi that clans fight for: their schedule, the clan's parties and the members' dolls that fight in
/// them, the treasury, ratings and battles.
class ColossusService final : public AbstractService {
 public:
  ColossusService();

  // The answer type is also the payload of ColossusChangedEvent.
  Ref<AnswerToken<protocol::colossus::ProtoGetColossusInfoAns>> GetColossusInfo();
  // The answer type is also the payload of ScheduleChangedEvent.
  Ref<AnswerToken<protocol::colossus::ProtoGetScheduleAns>> GetSchedule();

  Ref<AnswerToken<protocol::colossus::ProtoGetPartyInfoAns>> GetPartyInfo();
  Ref<AnswerToken<protocol::colossus::ProtoSlotsChanged>> SwapPartySlot(uint32_t partyId, uint32_t slotId,
                                                                        uint64_t targetId);
  Ref<AnswerToken<protocol::colossus::ProtoSlotsChanged>> BuyParty();
  Ref<AnswerToken<protocol::colossus::ProtoSlotsChanged>> BuyPartySlot(uint32_t partyId);

  // The spelling of this name is part of the interface; changing it means changing the definition
  // and the callers together.
  Ref<AnswerToken<protocol::colossus::ProtoGetAvailDollsAns>> GetAvaliableDolls();
  Ref<AnswerToken<protocol::colossus::ProtoSlotsChanged>> UserDollSelect(uint64_t dollId);
  // Although it reads slots, it answers with the stackable changes message that the item moves
  // below use, so one routine can apply the result of either.
  Ref<AnswerToken<protocol::main::ProtoStackableChangesAns>> GetDollSlots(uint64_t dollId, uint64_t userId);
  // Answers with its own swap message, unlike the neighbouring calls that move artifacts between
  // doll and golem.
  Ref<AnswerToken<protocol::main::ProtoSwapSlotsAns>> SwapDollSlots(uint64_t dollId, uint32_t fromSlotId,
                                                                    uint32_t toSlotId);
  Ref<AnswerToken<protocol::main::ProtoStackableChangesAns>> FromDollToGolem(uint64_t artifactId,
                                                                             uint32_t toSlotId);
  Ref<AnswerToken<protocol::main::ProtoStackableChangesAns>> FromGolemToDoll(uint64_t artifactId,
                                                                             uint64_t dollId,
                                                                             uint32_t toSlotId);
  // The list is taken by reference and the call returns a token, while the answer is picked up
  // through that token later.
  Ref<AnswerToken<protocol::colossus::ProtoGetDollsSkillsAns>> GetDollSkills(
      uint64_t userId, const std::vector<uint64_t>& dollIds);
  Ref<AnswerToken<protocol::school::ProtoGetSchoolInfoAns>> GetDollSpellsInfo(uint64_t dollId);
  Ref<AnswerToken<protocol::colossus::ProtoGetDollArtsAns>> GetDollArtifacts();
  Ref<AnswerToken<protocol::main::ProtoStackableChangesAns>> TakeOffDollArtifacts(
      uint64_t ownerId, const std::vector<uint64_t>& dollIds);

  Ref<AnswerToken<protocol::colossus::ProtoGetTreasuryOptionsAns>> GetTreasuryOptions(uint32_t colossusId);
  Ref<AnswerToken<protocol::colossus::ProtoBuyTreasuryItemAns>> BuyTreasuryItem(uint32_t optionId);

  Ref<AnswerToken<protocol::colossus::ProtoGetColossusRatingAns>> GetColossusRating(uint32_t colossusId);
  Ref<AnswerToken<protocol::colossus::ProtoGetSeasonRatingAns>> GetSeasonRating();
  Ref<AnswerToken<protocol::colossus::ProtoGetHeroesRatingAns>> GetHeroesRating();
  Ref<AnswerToken<protocol::colossus::ProtoGetColossusBattlesAns>> GetColossusBattles(uint32_t pageNumber,
                                                                                      uint32_t colossusId,
                                                                                      bool clanBattles);
  Ref<AnswerToken<protocol::colossus::ProtoGetColossusBattleInfoAns>> GetColossusBattleInfo(
      uint64_t battleId);

  // Carries the same message as the answers of SwapPartySlot, BuyParty, BuyPartySlot and
  // UserDollSelect.
  Event<Shared<protocol::colossus::ProtoSlotsChanged>> SlotsChangedEvent;
  Event<Shared<protocol::colossus::ProtoGetColossusInfoAns>> ColossusChangedEvent;
  Event<Shared<protocol::colossus::ProtoGetScheduleAns>> ScheduleChangedEvent;
  // Carries the party info that GetPartyInfo answers with, so a subscriber can use the payload in
  // place of a fresh request.
  Event<Shared<protocol::colossus::ProtoGetPartyInfoAns>> SlotsResetEvent;
};
