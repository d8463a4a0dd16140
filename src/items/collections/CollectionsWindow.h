#pragma once

#include <functional>

#include "engine/ui/FillBar.h"
#include "engine/ui/ScrollGrid.h"
#include "framework/AbstractViewMediator.h"
#include "session/collections/CollectionsController.h"
#include "ui/filters/FiltersView.h"
#include "ui/tabs/TabBar.h"
#include "ui/tooltips/ToolTip.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/collections/CollectionView.h"

class CollectionsWindowArgs final : public BaseWindowArgs {
 public:
  Ref<UserData> Owner;
  Ref<UserData> LoggedUser;
  /// Leaves out some collections; may be empty.
  std::function<bool(const CollectionData&)> CustomFilter;
};

/// A collection at the rank that its owner has, and how far the next one is.
class CollectionListElement final : public GenericListElement<CollectionListElementArgs>,
                                    public IToolTipDataProvider {
 public:
  Ref<BaseToolTipData> GetData() override;

  void Awake() override;

 private:
  void OnInit(const Ref<CollectionListElementArgs>& args) override;
  void HandleClicked() override;
  void ApplyArgs();
  void UpdateProgress();

  Authored<CollectionView> _view{"_view"};
  Authored<SceneObject> _maxLevelText{"_maxLevelText"};
  Authored<Button> _upgradeButton{"_upgradeButton"};
  Authored<Text> _upgradeLabel{"_upgradeLabel"};
  Authored<FillBar> _progressBar{"_progressBar"};
};

class CollectionsScrollView final : public ScrollGrid {
 public:
  /// Stays where it is, as far as there is still something.
  void SetItems(CollectionsModel::Elements items);

 private:
  Ref<CellHolder> CreateCellHolder() override;
  void UpdateCellHolder(CellHolder& cell) override;

  CollectionsModel::Elements _items;
};

/// All collections of a player, to be searched. A press on one opens the window about it.
class CollectionsWindow final : public ClosableBaseWindow<CollectionsWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Collections/CollectionsWindow";

  ::TabBar& TabBarView() const { return *_tabBarView; }
  ::FiltersView& FiltersView() const { return *_filtersView; }
  /// Stands there in place of an empty list.
  SceneObject& Notice() const { return *_notice; }
  CollectionsScrollView& ScrollView() const { return *_collectionsScrollView; }

 private:
  void OnShow(CollectionsWindowArgs& args) override;

  Authored<::TabBar> _tabBarView{"_tabBarView"};
  Authored<::FiltersView> _filtersView{"_filtersView"};
  Authored<SceneObject> _notice{"_notice"};
  Authored<CollectionsScrollView> _collectionsScrollView{"_collectionsScrollView"};
};

class CollectionsViewMediator final
    : public AbstractCozyViewMediator<CollectionsModel, CollectionsEvents, CollectionsController,
                                      CollectionsWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<CollectionsWindow>& view) override;
  void ResetView(const Ref<CollectionsWindow>& view) override;
  void ShowFirstTab();
  void ShowCurrentTab();
  void RedrawCurrentTab();
  bool IsWanted(const CollectionData& collection) const;
  void ShowNextRank(const Ref<CollectionListElementArgs>& element);
};
