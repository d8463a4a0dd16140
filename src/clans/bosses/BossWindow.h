#pragma once

#include "clans/bosses/AbstractBossWindowView.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/tabs/TabBar.h"
#include "ui/windows/ClosableBaseWindow.h"

namespace boss {

enum class BossWindowState {
  UNKNOWN_STATE,
  CAPTAIN_STATE,
  INVITES_STATE,
  RATING_STATE,
  GUEST_STATE,
  TEAMS_STATE,
  REWARDS_STATE,
  ROLES_STATE,
};

class BossWindowStateController final : public ComponentWithStates<BossWindowState> {};

/// For a page that may have nothing to list.
class BossPossibleEmptyWindowStateController final : public ComponentWithStates<WindowStates> {};

struct BossWindowArgs : BaseWindowArgs {
  Ref<boss::BossInstance> BossInstance;
  /// The first one, if he has no such tab.
  BossWindowState Tab = BossWindowState::UNKNOWN_STATE;
};

/// All about one boss: `game->Get<Bosses>()->ShowBossWindow(instance)`.
class BossWindow final : public ClosableBaseWindow<BossWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Boss/BossWindow";

 private:
  void OnShow(BossWindowArgs& args) override;

  void InitTabBar(const std::vector<BossWindowState>& tabs);
  void ValidateTabCounters();
  void HandleTabChanged();

  Authored<TabBar> _tabBar{"_tabBar"};
  Authored<BossWindowStateController> _bossWindowStateController{"bossWindowStateController"};
  AuthoredList<AbstractBossWindowView> _views{"_views"};
};

}  // namespace boss
