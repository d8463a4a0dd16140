#pragma once

#include "framework/AbstractViewMediator.h"
#include "liveops/smallgames/SmallGamesWindowArgs.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/rewards/RewardsRender.h"
#include "views/rewards/RewardsTab.h"

enum class SingleRewardState {
  UNKNOWN,
  RECEIVED,
  /// It waits to be taken.
  PENDING,
  /// Still to come, or missed.
  UNRECEIVED,
  /// As a premium player.
  RECEIVED_EXTRA,
};

/// A day of the series.
class SingleRewardView : public ComponentWithStates<SingleRewardState> {
 public:
  using DailyReward = SmallGamesModel::DailyRewardsInfo::DailyReward;

  virtual void Init(const DailyReward& data, const std::string& title, SingleRewardState state);

 protected:
  void HandleCurrentStateChanged(SingleRewardState from, SingleRewardState to) override;

 private:
  Authored<Text> _title{"_title"};
  Authored<RewardsRender> _artikulRender{"_artikulRender"};
};

/// The last one, with its second gift.
class DoubleRewardView final : public SingleRewardView {
 public:
  void Init(const DailyReward& data, const std::string& title, SingleRewardState state) override;

 private:
  Authored<RewardsRender> _secondArtikulRender{"_secondArtikulRender"};
};

/// What each day of a week brings.
class DailyRewardsWindow final : public ClosableBaseWindow<SmallGamesWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/SmallGames/DailyRewardsWindow";

  /// New ones, a view for each day.
  std::vector<Ref<SingleRewardView>> MakePanels(size_t rewardsCount);
  /// Today's gift waits, or was taken.
  void Draw(bool isPending);
  Button& TakeButton() const { return *_takeButton; }
  Text& AdditionalBonusAnnotation() const { return *_additionalBonusAnnotation; }
  Button& AccountsButton() const { return *_accountsButton; }
  Button& WheelsButton() const { return *_wheelsButton; }

 private:
  void OnShow(SmallGamesWindowArgs& args) override;
  void SelectTab(size_t index);

  Template<SingleRewardView> _rewardPanelTemplate{"_rewardPanelTemplate"};
  Authored<SceneObject> _rewardsParent{"_rewardsParent"};
  Authored<DoubleRewardView> _doublePanel{"_doublePanel"};
  Authored<SceneObject> _activeTabsParent{"_activeTabsParent"};
  Authored<SceneObject> _inactiveTabsParent{"_inactiveTabsParent"};
  /// The daily gifts' comes first.
  AuthoredList<RewardsTab> _tabs{"_tabs"};
  /// What each of them shows.
  AuthoredList<SceneObject> _pages{"_pages"};
  Authored<SceneObject> _annotation{"_annotation"};
  Authored<Button> _takeButton{"_takeButton"};
  Authored<Text> _additionalBonusAnnotation{"_additionalBonusAnnotation"};
  Authored<Button> _accountsButton{"_accountsButton"};
  Authored<Button> _wheelsButton{"_wheelsButton"};
};

class DailyRewardsViewMediator final
    : public AbstractCozyViewMediator<SmallGamesModel, SmallGamesEvents, SmallGamesController,
                                      DailyRewardsWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<DailyRewardsWindow>& view) override;

  void Fill();
  void FillPanel(uint32_t day, SingleRewardState pending);
  void ShowAdditionalReward();
  void HandleTakeButton();
  void HandleStartRequest() { View()->TakeButton().SetInteractable(false); }
  void HandleStopRequest() { View()->TakeButton().SetInteractable(true); }
  void HandleDailyBonusTaken();
  void HandleAccountsButton();
  void HandleWheelsButton();

  /// One for each day, from the first on.
  std::vector<Ref<SingleRewardView>> _rewardsPanels;
};
