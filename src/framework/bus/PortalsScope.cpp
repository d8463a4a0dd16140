/*
 * Copies price and balance messages into a battle's arguments, cutting off fractions and clamping
 * each amount to its field's range.
 */
#include "framework/bus/PortalsScope.h"

#include <cmath>
#include <limits>

#include "protocol/Common.pb.h"

namespace {

template <class T>
T Truncated(double amount) {
  constexpr auto LEAST = static_cast<double>(std::numeric_limits<T>::min());
  // NaN fails both comparisons below and would reach the cast, which is undefined for it.
  if (std::isnan(amount)) {
    return 0;
  }
  if (amount <= LEAST) {
    return std::numeric_limits<T>::min();
  }
  // For int64_t, -LEAST is exactly 2^63, while the maximum, 2^63 - 1, has no exact double. For
  // int32_t, 2147483647.5 passes and is cut to 2147483647.
  return amount >= -LEAST ? std::numeric_limits<T>::max() : static_cast<T>(amount);
}

}  // namespace

void PortalsScope::BattleBeginEventArgs::SetPrice(const protocol::ResourceSet& price) {
  AmountDiamonds = Truncated<int64_t>(price.money_real());
  AmountCrystals = Truncated<int64_t>(price.money_game());
  AmountEnergy = Truncated<int64_t>(price.energy());
  AmountOnyxes = Truncated<int64_t>(price.new_resource());
  AmountFragments = Truncated<int32_t>(price.colossus_fragments());
}

void PortalsScope::BattleBeginEventArgs::SetBalance(const protocol::ResourceSet& balance) {
  BalanceDiamonds = Truncated<int64_t>(balance.money_real());
  BalanceCrystals = Truncated<int64_t>(balance.money_game());
  BalanceEnergy = Truncated<int64_t>(balance.energy());
  BalanceOnyxes = Truncated<int64_t>(balance.new_resource());
  BalanceFragments = Truncated<int32_t>(balance.colossus_fragments());
}
