/*
 * Declares the rewards page of the season's office: a model of prizes that stays constant once
 * built, a view that only hands out its parts, and a mediator that moves rows from the one to the
 * other. The view's state is the chosen tab, so the same enum serves the tab bar and the
 * component's states.
 */
#pragma once

#include "competition/season/WorldAxisOffice.h"
#include "competition/vortex/PrizeListElement.h"
#include "ui/filters/GenericFilterView.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/tabs/TabPages.h"

/// What the places of the season's ratings win, as the static data say.
class SeasonRewardsModel final : public AbstractModel {
 public:
  using Prizes = std::vector<PrizeListElement::PrizeRow>;

  SeasonRewardsModel(Ref<UserData> user, const Dicts& dicts);

  // From the first place on.

  const Prizes& UserPrizes() const { return _userPrizes; }
  const Prizes& ClanPrizes() const { return _clanPrizes; }
  /// The ratings of heroes that have prizes, by their `type_id`.
  const std::vector<FilterListElement::FilterData>& FilterDatas() const { return _filterDatas; }

 private:
  // Must stay declared before _filterDatas, which the constructor computes from this list; members
  // are initialized in the order of declaration.
  const Prizes _userPrizes;
  const Prizes _clanPrizes;
  const std::vector<FilterListElement::FilterData> _filterDatas;
};

enum class SeasonRewardsTab { UNKNOWN_TAB = 0, USERS = 1, CLANS = 2 };

class SeasonRewardsView final : public ComponentWithStates<SeasonRewardsTab> {
 public:
  PrizeList& Prizes() const { return *_prizes; }
  GenericFilterView& PeriodFilter() const { return *_periodFilter; }
  ::TabBar& TabBar() const { return *_tabBar; }

 private:
  Authored<PrizeList> _prizes{"_prizes"};
  Authored<GenericFilterView> _periodFilter{"_periodFilter"};
  Authored<::TabBar> _tabBar{"_tabBar"};
};

class SeasonRewardsViewMediator final : public TabMediator<SeasonRewardsModel, WorldAxisOfficeEvents,
                                                           WorldAxisOfficeController, SeasonRewardsView> {
 public:
  SeasonRewardsViewMediator(const Ref<WorldAxisOfficeModel>& office, Ref<WorldAxisOfficeEvents> events,
                            Ref<WorldAxisOfficeController> controller);

 private:
  void SetupView(const Ref<SeasonRewardsView>& view) override;
  // Also draws the first page, since SetupView shows no prizes itself.
  void ShowTab();
  // Serves the heroes' tab only; clan prizes are not split by period.
  void ShowPeriod();
};
