/*
 * Brings prices and amounts from several layouts into one resource set. Each function picks its
 * five values by key or place and passes them to Create, which takes diamonds before crystals.
 * Only those two resources are ever scaled; whether and how they are rounded depends on the
 * source.
 */
#include "framework/cost/MoneyUtils.h"

#include <cmath>

#include "engine/Rounding.h"
#include "framework/Collections.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsResources.pb.h"

using namespace protocol::consts;
using protocol::ResourceSet;

namespace {

double FromServer(Resources type, double value) { return MoneyUtils::CalculateResource(type, value, false); }

}  // namespace

// 1234 diamonds from the server become 12.34 and then 12; sending 12 gives 1200. The other
// resources are only rounded. What rounding drops can't be regained by converting back.
double MoneyUtils::CalculateResource(Resources type, double value, bool isSending) {
  constexpr double SCALE = 100;
  if (type == CRYSTALS || type == DIAMONDS) {
    value = isSending ? value * SCALE : value / SCALE;
  }
  return RoundToEven(value);
}

// Sets the last two as well, which the other overload leaves at NaN unless they are given.
ResourceSet MoneyUtils::Create(double value) { return Create(value, value, value, value, value); }

ResourceSet MoneyUtils::Create(double diamonds, double crystals, double energy, double onyxes,
                               double colossusFragments) {
  ResourceSet set;
  // The message has its own names: diamonds are money_real, crystals money_game and onyxes
  // new_resource.
  set.set_money_real(diamonds);
  set.set_money_game(crystals);
  set.set_energy(energy);
  set.set_new_resource(onyxes);
  set.set_colossus_fragments(colossusFragments);
  return set;
}

ResourceSet MoneyUtils::ExtractSpellCost(const std::map<int32_t, int64_t>& skills) {
  const auto skill = [&](SpellSkillsConsts id) { return static_cast<double>(skills.at(id)); };
  // Energy, onyxes and colossus fragments aren't in hundredths and go in unchanged.
  return Create(FromServer(DIAMONDS, skill(SKILL_REAL_PRICE)), FromServer(CRYSTALS, skill(SKILL_GAME_PRICE)),
                skill(SKILL_ENERGY_PRICE), skill(SKILL_NEW_RESOURCE_PRICE),
                skill(SKILL_COLOSSUS_FRAGMENTS_PRICE));
}

ResourceSet MoneyUtils::ExtractArtifactCost(const google::protobuf::RepeatedField<double>& skills) {
  const auto skill = [&](ArtSkillsConsts place) {
    const double value = ValueAt(skills, place);
    // NaN would pass through the rounding and into the set, so such a price counts as 0.
    return std::isnan(value) ? 0 : value;
  };
  // Rounded down, where the prices of spells are rounded to the nearest.
  return Create(std::floor(skill(ART_SKILL_REAL_PRICE) * 0.01),
                std::floor(skill(ART_SKILL_GAME_PRICE) * 0.01), skill(ART_SKILL_ENERGY_PRICE),
                skill(ART_SKILL_NEW_RESOURCE_PRICE), skill(ART_SKILL_COLOSSUS_FRAGMENTS_PRICE));
}

ResourceSet MoneyUtils::ExtractResourceSetFromArray(std::span<const double> amounts) {
  // The places of the first two are swapped on purpose: amounts of 500, 200 and 7 give 2 diamonds,
  // 5 crystals and 7 energy.
  return Create(FromServer(DIAMONDS, ValueAt(amounts, 1)), FromServer(CRYSTALS, ValueAt(amounts, 0)),
                FromServer(ENERGY, ValueAt(amounts, 2)), FromServer(ONYXES, ValueAt(amounts, 3)),
                FromServer(COLOSSUS_FRAGMENTS, ValueAt(amounts, 4)));
}

ResourceSet MoneyUtils::ExtractResourceSetFromReward(std::span<const int64_t> params) {
  const auto amount = [&](int place) { return static_cast<double>(ValueAt(params, place)); };
  // The same order, but no scaling: 500 and 200 stay 500 crystals and 200 diamonds.
  return Create(amount(1), amount(0), amount(2), amount(3), amount(4));
}
