#pragma once

#include "items/market/MarketViews.h"
#include "ui/windows/ClosableBaseWindow.h"

class FiltersView;
class MetaFiltersView;
class SubFiltersDropdown;
class TabBar;

class MarketWindowArgs final : public BaseWindowArgs {
 public:
  /// The kind of item whose lot of the guild is chosen at first; 0 for any.
  uint32_t ArtikulId = 0;
};

/// What other players and the mages' guild sell, the chosen lot, and what goes with it.
class MarketWindow final : public ClosableBaseWindow<MarketWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Market/MarketWindow";
  static constexpr int SCROLL_BY_AMOUNT = 5;
  static constexpr float SCROLL_DURATION = 0.3f;

  /// The market's answer is there.
  void Init();
  /// Says so instead of an empty list.
  void ShowNothingFound(bool isEmpty) { _nothing->SetActive(isEmpty); }
  /// The same for what goes with the chosen lot, if there is one. The arrows are for more than there is room
  /// for.
  void HandleExtraLotsShown(bool hasLot);

  ::TabBar& TabBar() const { return *_tabBar; }
  ::FiltersView& FiltersView() const { return *_filtersView; }
  ::MetaFiltersView& MetaFiltersView() const { return *_metaFiltersView; }
  ::SubFiltersDropdown& SubFiltersView() const { return *_subFiltersView; }
  MarketLotDataScrollView& ScrollView() const { return *_scrollView; }
  MarketLotInfoView& InfoView() const { return *_infoView; }
  ::TabBar& ExtraTabs() const { return *_extraTabs; }
  MarketLotDataScrollView& ExtraScrollView() const { return *_extraScrollView; }

  void OnEnable() override;

 protected:
  void OnShow(MarketWindowArgs& args) override;

 private:
  void ShowData(bool isThere);
  Task<> ShowArrows();
  /// Along the list of what goes with the chosen lot.
  void ScrollExtraLots(int by);

  Authored<::TabBar> _tabBar{"_tabBar"};
  Authored<::FiltersView> _filtersView{"_filtersView"};
  Authored<::MetaFiltersView> _metaFiltersView{"_metaFiltersView"};
  Authored<SubFiltersDropdown> _subFiltersView{"_subFiltersView"};
  Authored<MarketLotDataScrollView> _scrollView{"_scrollView"};
  Authored<SceneObject> _nothing{"_nothing"};
  Authored<MarketLotInfoView> _infoView{"_infoView"};
  Authored<::TabBar> _extraTabs{"_extraTabs"};
  Authored<MarketLotDataScrollView> _extraScrollView{"_extraScrollView"};
  Authored<SceneObject> _nothingElse{"_nothingElse"};
  Authored<Button> _leftArrow{"_leftArrow"};
  Authored<Button> _rightArrow{"_rightArrow"};
  AuthoredList<SceneObject> _enableOnInit{"_enableOnInit"};
  Authored<SceneObject> _awaiting{"_awaiting"};
};
