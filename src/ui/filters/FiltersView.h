#pragma once

#include <map>

#include "engine/scene/AuthoredRecords.h"
#include "ui/filters/FilterInfo.h"

class CraftFiltersView;
class FilterButton;
class GreenToggle;
class SearchInput;
class Text;

/// A button for one skill.
struct SkillFilterButtonData {
  Authored<int> SkillIndex{"_skillIndex"};
  Authored<FilterButton> Button{"_button"};
};

/// The panel by which a player narrows a list. It filters nothing itself: the list's owner hands
/// `FiltersInfo` to its filters once, reads them at each change, and tells how many rows are left.
class FiltersView final : public Component {
 public:
  /// One of each type, the same ones for the panel's whole life.
  const std::vector<Ref<FilterInfo>>& FiltersInfo() const { return _filtersInfo; }
  const std::map<FilterInfo::FilterType, Ref<FilterInfo>>& FiltersInfoDictionary() const {
    return _filtersInfoDictionary;
  }
  FilterButton& PriceFilterButton() const { return *_priceFilterButton; }
  /// To be hidden where nothing can be achieved.
  SceneObject& AchievedToggle() const;
  void SetCounter(int currentValue, int totalValue);

  Event<> ChangedEvent;

  void Awake() override;

 private:
  void HandleSkillClicked(FilterButton& button);
  void HandleButtonClicked(FilterButton& button, FilterInfo::FilterType type);
  void HandleSearched(const std::string&);
  void HandleAchievedChanged();
  void HandleCraftChanged();
  void Change(FilterInfo::FilterType type, bool isEnabled, FilterInfo::Value data = {});

  Authored<bool> _useCraftFilters{"_useCraftFilters", false};
  Authored<SearchInput> _searchInput{"_searchInput"};
  Authored<FilterButton> _priceFilterButton{"_priceFilterButton"};
  Authored<FilterButton> _otherFilterButton{"_otherFilterButton"};
  Authored<GreenToggle> _achievedToggle{"_achievedToggle"};
  Authored<CraftFiltersView> _craftFilters{"_craftFilters"};
  AuthoredRecords<SkillFilterButtonData> _skillButtons{"_skillButtons"};
  Authored<Text> _countLabel{"_countLabel"};
  std::vector<Ref<FilterInfo>> _filtersInfo;
  std::map<FilterInfo::FilterType, Ref<FilterInfo>> _filtersInfoDictionary;
};
