/*
 * Shows one boss in a window whose tabs depend on who looks and whether the boss lives. OnShow
 * hands the boss to each view, picks the tabs, fills the bar and selects one; from then on a
 * change of tab sets the state of the controller, and the boss's events refresh the counters.
 */
#include "clans/bosses/BossWindow.h"

#include <algorithm>

#include "engine/EnumNames.h"
#include "framework/locale/GameLocalization.h"

COMPONENT(boss::BossWindowStateController);
COMPONENT(boss::BossPossibleEmptyWindowStateController);
COMPONENT(boss::BossWindow);

namespace boss {
namespace {

using enum BossWindowState;

std::vector<BossWindowState> TabsOf(const BossInstanceModel& model) {
  std::vector<BossWindowState> tabs;
  if (!model.Allowed()) {
    tabs = {GUEST_STATE};
  } else if (model.IsAlive()) {
    tabs = {CAPTAIN_STATE, INVITES_STATE, TEAMS_STATE};
  } else {
    tabs = {TEAMS_STATE};
  }
  tabs.insert(tabs.end(), {RATING_STATE, REWARDS_STATE, ROLES_STATE});
  return tabs;
}

}  // namespace

void BossWindow::OnShow(BossWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  for (const auto& view : _views.All()) {
    view->Init(args.BossInstance);
  }
  const auto events = args.BossInstance->Events();
  Listen(events, &BossInstanceEvents::CaptainInvitesChangedEvent, {this, &BossWindow::ValidateTabCounters});
  Listen(events, &BossInstanceEvents::MyTeamsInfoChangedEvent, {this, &BossWindow::ValidateTabCounters});
  // Attached before the selection at the end of OnShow, so that the first tab can reach the state
  // controller as well.
  _tabBar->ChangeEvent += {this, &BossWindow::HandleTabChanged};
  const auto tabs = TabsOf(*args.BossInstance->Model());
  InitTabBar(tabs);
  ValidateTabCounters();
  const auto first = std::ranges::find(tabs, args.Tab);
  // For a fallen boss the tabs are teams, rating, rewards and roles: asking for REWARDS_STATE
  // selects index 2, while CAPTAIN_STATE isn't among them and gives index 0, the teams.
  _tabBar->SelectByIndex(first == tabs.end() ? 0 : static_cast<int>(first - tabs.begin()));
}

void BossWindow::InitTabBar(const std::vector<BossWindowState>& tabs) {
  TabBar::Records records;
  for (const BossWindowState tab : tabs) {
    // The enumerator's own name is part of the text key, so renaming one also changes the key that
    // is looked up.
    const std::string key = "BOSS/" + std::string(EnumName(tab));
    records.push_back(Make<TabBarItemData<BossWindowState>>(GameLocalization::GetValue(key), tab,
                                                            static_cast<uint32_t>(tab)));
  }
  _tabBar->Init(records);
}

void BossWindow::ValidateTabCounters() {
  const auto& model = *WindowArgs()->BossInstance->Model();
  // Either tab may be missing: a guest has neither, and a fallen boss has no invitations.
  if (const auto teams = _tabBar->GetItem(TEAMS_STATE)) {
    teams->SetCount(model.NumUndistributedRewards());
  }
  if (const auto invites = _tabBar->GetItem(INVITES_STATE)) {
    invites->SetCount(model.NumInvites());
  }
}

void BossWindow::HandleTabChanged() {
  _bossWindowStateController->SetCurrentState(_tabBar->SelectedValue<BossWindowState>());
}

}  // namespace boss
