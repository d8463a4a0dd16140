/*
 * Turns what the player does with the panel's controls into the state of shared `FilterInfo`
 * records. Each handler works out whether its filter is on and with what value, and `Change`
 * writes both into the record of that type and raises `ChangedEvent`. `Awake` makes the records,
 * so it must run before anything is changed or read; the vector and the map hold the same ones.
 */
#include "ui/filters/FiltersView.h"

#include "engine/ui/Text.h"
#include "ui/elements/Buttons.h"
#include "ui/filters/CraftFiltersView.h"
#include "ui/inputs/ValueInputs.h"

using Type = FilterInfo::FilterType;

void FiltersView::Awake() {
  _searchInput->InputChangedEvent += {this, &FiltersView::HandleSearched};
  _priceFilterButton->ClickEvent += {this, &FiltersView::HandleButtonClicked, Type::Price};
  _otherFilterButton->ClickEvent += {this, &FiltersView::HandleButtonClicked, Type::Other};
  _achievedToggle->ChangedEvent += {this, &FiltersView::HandleAchievedChanged};
  _craftFilters->ChangedEvent += {this, &FiltersView::HandleCraftChanged};
  for (size_t i = 0; i < _skillButtons.Count(); ++i) {
    _skillButtons[i].Button->ClickEvent += {this, &FiltersView::HandleSkillClicked};
  }
  for (const Type type : {Type::Skill, Type::Other, Type::Price, Type::Title, Type::Achieved, Type::Craft}) {
    _filtersInfo.push_back(Make<FilterInfo>(type));
    _filtersInfoDictionary[type] = _filtersInfo.back();
  }
  // After the records exist, because `HandleCraftChanged` looks its record up with `at`, which
  // throws for a missing type.
  if (_useCraftFilters) {
    _craftFilters->Init();
  }
}

SceneObject& FiltersView::AchievedToggle() const { return _achievedToggle->GetObject(); }

void FiltersView::SetCounter(int currentValue, int totalValue) {
  _countLabel->SetText(std::to_string(currentValue) + "/" + std::to_string(totalValue));
}

// Changes the record in place, so those who took it from `FiltersInfo` see the new state without
// fetching it again. Both fields are set before the event, since listeners read them during it.
void FiltersView::Change(Type type, bool isEnabled, FilterInfo::Value data) {
  const Ref<FilterInfo>& info = _filtersInfoDictionary.at(type);
  info->Enabled = isEnabled;
  info->Data = std::move(data);
  ChangedEvent();
}

void FiltersView::HandleSkillClicked(FilterButton& button) {
  button.SetSelected(!button.Selected());
  // Collected afresh from all buttons: with skills 2 and 5 selected, a click on 2 leaves {5}, and
  // a click on 5 then leaves nothing, which switches the filter off.
  std::vector<int> skills;
  for (size_t i = 0; i < _skillButtons.Count(); ++i) {
    if (_skillButtons[i].Button->Selected()) {
      skills.push_back(_skillButtons[i].SkillIndex);
    }
  }
  // Read before the call, as `skills` is moved from among its arguments.
  const bool isEnabled = !skills.empty();
  Change(Type::Skill, isEnabled, std::move(skills));
}

void FiltersView::HandleButtonClicked(FilterButton& button, Type type) {
  button.SetSelected(!button.Selected());
  Change(type, button.Selected());
}

void FiltersView::HandleSearched(const std::string&) {
  const std::string text = _searchInput->FilterValue();
  Change(Type::Title, !text.empty(), text.empty() ? FilterInfo::Value() : text);
}

void FiltersView::HandleAchievedChanged() { Change(Type::Achieved, _achievedToggle->IsEnabled()); }

void FiltersView::HandleCraftChanged() {
  Change(Type::Craft, !_craftFilters->ActiveFilters->empty(),
         FilterInfo::Shared<ItemFilter>(_craftFilters->ActiveFilters));
}

COMPONENT(FiltersView);
