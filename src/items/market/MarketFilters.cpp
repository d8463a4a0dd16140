/*
 * Turns the filter panels into plain criteria in `Prepare` and tests lots against them in
 * `FilterLots`. A lot has to meet title, level and types together.
 */
#include "items/market/MarketFilters.h"

#include <algorithm>

#include "engine/text/CultureInfo.h"
#include "protocol/DicItems.pb.h"
#include "ui/filters/FiltersView.h"

void MarketFilters::Prepare(const FiltersView& panel, const FilterInfo& types, uint32_t userLevel) {
  const FilterInfo& title = *panel.FiltersInfoDictionary().at(FilterInfo::FilterType::Title);
  const auto* text = title.Enabled ? std::get_if<std::string>(&title.Data) : nullptr;
  _title = text ? CultureInfo::Current().ToLower(*text) : std::string();

  const bool isByLevel = panel.FiltersInfoDictionary().at(FilterInfo::FilterType::Achieved)->Enabled;
  _userLevel = isByLevel ? std::optional(userLevel) : std::nullopt;

  _types.reset();
  const auto* groups = types.Enabled ? std::get_if<FilterInfo::Shared<ItemFilter>>(&types.Data) : nullptr;
  if (groups && *groups) {
    // Set even if the groups name no type: then no lot passes, whereas without a value the type
    // doesn't matter.
    _types.emplace();
    for (const ItemFilter& group : **groups) {
      _types->insert(_types->end(), group->artikul_types().begin(), group->artikul_types().end());
    }
    // The binary search in `Passes` needs this order. Groups with 3, 8 and 1, 3 become 1, 3, 3, 8;
    // the duplicate does no harm.
    std::ranges::sort(*_types);
  }
}

bool MarketFilters::Passes(const MarketLotData& lot) const {
  const ArtifactData& artifact = *lot.Artifact;
  // The level limit is inclusive: at level 10 a lot for level 10 passes, one for 11 doesn't.
  return lot.Name->TitleToLower.find(_title) != std::string::npos &&
         (!_userLevel || artifact.MinLevel() <= static_cast<int64_t>(*_userLevel)) &&
         (!_types || std::ranges::binary_search(*_types, artifact.TypeId()));
}

MarketLotList MarketFilters::FilterLots(const MarketLotList& lots) const {
  MarketLotList passed;
  std::ranges::copy_if(lots, std::back_inserter(passed),
                       [this](const MarketLot& lot) { return Passes(*lot->Lot); });
  return passed;
}
