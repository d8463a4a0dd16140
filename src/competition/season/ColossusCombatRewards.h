#pragma once

#include <vector>

#include "data/tables/Row.h"

namespace protocol {
class ResourceSet;
}

/// What a fight for a colossus is worth, as the static data say.
class ColossusCombatRewards final {
 public:
  explicit ColossusCombatRewards(Dicts dicts) : _dicts(std::move(dicts)) {}

  /// The points of a victory in the colossus' rating.
  int32_t ColossusScore() const;
  /// What a defeat takes. The winner gets it, but for a tax.
  protocol::ResourceSet CombatWinTakeOff() const;
  /// Whole amounts.
  protocol::ResourceSet GetResources() const;

 private:
  const Dicts _dicts;
};
