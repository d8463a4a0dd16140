#pragma once

#include <functional>

#include "engine/ui/ScrollGrid.h"
#include "framework/AbstractViewMediator.h"
#include "session/looks/AprsController.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/looks/AprGridView.h"

class FiltersView;
class TabBar;
struct FilterInfo;

class AprsWindowArgs final : public BaseWindowArgs {
 public:
  Ref<UserData> Owner;
  Ref<UserData> LoggedUser;
  /// Leaves out some looks; may be empty.
  std::function<bool(const aprs::AprData&)> CustomFilter;
};

/// Looks beside and below each other, as many as there are.
class AprsScrollGridView final : public ScrollGrid {
 public:
  using Aprs = aprs::AprsModel::AprDatas;

  const Aprs& Data() const { return _data; }
  /// Goes back to the first.
  void SetItems(Aprs items);
  /// Draws those in sight anew.
  void Refresh() { ResetCells(static_cast<int>(_data.size()), true); }

  Event<const Ref<aprs::AprData>&> AprClickEvent;

 private:
  Ref<CellHolder> CreateCellHolder() override;
  void UpdateCellHolder(CellHolder& cell) override;

  Aprs _data;
};

/// The wardrobe: all looks of a player, to be searched. A press on one opens the window about it.
class AprsWindow final : public ClosableBaseWindow<AprsWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Aprs/AprsWindow";

  TabBar& TabBarView() const { return *_tabBarView; }
  ::FiltersView& FiltersView() const { return *_filtersView; }
  AprsScrollGridView& AprsGrid() const { return *_aprsScrollGridView; }
  /// How the owner appears now.
  void SetWorn(const Ref<AprDicWrapper>& apr);
  /// Said where no look passes the filters.
  void ShowNothing(bool isShown) { _nothing->SetActive(isShown); }

 protected:
  void OnShow(AprsWindowArgs& args) override;

 private:
  Authored<TabBar> _tabBarView{"_tabBarView"};
  Authored<::FiltersView> _filtersView{"_filtersView"};
  Authored<AprsScrollGridView> _aprsScrollGridView{"_aprsScrollGridView"};
  Authored<GameAssetViewRawImage> _worn{"_worn"};
  Authored<SceneObject> _nothing{"_nothing"};
};

class AprsViewMediator final
    : public AbstractCozyViewMediator<aprs::AprsModel, aprs::AprsEvents, aprs::AprsController, AprsWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<AprsWindow>& view) override;
  void ShowTabs();
  void ShowAprs();
  void ShowWorn();
  void RefreshAprs();
  void ShowCounter();
  bool IsWanted(const aprs::AprData& data) const;
  void HandleAprClicked(const Ref<aprs::AprData>& data);
};
