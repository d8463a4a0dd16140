/*
 * Shows a player's looks in a grid, narrowed by a category tab, the filter panel and an optional
 * filter from the caller. `OnShow` picks or makes a controller and joins it to the window through
 * the mediator. From then on a change of tab or filter rebuilds the list in `ShowAprs`, while a
 * change to the looks only redraws the cells and the counter. The grid owns the list as shown, and
 * both the counter and the details window read it from there.
 */
#include "views/looks/AprsWindow.h"

#include <algorithm>

#include "data/medals/MedalDicGroup.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "engine/text/CultureInfo.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicPlayer.pb.h"
#include "session/managers/AprsManager.h"
#include "ui/elements/Buttons.h"
#include "ui/filters/FiltersView.h"
#include "ui/tabs/TabBar.h"

using aprs::AprData;

namespace {

/// The tab with all categories.
constexpr uint32_t ALL = 0;

class AprCellViewHolder final : public CellHolder {
 public:
  // The grid is held weakly, so a holder does not keep it alive.
  explicit AprCellViewHolder(Ref<AprsScrollGridView> grid) : _grid(grid) {}

  AprGridView& View() const { return *_aprGridView; }

 private:
  void CollectViews() override {
    _aprGridView = Root().Get<AprGridView>();
    _aprGridView->SelectEvent += {this, &AprCellViewHolder::HandleSelected};
  }
  void HandleSelected(AprGridView& view) { _grid->AprClickEvent(view.Data()); }

  Ref<AprGridView> _aprGridView;
  Weak<AprsScrollGridView> _grid;
};

/// Whether a look passes what the player has set in the panel.
bool Passes(const FilterInfo& filter, const AprData& data) {
  const auto& medal = *data.CurrentMedal()->Data();
  switch (filter.Type) {
    case FilterInfo::FilterType::Skill:
      return MedalUtils::IsMedalHasRewardsWithSkills(medal, std::get<std::vector<int>>(filter.Data));
    case FilterInfo::FilterType::Price:
      // Looks still to be bought: not achieved, and with a price that is not empty as `Money`.
      return !data.IsAprAchieved() && !Money::FromResourceSet(medal.price()).IsEmpty();
    case FilterInfo::FilterType::Title: {
      // Only the typed text is lowered here, so `FilterTitle` has to be in lower case already. An
      // empty text is found in every title and lets all looks pass.
      const auto wanted = CultureInfo::Current().ToLower(std::get<std::string>(filter.Data));
      return data.FilterTitle().find(wanted) != std::string::npos;
    }
    case FilterInfo::FilterType::Other:
      return MedalUtils::IsMedalHasRewardsOtherThanSkills(medal);
    case FilterInfo::FilterType::Achieved:
      return data.IsAprAchieved();
    case FilterInfo::FilterType::Craft:
      // Has no test for looks and therefore holds none back.
      break;
  }
  return true;
}

}  // namespace

void AprsScrollGridView::SetItems(Aprs items) {
  // Stored before the reset, because the cells take their data from `_data` by index.
  _data = std::move(items);
  ResetCells(static_cast<int>(_data.size()));
  SetNormalizedPosition(1);
}

Ref<CellHolder> AprsScrollGridView::CreateCellHolder() { return Make<AprCellViewHolder>(this); }

void AprsScrollGridView::UpdateCellHolder(CellHolder& cell) {
  AprGridView& view = static_cast<AprCellViewHolder&>(cell).View();
  const auto& data = _data[static_cast<size_t>(cell.ItemIndex())];
  // The same object may have changed inside, for instance by being achieved, so the cell is
  // redrawn even though its data is equal.
  if (view.Data() == data) {
    view.Refresh();
  } else {
    view.SetData(data);
  }
}

void AprsWindow::OnShow(AprsWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto game = Game::Instance();
  const auto manager = game->Get<AprsManager>();
  Ref<aprs::AprsController> controller = manager->Controller();
  // For one's own looks the manager's controller is shared. Another player's get a model and
  // events of their own, which the window owns, with only the group storage in common.
  if (args.Owner != args.LoggedUser) {
    controller = Own(Make<aprs::AprsController>(
        Make<aprs::AprsModel>(args.Owner, args.LoggedUser, game, game->Get<IDictProvider>(),
                              manager->AprDicGroupStorage()),
        Make<aprs::AprsEvents>()));
  }
  // Made before the run, so that the mediator already listens when `InitEvent` comes.
  Own(Make<AprsViewMediator>(this, controller->Model(), controller->Events(), controller));
  controller->Run();
}

void AprsWindow::SetWorn(const Ref<AprDicWrapper>& apr) {
  _worn->SetAssetId(apr ? AprDicExt::Get1024AssetId(*apr->Data()) : "");
}

