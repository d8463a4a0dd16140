/*
 * Copies a price and a balance message into the two halves of a BattleMoney, passing each resource
 * through ToWhole. The two setters write separate fields, so either can run first or alone.
 */
#include "framework/bus/BattleMoney.h"

#include "engine/Rounding.h"
#include "protocol/Common.pb.h"

void BattleMoney::SetPrice(const protocol::ResourceSet& price) {
  AmountDiamonds = ToWhole<int64_t>(price.money_real());
  AmountCrystals = ToWhole<int64_t>(price.money_game());
  AmountEnergy = ToWhole<int64_t>(price.energy());
  AmountOnyxes = ToWhole<int64_t>(price.new_resource());
  // Fragments are kept in 32 bits, the other four in 64.
  AmountFragments = ToWhole<int32_t>(price.colossus_fragments());
}

void BattleMoney::SetBalance(const protocol::ResourceSet& balance) {
  BalanceDiamonds = ToWhole<int64_t>(balance.money_real());
  BalanceCrystals = ToWhole<int64_t>(balance.money_game());
  BalanceEnergy = ToWhole<int64_t>(balance.energy());
  BalanceOnyxes = ToWhole<int64_t>(balance.new_resource());
  BalanceFragments = ToWhole<int32_t>(balance.colossus_fragments());
}
