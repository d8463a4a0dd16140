#pragma once

#include <string_view>
#include <vector>

#include "engine/scene/Authored.h"
#include "engine/ui/Toggle.h"
#include "framework/users/GameDataComparer.h"

class Text;

/// One order that a sort control offers, with an arrow for its direction while it is chosen.
class SortControlOptionView final : public Component {
 public:
  void SetLabel(std::string_view text);
  bool IsDescending() const { return _isDescending; }
  void SetIsDescending(bool isDescending);
  void SetIsOnWithoutNotify(bool isOn);

  /// Clicked, also when it is chosen already.
  Event<SortControlOptionView&> SelectEvent;

  void Awake() override;
  void Start() override;

 private:
  void HandleToggled(bool) { SelectEvent(*this); }
  void ShowDirection();

  Authored<Text> _label{"_label"};
  Authored<Toggle> _toggle{"_toggle"};
  Authored<SceneObject> _sortImagesOwner{"_sortImagesOwner"};
  Authored<SceneObject> _forwardSortImage{"_forwardSortImage"};
  Authored<SceneObject> _backwardImage{"_backwardImage"};
  bool _isDescending = false;
};

/// Lets the player choose how a list of `T` is sorted: a switch opens the orders, a click chooses one,
/// another click turns its direction round. Derive from it and say which orders there are; sort by
/// `SortGameData(list, *_sortControl->SelectedFilter())`.
template <class T>
class AbstractSortControlView : public Component {
 public:
  using Comparer = AbstractGameDataComparer<T>;

  /// Chosen from the beginning.
  const Ref<Comparer>& SelectedFilter() const { return _selectedFilter; }

  Event<Comparer&> ComparerChangedEvent;

  void Awake() override {
    _comparers = GetComparers();
    _optionsContainer->SetActive(false);
    for (const Ref<Comparer>& comparer : _comparers) {
      const auto option = _itemTemplate.Make(_optionsContainer.Get());
      option->SetLabel(comparer->Title());
      option->SelectEvent += {this, &AbstractSortControlView::Select};
      _optionViews.push_back(option);
    }
    _switch->ChangedEvent += {this, &AbstractSortControlView::HandleSwitched};
    if (!_optionViews.empty()) {
      Select(*_optionViews.front());
    }
  }

 protected:
  /// In the order in which they are shown; at least one.
  virtual std::vector<Ref<Comparer>> GetComparers() = 0;

 private:
  void HandleSwitched(bool isOn) { _optionsContainer->SetActive(isOn); }
  void Select(SortControlOptionView& chosen) {
    Ref<Comparer> comparer;
    for (size_t i = 0; i < _optionViews.size(); ++i) {
      const bool isChosen = _optionViews[i].Get() == &chosen;
      _optionViews[i]->SetIsOnWithoutNotify(isChosen);
      comparer = isChosen ? _comparers[i] : comparer;
    }
    if (comparer == _selectedFilter) {
      comparer->IsDescending = !comparer->IsDescending;
    }
    _selectedFilter = comparer;
    chosen.SetIsDescending(comparer->IsDescending);
    ComparerChangedEvent(*comparer);
  }

  Authored<SceneObject> _optionsContainer{"_optionsContainer"};
  Authored<Toggle> _switch{"_switch"};
  Template<SortControlOptionView> _itemTemplate{"_itemTemplate"};
  std::vector<Ref<Comparer>> _comparers;
  std::vector<Ref<SortControlOptionView>> _optionViews;
  Ref<Comparer> _selectedFilter;
};
