#pragma once

#include <functional>

#include "framework/AbstractViewMediator.h"
#include "session/medals/MedalsController.h"
#include "ui/filters/FiltersView.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/grid/CategoryGrid.h"
#include "views/medals/MedalGroupView.h"

class MedalsWindowArgs final : public BaseWindowArgs {
 public:
  Ref<UserData> Owner;
  Ref<UserData> LoggedUser;
  /// Leaves out some medals; may be empty.
  std::function<bool(const MedalData&)> CustomFilter;
};

using MedalsCategoryData = GridCategory<Ref<MedalData>>;

class MedalsGridScrollView final : public CategoryGrid<MedalsCategoryData, MedalGroupView> {
 public:
  // For the next data.

  Ref<UserData> User;
  Ref<UserData> LoggedUser;
  bool SaleEnabled = false;

  Event<const Ref<MedalData>&> MedalClickEvent;

 private:
  void ShowItem(MedalGroupView& card, const Ref<MedalData>& medal) override;
  void HandleClicked(MedalView& view) { MedalClickEvent(view.MedalData()); }
};

class MedalsGridView final : public CategoryGridView<MedalsGridScrollView> {};

/// All medals of a player, to be searched. A press on one opens the window about it.
class MedalsWindow final : public ClosableBaseWindow<MedalsWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Medals/MedalsWindow";

  ::TabBar& TabBarView() const { return *_tabBarView; }
  ::MedalsGridView& MedalsGridView() const { return *_medalsGridView; }
  ::FiltersView& FiltersView() const { return *_filtersView; }

 private:
  void OnShow(MedalsWindowArgs& args) override;

  Authored<::TabBar> _tabBarView{"_tabBarView"};
  Authored<::MedalsGridView> _medalsGridView{"_medalsGridView"};
  Authored<::FiltersView> _filtersView{"_filtersView"};
};

/// Of the medals that are sold one after the other, a player sees those that he has and the one to buy next.
class PaymentCategoryFilter final {
 public:
  /// `groups`: of the category, in any order.
  explicit PaymentCategoryFilter(MedalsModel::Medals groups = {});

  bool Filter(const MedalData& medal) const;

 private:
  Ref<MedalData> _last;
};

class MedalsViewMediator final
    : public AbstractCozyViewMediator<MedalsModel, MedalsEvents, MedalsController, MedalsWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<MedalsWindow>& view) override;
  void ShowTabs();
  void HandleDiscounts();
  void ShowCurrentTab();
  void RedrawCurrentTab();
  PaymentCategoryFilter PaymentFilter() const;
  bool IsWanted(const MedalData& medal) const;
  void HandleRemoved(uint32_t medalId);
  void HandleMedalClicked(const Ref<MedalData>& medal);
};
