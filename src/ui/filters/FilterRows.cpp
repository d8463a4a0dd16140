/*
 * Reads titles and icons from filter rows, sorts the rows and gathers sub-filters by their ids.
 * The templates in the unnamed namespace hold the shared logic, and the public overloads apply it
 * to ItemFilter and MetaFilter. ById builds a map of the kind that SubFilters looks ids up in.
 */
#include "ui/filters/FilterRows.h"

#include "protocol/Common.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/RowContent.h"

namespace {

// Row brings its own TITLE constant, so one body serves both kinds; a row without a title gives an
// empty string.
template <class Row>
std::string TitleOf(const Row& row) {
  const std::string* title = protocol::FindText(row.messages(), Row::TITLE);
  return title ? *title : std::string();
}

template <class Row>
std::string IconOf(const Row& row, bool isOn) {
  const auto* icon = protocol::FindAsset(row.assets(), isOn ? Row::ICON_ON : Row::ICON_OFF);
  return icon ? icon->asset_id() : std::string();
}

template <class T>
std::vector<T> SortedByOrder(std::vector<T> filters) {
  // Stable, so rows with an equal sort_order keep the order in which they came: of 2, 1, 1 the two
  // ones move to the front without changing places.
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

std::map<uint32_t, ItemFilter> FilterRows::ById(uint32_t type) {
  std::map<uint32_t, ItemFilter> filters;
  for (const ItemFilter& row : GameTable::Get().GetItemFilters(type)) {
    // emplace leaves an id that is already there alone, whereas an assignment would let the last
    // row win.
    filters.emplace(row->filter_id(), row);
  }
  return filters;
}

std::vector<ItemFilter> FilterRows::SubFilters(const std::vector<MetaFilter>& groups,
                                               const std::map<uint32_t, ItemFilter>& allFilters) {
  std::vector<ItemFilter> filters;
  for (const MetaFilter& group : groups) {
    for (const uint32_t id : group->sub_filter_ids()) {
      const auto found = allFilters.find(id);
      // Groups may share ids: from 3, 5 and 5, 7 the filter with id 5 is added once.
      if (found != allFilters.end() && std::ranges::find(filters, found->second) == filters.end()) {
        filters.push_back(found->second);
      }
    }
  }
  // Sorted only now, because the rows were gathered group by group.
  return Sorted(std::move(filters));
}
