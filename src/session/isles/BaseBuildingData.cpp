/*
 * Keeps a building's level and upgrade timer in the shared record and derives from them the
 * countdown, the build price and the price of finishing early. Derived classes supply the static
 * rows; a new level or new dictionaries make them look these up again through
 * ValidateLevelDependentProperties.
 */
#include "session/isles/BaseBuildingData.h"

#include <cmath>

#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/TimeUtils.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/requirements/RequirementsInfoProvider.h"

namespace world {

BaseBuildingData::BaseBuildingData(Shared<protocol::BuildingInfo> info, const Dicts& dicts,
                                   const char* diamondsToTimeRate)
    : _dicts(dicts), _info(std::move(info)), _diamondsToTimeRate(diamondsToTimeRate) {
  // Only the countdown is set up here. The rows come from a pure virtual method, which can't be
  // called in this constructor, so a derived class must fetch them itself once it is made.
  SetUpgradeTimer(_info->upgrade_timer());
}

BaseBuildingData::~BaseBuildingData() = default;

uint32_t BaseBuildingData::TypeUint() const { return _info->type(); }

uint32_t BaseBuildingData::Level() const { return _info->level(); }

void BaseBuildingData::SetLevel(uint32_t level) {
  _info->set_level(level);
  ValidateLevelDependentProperties();
}

// A countdown that has run out still exists, but no longer counts as an upgrade.
bool BaseBuildingData::IsUpgrading() const { return _upgradeBacktime && _upgradeBacktime->Backtime() > 0; }

void BaseBuildingData::SetUpgradeTimer(uint64_t value) {
  _info->set_upgrade_timer(value);
  // The record keeps milliseconds while the countdown takes seconds: 90000 becomes 90.
  _upgradeBacktime = value != 0 ? Make<BackTime>(TimeUtils::MsToSec(value)) : Ref<BackTime>();
}

void BaseBuildingData::SetDictionaries(const Dicts& dicts) {
  _dicts = dicts;
  ValidateLevelDependentProperties();
}

BaseBuildingData::Price BaseBuildingData::BuildPrice() const {
  const protocol::ResourceSet* base = BasePrice();
  if (!base) {
    return {};
  }
  // Tests the stored timer, not IsUpgrading(), so the recorded coefficient holds even after the
  // countdown has run out, until the timer is set to 0. A building at level 0 takes the current
  // coefficient.
  const bool isBegun = Level() != 0 && _info->upgrade_timer() != 0;
  // A copy, because the steps below change it in place and the base price belongs to the static
  // data. A base of 333 at 0.5 gives 166.5, floored to 166.
  const auto price = std::make_shared<protocol::ResourceSet>(*base);
  ResourceSetExt::Multiply(*price, isBegun ? _info->build_price_coeff() : BuildPriceCoeff());
  ResourceSetExt::Floor(*price);
  return price;
}

BaseBuildingData::Price BaseBuildingData::AcceleratePrice() const {
  const double rate = DictExt::GetDoubleParameter(_dicts, _diamondsToTimeRate);
  // A rate of 0 would divide by zero below, so it gives no price, just as when no work is under
  // way.
  if (!IsUpgrading() || rate == 0) {
    return {};
  }
  const float millis = _upgradeBacktime->Backtime() * TimeUtils::MS_IN_SEC;
  const auto price = std::make_shared<protocol::ResourceSet>();
  // At a rate of 60000, 90 seconds left make 1.5, which is rounded up to 2.
  price->set_money_real(std::ceil(double{millis} / rate));
  return price;
}

Ref<IBalanceSource> BaseBuildingData::Purse(const Ref<UserData>& owner) const { return owner; }

Ref<RequirementsInfoProvider> BaseBuildingData::GetUpgradeRequirementsProvider(
    const Ref<UserData>& owner, const Ref<UserData>& user) const {
  // Stays empty when there is no price; the provider is still made, with whatever requirements
  // there are.
  Ref<CostRequirementsInfoProvider> cost;
  if (const Price price = BuildPrice()) {
    cost = Make<CostRequirementsInfoProvider>(Purse(owner), user, *price);
    cost->CostTitle = GameLocalization::GetValue("BUILDINGS/REQUIREMENT_TITLES/COST");
  }
  const auto requirements = UpgradeRequirements();
  return requirements ? Make<RequirementsInfoProvider>(owner, user, requirements->restrictions(),
                                                       requirements->materials(), cost)
                      : Make<RequirementsInfoProvider>(owner, user, RequirementsInfoProvider::Restrictions(),
                                                       RequirementsInfoProvider::Materials(), cost);
}

std::map<std::string, std::string> BaseBuildingData::GetReplacementsForLevel(uint32_t level,
                                                                             const Dicts&) const {
  return {{"level", std::to_string(level)}};
}

}  // namespace world
