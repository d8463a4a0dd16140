#pragma once

#include <initializer_list>
#include <string>
#include <unordered_map>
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
  bool Keeps(const FilterInfo& filter, const ArtifactData& artifact) const;
  bool HasInTitle(const std::string& text, const ArtifactData& artifact) const;

  const std::vector<FilterType> _types;
  std::vector<Ref<const FilterInfo>> _filters;
  /// The text that was looked for last, and whether kinds have it in their titles: a long list holds many
  /// items of each kind.
  mutable std::string _text;
  mutable std::unordered_map<uint32_t, bool> _kindsWithText;
};
