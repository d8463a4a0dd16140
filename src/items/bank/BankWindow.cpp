/*
 * Runs the bank window: it fills the tab bar, lists the offers of the selected tab and keeps both
 * current. The mediator requests what is on sale; OptionsRewardsChangedEvent then leads to
 * ShowTabs, which selects a tab, and the tab bar's change event leads to RedrawCurrentTab, which
 * fills the list. Meanwhile a routine looks once a second for an offer whose time is up and
 * requests anew, and the next ShowTabs replaces that routine.
 */
#include "items/bank/BankWindow.h"

#include <algorithm>

#include "framework/app/Game.h"
#include "framework/bus/UiScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "framework/time/BackTime.h"
#include "session/ads/AbstractAdModel.h"
#include "session/managers/AdManager.h"
#include "session/managers/BankManager.h"

using bank::BankOptionData;
using bank::BankTabData;
using Tab = TabBarItemData<BankTabData>;

namespace {

// Gives the end of the records if no tab lists the type; both callers test for that.
auto FindTab(const TabBar::Records& tabs, BankOptionData::Type type) {
  return std::ranges::find(tabs, type, [](const auto& tab) { return As<Tab>(tab)->Data.OptionType; });
}

// Looks at the id and the state only, so new offers within a tab don't make the tab bar start
// over.
bool IsSameTab(const Ref<TabBarItemData<>>& one, const Ref<TabBarItemData<>>& other) {
  return one->Id == other->Id && one->TabBarState == other->TabBarState;
}

}  // namespace

void BankWindow::OnShow(BankWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto manager = Game::Instance()->Get<BankManager>();
  Own(Make<BankViewMediator>(this, manager->BankModel(), manager->BankEvents(), manager->BankController()));
}

void BankWindow::Select(BankOptionData::Type optionType) {
  // Kept even if no tab matches yet: ShowTabs reads it as long as no tab is selected, so a choice
  // made before the first answer still counts.
  WindowArgs()->OptionType = optionType;
  const auto& tabs = _tabBar->Data();
  if (const auto wanted = FindTab(tabs, optionType); wanted != tabs.end()) {
    _tabBar->SelectByIndex(static_cast<int>(wanted - tabs.begin()));
  }
}

void BankViewMediator::SetupView(const Ref<BankWindow>& view) {
  using Self = BankViewMediator;
  Listen(Events(), &bank::BankEvents::OptionsRewardsChangedEvent, {this, &Self::ShowTabs});
  // A change of what is available only sends a request; the tabs are drawn when
  // OptionsRewardsChangedEvent comes.
  Listen(Events(), &bank::BankEvents::AvailOptionsChangedEvent, {this, &Self::RequestAvailableOptions});
  Listen(Events(), &bank::BankEvents::SingleTimeSellOptionPurchaseStatusChangedEvent,
         {this, &Self::HandlePurchaseStatus});
  if (const auto films = Game::Find<AdManager>(); films && films->Events()) {
    Listen(films->Events(), &ads::AdEvents::AdPlacementDataChangedEvent, {this, &Self::HandleFilms});
  }
  Listen(view->TabBar(), &TabBar::ChangeEvent, {this, &Self::HandleTabChanged});
  Listen(view->BankOptionsListView(), &BankOptionsListView::BuyButtonClickedEvent, {this, &Self::HandleBuy});
  Listen(view->BankOptionsListView(), &BankOptionsListView::FaqButtonClickedEvent, {this, &Self::HandleFaq});
  // The list filters with this validator, so it has to be there before the request below can bring
  // offers.
  view->BankOptionsListView().Init(Model()->OptionValidator);
  RequestAvailableOptions();
}

void BankViewMediator::Dispose() {
  if (const auto model = Model()) {
    model->ResetScrollPositions();
  }
  // The routine reads the view at every turn, so it must not outlive the window.
  StopChecking();
  AbstractCozyViewMediator::Dispose();
}

TabBar::Records BankViewMediator::GetCurrentTabs() const {
  TabBar::Records tabs;
  for (const BankTabData& data : Model()->AvailableBankTabs()) {
    const auto options = Model()->GetOptionsByType(data.OptionType);
    // Types without offers get no tab, so an index in the tab bar need not match one in the
    // model's list.
    if (options.empty()) {
      continue;
    }
    const auto tab = Make<Tab>(data.Title(), data, data.TabId());
    // One ad offer that the validator accepts is enough to mark the tab. IsSameTab compares this
    // state, so a change of it sets up the tab bar anew.
    const bool hasAd = std::ranges::any_of(options, [&](const auto& option) {
      return option->IsAdOption() && Model()->OptionValidator->IsOptionValid(*option);
    });
    tab->TabBarState = hasAd ? Tab::State::CUSTOM : Tab::State::UNKNOWN_STATE;
    tabs.push_back(tab);
  }
  return tabs;
}

