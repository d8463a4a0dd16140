#pragma once

#include "ui/filters/FilterToggleView.h"

/// A toggle for each kind of items that can be crafted.
class CraftFiltersView final : public Component {
 public:
  void Init();

  /// Those that are on, in the order in which they were switched on. It stays the same list.
  const std::shared_ptr<std::vector<ItemFilter>> ActiveFilters = std::make_shared<std::vector<ItemFilter>>();
  Event<> ChangedEvent;

 private:
  void HandleToggled(AbstractFilterToggleView<ItemFilter>& toggle);

  Template<FilterToggleView> _filterTemplate{"_filterTemplate"};
  Authored<SceneObject> _contentParent{"_contentParent"};
};
