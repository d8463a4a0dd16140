/*
 * Lists a player's medals by type tab and category, with a filter panel, a counter and sale marks.
 * OnShow picks the controller, makes the mediator and runs the controller; the tabs are built once
 * the controller is initialised. From then on tab, filter and discount changes and changed medals
 * lead to RedrawCurrentTab, which reads the model anew, passes the medals through IsWanted and the
 * payment filter, and hands the grid what is left. A click on a card opens the medal's own window
 * with the same controller.
 */
#include "items/medals/MedalsWindow.h"

#include <algorithm>

#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "engine/text/CultureInfo.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/discounts/DiscountsController.h"
#include "session/managers/DiscountsManager.h"
#include "session/managers/MedalsManager.h"
#include "ui/elements/Buttons.h"

namespace {

/// The tab with all types.
constexpr uint32_t ALL = 0;

// False also when there is no next rank, so a medal with nothing left to buy gets no sale mark.
bool CostsSomething(const MedalData& medal) {
  const auto next = medal.NextMedal();
  return next && next->Data() && !ResourceSetExt::IsZero(next->Data()->price());
}

/// Whether a medal passes what the player has set in the panel.
bool Passes(const FilterInfo& filter, const MedalData& medal) {
  // One matching rank is enough, held or not, and ranks without a row are skipped.
  const auto hasRank = [&](const auto& isWanted) {
    return std::ranges::any_of(medal.MedalDicGroup()->MedalsByRank(), [&](const auto& rank) {
      const auto row = rank.second->Data();
      return row && isWanted(*row);
    });
  };
  switch (filter.Type) {
    case FilterInfo::FilterType::Skill:
      return hasRank([&](const auto& row) {
        return MedalUtils::IsMedalHasRewardsWithSkills(row, std::get<std::vector<int>>(filter.Data));
      });
    case FilterInfo::FilterType::Other:
      return hasRank(MedalUtils::IsMedalHasRewardsOtherThanSkills);
    case FilterInfo::FilterType::Price:
      return CostsSomething(medal);
    case FilterInfo::FilterType::Title: {
      // Just the wanted text is lowered here, so FilterTitles has to be in lower case already for
      // a match.
      const auto wanted = CultureInfo::Current().ToLower(std::get<std::string>(filter.Data));
      return medal.FilterTitles().find(wanted) != std::string::npos;
    }
    case FilterInfo::FilterType::Achieved:
      return medal.CurrentRank() != 0;
    case FilterInfo::FilterType::Craft:
      break;
  }
  return true;
}

}  // namespace

void MedalsGridScrollView::ShowItem(MedalGroupView& card, const Ref<MedalData>& medal) {
  // A card may be filled again for another medal, and AddOnce keeps the handler from being added
  // twice.
  card.ClickCallback.AddOnce({this, &MedalsGridScrollView::HandleClicked});
  card.SetUsers(User, LoggedUser);
  card.SetMedalData(medal);
  card.SetSaleEnabled(SaleEnabled && User == LoggedUser && CostsSomething(*medal));
}

void MedalsWindow::OnShow(MedalsWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto manager = Game::Instance()->Get<MedalsManager>();
  Ref<MedalsController> controller = manager->Controller();
  // The player's own medals use the manager's controller; another player's get a new one, owned by
  // this window.
  if (args.Owner != args.LoggedUser) {
    controller = Own(Make<MedalsController>(
        Make<MedalsModel>(args.Owner, args.LoggedUser, manager->MedalDicGroupStorage()),
        Make<MedalsEvents>()));
  }
  Own(Make<MedalsViewMediator>(this, controller->Model(), controller->Events(), controller));
  controller->Run();
}

PaymentCategoryFilter::PaymentCategoryFilter(MedalsModel::Medals groups) {
  std::ranges::stable_sort(groups, {}, &MedalData::SortOrder);
  for (const auto& medal : groups) {
    // Seeks the last medal of the chain to show: it moves on past a medal without a next rank, or
    // to one that is held. With orders 1, 2 and 3, where 1 is complete and 2 and 3 aren't held, it
    // goes from 1 to 2 and stays there, so 3 is hidden. The sort above works on a copy, so the
    // model's order is kept.
    if (!_last || medal->CurrentRank() != 0 || _last->NextRank() == 0) {
      _last = medal;
    }
  }
}

bool PaymentCategoryFilter::Filter(const MedalData& medal) const {
  // Held medals and other categories pass; in the paid category the rest pass up to the order of
  // _last. Without a _last nothing is hidden.
  return !_last || medal.CurrentRank() != 0 ||
         medal.MedalDicGroup()->CategoryId() != _last->MedalDicGroup()->CategoryId() ||
         medal.SortOrder() <= _last->SortOrder();
}

void MedalsViewMediator::SetupView(const Ref<MedalsWindow>& view) {
  MedalsGridScrollView& grid = view->MedalsGridView().Grid();
  grid.User = Model()->User();
  grid.LoggedUser = Model()->LoggedUser();
  // The grid's users are set before this, as it may redraw. While no tab is selected the redraw
  // does nothing.
  HandleDiscounts();
  if (const auto discounts = Game::Instance()->Get<DiscountsManager>()->Controller()) {
    Listen(discounts->Events(), &DiscountsEvents::DiscountsRequestedEvent,
           {this, &MedalsViewMediator::HandleDiscounts});
  }
  view->FiltersView().PriceFilterButton().GetObject().SetActive(Model()->IsOwn());

  Listen(Events(), &MedalsEvents::InitEvent, {this, &MedalsViewMediator::ShowTabs});
  Listen(Events(), &MedalsEvents::MedalChangedEvent, {this, &MedalsViewMediator::RedrawCurrentTab});
  Listen(Events(), &MedalsEvents::MedalRemovedEvent, {this, &MedalsViewMediator::HandleRemoved});
  Listen(view->TabBarView(), &TabBar::ChangeEvent, {this, &MedalsViewMediator::ShowCurrentTab});
  Listen(view->FiltersView(), &FiltersView::ChangedEvent, {this, &MedalsViewMediator::ShowCurrentTab});
  Listen(grid, &MedalsGridScrollView::MedalClickEvent, {this, &MedalsViewMediator::HandleMedalClicked});
  // A controller that has been used before may be initialised already; otherwise InitEvent brings
  // the tabs.
  if (Controller()->IsInit()) {
    ShowTabs();
  }
}

