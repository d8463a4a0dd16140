/*
 * Answers what is cheaper from two sources that are filled separately: coefficients from the
 * static data, and the server's discounts with their countdowns. Both are looked up by target. The
 * decorator passes the same questions to the provider it holds at the moment and gives the neutral
 * answer itself if it holds none.
 */
#include "session/discounts/DiscountsModel.h"

#include <algorithm>

#include "data/tables/DictExt.h"
#include "framework/time/BackTime.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicBank.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/discounts/DiscountData.h"

using namespace protocol::consts;

namespace {

constexpr std::pair<DiscountTargets, const char*> COEFFICIENTS[] = {
    {MEDALS, "medal_discount_coeff"},
    {ISLE_BUILDINGS, "user_buildings_build_price_coef"},
    {NEUTRAL_AND_CULT_SPELLS, "user_spells_learn_price_coef"},
    {CLAN_ISLE_BUILDINGS, "clan_building_price_coeff"},
    {CLAN_SPELLS, "clan_spells_learn_price_coef"},
};

}  // namespace

Ref<DiscountData> DiscountsProviderDecorator::TryGetDiscount(DiscountTargets target) const {
  return _provider ? _provider->TryGetDiscount(target) : Ref<DiscountData>();
}
double DiscountsProviderDecorator::TryGetDiscountCoeff(DiscountTargets target) const {
  return _provider ? _provider->TryGetDiscountCoeff(target) : 1;
}

DiscountsModel::DiscountsModel(Ref<UserData> user, Ref<IDictProvider> dictManager)
    : AbstractModel(std::move(user)), _dictManager(std::move(dictManager)) {}
DiscountsModel::~DiscountsModel() = default;

void DiscountsModel::PopulateDiscounts(const protocol::services::ProtoGetDiscountsAns& answer) {
  _discounts.clear();
  for (const auto& info : answer.discounts()) {
    // Milliseconds become seconds: 90500 gives 90.5. The cast comes before the division to keep
    // the fraction.
    const auto seconds = static_cast<float>(info.backtimer()) / 1000;
    // Ids without a row are dropped, so the list holds no empty reference and the code below can
    // dereference each entry.
    if (auto discount = DiscountData::Create(info.discount_id(), seconds, _dictManager->D())) {
      _discounts.push_back(std::move(discount));
    }
  }
  std::ranges::stable_sort(_discounts, {}, [](const auto& discount) { return discount->Dic->discount_id(); });
}

void DiscountsModel::RepopulateServerParams() {
  for (const auto& [target, parameter] : COEFFICIENTS) {
    _discountsParams[target] = DictExt::GetDoubleParameter(_dictManager->D(), parameter);
  }
}

Ref<DiscountData> DiscountsModel::TryGetDiscount(DiscountTargets target) const {
  Ref<DiscountData> longest;
  for (const auto& discount : _discounts) {
    // With 60 and 300 seconds left for one target, the second replaces the first. On a tie the
    // earlier in the list stays.
    if (discount->Dic->target_id() == static_cast<uint32_t>(target) &&
        (!longest || *discount->BackTime > *longest->BackTime)) {
      longest = discount;
    }
  }
  return longest;
}

double DiscountsModel::TryGetDiscountCoeff(DiscountTargets target) const {
  const auto found = _discountsParams.find(target);
  // A target without a coefficient costs the full price.
  return found != _discountsParams.end() ? found->second : 1;
}
