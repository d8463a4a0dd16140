/*
 * Resolves one tab's row into the filters it names, then flattens their types into a list and a
 * lookup by type, all once in the constructor.
 */
#include "session/inventory/InventoryMetaFilterData.h"

#include "data/rows/DicItemsExt.h"
#include "data/tables/DictExt.h"
#include "protocol/DicItems.pb.h"

InventoryMetaFilterData::InventoryMetaFilterData(const Dicts& dicts,
                                                 Row<protocol::dic::ArtikulTypeMetaFilterDic> row)
    : MetaFilterDic(std::move(row)) {
  for (const uint32_t filterId : MetaFilterDic->sub_filter_ids()) {
    const auto filter = DictExt::GetArtikulTypeFiltersByFilterId(dicts, filterId);
    // An id without a row is logged and skipped, so the tab keeps its other groups.
    if (!filter) {
      DictExt::LogGetWarning(filterId, "ArtikulTypeFilters");
      continue;
    }
    ArtikulTypeFilters.push_back(filter);
    for (const uint32_t typeId : filter->artikul_types()) {
      AllArtikulTypes.push_back(typeId);
      // If two filters list the same type, the later one wins here, while AllArtikulTypes holds
      // that type twice.
      ArtikulFilterById[typeId] = filter;
    }
  }
}
InventoryMetaFilterData::~InventoryMetaFilterData() = default;

uint32_t InventoryMetaFilterData::FilterId() const { return MetaFilterDic->filter_id(); }
std::string InventoryMetaFilterData::Title() const {
  return ArtikulTypeMetaFilterDicExt::GetTitle(*MetaFilterDic);
}
int32_t InventoryMetaFilterData::SortOrder() const {
  return static_cast<int32_t>(MetaFilterDic->sort_order());
}
