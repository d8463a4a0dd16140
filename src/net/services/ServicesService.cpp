/*
 * Sends the requests for paid services and ties the matching pushes to events. Each method passes
 * its values to Request in the order of the schema's fields; RequestWriter puts them in, Send
 * queues the command, and the token returned is completed with the answer. The answer type named
 * in Request also decides the cast of what arrives, so it must be the message that the server
 * sends for that command. Nothing is kept between calls, and the values are not checked against
 * the game's rules.
 */
#include "net/services/ServicesService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModServices.pb.h"

using namespace protocol;
using namespace protocol::services;

// Runs before ServiceFactory hands over the connection, so it only registers and sends nothing.
// Where an event carries a message, its type alone tells RaiseOn what to cast the push to; a
// different message fails when the push comes, not here.
ServicesService::ServicesService() : AbstractService(consts::SERVICE) {
  RaiseOn(AUCHAN_BUTTON_BACKLIGHT, AuchanBacklightChangedEvent);
  RaiseOn(ACCOUNT_CHANGED, AccountChangedEvent);
  RaiseOn(PAYMENT_BONUS_ACHIEVED, PaymentBonusAchievedEvent);
  RaiseOn(REF_PAY, RefPayEvent);
  RaiseOn(AD_TRANSACTION_CLOSED, TransactionClosedEvent);
  RaiseOn(PAYMENT_REWARDS_CHANGED, PaymentRewardsChangedEvent);
}

// The whole list goes into one repeated field: slots {3, 7} append 3 and then 7 to it. An empty
// list leaves the field empty, and the request is still sent.
Ref<AnswerToken<ProtoRepairItemAns>> ServicesService::RepairUserItem(const std::vector<uint32_t>& slotIds) {
  return Request<ProtoRepairItemAns>(REPAIR_USER_ITEM, slotIds);
}

Ref<AnswerToken<ProtoReforgeItemAns>> ServicesService::ReforgeUserItem(uint32_t slotId) {
  return Request<ProtoReforgeItemAns>(REFORGE_USER_ITEM, slotId);
}

Ref<AnswerToken<ProtoRestoreUserItemAns>> ServicesService::RestoreUserItem(uint32_t slotId) {
  return Request<ProtoRestoreUserItemAns>(RESTORE_USER_ITEM, slotId);
}

Ref<AnswerToken<ProtoBuySlotsAns>> ServicesService::BuyUserSlots(uint32_t quantity) {
  return Request<ProtoBuySlotsAns>(BUY_USER_SLOTS, quantity);
}

// Differs from RepairUserItem in the command id only; the answer type is the same, so callers can
// share the code that reads it.
Ref<AnswerToken<ProtoRepairItemAns>> ServicesService::RepairGolemItem(const std::vector<uint32_t>& slotIds) {
  return Request<ProtoRepairItemAns>(REPAIR_GOLEM_ITEM, slotIds);
}

Ref<AnswerToken<ProtoReforgeItemAns>> ServicesService::ReforgeGolemItem(uint32_t slotId) {
  return Request<ProtoReforgeItemAns>(REFORGE_GOLEM_ITEM, slotId);
}

Ref<AnswerToken<ProtoRestoreUserItemAns>> ServicesService::RestoreGolemItem(uint32_t slotId) {
  return Request<ProtoRestoreUserItemAns>(RESTORE_GOLEM_ITEM, slotId);
}

Ref<AnswerToken<ProtoBuyGolemSlotsAns>> ServicesService::BuyGolemSlots(uint32_t quantity) {
  return Request<ProtoBuyGolemSlotsAns>(BUY_GOLEM_SLOTS, quantity);
}

// With no values to put, the writer never asks for a field, so this works even if the command has
// no request message.
Ref<AnswerToken<ProtoDefaultAns>> ServicesService::BuyNextLevel() {
  return Request<ProtoDefaultAns>(BUY_NEXT_LEVEL);
}

// A string goes to the text overload of Put, not to the one for lists, which leaves out whatever
// converts to string_view. The flag only travels along as the second field; both cases use the
// same command and answer.
Ref<AnswerToken<ProtoChangeNickAns>> ServicesService::ChangeNick(const std::string& nick, bool checkOnly) {
  return Request<ProtoChangeNickAns>(CHANGE_NICK, nick, checkOnly);
}

Ref<AnswerToken<ProtoChangeAprAns>> ServicesService::ChangeApr(uint32_t aprId, bool checkOnly) {
  return Request<ProtoChangeAprAns>(CHANGE_APR, aprId, checkOnly);
}

Ref<AnswerToken<ProtoBuyMedalAns>> ServicesService::BuyMedal(uint32_t medalId) {
  return Request<ProtoBuyMedalAns>(BUY_MEDAL, medalId);
}

Ref<AnswerToken<ProtoApplyMedalAprAns>> ServicesService::ApplyMedalApr(uint32_t medalId) {
  return Request<ProtoApplyMedalAprAns>(APPLY_MEDAL_APR, medalId);
}

