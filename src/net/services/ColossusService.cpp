/*
 * Turns calls about colossi, parties, dolls, the treasury and ratings into requests, and raises
 * events for what arrives unasked. The constructor ties four commands to event members; the other
 * methods pair one command with one answer type and return the token at once, keeping no result in
 * the service. Several answers share their type with an event or come from the main and school
 * modules, so a caller can often handle a reply and a notification with the same code.
 */
#include "net/services/ColossusService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModColossus.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModSchool.pb.h"

using namespace protocol;
using namespace protocol::colossus;
using protocol::main::ProtoStackableChangesAns;
using protocol::main::ProtoSwapSlotsAns;
using protocol::school::ProtoGetSchoolInfoAns;

ColossusService::ColossusService() : AbstractService(consts::COLOSSUS) {
  // The event members are already constructed when this body runs, since C++ initialises members
  // first, so they can be handed over here. The payload type comes from the Event declaration in
  // the header.
  RaiseOn(SLOTS_CHANGED, SlotsChangedEvent);
  RaiseOn(COLOSSUS_CHANGED, ColossusChangedEvent);
  RaiseOn(SCHEDULE_CHANGED, ScheduleChangedEvent);
  // A reset carries the type that GetPartyInfo answers with, not the ProtoSlotsChanged of
  // SLOTS_CHANGED, so the two need different handlers.
  RaiseOn(SLOTS_RESET, SlotsResetEvent);
}

Ref<AnswerToken<ProtoGetColossusInfoAns>> ColossusService::GetColossusInfo() {
  return Request<ProtoGetColossusInfoAns>(GET_COLOSSUS_INFO);
}

Ref<AnswerToken<ProtoGetScheduleAns>> ColossusService::GetSchedule() {
  return Request<ProtoGetScheduleAns>(GET_SCHEDULE);
}

Ref<AnswerToken<ProtoGetPartyInfoAns>> ColossusService::GetPartyInfo() {
  return Request<ProtoGetPartyInfoAns>(GET_PARTY_INFO);
}

Ref<AnswerToken<ProtoSlotsChanged>> ColossusService::SwapPartySlot(uint32_t partyId, uint32_t slotId,
                                                                   uint64_t targetId) {
  // The answer has the same type as the payload of SlotsChangedEvent; BuyParty, BuyPartySlot and
  // UserDollSelect answer with it too.
  return Request<ProtoSlotsChanged>(SWAP_PARTY_SLOT, partyId, slotId, targetId);
}

Ref<AnswerToken<ProtoSlotsChanged>> ColossusService::BuyParty() {
  return Request<ProtoSlotsChanged>(BUY_PARTY);
}

Ref<AnswerToken<ProtoSlotsChanged>> ColossusService::BuyPartySlot(uint32_t partyId) {
  // Names the party but no slot, so the caller does not choose which slot is bought.
  return Request<ProtoSlotsChanged>(BUY_PARTY_SLOT, partyId);
}

Ref<AnswerToken<ProtoGetAvailDollsAns>> ColossusService::GetAvaliableDolls() {
  return Request<ProtoGetAvailDollsAns>(GET_AVAIL_DOLLS);
}

Ref<AnswerToken<ProtoSlotsChanged>> ColossusService::UserDollSelect(uint64_t dollId) {
  return Request<ProtoSlotsChanged>(USER_DOLL_SELECT, dollId);
}

Ref<AnswerToken<ProtoStackableChangesAns>> ColossusService::GetDollSlots(uint64_t dollId, uint64_t userId) {
  // The doll comes first and its user second. Both are uint64_t, so swapped arguments would still
  // compile.
  return Request<ProtoStackableChangesAns>(GET_DOLL_SLOTS, dollId, userId);
}

Ref<AnswerToken<ProtoSwapSlotsAns>> ColossusService::SwapDollSlots(uint64_t dollId, uint32_t fromSlotId,
                                                                   uint32_t toSlotId) {
  // Source slot before target slot: SwapDollSlots(7, 2, 5) passes doll 7, from 2, to 5. Both slots
  // are uint32_t, so the compiler does not notice a swap.
  return Request<ProtoSwapSlotsAns>(SWAP_DOLL_SLOTS, dollId, fromSlotId, toSlotId);
}