void BankViewMediator::ShowTabs() {
  TabBar& tabBar = View()->TabBar();
  const auto before = tabBar.SelectedItem();
  const auto tabs = GetCurrentTabs();
  // The selected tab is sought by its id, since its index may have moved. The type from the
  // arguments decides only while nothing is selected.
  const auto wanted = before ? std::ranges::find(tabs, before->Id, [](const auto& tab) { return tab->Id; })
                             : FindTab(tabs, View()->WindowArgs()->OptionType);
  // For a tab that was not found this is the number of tabs, so index - 1 below is the last one.
  // With three tabs left, an old index of 3 becomes 2, and an old index of 1 stays 1. With no tabs
  // the index isn't used.
  auto index = static_cast<int>(wanted - tabs.begin());
  if (wanted == tabs.end()) {
    // Whatever now stands in the place of a tab that has nothing to sell any more.
    index = before ? std::min(tabBar.SelectedIndex(), index - 1) : 0;
  }
  View()->ShowPreloader(false);
  // The tabs usually stay, and so does the one under the player's finger.
  if (!std::ranges::equal(tabs, tabBar.Data(), IsSameTab)) {
    tabBar.Init(tabs);
  }
  // Without tabs there is none to select, so the list is emptied directly and shows its notice.
  if (tabs.empty()) {
    View()->BankOptionsListView().SetData({});
  } else {
    tabBar.SelectByIndex(index);
  }
  StopChecking();
  // Whoever heard of the tab may have closed the window.
  if (View()) {
    _checkBackTimersRoutine = Routine::Start(CheckBackTimers());
  }
}

void BankViewMediator::RedrawCurrentTab() {
  const auto tab = As<Tab>(View()->TabBar().SelectedItem());
  if (!tab) {
    return;
  }
  BankOptionsListView& list = View()->BankOptionsListView();
  // Stores the new id and compares the old one. The first drawing counts as another tab, since the
  // id is 0 before it.
  const bool isOther = std::exchange(_shownTabId, tab->Id) != tab->Id;
  if (isOther) {
    // Has to come before SetData, while the list still stands where the player left the previous
    // tab.
    Model()->SetLastPosition(list.ScrollPosition());
  }
  Model()->LastSelectedTabIndex = View()->TabBar().SelectedIndex();
  list.SetData(Model()->GetOptionsByType(tab->Data.OptionType));
  // The same tab stays where the player's finger has it.
  if (isOther) {
    // Positions are shares of the content, so the new offers have to be in the list first.
    list.SetScrollPosition(Model()->LastPosition());
  }
}

void BankViewMediator::HandleTabChanged() {
  // Drawn before the event goes out, so its listeners find the new tab's offers in the list.
  RedrawCurrentTab();
  EventBus::Instance().UiScope->BankTabChangedEvent.Publish(
      [&](auto& args) { args.TabBarItemData = View()->TabBar().SelectedItem(); });
}

Task<> BankViewMediator::CheckBackTimers() {
  const auto hasEnded = [](const auto& option) {
    return option->Backtime && option->Backtime->Backtime() <= 0;
  };
  // Goes through the full data, including offers that have no card, and fetches it anew each
  // second, as the list may have been refilled. Offers without a time limit never end the wait.
  while (std::ranges::none_of(View()->BankOptionsListView().Data(), hasEnded)) {
    co_await Seconds(1);
  }
  // The answer starts it anew.
  Controller()->RequestAvailableOptions();
}

void BankViewMediator::StopChecking() {
  if (const auto routine = std::exchange(_checkBackTimersRoutine, {})) {
    routine->Stop();
  }
}

void BankViewMediator::HandlePurchaseStatus(const Ref<BankOptionData>& option) {
  Debug::Log(
      "BankViewMediator: SingleTimeSellOptionPurchaseStatusChangedEvent was purchased: {0} {1} "
      "isInitialized: {2}",
      option->OptionIdString(), option->WasPurchasedThisSession, _shownTabId != 0);
  // The list filters its offers again, and as the tab is the same, the scroll position stays.
  RedrawCurrentTab();
}

void BankViewMediator::HandleFilms() {
  // Redraws only if more offers pass the filter now than were shown.
  if (View()->BankOptionsListView().LacksOffers()) {
    RedrawCurrentTab();
  }
}

void BankViewMediator::HandleFaq(BankOptionView& card) {
  Game::Instance()->Get<BankManager>()->ShowBankOptionInfoWindow(card.BankOptionData());
}

COMPONENT(BankWindow);
