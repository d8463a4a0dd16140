/*
 * Fills the payment options window with up to five cards built from the practice tables. Add turns
 * one table row into a card with its price, profit and gift. Awake gathers those cards, marks the
 * first as purchased, links the neighbours and hands the finished chain to the window.
 */
#include "items/endless/EndlessPaymentOptionsListWindow.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ModServices.pb.h"
#include "tests/gallery/PracticeGame.h"

using bank::EndlessPaymentOptionData;

namespace samples {

/// The endless list of the practice world, of which one card is taken.
class EndlessSample final : public Component {
 public:
  void Awake() override {
    const Dicts& dicts = _practice.dicts->D();
    for (const auto& row : dicts->endless__payment_options_list_options()) {
      // Rows without a discount option are skipped, and once five cards exist the rest of the
      // table adds nothing.
      if (row.discount_option_id() && _cards.size() < 5) {
        Add(PartOf(dicts, row));
      }
    }
    _cards.front()->SetupPurchased();
    // The second card gets no Prev, because the card before it is already taken. With five cards
    // numbered from 0, card 2 points back to card 1, card 1 points back to nothing, and card 4 has
    // no Next.
    for (size_t i = 0; i + 1 < _cards.size(); ++i) {
      _cards[i]->Node.Next = _cards[i + 1];
      _cards[i + 1]->Node.Prev = i > 0 ? _cards[i] : Ref<CardData>();
    }
    _window->SetTitle("Dragon's Trail");
    // The first list is the leading four cards and the second is the whole chain, so the tables
    // must have yielded at least four.
    _window->CreateItems({_cards.begin(), _cards.begin() + 4}, _cards);
  }

 private:
  void Add(const Row<protocol::dic::EndlessPaymentOptionListOptionDic>& row) {
    const auto option = Make<EndlessPaymentOptionData>(row);
    option->BaseOption = PartOf(row, row->base_option());
    const auto profit = std::make_shared<protocol::dic::ResourceProfit>();
    *profit->mutable_amount() = row->amount();
    option->SetResourceProfit(profit);
    for (const auto& price : row->base_option().external_money()) {
      option->ExtPrice = {price.external_money(), 0,
                          "$" + std::to_string(price.external_money()).substr(0, 4)};
      option->VipPoints = price.external_money() * 5;
    }
    const auto info = std::make_shared<CardData::Info>();
    auto& gift = *info->add_rewards();
    gift.set_reward_id(protocol::consts::STACKABLE_ARTIFACT_REWARD);
    // Depends on the points worked out in the price loop, so the gift has to be filled after it.
    gift.add_params(option->VipPoints > 0 ? 33 : 5);
    gift.add_params(3);
    _cards.push_back(Make<CardData>(option, nullptr, info, false));
  }

  PracticeGame _practice;
  EndlessPaymentOptionsListModel::Cards _cards;
  Authored<EndlessPaymentOptionsListWindow> _window{"_window"};
};

}  // namespace samples

COMPONENT(samples::EndlessSample);