void AprsViewMediator::SetupView(const Ref<AprsWindow>& view) {
  Listen(Events(), &aprs::AprsEvents::InitEvent, {this, &AprsViewMediator::ShowTabs});
  Listen(Events(), &aprs::AprsEvents::AprChangedEvent, {this, &AprsViewMediator::RefreshAprs});
  Listen(Events(), &aprs::AprsEvents::OwnerChangedEvent, {this, &AprsViewMediator::RefreshAprs});
  Listen(Model()->User(), &UserData::OnUserAprChangedEvent, {this, &AprsViewMediator::ShowWorn});
  view->TabBarView().ChangeEvent += {this, &AprsViewMediator::ShowAprs};
  view->FiltersView().ChangedEvent += {this, &AprsViewMediator::ShowAprs};
  view->AprsGrid().AprClickEvent += {this, &AprsViewMediator::HandleAprClicked};
  // Prices are of use only to the owner, so in another player's wardrobe this filter is hidden.
  view->FiltersView().PriceFilterButton().GetObject().SetActive(Model()->IsOwn());
  ShowWorn();
  // The shared controller may have been initialised long before this window opened; its
  // `InitEvent` would then not bring the tabs.
  if (Controller()->IsInit()) {
    ShowTabs();
  }
}

void AprsViewMediator::ShowWorn() { View()->SetWorn(Model()->User()->Apr()); }

void AprsViewMediator::RefreshAprs() {
  // Does not filter again: a look bought under the price filter stays in its place until the tab
  // or a filter changes.
  View()->AprsGrid().Refresh();
  ShowCounter();
}

void AprsViewMediator::ShowCounter() {
  const auto& shown = View()->AprsGrid().Data();
  // Counts within the shown list, not the whole wardrobe: 12 looks shown, 5 of them achieved, give
  // 5 and 12.
  const auto achieved = std::ranges::count_if(shown, [](const auto& data) { return data->IsAprAchieved(); });
  View()->FiltersView().SetCounter(static_cast<int>(achieved), static_cast<int>(shown.size()));
}

void AprsViewMediator::ShowTabs() {
  const auto& isWanted = View()->WindowArgs()->CustomFilter;
  std::vector<Ref<TabBarItemData<uint32_t>>> tabs = {
      Make<TabBarItemData<uint32_t>>(GameLocalization::GetValue("INVENTORY/CHEST_TABS/ALL"), ALL)};
  for (const auto& category : Model()->VisibleCategories()) {
    const uint32_t id = category->category_id();
    // With a custom filter, a category in which no look passes gets no tab; the tab for all is
    // there in any case.
    if (!isWanted ||
        std::ranges::any_of(Model()->VisibleAprs(id), [&](auto& data) { return isWanted(*data); })) {
      tabs.push_back(Make<TabBarItemData<uint32_t>>(MedalCategoryDicExt::GetTitle(*category), id));
    }
  }
  View()->TabBarView().Init(tabs);
  View()->TabBarView().SelectByIndex(0);
}

bool AprsViewMediator::IsWanted(const AprData& data) const {
  const auto& isWanted = View()->WindowArgs()->CustomFilter;
  // Filters are joined by "and": with Skill and Achieved enabled, a look must pass both, and the
  // caller's filter too. Disabled ones are skipped, so with none enabled and no custom filter
  // every look is wanted.
  return std::ranges::all_of(View()->FiltersView().FiltersInfo(),
                             [&](const auto& filter) { return !filter->Enabled || Passes(*filter, data); }) &&
         (!isWanted || isWanted(data));
}

void AprsViewMediator::ShowAprs() {
  AprsScrollGridView::Aprs shown;
  // With no tab selected the list stays empty and the notice for an empty result appears.
  if (View()->TabBarView().SelectedItem()) {
    const auto category = View()->TabBarView().SelectedValue<uint32_t>();
    shown = category == ALL ? Model()->AllVisibleAprs() : Model()->VisibleAprs(category);
  }
  std::erase_if(shown, [&](const auto& data) { return !IsWanted(*data); });
  // Asked before the list is moved into the grid; the counter comes after, since it reads the
  // grid.
  View()->ShowNothing(shown.empty());
  View()->AprsGrid().SetItems(std::move(shown));
  ShowCounter();
}

void AprsViewMediator::HandleAprClicked(const Ref<AprData>& data) {
  // Passes on the list as filtered, and this window's controller, which for another player is not
  // the manager's.
  Model()->Game()->Get<AprsManager>()->ShowAprInfoWindow(data, View()->AprsGrid().Data(), Controller());
}

COMPONENT(AprsScrollGridView);
COMPONENT(AprsWindow);
