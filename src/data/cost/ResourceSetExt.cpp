/*
 * Treats the separate fields of a resource message as a list that can be walked by resource id,
 * and builds arithmetic, comparisons, conversions and texts on that. `Get` and `Put` are the link
 * between an id and its field, and `RESOURCES` gives the ids and their order. The arithmetic
 * functions change the set they are given and return it, whereas `GetDelta` works on a copy.
 * Unlike `Money`, a set may hold negative values, and these functions keep them unless they
 * convert to `Money` or from a nullable set.
 */
#include "data/cost/ResourceSetExt.h"

#include <algorithm>
#include <cmath>

#include "data/rewards/RewardData.h"
#include "engine/Rounding.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/StringUtils.h"
#include "net/errors/FeatureCalls.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/ConstsRewards.pb.h"

using namespace protocol::consts;
using protocol::NullableResourceSet;
using protocol::ResourceSet;

namespace {

// The order matters beyond this code's loops: it fixes the positions of the parameters in rewards.
// A new resource also needs its cases in `Get` and `Put` and its entry in `TEXTS`.
constexpr Resources RESOURCES[] = {CRYSTALS, DIAMONDS, ENERGY, ONYXES, COLOSSUS_FRAGMENTS};

/// By resource id, from 1.
constexpr struct {
  // The text behind it holds the forms for different counts and a `value` tag.
  const char* localeKey;
  const char* spriteName;
} TEXTS[] = {{},
             {"MONEY_GAME_ADDITION", "crystal"},
             {"MONEY_REAL_ADDITION", "diamond"},
             {"ENERGY_ADDITION", "energy"},
             {"NEW_RESOURCE_ADDITION", "onyx"},
             {"COLOSSUS_FRAGMENTS_ADDITION", "colossus_fragment"}};

// Serves plain and nullable sets, whose fields have the same names. An unknown resource reads as
// 0.
template <class Set>
double Get(const Set& set, Resources resource) {
  switch (resource) {
    case CRYSTALS:
      return set.money_game();
    case DIAMONDS:
      return set.money_real();
    case ENERGY:
      return set.energy();
    case ONYXES:
      return set.new_resource();
    case COLOSSUS_FRAGMENTS:
      return set.colossus_fragments();
    default:
      return 0;
  }
}

// An unknown resource is ignored without a report.
template <class Set>
void Put(Set& set, Resources resource, double value) {
  switch (resource) {
    case CRYSTALS:
      return set.set_money_game(value);
    case DIAMONDS:
      return set.set_money_real(value);
    case ENERGY:
      return set.set_energy(value);
    case ONYXES:
      return set.set_new_resource(value);
    case COLOSSUS_FRAGMENTS:
      return set.set_colossus_fragments(value);
    default:
      return;
  }
}

// The threshold itself isn't above: with 0, a resource of 0 is left out.
template <class Set>
std::vector<Resources> Above(const Set& set, double threshold) {
  std::vector<Resources> ids;
  std::ranges::copy_if(RESOURCES, std::back_inserter(ids),
                       [&](Resources resource) { return Get(set, resource) > threshold; });
  return ids;
}

// Each field is read, changed and written before the next one, so even adding a set to itself
// works out: every value doubles.
ResourceSet& Change(ResourceSet& set, auto change) {
  for (const Resources resource : RESOURCES) {
    Put(set, resource, change(resource, Get(set, resource)));
  }
  return set;
}

bool All(auto&& matches) { return std::ranges::all_of(RESOURCES, matches); }

std::string Translate(std::span<const Money::Part> parts,
                      const ResourceSetExt::LocaleStringOptions& options) {
  const auto write = [&](double value) {
    return options.NumberReduction ? StringUtils::GetShortNumberString(value)
                                   : StringUtils::GetNumberStringWithSpaces(value);
  };
  std::string text;
  // Puts the separator before every item but the first, so the external money joins the list like
  // one more currency.
  const auto add = [&](const std::string& item) {
    if (!text.empty()) {
      text += " " + GameLocalization::GetValue(options.SeparatorLocaleKey) + " ";
    }
    text += item;
  };
  for (const auto& [type, value] : parts) {
    const Resources resource = ToResource(type);
    // Has to be caught before `TEXTS` is indexed, since points of events have no entry there.
    if (resource == UNKNOWN_RESOURCE) {
      throw std::invalid_argument("Can't parse to local string money type " + ToString(type) + ".");
    }
    // Russian counts in three forms: 1 алмаз, 2 алмаза, 5 алмазов.
    const std::string form =
        StringExt::GetDeclension(GameLocalization::GetValue(TEXTS[resource].localeKey), value);
    // The form is chosen by the full value, even if `NumberReduction` makes the written number
    // shorter.
    add(StringExt::ReplaceTag(form, "value", write(value) + options.Suffix));
  }
  // NaN means that no external amount was given; then a name, if there is one, is added alone. An
  // amount of 0 is written.
  if (!std::isnan(options.ExternalMoneyValue)) {
    add(StringExt::Replacer(
        GameLocalization::GetValue("EXTERNAL_MONEY_ADDITION"),
        {{"value", write(options.ExternalMoneyValue)}, {"name", options.ExternalMoneyName}}));
  } else if (!options.ExternalMoneyName.empty()) {
    add(options.ExternalMoneyName);
  }
  return text;
}

}  // namespace

