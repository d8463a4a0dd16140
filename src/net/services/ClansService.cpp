#include "net/services/ClansService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModMain.pb.h"

using namespace protocol;
using namespace protocol::clans;
using protocol::main::ProtoStackableChangesAns;

ClansService::ClansService() : AbstractService(consts::CLANS) {
  RaiseOn(GOLEM_SLOTS_CHANGED, GolemSlotsChangedEvent);
  RaiseOn(CLAN_TREASURY_CHANGED, TreasuryChangedEvent);
  RaiseOn(USER_LEFT_CLAN, UserLeftClanEvent);
  RaiseOn(CLAN_LEADER_CHANGED, ClanLeaderChangedEvent);
  RaiseOn(CLAN_RESTRICTION_CHANGED, ClanRestrictionsChangedEvent);
}

Ref<AnswerToken<ProtoCreateClanAns>> ClansService::CreateClan(const std::string& name,
                                                              const std::string& description,
                                                              uint32_t flags) {
  return Request<ProtoCreateClanAns>(CREATE_CLAN, name, description, flags);
}

Ref<AnswerToken<ProtoUnregisterClanAns>> ClansService::UnregisterClan() {
  return Request<ProtoUnregisterClanAns>(UNREGISTER_CLAN);
}

Ref<AnswerToken<ProtoChangeClanInfoAns>> ClansService::ChangeClanInfo(uint64_t clanId,
                                                                      const ProtoCreateClanCmd& clanSetting) {
  return Request<ProtoChangeClanInfoAns>(CHANGE_CLAN_INFO, clanId, clanSetting);
}

Ref<AnswerToken<ProtoEmptyAns>> ClansService::SetClanStateFlags(uint64_t clanId, uint32_t flags) {
  return Request<ProtoEmptyAns>(SET_CLAN_STATE_FLAGS, clanId, flags);
}

Ref<AnswerToken<ProtoGetOwnClanInfoAns>> ClansService::GetOwnClanInfo() {
  return Request<ProtoGetOwnClanInfoAns>(GET_OWN_CLAN_INFO);
}

Ref<AnswerToken<ProtoGetShortClansInfoAns>> ClansService::GetShortClansInfo(
    const std::vector<uint64_t>& ids) {
  return Request<ProtoGetShortClansInfoAns>(GET_SHORT_CLANS_INFO, ids);
}

Ref<AnswerToken<ProtoGetMembersListAns>> ClansService::GetMembersList(uint64_t clanId) {
  return Request<ProtoGetMembersListAns>(GET_MEMBERS_LIST, clanId);
}

Ref<AnswerToken<ProtoKickMemberAns>> ClansService::KickMember(uint64_t clanId, uint64_t userId) {
  return Request<ProtoKickMemberAns>(KICK_MEMBER, clanId, userId);
}

Ref<AnswerToken<ProtoAppointHeadAns>> ClansService::AppointHead(uint64_t clanId, uint64_t userId) {
  return Request<ProtoAppointHeadAns>(APPOINT_HEAD, clanId, userId);
}

Ref<AnswerToken<ProtoKickMemberAns>> ClansService::LeaveClan(uint64_t clanId) {
  return Request<ProtoKickMemberAns>(LEAVE_CLAN, clanId);
}

Ref<AnswerToken<ProtoDefaultAns>> ClansService::BuyAddPlace(uint64_t clanId) {
  return Request<ProtoDefaultAns>(BUY_ADD_PLACE, clanId);
}

Ref<AnswerToken<ProtoGetClanVacanciesListAns>> ClansService::GetClanVacanciesList(
    const ProtoGetClanVacanciesListCmd& request) {
  return Send<ProtoGetClanVacanciesListAns>(GET_CLAN_VACANCIES_LIST, &request);
}

Ref<AnswerToken<ProtoPutRequestForJoinAns>> ClansService::PutRequestForJoin(uint64_t clanId) {
  return Request<ProtoPutRequestForJoinAns>(PUT_REQUIEST_FOR_JOIN, clanId);
}

Ref<AnswerToken<ProtoDefaultAns>> ClansService::CancelRequestForJoin() {
  return Request<ProtoDefaultAns>(CANCEL_REQUEST_FOR_JOIN);
}

Ref<AnswerToken<ProtoGetJoinRequestListAns>> ClansService::GetJoinRequestList(
    const ProtoGetJoinRequestListCmd& request) {
  return Send<ProtoGetJoinRequestListAns>(GET_JOIN_REQUEST_LIST, &request);
}

Ref<AnswerToken<ProtoApproveJoinRequestAns>> ClansService::ApproveJoinRequest(uint64_t clanId,
                                                                              uint64_t userId) {
  return Request<ProtoApproveJoinRequestAns>(APPROVE_JOIN_REQUEST, clanId, userId);
}

Ref<AnswerToken<ProtoRefuseJoinRequestsCmd>> ClansService::RefuseJoinRequests(
    uint64_t clanId, const std::vector<uint64_t>& userIds) {
  return Request<ProtoRefuseJoinRequestsCmd>(REFUSE_JOIN_REQUESTS, clanId, userIds);
}

Ref<AnswerToken<ProtoGetClanTreasuryAns>> ClansService::GetClanTreasury() {
  return Request<ProtoGetClanTreasuryAns>(GET_CLAN_TREASURY);
}

Ref<AnswerToken<ProtoAddToTreasuryAns>> ClansService::AddToTreasury(uint64_t clanId,
                                                                    const ResourceSet& resourceSet) {
  return Request<ProtoAddToTreasuryAns>(ADD_TO_TREASURY, clanId, resourceSet);
}

Ref<AnswerToken<ProtoDefaultAns>> ClansService::RepayCreditDebt() {
  return Request<ProtoDefaultAns>(REPAY_CREDIT_DEBT);
}

Ref<AnswerToken<ProtoStackableChangesAns>> ClansService::GetGolemArtifacts(uint64_t golemId) {
  return Request<ProtoStackableChangesAns>(GET_GOLEM_SLOTS_INFO, golemId);
}

Ref<AnswerToken<ProtoStackableChangesAns>> ClansService::SwapGolemSlots(int32_t slotIdFrom,
                                                                        int32_t slotIdTo) {
  return Request<ProtoStackableChangesAns>(SWAP_GOLEM_SLOTS, slotIdFrom, slotIdTo);
}

Ref<AnswerToken<ProtoStackableChangesAns>> ClansService::PutUserItemToGolem(uint64_t artId,
                                                                            uint32_t slotIdTo) {
  return Request<ProtoStackableChangesAns>(PUT_USER_ITEM_TO_GOLEM, artId, slotIdTo);
}

Ref<AnswerToken<ProtoStackableChangesAns>> ClansService::SellGolemItem(int32_t slotId) {
  return Request<ProtoStackableChangesAns>(SELL_GOLEM_ITEM, slotId);
}

void ClansService::CommonCommandCallback(SrvCommand& command, const Shared<Message>& answer) {
  AbstractService::CommonCommandCallback(command, answer);
  if (command.CommandId == CREATE_CLAN) {
    ClanCreatedEvent(detail::MessageAs<ProtoCreateClanAns>(answer));
  } else if (command.CommandId == UNREGISTER_CLAN) {
    // Who hears the event takes the clan away from the player: a refusal must not.
    if (const auto unregistered = detail::MessageAs<ProtoUnregisterClanAns>(answer);
        unregistered->error_code() >= 0) {
      ClanUnregisteredEvent(unregistered);
    }
  }
}
