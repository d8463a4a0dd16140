/*
 * Connects the portal module's pushes to events and sends the requests for portals, bets and the
 * store. The constructor sets up the event side once, but doesn't subscribe: `Subscribe` is a
 * separate request that the caller has to make. All the other methods make one request each and
 * leave its answer in the returned token. The state of the portal isn't kept here, so answers give
 * the starting picture and events the changes to it.
 */
#include "net/services/PortalsService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModPortal.pb.h"

using namespace protocol;
using namespace protocol::portal;

PortalsService::PortalsService() : AbstractService(consts::PORTAL) {
  // These lines only route messages that arrive; they ask the server for nothing. A command with
  // no line here reaches none of the events below, even after `Subscribe`.
  RaiseOn(EVENT_STARTED, OnProtoPortalStartedEvt);
  RaiseOn(EVENT_DONE, OnProtoPortalDoneEvt);
  RaiseOn(STAGE_CHANGED, OnProtoPortalStageInfoChangedEvt);
  RaiseOn(USER_BET_CHANGED, OnProtoPortalUserBetChangedEvt);
  RaiseOn(USER_INFO_CHANGED, OnProtoPortalUserInfoChangedEvt);
  RaiseOn(MONSTER_INFO_CHANGED, OnProtoPortalMonsterInfoChangedEvt);
}

Ref<AnswerToken<ProtoPortalSubscribeAns>> PortalsService::Subscribe() {
  return Request<ProtoPortalSubscribeAns>(SUBSCRIBE);
}

Ref<AnswerToken<ProtoPortalUnSubscribeAns>> PortalsService::Unsubscribe() {
  return Request<ProtoPortalUnSubscribeAns>(UNSUBSCRIBE);
}

Ref<AnswerToken<ProtoPortalRegisterAns>> PortalsService::RegisterUser() {
  return Request<ProtoPortalRegisterAns>(REGISTER_USER);
}

Ref<AnswerToken<ProtoGetPortalInfoAns>> PortalsService::GetPortalInfo() {
  return Request<ProtoGetPortalInfoAns>(GET_PORTAL_INFO);
}

Ref<AnswerToken<ProtoGetPortalStageInfoAns>> PortalsService::GetStageInfo() {
  return Request<ProtoGetPortalStageInfoAns>(GET_STAGE_INFO);
}

Ref<AnswerToken<ProtoGetPortalMonsterInfoAns>> PortalsService::GetMonsterInfo() {
  return Request<ProtoGetPortalMonsterInfoAns>(GET_MONSTER_INFO);
}

Ref<AnswerToken<ProtoRequestPortalCombatAns>> PortalsService::RequestCombat() {
  return Request<ProtoRequestPortalCombatAns>(ServiceCommand::Named(REQUEST_COMBAT, ""));
}

Ref<AnswerToken<ProtoComebackToStageAns>> PortalsService::ComebackToStage() {
  return Request<ProtoComebackToStageAns>(COMEBACK_TO_STAGE);
}

Ref<AnswerToken<ProtoGetBetListAns>> PortalsService::GetBetList(uint64_t id) {
  // The id goes through as given, with no check for zero.
  return Request<ProtoGetBetListAns>(GET_BET_LIST, id);
}

Ref<AnswerToken<ProtoUpdateBetListAns>> PortalsService::UpdateBetList() {
  return Request<ProtoUpdateBetListAns>(UPDATE_BET_LIST);
}

Ref<AnswerToken<ProtoDoBetAns>> PortalsService::DoBet(
    const std::vector<Shared<ProtoDoBetCmd_BetChoice>>& bet) {
  // All the choices go in one request with one answer, so the caller gets a single `ProtoDoBetAns`
  // for the whole list and not a token for each choice.
  return Request<ProtoDoBetAns>(DO_BET, bet);
}

Ref<AnswerToken<ProtoGetBetsHistoryAns>> PortalsService::GetBetsHistory() {
  return Request<ProtoGetBetsHistoryAns>(GET_BET_HISTORY);
}

Ref<AnswerToken<ProtoGetBetPoolInfoAns>> PortalsService::GetBetPoolInfo() {
  return Request<ProtoGetBetPoolInfoAns>(GET_BET_POOL_INFO);
}

Ref<AnswerToken<ProtoGetJackpotInfoAns>> PortalsService::GetJackpotInfo() {
  return Request<ProtoGetJackpotInfoAns>(GET_JACKPOT_INFO);
}

Ref<AnswerToken<ProtoGetArtifactItemsInfoAns>> PortalsService::GetStoreItemsInfo() {
  return Request<ProtoGetArtifactItemsInfoAns>(GET_STORE_ARTIFACT_ITEMS);
}

Ref<AnswerToken<ProtoBuyArtifactItemAns>> PortalsService::BuyShopItem(uint64_t price, uint64_t artId,
                                                                      uint32_t destSlot) {
  // The price is the first parameter but the last argument of the request: `BuyShopItem(300, 12,
  // 4)` passes 12, 4, 300. Keep this order when either side changes, since integers in the wrong
  // place would still compile.
  return Request<ProtoBuyArtifactItemAns>(BUY_STORE_ARTIFACT_ITEM, artId, destSlot, price);
}