double ResourceSetExt::GetValue(const ResourceSet& set, Resources resource) { return Get(set, resource); }

void ResourceSetExt::SetValue(ResourceSet& set, Resources resource, double value) {
  Put(set, resource, value);
}

// The cast works because the five resources and their money types have the same numbers.
double ResourceSetExt::GetValue(const Money& money, Resources resource) {
  return resource == UNKNOWN_RESOURCE ? 0 : MoneyExt::GetValue(money, static_cast<MoneyType>(resource));
}

ResourceSet& ResourceSetExt::Add(ResourceSet& set, const ResourceSet& other) {
  return Change(set, [&](Resources resource, double value) { return value + Get(other, resource); });
}

ResourceSet& ResourceSetExt::Sub(ResourceSet& set, const ResourceSet& other) {
  return Change(set, [&](Resources resource, double value) { return value - Get(other, resource); });
}

ResourceSet& ResourceSetExt::Multiply(ResourceSet& set, double multiplier) {
  return Change(set, [&](Resources, double value) { return value * multiplier; });
}

ResourceSet& ResourceSetExt::Floor(ResourceSet& set) {
  return Change(set, [](Resources, double value) { return std::floor(value); });
}

ResourceSet& ResourceSetExt::Ceil(ResourceSet& set) {
  return Change(set, [](Resources, double value) { return std::ceil(value); });
}

ResourceSet& ResourceSetExt::Round(ResourceSet& set) {
  return Change(set, [](Resources, double value) { return RoundToEven(value); });
}

// Positive where `to` has more: from 10 crystals to 4 the delta is -6.
ResourceSet ResourceSetExt::GetDelta(const ResourceSet& from, const ResourceSet& to) {
  ResourceSet delta = to;
  return Sub(delta, from);
}

bool ResourceSetExt::IsZero(const ResourceSet& set) {
  return All([&](Resources resource) { return Get(set, resource) == 0; });
}

bool ResourceSetExt::GreaterOrEqual(const ResourceSet& available, const ResourceSet& required) {
  return All([&](Resources resource) { return Get(available, resource) >= Get(required, resource); });
}

// Not the opposite of `GreaterOrEqual`: every one of the five must be smaller. With 1 crystal
// against 2 and nothing else on either side, both give false, since 0 isn't less than 0.
bool ResourceSetExt::Less(const ResourceSet& available, const ResourceSet& required) {
  return All([&](Resources resource) { return Get(available, resource) < Get(required, resource); });
}

uint32_t ResourceSetExt::GetQuotient(const ResourceSet& set, const ResourceSet& compared) {
  // If no crystals are needed, this is the upper limit, and it is also what remains if nothing at
  // all is needed.
  double quotient = compared.money_game() > 0 ? set.money_game() / compared.money_game()
                                              : std::numeric_limits<int32_t>::max();
  for (const Resources resource : RESOURCES) {
    // The scarcest resource decides: 100 crystals and 7 energy against 30 and 2 give about 3.33
    // and 3.5, so 3.33 goes on to `ToWhole`. Resources that aren't needed are skipped, which also
    // avoids dividing by 0.
    if (const double needed = Get(compared, resource); needed > 0) {
      quotient = std::min(quotient, Get(set, resource) / needed);
    }
  }
  return ToWhole<uint32_t>(quotient);
}

// Keeps the fraction, unlike the one for sets: 100 crystals against 40 give 2.5. An empty `money`
// gives 0 even if nothing is needed; otherwise an empty `compared` gives the largest double.
double ResourceSetExt::GetQuotient(const Money& money, const Money& compared) {
  if (money.IsEmpty()) {
    return 0;
  }
  double quotient = std::numeric_limits<double>::max();
  for (const auto& [type, needed] : compared) {
    const double times = MoneyExt::GetValue(money, type) / needed;
    // Less than one whole price counts as nothing, and the other currencies can't change that.
    if (times < 1) {
      return 0;
    }
    quotient = std::min(quotient, times);
  }
  return quotient;
}

