/*
 * Covers following a portal, fighting in it, betting and buying from its store. A typical user
 * connects handlers to the events, calls `Subscribe`, asks for the current portal, stage or
 * monster, and calls `Unsubscribe` when done. Requests answer through their tokens, and later
 * changes come through the events.
 */
#pragma once

#include <vector>

#include "net/services/AbstractService.h"

namespace protocol::portal {
class ProtoBuyArtifactItemAns;
class ProtoComebackToStageAns;
class ProtoDoBetAns;
// One choice of a bet. It is part of the command that `DoBet` sends, not an answer or a pushed
// event like the other types declared here.
class ProtoDoBetCmd_BetChoice;
class ProtoGetArtifactItemsInfoAns;
class ProtoGetBetListAns;
class ProtoGetBetPoolInfoAns;
class ProtoGetBetsHistoryAns;
class ProtoGetJackpotInfoAns;
class ProtoGetPortalInfoAns;
class ProtoGetPortalMonsterInfoAns;
class ProtoGetPortalStageInfoAns;
class ProtoPortalDoneEvt;
class ProtoPortalMonsterInfoChangedEvt;
class ProtoPortalRegisterAns;
class ProtoPortalStageInfoChangedEvt;
class ProtoPortalStartedEvt;
class ProtoPortalSubscribeAns;
class ProtoPortalUnSubscribeAns;
class ProtoPortalUserBetChangedEvt;
class ProtoPortalUserInfoChangedEvt;
class ProtoRequestPortalCombatAns;
class ProtoUpdateBetListAns;
}  // namespace protocol::portal

/// Portals: their stages and monsters, the bets on the players who fight there, and the portal's store.
class PortalsService final : public AbstractService {
 public:
  PortalsService();

  /// The server pushes between `Subscribe` and `Unsubscribe`.
  Ref<AnswerToken<protocol::portal::ProtoPortalSubscribeAns>> Subscribe();
  // Ends the pushes but doesn't detach handlers from the events; each subscriber still has to do
  // that for itself.
  Ref<AnswerToken<protocol::portal::ProtoPortalUnSubscribeAns>> Unsubscribe();
  Ref<AnswerToken<protocol::portal::ProtoPortalRegisterAns>> RegisterUser();
  Ref<AnswerToken<protocol::portal::ProtoGetPortalInfoAns>> GetPortalInfo();
  Ref<AnswerToken<protocol::portal::ProtoGetPortalStageInfoAns>> GetStageInfo();
  Ref<AnswerToken<protocol::portal::ProtoGetPortalMonsterInfoAns>> GetMonsterInfo();
  // Only asks for a portal fight and has an answer type of its own; the fight's requests and
  // events aren't part of this class.
  Ref<AnswerToken<protocol::portal::ProtoRequestPortalCombatAns>> RequestCombat();
  Ref<AnswerToken<protocol::portal::ProtoComebackToStageAns>> ComebackToStage();

  // Needs an id, while `UpdateBetList` takes nothing and is answered with a different type, so the
  // two can't stand in for each other.
  Ref<AnswerToken<protocol::portal::ProtoGetBetListAns>> GetBetList(uint64_t id);
  Ref<AnswerToken<protocol::portal::ProtoUpdateBetListAns>> UpdateBetList();
  Ref<AnswerToken<protocol::portal::ProtoDoBetAns>> DoBet(
      const std::vector<Shared<protocol::portal::ProtoDoBetCmd_BetChoice>>& bet);
  Ref<AnswerToken<protocol::portal::ProtoGetBetsHistoryAns>> GetBetsHistory();
  Ref<AnswerToken<protocol::portal::ProtoGetBetPoolInfoAns>> GetBetPoolInfo();
  Ref<AnswerToken<protocol::portal::ProtoGetJackpotInfoAns>> GetJackpotInfo();

  Ref<AnswerToken<protocol::portal::ProtoGetArtifactItemsInfoAns>> GetStoreItemsInfo();
  // Price and artifact id are both `uint64_t` and sit side by side, so the compiler won't notice
  // if a caller swaps them.
  Ref<AnswerToken<protocol::portal::ProtoBuyArtifactItemAns>> BuyShopItem(uint64_t price, uint64_t artId,
                                                                          uint32_t destSlot);

  // Despite the `On` prefix these are events to subscribe to, not handlers to override. Each is
  // raised from the constructor's matching `RaiseOn` line.
  Event<Shared<protocol::portal::ProtoPortalStartedEvt>> OnProtoPortalStartedEvt;
  Event<Shared<protocol::portal::ProtoPortalDoneEvt>> OnProtoPortalDoneEvt;
  Event<Shared<protocol::portal::ProtoPortalStageInfoChangedEvt>> OnProtoPortalStageInfoChangedEvt;
  Event<Shared<protocol::portal::ProtoPortalUserBetChangedEvt>> OnProtoPortalUserBetChangedEvt;
  Event<Shared<protocol::portal::ProtoPortalUserInfoChangedEvt>> OnProtoPortalUserInfoChangedEvt;
  Event<Shared<protocol::portal::ProtoPortalMonsterInfoChangedEvt>> OnProtoPortalMonsterInfoChangedEvt;
};
