/*
 * Declares the requests for paid services and the events that report changes the server sends
 * unasked. A request returns a token that is completed later with the answer, or with null if
 * there is no message. An event is raised for its push, whether or not a request is pending, so
 * state shown to the player may need both ways. Message classes are only declared here to keep the
 * generated headers out; code that reads a message must include them.
 */
#pragma once

#include <string>
#include <vector>

#include "net/services/AbstractService.h"

namespace protocol {
class AccountInfo;
class ProtoDefaultAns;
}  // namespace protocol
namespace protocol::services {
// Naming the underlying type lets these enums be passed by value before their definition is seen.
// It must agree with the generated header, or ServicesService.cpp, which sees both, won't compile.
enum AdPlacement : int;
enum ProtoGetPaymentDataCmd_Format : int;
class AdTransactionClosedEvt;
class CreateAdPlacementTxCmd_Ans;
class GetAdPlacementsInfoCmd_Ans;
class OptionEntry;
class ProtoApplyMedalAprAns;
class ProtoAuchanButtonBacklightEvt;
class ProtoBuyGolemSlotsAns;
class ProtoBuyMedalAns;
class ProtoBuySlotsAns;
class ProtoChangeAprAns;
class ProtoChangeNickAns;
class ProtoEvaluatePaymentRewardsAns;
class ProtoGetAccountOptionsAns;
class ProtoGetActivePromotionsAns;
class ProtoGetAssistantsStatusAns;
class ProtoGetDiscountsAns;
class ProtoGetEndlessPaymentOptionsAns;
class ProtoGetOptionArtikulsAns;
class ProtoGetPaymentBonusAns;
class ProtoGetPaymentDataAns;
class ProtoGetSpecialOfferAns;
class ProtoPaymentRewardsChangedEvt;
class ProtoPayoffBanAns;
class ProtoReforgeItemAns;
class ProtoRepairItemAns;
class ProtoRestoreUserItemAns;
class RefPayEvt;
class RejectAdPlacementTxCmd_Ans;
}  // namespace protocol::services

/// What players pay for, in game currency or in money: repairs, slots, names and looks, accounts, the bank's
/// options with their bonuses, discounts and offers, and the rewards for watching ads.
class ServicesService final : public AbstractService {
 public:
  // Ties the events below to their push ids. An event added to the class stays silent until it
  // gets a RaiseOn line there.
  ServicesService();

  // Takes several slots in one request, while reforging and restoring take one slot a call.
  Ref<AnswerToken<protocol::services::ProtoRepairItemAns>> RepairUserItem(
      const std::vector<uint32_t>& slotIds);
  Ref<AnswerToken<protocol::services::ProtoReforgeItemAns>> ReforgeUserItem(uint32_t slotId);
  Ref<AnswerToken<protocol::services::ProtoRestoreUserItemAns>> RestoreUserItem(uint32_t slotId);
  Ref<AnswerToken<protocol::services::ProtoBuySlotsAns>> BuyUserSlots(uint32_t quantity);
  // The golem's requests mirror those for the user's items but have their own commands. A slot id
  // alone doesn't tell whose it is, so the choice of method decides.
  Ref<AnswerToken<protocol::services::ProtoRepairItemAns>> RepairGolemItem(
      const std::vector<uint32_t>& slotIds);
  Ref<AnswerToken<protocol::services::ProtoReforgeItemAns>> ReforgeGolemItem(uint32_t slotId);
  Ref<AnswerToken<protocol::services::ProtoRestoreUserItemAns>> RestoreGolemItem(uint32_t slotId);
  // Unlike the other golem requests, this one has an answer type of its own, so its result can't
  // go to code written for BuyUserSlots.
  Ref<AnswerToken<protocol::services::ProtoBuyGolemSlotsAns>> BuyGolemSlots(uint32_t quantity);