void MedalsViewMediator::HandleDiscounts() {
  const auto discounts = Game::Instance()->Get<DiscountsManager>()->DiscountsProvider();
  View()->MedalsGridView().Grid().SaleEnabled = discounts->TryGetDiscountCoeff(protocol::consts::MEDALS) < 1;
  RedrawCurrentTab();
}

void MedalsViewMediator::ShowTabs() {
  const auto& isWanted = View()->WindowArgs()->CustomFilter;
  TabBar::Records tabs = {
      Make<TabBarItemData<>>(GameLocalization::GetValue("INVENTORY/CHEST_TABS/ALL"), ALL)};
  for (const auto& [typeId, categories] : Model()->VisibleMedals()) {
    const auto isShown = [&](const auto& medal) { return !isWanted || isWanted(*medal); };
    for (const auto& [categoryId, medals] : categories) {
      // One passing medal in any category is enough for the type's tab, and the break keeps it to
      // one tab. The filters of the panel don't count here, so changing them leaves the tabs
      // alone.
      if (const auto shown = std::ranges::find_if(medals, isShown); shown != medals.end()) {
        const auto& type = *(*shown)->MedalDicGroup()->MedalTypeDic();
        tabs.push_back(Make<TabBarItemData<>>(MedalTypeDicExt::GetTitle(type), typeId));
        break;
      }
    }
  }
  View()->TabBarView().Init(std::move(tabs));
  View()->TabBarView().SelectByIndex(0);
}

PaymentCategoryFilter MedalsViewMediator::PaymentFilter() const {
  const auto dicts = Game::Instance()->Get<IDictProvider>()->D();
  const int32_t paidId = DictExt::GetIntParameter(dicts, "payment_medals_category_id");
  for (const auto& [categoryId, medals] : Model()->AllVisibleMedalsByCategoryId()) {
    if (static_cast<int64_t>(categoryId) == paidId) {
      return PaymentCategoryFilter(medals);
    }
  }
  return PaymentCategoryFilter();
}

bool MedalsViewMediator::IsWanted(const MedalData& medal) const {
  const auto& isWanted = View()->WindowArgs()->CustomFilter;
  return std::ranges::all_of(
             View()->FiltersView().FiltersInfo(),
             [&](const auto& filter) { return !filter->Enabled || Passes(*filter, medal); }) &&
         (!isWanted || isWanted(medal));
}

void MedalsViewMediator::ShowCurrentTab() {
  RedrawCurrentTab();
  // Another tab or filter starts at the top; a changed medal leads to RedrawCurrentTab directly
  // and skips this.
  View()->MedalsGridView().ShowFirst();
}

void MedalsViewMediator::RedrawCurrentTab() {
  // Another player's medals may still be on their way.
  const auto tab = View()->TabBarView().SelectedItem();
  if (!tab) {
    return;
  }
  const auto& types = Model()->VisibleMedals();
  const auto type = std::ranges::find(types, tab->Id, &MedalsModel::MedalsByType::value_type::first);
  // A type that the model doesn't have is shown like the tab for all.
  const auto& categories =
      tab->Id == ALL || type == types.end() ? Model()->AllVisibleMedalsByCategoryId() : type->second;

  // Made anew for each redraw, because a bought rank can open the next medal of the chain.
  const PaymentCategoryFilter payment = PaymentFilter();
  std::vector<MedalsCategoryData> shown;
  size_t held = 0;
  size_t total = 0;
  for (const auto& [categoryId, medals] : categories) {
    MedalsCategoryData category;
    for (const auto& medal : medals) {
      if (IsWanted(*medal) && payment.Filter(*medal)) {
        category.Items.push_back(medal);
        // The counter is in ranks, not medals: one with 5 ranks and 2 infos adds 2 to held and 5
        // to total.
        held += medal->MedalInfos().size();
        total += medal->MedalDicGroup()->MedalsByRank().size();
      }
    }
    if (!category.Items.empty()) {
      category.Name = MedalCategoryDicExt::GetTitle(*category.Items[0]->MedalDicGroup()->MedalCategoryDic());
      shown.push_back(std::move(category));
    }
  }
  View()->MedalsGridView().SetData(std::move(shown));
  View()->FiltersView().SetCounter(static_cast<int>(held), static_cast<int>(total));
}

void MedalsViewMediator::HandleRemoved(uint32_t medalId) {
  const auto tab = View()->TabBarView().SelectedItem();
  const auto medal = Model()->GetMedalData(medalId);
  if (tab && medal && tab->Id == medal->MedalDicGroup()->TypeId()) {
    RedrawCurrentTab();
  }
}

void MedalsViewMediator::HandleMedalClicked(const Ref<MedalData>& medal) {
  // A medal not held yet has rank 0, which the info window takes as its first rank. Handing on the
  // same controller lets this list hear what is bought there.
  Game::Instance()->Get<MedalsManager>()->ShowMedalInfoWindow(medal, medal->CurrentRank(), Controller());
}

COMPONENT(MedalsGridScrollView);
COMPONENT(MedalsGridView);
COMPONENT(MedalsWindow);
