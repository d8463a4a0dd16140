#include "competition/season/WorldAxisOfficeWindow.h"

#include "competition/season/SeasonCountdown.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "session/managers/WorldAxisManager.h"
#include "ui/tabs/ShowTab.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

COMPONENT(WorldAxisOfficeWindow);

namespace {

const bool IS_OPENED(SeasonCalls::Get().ShowWorldAxisWindow = [] {
  IApp::Instance().PopupController().Show<WorldAxisOfficeWindow>(Make<WorldAxisOfficeWindowArgs>());
});

TabBar::Records TabsOf(const WorldAxisModel& season) {
  using Args = WorldAxisOfficeWindowArgs;
  TabBar::Records tabs;
  const auto add = [&tabs](const char* title, Args::Tab tab) {
    tabs.push_back(Make<TabBarItemData<>>(GetValue(title), tab));
  };
  add("WORLD_AXIS/WORLD_AXIS", Args::FRONT_PAGE);
  if (season.SeasonActive) {
    add("WORLD_AXIS/BATTLES_SCHEDULE", Args::SCHEDULE);
  }
  add("CLANS/CLAN_WARS/HISTORY", Args::HISTORY);
  add("WORLD_AXIS/RATINGS/CLANS_RATING", Args::CLAN_RATINGS);
  add("WORLD_AXIS/RATINGS/HEROES_RATINGS", Args::USER_RATINGS);
  add("MISC/REWARDS", Args::REWARDS);
  return tabs;
}

}  // namespace

void WorldAxisOfficeWindow::OnShow(WorldAxisOfficeWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto season = Game::Instance()->Get<WorldAxisManager>();
  _controller = Own(Make<WorldAxisOfficeController>(Make<WorldAxisOfficeModel>(season->Model()),
                                                    Make<WorldAxisOfficeEvents>(), season->Controller(),
                                                    season->Events()));
  _historyController =
      Own(Make<HistoryController>(Make<HistoryModel>(_controller->Model()->User()), Make<HistoryEvents>()));
  _ratingsController =
      Own(Make<RatingsController>(Make<RatingsModel>(_controller->Model()->User()), Make<RatingsEvents>()));
  _pages = Own(Make<TabPages>());
  _pages->Add(WorldAxisOfficeWindowArgs::FRONT_PAGE, {this, &WorldAxisOfficeWindow::ShowFrontPage});
  _pages->Add(WorldAxisOfficeWindowArgs::SCHEDULE, {this, &WorldAxisOfficeWindow::ShowSchedule});
  _pages->Add(WorldAxisOfficeWindowArgs::HISTORY, {this, &WorldAxisOfficeWindow::ShowHistory});
  _pages->Add(WorldAxisOfficeWindowArgs::CLAN_RATINGS, {this, &WorldAxisOfficeWindow::ShowClanRatings});
  _pages->Add(WorldAxisOfficeWindowArgs::USER_RATINGS, {this, &WorldAxisOfficeWindow::ShowUserRatings});
  _pages->Add(WorldAxisOfficeWindowArgs::REWARDS, {this, &WorldAxisOfficeWindow::ShowRewards});
  Listen(_controller->Events(), &WorldAxisOfficeEvents::ScheduleChangedEvent,
         {this, &WorldAxisOfficeWindow::HandleScheduleChanged});
  Listen(_tabBar, &TabBar::ChangeEvent, {this, &WorldAxisOfficeWindow::HandleTabChanged});
  _controller->Run();
}

void WorldAxisOfficeWindow::HandleTabChanged() {
  const auto tab = _tabBar->SelectedItem();
  _season->GetObject().SetActive(tab && tab->Id != WorldAxisOfficeWindowArgs::FRONT_PAGE);
}

void WorldAxisOfficeWindow::HandleScheduleChanged() {
  if (_tabBar->Data().empty()) {
    _awaiting->SetActive(false);
    _pages->Init(_tabBar, TabsOf(*_controller->Model()->Season()), WindowArgs()->TabToOpen);
  }
}

Ref<IHideableMediator> WorldAxisOfficeWindow::ShowFrontPage() {
  return ShowTab(_frontPage, _frontPageTab, _controller);
}
Ref<IHideableMediator> WorldAxisOfficeWindow::ShowSchedule() {
  return ShowTab(_schedule, _scheduleTab, _controller);
}
Ref<IHideableMediator> WorldAxisOfficeWindow::ShowHistory() {
  const auto tab = ShowTab(_history, _historyTab, _historyController);
  _historyController->Run();
  return tab;
}
Ref<IHideableMediator> WorldAxisOfficeWindow::ShowClanRatings() {
  _ratingsController->Run();
  return ShowTab(_clanRatings, _clanRatingsTab, _ratingsController);
}
Ref<IHideableMediator> WorldAxisOfficeWindow::ShowUserRatings() {
  _ratingsController->Run();
  return ShowTab(_userRatings, _userRatingsTab, _ratingsController);
}
Ref<IHideableMediator> WorldAxisOfficeWindow::ShowRewards() {
  return ShowTab(_rewards, _rewardsTab, _controller);
}