  Ref<AnswerToken<protocol::ProtoDefaultAns>> BuyNextLevel();
  /// `checkOnly` asks whether the nick could be had.
  Ref<AnswerToken<protocol::services::ProtoChangeNickAns>> ChangeNick(const std::string& nick,
                                                                      bool checkOnly);
  // As with ChangeNick, `checkOnly` goes to the server with the id; without it the request is
  // meant as a real change.
  Ref<AnswerToken<protocol::services::ProtoChangeAprAns>> ChangeApr(uint32_t aprId, bool checkOnly);
  Ref<AnswerToken<protocol::services::ProtoBuyMedalAns>> BuyMedal(uint32_t medalId);
  Ref<AnswerToken<protocol::services::ProtoApplyMedalAprAns>> ApplyMedalApr(uint32_t medalId);
  Ref<AnswerToken<protocol::services::ProtoPayoffBanAns>> PayoffBan();
  Ref<AnswerToken<protocol::services::ProtoGetAssistantsStatusAns>> GetAssistantsStatus();

  Ref<AnswerToken<protocol::services::ProtoGetAccountOptionsAns>> GetAccountOptions();
  // Takes the id of an option, not of an account.
  Ref<AnswerToken<protocol::ProtoDefaultAns>> BuyAccount(uint32_t optionId);
  Ref<AnswerToken<protocol::ProtoDefaultAns>> DoExchange(uint32_t optionId);
  Ref<AnswerToken<protocol::services::ProtoGetOptionArtikulsAns>> GetOptionArtikuls(uint32_t optionId);
  /// What a store needs to sell the options.
  Ref<AnswerToken<protocol::services::ProtoGetPaymentDataAns>> GetPaymentData(
      const std::vector<Shared<protocol::services::OptionEntry>>& options,
      protocol::services::ProtoGetPaymentDataCmd_Format format);
  Ref<AnswerToken<protocol::services::ProtoGetEndlessPaymentOptionsAns>> GetEndlessPaymentOptions();
  Ref<AnswerToken<protocol::services::ProtoEvaluatePaymentRewardsAns>> EvaluatePaymentRewards();
  Ref<AnswerToken<protocol::services::ProtoGetPaymentBonusAns>> GetPaymentBonus();
  Ref<AnswerToken<protocol::services::ProtoGetDiscountsAns>> GetDiscounts();
  Ref<AnswerToken<protocol::services::ProtoGetActivePromotionsAns>> GetActivePromotions();
  Ref<AnswerToken<protocol::services::ProtoGetSpecialOfferAns>> GetSpecialOffer();
  // `purchased` tells the server whether the offer ends because it was bought. The answer has the
  // same type as that of GetSpecialOffer.
  Ref<AnswerToken<protocol::services::ProtoGetSpecialOfferAns>> CancelSpecialOffer(uint32_t optionId,
                                                                                   bool purchased);

  Ref<AnswerToken<protocol::services::GetAdPlacementsInfoCmd_Ans>> GetAdPlacementInfo(
      const std::vector<uint32_t>& placementIds, uint32_t sourceId);
  // The two ids after the placement are both uint32_t, so the compiler accepts them in either
  // order; keep the source before the option.
  Ref<AnswerToken<protocol::services::CreateAdPlacementTxCmd_Ans>> CreateAdPlacementTx(
      protocol::services::AdPlacement placementId, uint32_t sourceId, uint32_t optionId);
  // Takes the transaction's id as text, not the number of a placement.
  Ref<AnswerToken<protocol::services::RejectAdPlacementTxCmd_Ans>> RejectAdPlacement(
      const std::string& transactionId);

  // These are members because RaiseOn stores references to those that carry a message: the service
  // must not be moved or copied while pushes can come. A message is handed on as a Shared, so a
  // handler may keep it after the call.
  Event<Shared<protocol::services::ProtoAuchanButtonBacklightEvt>> AuchanBacklightChangedEvent;
  // Carries the account message itself, which belongs to the common protocol namespace and not to
  // that of the services.
  Event<Shared<protocol::AccountInfo>> AccountChangedEvent;
  // Has no argument: a handler learns only that the push came and must ask for details itself, for
  // instance with GetPaymentBonus.
  Event<> PaymentBonusAchievedEvent;
  Event<Shared<protocol::services::RefPayEvt>> RefPayEvent;
  Event<Shared<protocol::services::AdTransactionClosedEvt>> TransactionClosedEvent;
  Event<Shared<protocol::services::ProtoPaymentRewardsChangedEvt>> PaymentRewardsChangedEvent;
};
