#pragma once

#include "competition/season/FrontPageView.h"
#include "competition/season/HistoryView.h"
#include "competition/season/SeasonRatingsViews.h"
#include "competition/season/SeasonRewardsView.h"
#include "competition/season/WorldAxisScheduleView.h"
#include "ui/windows/ClosableBaseWindow.h"

class SeasonCountdown;

class WorldAxisOfficeWindowArgs final : public BaseWindowArgs {
 public:
  enum Tab : uint32_t {
    FRONT_PAGE = 0,
    SCHEDULE = 1,
    HISTORY = 2,
    CLAN_RATINGS = 3,
    USER_RATINGS = 4,
    REWARDS = 5,
  };

  Tab TabToOpen = FRONT_PAGE;
};

/// The notice board of the season in which clans fight for the colossi.
class WorldAxisOfficeWindow final : public ClosableBaseWindow<WorldAxisOfficeWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/WorldAxis/WorldAxisWindow";

 private:
  void OnShow(WorldAxisOfficeWindowArgs& args) override;

  /// The tabs wait for the schedule, and then stay as they are.
  void HandleScheduleChanged();
  void HandleTabChanged();

  Authored<TabBar> _tabBar{"_tabBar"};
  Authored<SceneObject> _awaiting{"_awaiting"};
  /// On all pages but the first, which shows it larger.
  Authored<SeasonCountdown> _season{"_season"};
  Authored<FrontPageView> _frontPageTab{"_frontPageTab"};
  Authored<WorldAxisScheduleView> _scheduleTab{"_scheduleTab"};
  Authored<HistoryView> _historyTab{"_historyTab"};
  Authored<ClanRatingsView> _clanRatingsTab{"_clanRatingsTab"};
  Authored<UserRatingsView> _userRatingsTab{"_userRatingsTab"};
  Authored<SeasonRewardsView> _rewardsTab{"_rewardsTab"};

  Ref<WorldAxisOfficeController> _controller;
  Ref<TabPages> _pages;
};
