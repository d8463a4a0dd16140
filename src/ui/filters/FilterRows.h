#pragma once

#include <algorithm>
#include <map>
#include <string>

#include "ui/GameTable.h"

/// What views show of filters, and how they keep those that are on.
namespace FilterRows {

std::string Title(const ItemFilter& filter);
std::string Title(const MetaFilter& filter);
/// Of its toggle, on or off.
std::string IconAssetId(const ItemFilter& filter, bool isOn);
std::string IconAssetId(const MetaFilter& filter, bool isOn);

/// All that a window offers, by its `FilterType` bits. Of two with the same id the first one counts.
std::map<uint32_t, ItemFilter> ById(uint32_t type);
/// The filters with these ids, each once, in the order in which they are shown. Unknown ones are left out.
std::vector<ItemFilter> SubFilters(const std::vector<MetaFilter>& groups,
                                   const std::map<uint32_t, ItemFilter>& allFilters);
/// In the order in which they are shown.
std::vector<ItemFilter> Sorted(std::vector<ItemFilter> filters);
std::vector<MetaFilter> Sorted(std::vector<MetaFilter> filters);

/// Keeps a list of what is on, in the order in which it was switched on.
template <class T>
void SetOn(std::vector<T>& active, const T& filter, bool isOn) {
  std::erase(active, filter);
  if (isOn) {
    active.push_back(filter);
  }
}

}  // namespace FilterRows