Ref<AnswerToken<ProtoPayoffBanAns>> ServicesService::PayoffBan() {
  return Request<ProtoPayoffBanAns>(PAYOFF_BAN);
}

Ref<AnswerToken<ProtoGetAssistantsStatusAns>> ServicesService::GetAssistantsStatus() {
  return Request<ProtoGetAssistantsStatusAns>(GET_ASSISTANTS_STATUS);
}

Ref<AnswerToken<ProtoGetAccountOptionsAns>> ServicesService::GetAccountOptions() {
  return Request<ProtoGetAccountOptionsAns>(GET_ACCOUNT_OPTIONS);
}

Ref<AnswerToken<ProtoDefaultAns>> ServicesService::BuyAccount(uint32_t optionId) {
  return Request<ProtoDefaultAns>(BUY_ACCOUNT, optionId);
}

Ref<AnswerToken<ProtoDefaultAns>> ServicesService::DoExchange(uint32_t optionId) {
  return Request<ProtoDefaultAns>(DO_EXCHANGE, optionId);
}

Ref<AnswerToken<ProtoGetOptionArtikulsAns>> ServicesService::GetOptionArtikuls(uint32_t optionId) {
  return Request<ProtoGetOptionArtikulsAns>(GET_OPTION_ARTIKULS, optionId);
}

// The options are copied one by one into a repeated message field, then the format fills the next
// one. Each element is dereferenced, so none may be null, unlike a single Shared value, where null
// leaves its field unset.
Ref<AnswerToken<ProtoGetPaymentDataAns>> ServicesService::GetPaymentData(
    const std::vector<Shared<OptionEntry>>& options, ProtoGetPaymentDataCmd_Format format) {
  return Request<ProtoGetPaymentDataAns>(GET_PAYMENT_DATA, options, format);
}

Ref<AnswerToken<ProtoGetEndlessPaymentOptionsAns>> ServicesService::GetEndlessPaymentOptions() {
  return Request<ProtoGetEndlessPaymentOptionsAns>(ServiceCommand::Named(GET_ENDLESS_PAYMENT_OPTIONS, ""));
}

Ref<AnswerToken<ProtoEvaluatePaymentRewardsAns>> ServicesService::EvaluatePaymentRewards() {
  return Request<ProtoEvaluatePaymentRewardsAns>(EVALUATE_PAYMENT_REWARDS);
}

Ref<AnswerToken<ProtoGetPaymentBonusAns>> ServicesService::GetPaymentBonus() {
  return Request<ProtoGetPaymentBonusAns>(GET_PAYMENT_BONUS);
}

Ref<AnswerToken<ProtoGetDiscountsAns>> ServicesService::GetDiscounts() {
  return Request<ProtoGetDiscountsAns>(GET_DISCOUNTS);
}

Ref<AnswerToken<ProtoGetActivePromotionsAns>> ServicesService::GetActivePromotions() {
  return Request<ProtoGetActivePromotionsAns>(GET_ACTIVE_PROMOTIONS);
}

Ref<AnswerToken<ProtoGetSpecialOfferAns>> ServicesService::GetSpecialOffer() {
  return Request<ProtoGetSpecialOfferAns>(GET_SPECIAL_OFFER);
}

// Answers with the same message as GetSpecialOffer, so one handler can take the result of both.
Ref<AnswerToken<ProtoGetSpecialOfferAns>> ServicesService::CancelSpecialOffer(uint32_t optionId,
                                                                              bool purchased) {
  return Request<ProtoGetSpecialOfferAns>(CANCEL_SPECIAL_OFFER, optionId, purchased);
}

// The list uses up one field however long it is: ids {5, 9} with source 2 put 5 and 9 into the
// first field and 2 into the second.
Ref<AnswerToken<GetAdPlacementsInfoCmd_Ans>> ServicesService::GetAdPlacementInfo(
    const std::vector<uint32_t>& placementIds, uint32_t sourceId) {
  return Request<GetAdPlacementsInfoCmd_Ans>(GET_AD_PLACEMENTS_INFO, placementIds, sourceId);
}

// All three values are written as numbers, so a wrong order here would pass the writer's checks
// and reach the server under the wrong fields.
Ref<AnswerToken<CreateAdPlacementTxCmd_Ans>> ServicesService::CreateAdPlacementTx(AdPlacement placementId,
                                                                                  uint32_t sourceId,
                                                                                  uint32_t optionId) {
  return Request<CreateAdPlacementTxCmd_Ans>(CREATE_AD_PLACEMENT_TX, placementId, sourceId, optionId);
}

Ref<AnswerToken<RejectAdPlacementTxCmd_Ans>> ServicesService::RejectAdPlacement(
    const std::string& transactionId) {
  return Request<RejectAdPlacementTxCmd_Ans>(REJECT_AD_PLACEMENT_TX, transactionId);
}
