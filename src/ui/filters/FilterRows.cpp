#include "ui/filters/FilterRows.h"

#include "protocol/DicItems.pb.h"

namespace {

template <class Row>
std::string TitleOf(const Row& row) {
  for (const auto& text : row.messages()) {
    if (text.content_string_id() == Row::TITLE) {
      return text.message();
    }
  }
  return {};
}

template <class Row>
std::string IconOf(const Row& row, bool isOn) {
  const auto kind = static_cast<uint32_t>(isOn ? Row::ICON_ON : Row::ICON_OFF);
  for (const auto& asset : row.assets()) {
    if (asset.content_resource_id() == kind) {
      return asset.asset_id();
    }
  }
  return {};
}

template <class T>
std::vector<T> SortedByOrder(std::vector<T> filters) {
  std::ranges::stable_sort(filters, {}, [](const T& filter) { return filter->sort_order(); });
  return filters;
}

}  // namespace

std::string FilterRows::Title(const ItemFilter& filter) { return TitleOf(*filter); }
std::string FilterRows::Title(const MetaFilter& filter) { return TitleOf(*filter); }
std::string FilterRows::IconAssetId(const ItemFilter& filter, bool isOn) { return IconOf(*filter, isOn); }
std::string FilterRows::IconAssetId(const MetaFilter& filter, bool isOn) { return IconOf(*filter, isOn); }

std::vector<ItemFilter> FilterRows::Sorted(std::vector<ItemFilter> filters) {
  return SortedByOrder(std::move(filters));
}
std::vector<MetaFilter> FilterRows::Sorted(std::vector<MetaFilter> filters) {
  return SortedByOrder(std::move(filters));
}

std::vector<ItemFilter> FilterRows::SubFilters(const std::vector<MetaFilter>& groups,
                                               const std::map<uint32_t, ItemFilter>& allFilters) {
  std::vector<ItemFilter> filters;
  for (const MetaFilter& group : groups) {
    for (const uint32_t id : group->sub_filter_ids()) {
      const auto found = allFilters.find(id);
      if (found != allFilters.end() && std::ranges::find(filters, found->second) == filters.end()) {
        filters.push_back(found->second);
      }
    }
  }
  return Sorted(std::move(filters));
}
