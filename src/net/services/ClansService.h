#pragma once

#include <string>
#include <vector>

#include "net/services/AbstractService.h"

namespace protocol {
class ProtoDefaultAns;
class ProtoEmptyAns;
class ResourceSet;
}  // namespace protocol
namespace protocol::clans {
class ProtoAddToTreasuryAns;
class ProtoAppointHeadAns;
class ProtoApproveJoinRequestAns;
class ProtoChangeClanInfoAns;
class ProtoClanLeaderChangedEvt;
class ProtoClanRestrictionChangedEvt;
class ProtoCreateClanAns;
class ProtoCreateClanCmd;
class ProtoGetClanTreasuryAns;
class ProtoGetClanVacanciesListAns;
class ProtoGetClanVacanciesListCmd;
class ProtoGetJoinRequestListAns;
class ProtoGetJoinRequestListCmd;
class ProtoGetMembersListAns;
class ProtoGetOwnClanInfoAns;
class ProtoGetShortClansInfoAns;
class ProtoKickMemberAns;
class ProtoPutRequestForJoinAns;
class ProtoRefuseJoinRequestsCmd;
class ProtoTreasuryChangedEvt;
class ProtoUnregisterClanAns;
class ProtoUserLeftClanEvt;
}  // namespace protocol::clans
namespace protocol::main {
class ProtoStackableChangesAns;
}  // namespace protocol::main

/// Clans: founding and dissolving them, members and who wants to join, the treasury with its debt, and the
/// golem's slots.
class ClansService final : public AbstractService {
 public:
  ClansService();

  Ref<AnswerToken<protocol::clans::ProtoCreateClanAns>> CreateClan(const std::string& name,
                                                                   const std::string& description,
                                                                   uint32_t flags);
  /// Dissolves the player's own clan.
  Ref<AnswerToken<protocol::clans::ProtoUnregisterClanAns>> UnregisterClan();
  Ref<AnswerToken<protocol::clans::ProtoChangeClanInfoAns>> ChangeClanInfo(
      uint64_t clanId, const protocol::clans::ProtoCreateClanCmd& clanSetting);
  Ref<AnswerToken<protocol::ProtoEmptyAns>> SetClanStateFlags(uint64_t clanId, uint32_t flags);
  Ref<AnswerToken<protocol::clans::ProtoGetOwnClanInfoAns>> GetOwnClanInfo();
  Ref<AnswerToken<protocol::clans::ProtoGetShortClansInfoAns>> GetShortClansInfo(
      const std::vector<uint64_t>& ids);

  Ref<AnswerToken<protocol::clans::ProtoGetMembersListAns>> GetMembersList(uint64_t clanId);
  Ref<AnswerToken<protocol::clans::ProtoKickMemberAns>> KickMember(uint64_t clanId, uint64_t userId);
  Ref<AnswerToken<protocol::clans::ProtoAppointHeadAns>> AppointHead(uint64_t clanId, uint64_t userId);
  Ref<AnswerToken<protocol::clans::ProtoKickMemberAns>> LeaveClan(uint64_t clanId);
  Ref<AnswerToken<protocol::ProtoDefaultAns>> BuyAddPlace(uint64_t clanId);

  Ref<AnswerToken<protocol::clans::ProtoGetClanVacanciesListAns>> GetClanVacanciesList(
      const protocol::clans::ProtoGetClanVacanciesListCmd& request);
  Ref<AnswerToken<protocol::clans::ProtoPutRequestForJoinAns>> PutRequestForJoin(uint64_t clanId);
  Ref<AnswerToken<protocol::ProtoDefaultAns>> CancelRequestForJoin();
  Ref<AnswerToken<protocol::clans::ProtoGetJoinRequestListAns>> GetJoinRequestList(
      const protocol::clans::ProtoGetJoinRequestListCmd& request);
  Ref<AnswerToken<protocol::clans::ProtoApproveJoinRequestAns>> ApproveJoinRequest(uint64_t clanId,
                                                                                   uint64_t userId);
  /// The answer has the form of the request.
  Ref<AnswerToken<protocol::clans::ProtoRefuseJoinRequestsCmd>> RefuseJoinRequests(
      uint64_t clanId, const std::vector<uint64_t>& userIds);

  Ref<AnswerToken<protocol::clans::ProtoGetClanTreasuryAns>> GetClanTreasury();
  Ref<AnswerToken<protocol::clans::ProtoAddToTreasuryAns>> AddToTreasury(
      uint64_t clanId, const protocol::ResourceSet& resourceSet);
  Ref<AnswerToken<protocol::ProtoDefaultAns>> RepayCreditDebt();

  Ref<AnswerToken<protocol::main::ProtoStackableChangesAns>> GetGolemArtifacts(uint64_t golemId);
  Ref<AnswerToken<protocol::main::ProtoStackableChangesAns>> SwapGolemSlots(int32_t slotIdFrom,
                                                                            int32_t slotIdTo);
  Ref<AnswerToken<protocol::main::ProtoStackableChangesAns>> PutUserItemToGolem(uint64_t artId,
                                                                                uint32_t slotIdTo);
  Ref<AnswerToken<protocol::main::ProtoStackableChangesAns>> SellGolemItem(int32_t slotId);

  Event<Shared<protocol::main::ProtoStackableChangesAns>> GolemSlotsChangedEvent;
  Event<Shared<protocol::clans::ProtoTreasuryChangedEvt>> TreasuryChangedEvent;
  Event<Shared<protocol::clans::ProtoUserLeftClanEvt>> UserLeftClanEvent;
  Event<Shared<protocol::clans::ProtoClanLeaderChangedEvt>> ClanLeaderChangedEvent;
  Event<Shared<protocol::clans::ProtoClanRestrictionChangedEvt>> ClanRestrictionsChangedEvent;
  /// The answers to `CreateClan` and `UnregisterClan`, after their tokens; the first also if it refuses.
  Event<Shared<protocol::clans::ProtoCreateClanAns>> ClanCreatedEvent;
  Event<Shared<protocol::clans::ProtoUnregisterClanAns>> ClanUnregisteredEvent;

 protected:
  void CommonCommandCallback(SrvCommand& command, const Shared<Message>& answer) override;
};
