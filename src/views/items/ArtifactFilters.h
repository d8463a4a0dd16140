#pragma once

#include <initializer_list>
#include <vector>

#include "ui/filters/FilterInfo.h"

class ArtifactData;
class FiltersView;

/// Narrows items by what the player has set in a panel. Filters that he hasn't switched on keep everything.
///
///     _filters.Follow(view->FiltersView());     // once; the panel changes its records in place
///     std::ranges::copy_if(items, std::back_inserter(shown), [&](auto& item) { return _filters.Keep(*item);
///     });
class ArtifactFilters {
 public:
  using FilterType = FilterInfo::FilterType;

  /// By skills, by title, or by what the player's level allows him to wear.
  explicit ArtifactFilters(std::initializer_list<FilterType> types) : _types(types) {}

  void Follow(const FiltersView& panel);
  bool IsAnyEnabled() const;
  bool Keep(const ArtifactData& artifact) const;

 private:
  const std::vector<FilterType> _types;
  std::vector<Ref<const FilterInfo>> _filters;
};
