/*
 * Shows what the places in a season's ratings win, for heroes or for clans. The model takes both
 * prize lists from the dictionaries once, sorts them and derives the hero periods from them. A
 * change of tab goes to ShowTab, which shows the clans itself and leaves heroes to ShowPeriod; a
 * change of the filter goes to ShowPeriod directly.
 */
#include "competition/season/SeasonRewardsView.h"

#include <algorithm>

#include "data/tables/DictExt.h"
#include "framework/Collections.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicContests.pb.h"
#include "session/season/WorldAxisModel.h"

using GameLocalization::GetValue;

COMPONENT(SeasonRewardsView);

namespace {

// Of the ratings' kinds.
constexpr uint32_t HEROES_OF_SEASON = 11;
constexpr uint32_t CLANS_OF_SEASON = 5;

// Sorts its own copy by the lower bound of the places, so 4, 1, 2 become 1, 2, 4. Prizes with
// equal bounds keep the order they came in.
SeasonRewardsModel::Prizes ByPlaces(SeasonRewardsModel::Prizes prizes) {
  std::ranges::stable_sort(prizes, {}, [](const auto& prize) { return prize->place_lower_bound(); });
  return prizes;
}

}  // namespace

SeasonRewardsModel::SeasonRewardsModel(Ref<UserData> user, const Dicts& dicts)
    : AbstractModel(std::move(user)),
      _userPrizes(ByPlaces(DictExt::GetUserPrizesByKindId(dicts, HEROES_OF_SEASON))),
      _clanPrizes(ByPlaces(DictExt::GetClanPrizesByKindId(dicts, CLANS_OF_SEASON))),
      _filterDatas(PeriodsOf(_userPrizes, dicts, GetValue("WORLD_AXIS/RATINGS/FOR_SEASON"))) {}

SeasonRewardsViewMediator::SeasonRewardsViewMediator(const Ref<WorldAxisOfficeModel>& office,
                                                     Ref<WorldAxisOfficeEvents> events,
                                                     Ref<WorldAxisOfficeController> controller)
    : TabMediator(Make<SeasonRewardsModel>(office->User(), office->Season()->Dict()), std::move(events),
                  std::move(controller)) {}

void SeasonRewardsViewMediator::SetupView(const Ref<SeasonRewardsView>& view) {
  Listen(view->PeriodFilter(), &GenericFilterView::SelectedEvent,
         {this, &SeasonRewardsViewMediator::ShowPeriod});
  Listen(view->TabBar(), &TabBar::ChangeEvent, {this, &SeasonRewardsViewMediator::ShowTab});
  view->PeriodFilter().Init(Model()->FilterDatas());
  view->TabBar().Init<SeasonRewardsTab>(
      {{GetValue("WORLD_AXIS/RATINGS/HEROES_RATINGS"), SeasonRewardsTab::USERS},
       {GetValue("WORLD_AXIS/RATINGS/CLANS_RATINGS"), SeasonRewardsTab::CLANS}});
  // Comes last: the listener must be in place to hear the first choice, and ShowTab may go on to
  // ShowPeriod, which reads the filled filter.
  view->TabBar().SelectByIndex(0);
}

void SeasonRewardsViewMediator::ShowTab() {
  const auto tab = View()->TabBar().SelectedValue<SeasonRewardsTab>();
  View()->SetCurrentState(tab);
  if (tab == SeasonRewardsTab::CLANS) {
    View()->Prizes().Show(Model()->ClanPrizes(), GetValue("WORLD_AXIS/RATINGS/FOR_SEASON"));
  } else {
    ShowPeriod();
  }
}

void SeasonRewardsViewMediator::ShowPeriod() {
  const auto type = View()->PeriodFilter().SelectedValue<uint32_t>();
  SeasonRewardsModel::Prizes prizes;
  // Copying keeps the order of the places, so no second sort is needed. Of the rows (type 1, place
  // 1), (type 2, place 1), (type 1, place 2), type 1 leaves places 1 and 2.
  std::ranges::copy_if(Model()->UserPrizes(), std::back_inserter(prizes),
                       [type](const auto& prize) { return prize->type_id() == type; });
  View()->Prizes().Show(prizes, ValueAt(Model()->FilterDatas(), View()->PeriodFilter().CurrentIndex()).Title);
}
