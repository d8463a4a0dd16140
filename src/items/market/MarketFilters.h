#pragma once

#include "items/market/MarketLots.h"
#include "ui/filters/FilterInfo.h"

class FiltersView;

/// What the player wants to see of the market: by a part of the title, by what his level allows, and by types
/// of items. It reads the panels in `Prepare`; until then everything passes.
class MarketFilters final {
 public:
  void Prepare(const FiltersView& panel, const FilterInfo& types, uint32_t userLevel);
  /// In their order.
  MarketLotList FilterLots(const MarketLotList& lots) const;

 private:
  bool Passes(const MarketLotData& lot) const;

  /// In lower case; everything has the empty one.
  std::string _title;
  /// None if he wants to see all levels.
  std::optional<uint32_t> _userLevel;
  /// None if all types pass.
  std::optional<std::vector<uint32_t>> _types;
};
