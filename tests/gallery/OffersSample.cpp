/*
 * Shows bank offers taken from the practice world's static data, either open for purchase or as
 * they look after one was bought. An authored flag picks the state and with it the number of
 * cards. Awake filters the rows, turns each chosen one into option data through MakeOption, and
 * passes the cards to the picker before arranging the view.
 */
#include "data/rows/DicOptionsExt.h"
#include "framework/time/BackTime.h"
#include "items/offers/OptionsOfferView.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/DicBank.pb.h"
#include "protocol/ModServices.pb.h"
#include "tests/gallery/PracticeGame.h"

namespace samples {

/// Offers for the player alone, as they are or once one was bought.
class OffersSample final : public Component {
 public:
  void Awake() override {
    const Dicts& dicts = _practice.dicts->D();
    std::vector<SpecialOfferPicker::Card> cards;
    for (const auto& row : dicts->crystal_energy_options()) {
      const size_t wanted = *_isBought ? 2 : 6;
      const auto& payment = row.payment_option();
      // Takes rows with placement 0 whose profit includes game money, in table order, until enough
      // cards are made. Fewer matching rows simply give fewer cards.
      if (payment.placement_id() == 0 && payment.resource_profit().amount().money_game() > 0 &&
          cards.size() < wanted) {
        cards.push_back(Make<BankOptionListElementArgs>());
        cards.back()->ViewArgs = Make<BankOptionViewArgs>(MakeOption(dicts, row));
      }
    }
    _offers->Picker().SetCards(std::move(cards));
    if (*_isBought) {
      _offers->ShowBought();
    }
    // The same 2 or 6 as the limit in the loop; change both together.
    _offers->Arrange(*_isBought ? 2 : 6);
  }

 private:
  static Ref<bank::BankOptionData> MakeOption(const Dicts& dicts,
                                              const protocol::dic::CrystalEnergyOptionsDic& row) {
    const auto& payment = row.payment_option();
    const auto option = Make<bank::BankOptionData>(protocol::dic::OptionTypesDic::CRYSTAL_ENERGY);
    option->BaseOption = PartOf(dicts, payment.base_option());
    option->SetResourceProfit(PartOf(dicts, payment.resource_profit()));
    option->Price = std::make_shared<Money>(Money::FromResourceSet(payment.base_option().resources()));
    option->BankBgAssetId = CrystalEnergyOptionsDicExt::GetBankBgAssetId(row);
    option->PurchaseTitle = CrystalEnergyOptionsDicExt::GetPurchaseTitle(row);
    // Grows with the sort order so that cards show different times: order 0 gives 7452 and order 1
    // gives 14904.
    option->Backtime = Make<BackTime>(7452.0f * static_cast<float>(payment.base_option().sort_order() + 1));
    const auto told = std::make_shared<protocol::services::OptionRewards>();
    for (const uint32_t kind : {51, 24}) {
      auto& gift = *told->add_rewards();
      gift.set_reward_id(protocol::consts::STACKABLE_ARTIFACT_REWARD);
      // Parameters are told apart by position, so the kind goes in before the 3.
      gift.add_params(kind);
      gift.add_params(3);
    }
    option->SetOptionRewards(told);
    return option;
  }

  PracticeGame _practice;
  Authored<bool> _isBought{"_isBought", false};
  Authored<OptionsOfferView> _offers{"_offers"};
};

}  // namespace samples

COMPONENT(samples::OffersSample);
