#pragma once

#include <cstdint>

namespace protocol {
class ResourceSet;
}

/// What a fight costs and what the player had before it, as analytics takes it: whole, fractions are cut off.
struct BattleMoney {
  void SetPrice(const protocol::ResourceSet& price);
  void SetBalance(const protocol::ResourceSet& balance);

  int64_t AmountDiamonds = 0;
  int64_t AmountCrystals = 0;
  int64_t AmountEnergy = 0;
  int64_t AmountOnyxes = 0;
  int32_t AmountFragments = 0;
  int64_t BalanceDiamonds = 0;
  int64_t BalanceCrystals = 0;
  int64_t BalanceEnergy = 0;
  int64_t BalanceOnyxes = 0;
  int32_t BalanceFragments = 0;
};
