/*
 * Keeps options in two places that share the same objects: a cache by id, which grows as ids are
 * looked up, and lists by type of what is on sale, which the server's answer replaces as a whole.
 * A look-up refreshes a known option from the static data, or builds a new one from the table that
 * has its id. The server's rewards go through that look-up too, so an option that somebody already
 * holds is updated in place.
 */
#include "session/bank/BankModel.h"

#include <algorithm>

#include "data/items/ArtikulData.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/ParseNumber.h"
#include "framework/Debug.h"
#include "framework/text/TimeUtils.h"
#include "framework/time/BackTime.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/bank/AbstractBillingModel.h"

namespace bank {

namespace {

/// The best liked ones have this many stars, the next one fewer, and so on.
constexpr int32_t MAX_STARS = 3;

/// In a game without films, what only they pay for stays hidden.
class WithoutAds final : public Object, public IOptionValidator {
 public:
  bool IsOptionValid(const BankOptionData& option) const override { return !option.IsAdOption(); }
};

// Joins a tab with the first kind of option that names the same tab id; a tab without one is left
// out.
std::vector<BankTabData> ReadTabs(const Dicts& dicts) {
  std::vector<BankTabData> tabs;
  for (const auto& tab : dicts->payment_tabs()) {
    const auto& types = dicts->option_types();
    const auto type = std::ranges::find(types, tab.tab_id(), [](const auto& row) { return row.tab_id(); });
    if (type == types.end()) {
      Debug::LogWarning("The bank's tab {0} lists no kind of option", tab.tab_id());
      continue;
    }
    tabs.push_back(
        {static_cast<BankOptionData::Type>(type->option_type()), PartOf(dicts, tab), PartOf(dicts, *type)});
  }
  std::ranges::stable_sort(tabs, {}, [](const BankTabData& tab) { return tab.PaymentTabsDic->sort_order(); });
  return tabs;
}

/// The more often somebody has bought a parcel, the more stars.
void GiveStars(BankModel::Options parcels) {
  // The list is a copy, so the caller's order stays, while the stars land on the shared options.
  // Purchase counts of 50, 20, 20, 5 and 1 give 3, 2, 1, 0 and 0 stars: of two equal counts, the
  // one listed first gets more.
  std::ranges::stable_sort(parcels, std::greater(), [](const auto& option) { return option->PurchaseCount; });
  int32_t stars = MAX_STARS;
  for (const auto& parcel : parcels) {
    parcel->StarsNum = stars;
    stars = std::max(stars - 1, 0);
  }
}

}  // namespace

const std::string& BankTabData::Title() const { return PaymentTabsDic->title(); }

uint32_t BankTabData::TabId() const { return PaymentTabsDic->tab_id(); }

// ReadTabs needs _dictProvider, which therefore has to stay declared before _tabs.
BankModel::BankModel(Ref<UserData> user, Ref<IDictProvider> dictProvider, Ref<AbstractBillingModel> billing)
    : AbstractModel(std::move(user)),
      OptionValidator(Make<WithoutAds>()),
      _dictProvider(std::move(dictProvider)),
      _billing(std::move(billing)),
      _tabs(ReadTabs(_dictProvider->D())) {}

BankModel::~BankModel() = default;

// The cache goes together with the billing: Refresh uses the billing unchecked, but runs only for
// a cached option. A look-up after this returns empty.
void BankModel::Dispose() {
  _optionsById.clear();
  _scrollPositions.clear();
  _optionsByType.clear();
  _tabs.clear();
  _billing = nullptr;
  AbstractModel::Dispose();
}

BankModel::Options BankModel::GetOptionsByType(BankOptionData::Type type) const {
  const auto found = _optionsByType.find(type);
  return found == _optionsByType.end() ? Options() : found->second;
}

// Walks the lists themselves, not copies, so the predicate must not lead to SetOptionRewards.
bool BankModel::AnyBankOption(const std::function<bool(const BankOptionData&)>& predicate) const {
  return std::ranges::any_of(_optionsByType, [&](const auto& entry) {
    return std::ranges::any_of(entry.second, [&](const auto& option) { return predicate(*option); });
  });
}

// The new lists are built aside and moved in at the end; until then, handlers of the options'
// events still find the former ones. An option that the server no longer names leaves the lists
// but stays in the cache.
void BankModel::SetOptionRewards(const std::vector<BankOptionData::Rewards>& rewards) {
  std::map<BankOptionData::Type, Options> onSale;
  for (const auto& told : rewards) {
    const auto option = TryGetOption(told->option_id());
    if (!option) {
      Debug::Log("option with id : {0} Not Exist in Model", told->option_id());
      continue;
    }
    option->PurchaseCount = told->purchases_count();
    // The server counts in milliseconds, and 0 means that the offer has no end.
    option->Backtime =
        told->backtimer() ? Make<BackTime>(TimeUtils::MsToSec(told->backtimer())) : Ref<BackTime>();
    onSale[option->OptionType].push_back(option);
    // Raises an event, so the count and the time are set before it; the stars are still the former
    // ones.
    option->SetOptionRewards(told);
  }
  // Must precede the sorting, which reads the stars. Without parcels this adds an empty list,
  // which GetOptionsByType shows just like a missing one.
  GiveStars(onSale[protocol::dic::OptionTypesDic::ARTIKUL]);
  for (auto& [type, options] : onSale) {
    // More stars come first, then the lower sort order: parcels with 3 stars and order 40, 0 and
    // 20, 0 and 10 end up as 40, 10, 20.
    std::ranges::stable_sort(
        options, {}, [](const auto& option) { return std::pair(-option->StarsNum, option->SortOrder()); });
  }
  _optionsByType = std::move(onSale);
}

Ref<BankOptionData> BankModel::TryGetOption(uint32_t optionId) {
  if (const auto known = _optionsById.find(optionId); known != _optionsById.end()) {
    const auto option = known->second;
    Refresh(*option);
    return option;
  }
  // The billing is asked only before an option is built, not for a cached one. A failure isn't
  // remembered, so the next look-up tries again.
  const auto option =
      _billing && _billing->IsOptionValid(std::to_string(optionId)) ? Build(optionId) : Ref<BankOptionData>();
  if (option) {
    _optionsById[optionId] = option;
  }
  return option;
}

Ref<BankOptionData> BankModel::TryGetOption(std::string_view optionId) {
  const auto id = ParseNumber<uint32_t>(optionId);
  return id ? TryGetOption(*id) : Ref<BankOptionData>();
}

Ref<BankOptionData> BankModel::Build(uint32_t optionId) const {
  const Dicts& dicts = _dictProvider->D();
  Ref<BankOptionData> option;
  const auto isIn = [&](const auto& row) {
    option = row ? BankOptionData::Create(row, *_billing) : Ref<BankOptionData>();
    return bool(option);
  };
  // Stops at the first table that yields an option, so the order decides if an id is in several.
  // The type of the row selects the matching Create.
  isIn(DictExt::TryGetDiamondOptionsDic(dicts, optionId)) ||
      isIn(DictExt::TryGetCrystalEnergyOptionsDic(dicts, optionId)) ||
      isIn(DictExt::TryGetColossusFragmentsOptionsDic(dicts, optionId)) ||
      isIn(DictExt::TryGetNewResourceOptionsDic(dicts, optionId)) ||
      isIn(DictExt::TryGetArtikulOptionsDic(dicts, optionId)) ||
      isIn(DictExt::TryGetMarketOptionsDic(dicts, optionId)) ||
      isIn(DictExt::GetAccountOptionsDicByOptionId(dicts, optionId)) ||
      isIn(DictExt::TryGetEndlessPaymentOptionDicByOptionId(dicts, optionId));
  return option;
}

// Changes the object in place and may raise its events. An option in none of these five tables
// keeps what it was built with.
void BankModel::Refresh(BankOptionData& option) const {
  const Dicts& dicts = _dictProvider->D();
  const uint32_t id = option.OptionId();
  const auto isPaymentOption = [&](const auto& row) {
    if (row) {
      option.FillPaymentOptionData(PartOf(row, row->payment_option()));
    }
    return bool(row);
  };
  if (!isPaymentOption(DictExt::TryGetDiamondOptionsDic(dicts, id)) &&
      !isPaymentOption(DictExt::TryGetCrystalEnergyOptionsDic(dicts, id)) &&
      !isPaymentOption(DictExt::TryGetColossusFragmentsOptionsDic(dicts, id)) &&
      !isPaymentOption(DictExt::TryGetNewResourceOptionsDic(dicts, id))) {
    const auto parcel = DictExt::TryGetArtikulOptionsDic(dicts, id);
    if (!parcel) {
      return;
    }
    option.FillArtikulOption(parcel);
  }
  // Prices are worked out from BaseOption, which the fills above have just replaced.
  option.FillBillingData(*_billing);
}

// Asks whether the static data has such a parcel, not whether it is on sale now.
bool BankModel::IsArtikulOptionActive(uint32_t optionId) const {
  return bool(DictExt::TryGetArtikulOptionsDic(_dictProvider->D(), optionId));
}

// Loose items come first, with nothing inside, then the containers with their contents. An empty
// answer still sets an empty list, which differs from contents that haven't been told.
void BankModel::SetOptionArtikuls(uint32_t optionId,
                                  const protocol::services::ProtoGetOptionArtikulsAns& answer) {
  const auto option = TryGetOption(optionId);
  if (!option) {
    return;
  }
  const auto artikul = [&](uint32_t id) { return ArtikulData::Create(id, *_dictProvider); };
  std::vector<BankOptionArtikulContainerData> contents;
  for (const uint32_t id : answer.artikul_ids()) {
    contents.push_back({artikul(id), {}});
  }
  for (const auto& container : answer.containers()) {
    auto& entry = contents.emplace_back(artikul(container.artikul_id()));
    std::ranges::transform(container.artikul_ids(), std::back_inserter(entry.ContainerArtikulData), artikul);
  }
  option->ArtikulContainers = std::move(contents);
}

void BankModel::SetActivePromotions(const std::vector<uint32_t>& promotionIds) {
  ActivePromotions.clear();
  for (const uint32_t id : promotionIds) {
    if (const auto row = DictExt::GetPromotionsDic(_dictProvider->D(), id)) {
      ActivePromotions.push_back(row);
    }
  }
}

Vector2 BankModel::LastPosition() const {
  const auto found = _scrollPositions.find(LastSelectedTabIndex);
  return found == _scrollPositions.end() ? Vector2() : found->second;
}

// Stored under the tab selected now, so on a switch of tabs this has to come before
// LastSelectedTabIndex changes.
void BankModel::SetLastPosition(Vector2 position) { _scrollPositions[LastSelectedTabIndex] = position; }

}  // namespace bank
