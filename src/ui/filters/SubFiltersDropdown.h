#pragma once

#include <map>

#include "engine/ui/PointerHandlers.h"
#include "ui/filters/FilterInfo.h"
#include "ui/filters/SimpleToggleWithData.h"

class MetaFiltersView;

/// Opens a list of the filters in the groups that are on, to be ticked off one by one or all at once. With
/// none ticked all of them hold. A press elsewhere closes it.
class SubFiltersDropdown final : public Component, public IDeselectHandler {
 public:
  /// Before the groups change for the first time.
  void Init(std::map<uint32_t, ItemFilter> allFilters) { _allFilters = std::move(allFilters); }
  /// Offers the filters of the groups that are on now, none of them ticked.
  void AdjustFilters();
  bool AllSelected() const { return _avaliableFilters->size() == _activeFilters->size(); }

  const Ref<::FilterInfo> FilterInfo = Make<::FilterInfo>();
  Event<> ChangedEvent;

  void Awake() override;
  void OnDeselect(PointerData* data) override;

 private:
  using Filters = std::shared_ptr<std::vector<ItemFilter>>;

  void HandleOpened(bool isOpen);
  void HandleAllToggled(bool isOn);
  void HandleToggled(SimpleToggleWithData& row);
  void HandleSelectionLeft();
  void SetFilterState(const SimpleToggleWithData& row);
  void ApplyFilters();

  Authored<MetaFiltersView> _metaFiltersView{"_metaFiltersView"};
  Template<SimpleToggleWithData> _toggleTemplate{"_toggleTemplate"};
  Authored<SceneObject> _content{"_content"};
  Authored<Text> _text{"_text"};
  /// Looks of the rows, which take turns; the first one is dark.
  Authored<std::string> _lightBg{"_lightBg", "rowLight"};
  Authored<std::string> _darkBg{"_darkBg", "rowDark"};
  /// Opens and closes the list.
  Authored<Toggle> _toggle{"_toggle"};
  Authored<SimpleToggleWithData> _allToggle{"_allToggle"};
  std::map<uint32_t, ItemFilter> _allFilters;
  Filters _avaliableFilters = std::make_shared<std::vector<ItemFilter>>();
  Filters _activeFilters = std::make_shared<std::vector<ItemFilter>>();
  std::vector<Ref<SimpleToggleWithData>> _avaliableToggles;
};
