/*
 * Turns rows of the static data into options and refills them later. There is one Create for each
 * table; it makes the object, fills in BaseOption and the looks, and asks the billing for prices
 * last. BaseOption has to come first, because the id, the sort order and the price are all read
 * through it. The setters store a value before they raise its event, so handlers read the new one.
 */
#include "session/bank/BankOptionData.h"

#include <google/protobuf/util/message_differencer.h>

#include "data/cost/Money.h"
#include "data/items/ArtikulData.h"
#include "data/rows/DicOptionsExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IGame.h"
#include "framework/time/BackTime.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/bank/AbstractBillingModel.h"

using namespace protocol::dic;

namespace bank {

namespace {

/// So long a row of former prices may be; the static data may also name options in a ring.
constexpr int MAX_PARENTS = 10;

const Dicts& Tables(const AbstractBillingModel& billing) { return billing.Game()->Get<IDictProvider>()->D(); }

/// What these tables have in common.
template <class Dic>
void FillTexts(BankOptionData& option, const Dic& row) {
  option.PurchaseTitle = TextOf(row, row.PURCHASE_TITLE);
  option.EventPromoTitle = TextOf(row, row.EVENT_PROMO_TITLE);
  option.EventPromoDescription = TextOf(row, row.EVENT_PROMO_DESCRIPTION);
  // Checked at compile time: a table without this field still compiles, and its options keep an
  // empty IsleImageAssetId.
  if constexpr (requires { row.SPECIAL_OFFER_ISLAND; }) {
    option.IsleImageAssetId = AssetOf(row, row.SPECIAL_OFFER_ISLAND);
  }
}

// Serves the four tables that wrap a PaymentOption; they differ here only in the type they pass.
template <class Dic>
Ref<BankOptionData> CreateResources(BankOptionData::Type type, const Row<Dic>& row,
                                    const AbstractBillingModel& billing) {
  const auto option = Make<BankOptionData>(type);
  option->FillPaymentOptionData(PartOf(row, row->payment_option()));
  option->BankBgAssetId = AssetOf(*row, row->BANK_BG);
  FillTexts(*option, *row);
  option->FillBillingData(billing);
  return option;
}

// Follows the parent ids upwards. With a limit of 10 an account gets at most 10 ancestors, 11
// objects in all, so a ring such as A, B, A ends there too. The parents are objects of their own,
// not those that BankModel caches.
Ref<AccountOptionData> CreateAccount(const Row<AccountOptionsDic>& row, const AbstractBillingModel& billing,
                                     int maxParents) {
  const auto option = Make<AccountOptionData>(row);
  // An id of 0 means no parent; one that the table doesn't have leaves the parent empty as well.
  if (row->parent_id() && maxParents > 0) {
    if (const auto parent = DictExt::GetAccountOptionsDicByOptionId(Tables(billing), row->parent_id())) {
      option->ParentAccountOption = CreateAccount(parent, billing, maxParents - 1);
    }
  }
  option->BaseOption = PartOf(row, row->base_option());
  option->BankBgAssetId = AccountOptionsDicExt::GetBankBgAssetId(*row);
  option->FillBillingData(billing);
  return option;
}

}  // namespace

BankOptionData::~BankOptionData() = default;

template <>
Ref<BankOptionData> BankOptionData::Create(const Row<DiamondOptionsDic>& row,
                                           const AbstractBillingModel& billing) {
  return CreateResources(OptionTypesDic::DIAMOND, row, billing);
}

template <>
Ref<BankOptionData> BankOptionData::Create(const Row<CrystalEnergyOptionsDic>& row,
                                           const AbstractBillingModel& billing) {
  return CreateResources(OptionTypesDic::CRYSTAL_ENERGY, row, billing);
}

template <>
Ref<BankOptionData> BankOptionData::Create(const Row<ColossusFragmentsOptionsDic>& row,
                                           const AbstractBillingModel& billing) {
  return CreateResources(OptionTypesDic::COLOSSUS_FRAGMENTS, row, billing);
}

template <>
Ref<BankOptionData> BankOptionData::Create(const Row<NewResourceOptionsDic>& row,
                                           const AbstractBillingModel& billing) {
  return CreateResources(OptionTypesDic::ONYX, row, billing);
}

template <>
Ref<BankOptionData> BankOptionData::Create(const Row<ArtikulOptionsDic>& row,
                                           const AbstractBillingModel& billing) {
  const auto option = Make<BankOptionData>(OptionTypesDic::ARTIKUL);
  option->FillArtikulOption(row);
  // The banner of the special offer stands in where the row has no background.
  option->BankBgAssetId = FirstFilled(ArtikulOptionsDicExt::GetBankBgAssetId(*row),
                                      ArtikulOptionsDicExt::GetSpecialOfferBannerAssetId(*row));
  FillTexts(*option, *row);
  // Set on creation alone: FillArtikulOption, which a refresh calls, leaves it as it is.
  option->PlacementId = row->placement_id();
  option->FillBillingData(billing);
  return option;
}

template <>
Ref<BankOptionData> BankOptionData::Create(const Row<MarketOptionsDic>& row,
                                           const AbstractBillingModel& billing) {
  const auto option = Make<BankOptionData>(OptionTypesDic::MARKET);
  option->BaseOption = PartOf(row, row->base_option());
  option->BankBgAssetId = DictExt::GetUIResourceAssetId(Tables(billing), "ACTIONS_EXCHANGE_DEFAULT");
  const auto rewards = std::make_shared<protocol::services::OptionRewards>();
  // Reads the id through BaseOption, so that must be filled by now.
  rewards->set_option_id(option->OptionId());
  // A lot's rewards are made from its row, in the form that the server uses for others. Artifacts
  // 7 and 9 become two rewards, each with its item's id as the one parameter.
  for (const auto& artifact : row->artifacts()) {
    auto& reward = *rewards->add_rewards();
    reward.set_reward_id(protocol::consts::ARTIFACTS_REWARD);
    reward.add_params(artifact.artikul_id());
  }
  option->SetOptionRewards(rewards);
  option->FillBillingData(billing);
  return option;
}

template <>
Ref<BankOptionData> BankOptionData::Create(const Row<AccountOptionsDic>& row,
                                           const AbstractBillingModel& billing) {
  return CreateAccount(row, billing, MAX_PARENTS);
}

template <>
Ref<BankOptionData> BankOptionData::Create(const Row<EndlessPaymentOptionListOptionDic>& row,
                                           const AbstractBillingModel& billing) {
  const auto option = Make<EndlessPaymentOptionData>(row);
  option->BaseOption = PartOf(row, row->base_option());
  option->BankBgAssetId = AssetOf(*row, row->BANK_BG);
  // The row has just an amount, so the profit is put together here.
  const auto profit = std::make_shared<protocol::dic::ResourceProfit>();
  *profit->mutable_amount() = row->amount();
  // Called for its effect: it creates an empty bonus, so that the field is there to read.
  profit->mutable_bonus();
  option->SetResourceProfit(profit);
  option->FillBillingData(billing);
  return option;
}

void BankOptionData::FillPaymentOptionData(const Row<PaymentOption>& row) {
  BaseOption = PartOf(row, row->base_option());
  // May raise an event halfway through the fill. BaseOption is new by then, but the sticker, the
  // single sale, the placement and the prices are still the former ones.
  SetResourceProfit(PartOf(row, row->resource_profit()));
  SetStickerId(row->sticker_id());
  SingleTimeSell = row->single_time_sell();
  PlacementId = row->placement_id();
}

void BankOptionData::FillArtikulOption(const Row<ArtikulOptionsDic>& row) {
  // A parcel brings no resource, so this empties the profit, and raises the event even if it was
  // empty before.
  SetResourceProfit({});
  BaseOption = PartOf(row, row->base_option());
  SetStickerId(row->sticker_id());
}

// Needs BaseOption, so it runs after a fill and again whenever BaseOption is replaced.
void BankOptionData::FillBillingData(const AbstractBillingModel& billing) {
  ExtPrice = billing.GetExtPriceData(*this);
  const Money price = Money::FromResourceSet(BaseOption->resources());
  // Of a price in several resources only the one with the lowest type is kept: 100 of type 5 and
  // 30 of type 2 give 30 of type 2. Without any, Price is null. It is a new object each time, so
  // whoever holds the former one sees no change.
  const auto first = std::ranges::min_element(price, {}, &Money::Part::Type);
  Price = first == price.end()
              ? nullptr
              : std::make_shared<const Money>(Money::FromResource(first->Type, first->Value));
  VipPoints = billing.DictionaryPrice(*this);
}

uint32_t BankOptionData::OptionId() const { return BaseOption->option_id(); }

// The text is made on the first call and then kept, so BaseOption may later be replaced only by
// one with the same id.
const std::string& BankOptionData::OptionIdString() const {
  if (_optionIdString.empty()) {
    _optionIdString = std::to_string(OptionId());
  }
  return _optionIdString;
}

uint32_t BankOptionData::SortOrder() const { return BaseOption->sort_order(); }

// NeedShowTitle asks this too, so a change here affects both.
bool BankOptionData::NeedShowFaqButton() const { return OptionType == OptionTypesDic::ARTIKUL; }

void BankOptionData::SetResourceProfit(Profit profit) {
  using google::protobuf::util::MessageDifferencer;
  // Compares contents, so an equal profit in another object raises nothing and the former object
  // stays. An empty one on either side counts as a change, which also keeps Equals from reading
  // through null.
  if (!_resourceProfit || !profit || !MessageDifferencer::Equals(*_resourceProfit, *profit)) {
    _resourceProfit = std::move(profit);
    ResourceProfitChangedEvent();
  }
}

void BankOptionData::SetOptionRewards(Rewards rewards) {
  // Compares pointers, unlike the profit: a new answer with the same contents still raises the
  // event.
  if (_optionRewards != rewards) {
    _optionRewards = std::move(rewards);
    RewardsChangedEvent();
  }
}

void BankOptionData::SetStickerId(uint32_t id) {
  if (_stickerId != id) {
    _stickerId = id;
    StickerIdChangedEvent();
  }
}

void BankOptionData::SetIsProcessing(bool isProcessing) {
  // A flag, not a count: after two calls with true, a single false ends it.
  if (_isProcessing != isProcessing) {
    _isProcessing = isProcessing;
    IsProcessingChangedEvent();
  }
}

// Leaves BaseOption empty; CreateAccount fills it in, and OptionId must not be called before that.
AccountOptionData::AccountOptionData(Row<protocol::dic::AccountOptionsDic> row)
    : BankOptionData(OptionTypesDic::ACCOUNT), AccountOptionsDic(std::move(row)) {}

AccountOptionData::~AccountOptionData() = default;

// BaseOption is empty here as well, until Create sets it from the same row.
EndlessPaymentOptionData::EndlessPaymentOptionData(Row<EndlessPaymentOptionListOptionDic> row)
    : BankOptionData(OptionTypesDic::ENDLESS_OPTIONS_LIST), OptionDic(std::move(row)) {}

EndlessPaymentOptionData::~EndlessPaymentOptionData() = default;

}  // namespace bank
