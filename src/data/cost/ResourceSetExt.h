#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <vector>

#include "data/cost/Money.h"

class RewardData;

namespace protocol {
class NullableResourceSet;
class RewardInfo;
}  // namespace protocol

/// The five resources as the server and the static data give them. A set that a message lacks reads as one of
/// nothing. All lists have the order of the resources' ids.
namespace ResourceSetExt {

using protocol::ResourceSet;
using protocol::consts::Resources;

/// 0 for what is none of the five.
double GetValue(const ResourceSet& set, Resources resource);
void SetValue(ResourceSet& set, Resources resource, double value);
double GetValue(const Money& money, Resources resource);

// These change their first argument, and return it: pass a copy of what others hold too.

ResourceSet& Add(ResourceSet& set, const ResourceSet& other);
ResourceSet& Sub(ResourceSet& set, const ResourceSet& other);
ResourceSet& Multiply(ResourceSet& set, double multiplier);
ResourceSet& Floor(ResourceSet& set);
ResourceSet& Ceil(ResourceSet& set);
/// Halves to the even neighbour.
ResourceSet& Round(ResourceSet& set);

/// What has to be added to `from` for `to`.
ResourceSet GetDelta(const ResourceSet& from, const ResourceSet& to);

bool IsZero(const ResourceSet& set);
/// In each of the five.
bool GreaterOrEqual(const ResourceSet& available, const ResourceSet& required);
/// In each of the five, too.
bool Less(const ResourceSet& available, const ResourceSet& required);

/// How many whole times `compared` fits in; 2147483647 if that is nothing.
uint32_t GetQuotient(const ResourceSet& set, const ResourceSet& compared);
/// The same as a fraction, for all currencies; 0 if one is missing, the largest number if nothing is needed.
double GetQuotient(const Money& money, const Money& compared);

std::vector<Resources> GetResourcesIds(const ResourceSet& set, double greaterThresholdValue);
std::vector<Resources> GetNonZeroResourcesesIds(const ResourceSet& set);
/// What isn't 0, also below.
std::vector<Money::Part> GetResourcesAsList(const ResourceSet& set);
/// Whether there are points of theme duels in it, which are no resource. Those of portals don't count.
bool HasNewCurrency(const Money& money);

/// Whole: fractions are cut off.
protocol::RewardInfo ToRewardInfo(const ResourceSet& set);
RewardData ToRewardData(const ResourceSet& set);
/// An amount of 0 becomes one that isn't set.
protocol::NullableResourceSet ToNullableResourceSet(const ResourceSet& set);

struct LocaleStringOptions {
  /// Real money, shown last; without an amount its name stands alone.
  double ExternalMoneyValue = std::numeric_limits<double>::quiet_NaN();
  std::string ExternalMoneyName;
  /// What stands between the amounts, by its key.
  std::string SeparatorLocaleKey = "AND";
  /// "1.5K"
  bool NumberReduction = false;
  /// Behind each number.
  std::string Suffix;
};
/// "1 500 crystals and 20 onyxes". Throws `std::invalid_argument` for points of events.
std::string ToLocaleString(const Money& money, const LocaleStringOptions& options = {});
std::string ToLocaleString(const ResourceSet& set, const LocaleStringOptions& options = {});

}  // namespace ResourceSetExt

/// Sets in which an amount below 0 isn't set.
namespace NullableResourceSetExt {

using protocol::consts::Resources;

/// What isn't set becomes 0.
protocol::ResourceSet ToResourceSet(const protocol::NullableResourceSet& set);
/// As it is stored.
double GetValue(const protocol::NullableResourceSet& set, Resources resource);
std::vector<Resources> GetResourcesesIds(const protocol::NullableResourceSet& set,
                                         double greaterThresholdValue);

}  // namespace NullableResourceSetExt

namespace ResourcesExt {

/// The picture that stands for the resource within a text: "crystal".
std::string GetTextSpriteName(protocol::consts::Resources resource);

}  // namespace ResourcesExt