Ref<AnswerToken<ProtoStackableChangesAns>> ColossusService::FromDollToGolem(uint64_t artifactId,
                                                                            uint32_t toSlotId) {
  // The doll is not an argument here; the artifact id alone says what moves. The way back,
  // FromGolemToDoll, does need a doll id.
  return Request<ProtoStackableChangesAns>(DOLL_ITEM_TO_GOLEM, artifactId, toSlotId);
}

Ref<AnswerToken<ProtoStackableChangesAns>> ColossusService::FromGolemToDoll(uint64_t artifactId,
                                                                            uint64_t dollId,
                                                                            uint32_t toSlotId) {
  // The doll id stands between artifact and slot, so the argument list is not simply that of
  // FromDollToGolem with one more at the end.
  return Request<ProtoStackableChangesAns>(DOLL_ITEM_FROM_GOLEM, artifactId, dollId, toSlotId);
}

Ref<AnswerToken<ProtoGetDollsSkillsAns>> ColossusService::GetDollSkills(
    uint64_t userId, const std::vector<uint64_t>& dollIds) {
  // User first, then dolls, the reverse of GetDollSlots. An empty list is passed on as it is.
  return Request<ProtoGetDollsSkillsAns>(GET_DOLLS_SKILLS, userId, dollIds);
}

Ref<AnswerToken<ProtoGetSchoolInfoAns>> ColossusService::GetDollSpellsInfo(uint64_t dollId) {
  // Answered with the school module's message, hence the using declaration for that one name
  // above.
  return Request<ProtoGetSchoolInfoAns>(GET_DOLL_SPELLS_INFO, dollId);
}

Ref<AnswerToken<ProtoGetDollArtsAns>> ColossusService::GetDollArtifacts() {
  return Request<ProtoGetDollArtsAns>(GET_DOLL_ARTS);
}

Ref<AnswerToken<ProtoStackableChangesAns>> ColossusService::TakeOffDollArtifacts(
    uint64_t ownerId, const std::vector<uint64_t>& dollIds) {
  // Takes several dolls of one owner in a single request and answers with the same type as the
  // single moves between doll and golem.
  return Request<ProtoStackableChangesAns>(TAKE_OFF_DOLL_ARTS, ownerId, dollIds);
}

Ref<AnswerToken<ProtoGetTreasuryOptionsAns>> ColossusService::GetTreasuryOptions(uint32_t colossusId) {
  return Request<ProtoGetTreasuryOptionsAns>(GET_TREASURY_OPTIONS, colossusId);
}

Ref<AnswerToken<ProtoBuyTreasuryItemAns>> ColossusService::BuyTreasuryItem(uint32_t optionId) {
  // Sends the option id alone; the colossus id given to GetTreasuryOptions is not repeated.
  return Request<ProtoBuyTreasuryItemAns>(BUY_TREASURY_ITEM, optionId);
}

Ref<AnswerToken<ProtoGetColossusRatingAns>> ColossusService::GetColossusRating(uint32_t colossusId) {
  return Request<ProtoGetColossusRatingAns>(GET_COLOSSUS_RATING, colossusId);
}

Ref<AnswerToken<ProtoGetSeasonRatingAns>> ColossusService::GetSeasonRating() {
  // Has no colossus id, as GetHeroesRating has none; GetColossusRating is the rating call that
  // takes one.
  return Request<ProtoGetSeasonRatingAns>(GET_SEASON_RATING);
}

Ref<AnswerToken<ProtoGetHeroesRatingAns>> ColossusService::GetHeroesRating() {
  return Request<ProtoGetHeroesRatingAns>(GET_HEROES_RATING);
}

Ref<AnswerToken<ProtoGetColossusBattlesAns>> ColossusService::GetColossusBattles(uint32_t pageNumber,
                                                                                 uint32_t colossusId,
                                                                                 bool clanBattles) {
  // Returns one page per call, so a longer list takes repeated calls with another pageNumber and
  // the same two filters.
  return Request<ProtoGetColossusBattlesAns>(GET_COLOSSUS_BATTLES, pageNumber, colossusId, clanBattles);
}

Ref<AnswerToken<ProtoGetColossusBattleInfoAns>> ColossusService::GetColossusBattleInfo(uint64_t battleId) {
  return Request<ProtoGetColossusBattleInfoAns>(GET_COLOSSUS_BATTLE_INFO, battleId);
}