std::vector<Resources> ResourceSetExt::GetResourcesIds(const ResourceSet& set, double greaterThresholdValue) {
  return Above(set, greaterThresholdValue);
}

// Negative amounts are included, which a threshold of 0 in `GetResourcesIds` would leave out.
std::vector<Resources> ResourceSetExt::GetNonZeroResourcesesIds(const ResourceSet& set) {
  std::vector<Resources> ids;
  std::ranges::copy_if(RESOURCES, std::back_inserter(ids),
                       [&](Resources resource) { return Get(set, resource) != 0; });
  return ids;
}

// Keeps negative amounts, which a `Money` made of the same set would lose.
std::vector<Money::Part> ResourceSetExt::GetResourcesAsList(const ResourceSet& set) {
  std::vector<Money::Part> parts;
  for (const Resources resource : GetNonZeroResourcesesIds(set)) {
    parts.push_back({static_cast<MoneyType>(resource), Get(set, resource)});
  }
  return parts;
}

bool ResourceSetExt::HasNewCurrency(const Money& money) {
  return MoneyExt::GetValue(money, MoneyType::THEME_DUEL_POINTS) > 0;
}

// The parameters are told apart by position alone, so zeros are written, too: 100 crystals and 3
// onyxes become 100, 0, 0, 3, 0.
protocol::RewardInfo ResourceSetExt::ToRewardInfo(const ResourceSet& set) {
  protocol::RewardInfo reward;
  reward.set_reward_id(RESOURCES_REWARD);
  for (const Resources resource : RESOURCES) {
    reward.add_params(ToWhole<uint32_t>(Get(set, resource)));
  }
  return reward;
}

// Same layout as in `ToRewardInfo`, but with signed 64-bit parameters.
RewardData ResourceSetExt::ToRewardData(const ResourceSet& set) {
  RewardInfoDecorator info(RESOURCES_REWARD);
  for (const Resources resource : RESOURCES) {
    info.Params.push_back(ToWhole<int64_t>(Get(set, resource)));
  }
  return RewardData(std::move(info));
}

// Writes 0 as -1, so a resource that isn't there differs from an explicit 0.
// `NullableResourceSetExt::ToResourceSet` turns it back into 0.
NullableResourceSet ResourceSetExt::ToNullableResourceSet(const ResourceSet& set) {
  NullableResourceSet nullable;
  for (const Resources resource : RESOURCES) {
    const double value = Get(set, resource);
    Put(nullable, resource, value == 0 ? -1 : value);
  }
  return nullable;
}

std::string ResourceSetExt::ToLocaleString(const Money& money, const LocaleStringOptions& options) {
  return Translate(money.Parts(), options);
}

// Goes through `Money`, so resources of 0 or less aren't mentioned.
std::string ResourceSetExt::ToLocaleString(const ResourceSet& set, const LocaleStringOptions& options) {
  return Translate(Money::FromResourceSet(set).Parts(), options);
}

// Any negative value counts as missing, not just -1.
ResourceSet NullableResourceSetExt::ToResourceSet(const NullableResourceSet& set) {
  ResourceSet result;
  for (const Resources resource : RESOURCES) {
    const double value = Get(set, resource);
    Put(result, resource, value < 0 ? 0 : value);
  }
  return result;
}

// Gives the raw value, so a missing resource may come out as -1.
double NullableResourceSetExt::GetValue(const NullableResourceSet& set, Resources resource) {
  return Get(set, resource);
}

// A threshold of 0 leaves out both -1 and 0; a threshold of -1 lets an explicit 0 through.
std::vector<Resources> NullableResourceSetExt::GetResourcesesIds(const NullableResourceSet& set,
                                                                 double greaterThresholdValue) {
  return Above(set, greaterThresholdValue);
}

std::string ResourcesExt::GetTextSpriteName(Resources resource) {
  // The range is checked before the index, as other ids would reach the blank first entry or lie
  // outside the table.
  return resource >= CRYSTALS && resource <= COLOSSUS_FRAGMENTS ? TEXTS[resource].spriteName : "unknown";
}

namespace {
// Installed during static initialization, so that code which knows only `FeatureCalls` can write
// resources as text with the default options.
const bool IS_KNOWN = [] {
  FeatureCalls::Get().ResourcesAsText = [](const ResourceSet& set) {
    return ResourceSetExt::ToLocaleString(set);
  };
  return true;
}();
}  // namespace
