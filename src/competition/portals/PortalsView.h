#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "resources/animations/FigureAnimation.h"
#include "ui/assets/GameImage.h"
#include "ui/progress/BacktimeView.h"
#include "ui/progress/ProgressBar.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/tabs/TabBar.h"
#include "world/monsters/IsleMonsterInfoWindow2.h"

class PortalsMyBetsView;
class PortalsRatingView;
class PortalsShopView;
class PortalsTotalizatorView;
class TextToolTip;

enum class PortalsState {
  UNKNOWN_STATE,
  /// He has yet to register.
  INFO,
  /// The way to all others.
  NAVIGATION,
  MONSTER,
  /// The same behind its seal.
  STAGE_WAIT,
  /// The same, while the player stands at an earlier stage.
  STAGE_NOT_AVAIL,
  /// The tabs.
  RIGHT,
};

enum class StageRewardState {
  UNKNOWN_STATE,
  /// Victories are missing.
  STAGE,
  STAGE_WIN,
  /// He has stayed behind.
  STAGE_LOSE,
  /// The stage is over, and pays.
  STAGE_REWARD,
  BOSS,
};

/// How many victories the stage takes, and what they bring.
class PortalsRewardView final : public ComponentWithStates<StageRewardState> {
 public:
  void SetProgress(uint32_t current, uint32_t total);
  void SetRewardCount(uint32_t count) { _rewardCount->SetText(std::to_string(count)); }
  void SetTitle(const std::string& title) { _winTitle->SetText(title); }
  void SetIcon(const std::string& assetId) { _icon->SetAssetId(assetId); }

  void Start() override;

 private:
  Authored<Text> _winTitle{"_winTitle"};
  Authored<Text> _rewardCount{"_rewardCount"};
  Authored<ProgressBarWithText> _winBar{"_winBar"};
  Authored<GameRawImage> _icon{"_icon"};
  Authored<TextToolTip> _progressToolTip{"_progressToolTip"};
  Authored<TextToolTip> _rewardToolTip{"_rewardToolTip"};
};

enum class StageProgressState { UNKNOWN_STATE, STAGE, STAGE_WAIT };

/// How much of the portal's currency all players have brought at this stage.
class StageProgressView final : public ComponentWithStates<StageProgressState> {
 public:
  void SetIcon(const std::string& assetId) { _icon->SetAssetId(assetId); }
  void SetStageTitle(const std::string& title) { _stageTitle->SetText(title); }
  void SetStageWaitTitle(const std::string& title) { _stageWaitTitle->SetText(title); }
  void SetToolTip(const std::string& text);
  void SetProgress(uint64_t current, uint64_t total);

 private:
  Authored<Text> _stageTitle{"_stageTitle"};
  Authored<Text> _stageWaitTitle{"_stageWaitTitle"};
  Authored<ProgressBarWithText> _stageProgress{"_stageProgress"};
  Authored<GameRawImage> _icon{"_icon"};
  Authored<TextToolTip> _currencyToolTip{"_currencyToolTip"};
};

/// Until the next stage begins, or until the portal closes.
class StageCountdown final : public Component {
 public:
  /// Only while it runs.
  void Show(const Ref<BackTime>& backTime, const std::string& caption);

 private:
  Authored<Text> _caption{"_caption"};
  Authored<AbstractBacktimeView> _countdown{"_countdown"};
};

/// Who guards the stage, and the ways to him.
class PortalsMonsterInfoView final : public world::MonsterInfoView2 {
 public:
  void SetLevel(uint32_t level);
  ButtonWithCost& ReturnButton() const { return *_returnButton; }

 private:
  Authored<ButtonWithCost> _returnButton{"_returnButton"};
};

/// All screens of the portal's window. Its mediator fills them.
class PortalsView final : public ComponentWithStates<PortalsState> {
 public:
  /// The monster's screen, in each of its states.
  bool IsAtMonster() const;

  Authored<PortalsRewardView> RewardView{"_rewardView"};
  Authored<StageProgressView> StageProgress{"_stageProgressView"};
  Authored<::TabBar> TabBarView{"_tabBar"};
  Authored<GameSkeletalUiAnimation> PortalAnimation{"_portalAnimation"};
  Authored<GameSkeletalUiAnimation> SealAnimation{"_sealAnimation"};
  Authored<PortalsMonsterInfoView> MonsterInfoView{"_monsterInfoView"};
  AuthoredList<StageCountdown> BacktimeViews{"_backtimeView"};
  Authored<PortalsShopView> ShopTab{"_shopTab"};
  Authored<PortalsRatingView> RatingTab{"_ratingTab"};
  Authored<PortalsTotalizatorView> TotalizatorTab{"_totalizatorTab"};
  Authored<PortalsMyBetsView> MyBetsTab{"_myBetsTab"};
  Authored<Text> LeftTitle{"_leftTitle"};
  Authored<Text> RightTitle{"_rightTitle"};
  Authored<Text> Description{"_description"};
  Authored<Button> RegisterButton{"_registerButton"};
  Authored<Button> LeftButton{"_leftButton"};
  Authored<Button> RightButton{"_rightButton"};
  Authored<Button> RatingButton{"_ratingButton"};
  Authored<Button> TotalButton{"_totalButton"};
  Authored<Button> MyBetsButton{"_myBetsButton"};
  Authored<Button> ShopButton{"_shopButton"};
  Authored<Button> BattleButton{"_battleButton"};
  Authored<Button> PortalInfoButton{"_portalInfoButton"};
  Authored<Button> TotalizatorInfoButton{"_totalizatorInfoButton"};
};
