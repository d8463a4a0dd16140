#pragma once

#include <map>

#include "ui/filters/FilterInfo.h"
#include "ui/filters/FilterToggleView.h"

/// A row of toggles, one for each group of filters that a window offers.
class MetaFiltersView final : public Component {
 public:
  /// Once, with the `FilterType` bits of the window and all filters by their ids.
  void Init(uint32_t type, const std::map<uint32_t, ItemFilter>& allFilters);
  uint32_t FilterType() const { return _filterType; }
  /// Those that are on, in the order in which they were switched on.
  const std::vector<MetaFilter>& ActiveMetaFilters() const { return *_activeMetaFilters; }
  /// Empty before `Init`.
  const Ref<::FilterInfo>& FilterInfo() const { return _filterInfo; }

  Event<> ChangedEvent;

 private:
  void HandleToggled(AbstractFilterToggleView<MetaFilterData>& toggle);

  Template<MetaFilterToggleView> _filterTemplate{"_filterTemplate"};
  Authored<SceneObject> _contentParent{"_contentParent"};
  const std::shared_ptr<std::vector<MetaFilter>> _activeMetaFilters =
      std::make_shared<std::vector<MetaFilter>>();
  Ref<::FilterInfo> _filterInfo;
  uint32_t _filterType = 0;
};
