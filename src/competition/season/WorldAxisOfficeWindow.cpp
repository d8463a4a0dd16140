/*
 * Opens the season's office and joins its six pages to their controllers. OnShow builds the
 * controllers, registers the pages and starts the office's controller, but leaves the tab bar
 * empty. The first change of the schedule fills the tabs, since only then is it known whether the
 * season is active, and opens the page named in the window's arguments. Later changes leave the
 * tabs alone and reach the pages through the office's events.
 */
#include "competition/season/WorldAxisOfficeWindow.h"

#include "competition/season/SeasonCountdown.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "session/managers/WorldAxisManager.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

COMPONENT(WorldAxisOfficeWindow);

namespace {

// The assignment runs during static initialization, which lets other code open this window through
// SeasonCalls without including it. The constant exists only to make that happen.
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
  // Tabs are told apart by their id and not by their position: without the schedule, HISTORY
  // stands at index 1 but keeps its id 2.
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
  const auto history =
      Own(Make<HistoryController>(Make<HistoryModel>(_controller->Model()->User()), Make<HistoryEvents>()));
  // Both rating pages get this one controller, and so share one RatingsModel.
  const auto ratings =
      Own(Make<RatingsController>(Make<RatingsModel>(_controller->Model()->User()), Make<RatingsEvents>()));
  _pages = Own(Make<TabPages>());
  _pages->Add<FrontPageViewMediator>(WorldAxisOfficeWindowArgs::FRONT_PAGE, _frontPageTab, _controller);
  _pages->Add<WorldAxisScheduleViewMediator>(WorldAxisOfficeWindowArgs::SCHEDULE, _scheduleTab, _controller);
  _pages->Add<HistoryViewMediator>(WorldAxisOfficeWindowArgs::HISTORY, _historyTab, history);
  _pages->Add<ClanRatingsViewMediator>(WorldAxisOfficeWindowArgs::CLAN_RATINGS, _clanRatingsTab, ratings);
  _pages->Add<UserRatingsViewMediator>(WorldAxisOfficeWindowArgs::USER_RATINGS, _userRatingsTab, ratings);
  _pages->Add<SeasonRewardsViewMediator>(WorldAxisOfficeWindowArgs::REWARDS, _rewardsTab, _controller);
  Listen(_controller->Events(), &WorldAxisOfficeEvents::ScheduleChangedEvent,
         {this, &WorldAxisOfficeWindow::HandleScheduleChanged});
  Listen(_tabBar, &TabBar::ChangeEvent, {this, &WorldAxisOfficeWindow::HandleTabChanged});
  // Runs last, because it asks for the schedule, and the answer needs the pages and listeners set
  // up above.
  _controller->Run();
}

void WorldAxisOfficeWindow::HandleTabChanged() {
  const auto tab = _tabBar->SelectedItem();
  // With no tab selected the countdown is hidden too, as it is on the front page.
  _season->GetObject().SetActive(tab && tab->Id != WorldAxisOfficeWindowArgs::FRONT_PAGE);
}

void WorldAxisOfficeWindow::HandleScheduleChanged() {
  // An empty tab bar means that this is the first schedule. Filling it again later would throw the
  // player off the page he is reading.
  if (_tabBar->Data().empty()) {
    _awaiting->SetActive(false);
    _pages->Init(_tabBar, TabsOf(*_controller->Model()->Season()), WindowArgs()->TabToOpen);
  }
}
