#pragma once

#include <map>
#include <vector>

#include "data/tables/Row.h"
#include "engine/Object.h"

namespace protocol::dic {
class ArtikulTypeFilters;
class ArtikulTypeMetaFilterDic;
}  // namespace protocol::dic

/// A tab of the bag and the chest: a group of kinds, and the smaller groups in it.
class InventoryMetaFilterData final : public Object {
 public:
  InventoryMetaFilterData(const Dicts& dicts, Row<protocol::dic::ArtikulTypeMetaFilterDic> row);
  ~InventoryMetaFilterData() override;

  uint32_t FilterId() const;
  std::string Title() const;
  int32_t SortOrder() const;

  const Row<protocol::dic::ArtikulTypeMetaFilterDic> MetaFilterDic;
  std::vector<Row<protocol::dic::ArtikulTypeFilters>> ArtikulTypeFilters;
  /// The types of all these groups.
  std::vector<uint32_t> AllArtikulTypes;
  /// By a type that it lists.
  std::map<uint32_t, Row<protocol::dic::ArtikulTypeFilters>> ArtikulFilterById;
};

struct InventoryTabData {
  enum class InventoryTabType { All = 1, Favorite, Fresh, ArtikulTypeFilter };

  InventoryTabType Type = InventoryTabType::All;
  /// Of the last kind only.
  Ref<InventoryMetaFilterData> MetaFilterData;

  bool operator==(const InventoryTabData&) const = default;
};
