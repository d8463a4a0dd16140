#pragma once

#include "clans/bosses/BossInstance.h"
#include "clans/bosses/rewards/BossRewardingViews.h"
#include "framework/AbstractViewMediator.h"
#include "ui/windows/ClosableBaseWindow.h"

namespace protocol::boss {
class DefaultAns;
}

namespace boss {

struct BossRewardingWindowArgs : BaseWindowArgs {
  Ref<boss::BossInstance> BossInstance;
  /// To page through, in this order.
  std::vector<uint64_t> TeamIds;
  /// The first one, if there is none at this place.
  int32_t SelectedIndex = 0;
};

/// What a team has got for a beaten boss. Its captain shares that out, once; all others see what has become
/// of it.
class BossRewardingWindow final : public ClosableBaseWindow<BossRewardingWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Boss/BossRewardingWindow";

  BossRewardingAssistantsView& AssistantsView() const { return *_assistantsView; }
  BossRewardingCaptainView& CaptainView() const { return *_captainView; }
  Button& RandomButton() const { return *_randomButton; }
  Button& ApplyButton() const { return *_applyButton; }
  Button& ResetButton() const { return *_resetButton; }
  Button& PrevButton() const { return *_prevButton; }
  Button& NextButton() const { return *_nextButton; }

  void ShowTitle(size_t current, size_t total);
  /// `backTime`: until it is too late to share.
  void ShowState(const TeamAndRewardsData& data, bool isEditable, const Ref<BackTime>& backTime);

 private:
  void OnShow(BossRewardingWindowArgs& args) override;

  Authored<BossRewardingAssistantsView> _assistantsView{"_assistantsView"};
  Authored<BossRewardingCaptainView> _captainView{"_captainView"};
  Authored<Button> _randomButton{"_randomButton"};
  Authored<Button> _applyButton{"_applyButton"};
  Authored<Button> _resetButton{"_resetButton"};
  Authored<Button> _prevButton{"_prevButton"};
  Authored<Button> _nextButton{"_nextButton"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
  Authored<Text> _title{"_title"};
  Authored<SceneObject> _hintText{"_hintText"};
  /// In place of the countdown and the hint.
  Authored<SceneObject> _status{"_status"};
  Authored<Text> _statusLabel{"_statusLabel"};
};

class BossRewardingWindowMediator final
    : public AbstractCozyViewMediator<BossInstanceModel, BossInstanceEvents, BossInstanceController,
                                      BossRewardingWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<BossRewardingWindow>& view) override;

  void Turn(int by);
  void ShowCurrentTeam();
  void RequestTeam();
  void HandleTeam(const Ref<TeamAndRewardsData>& data);
  void ShowTeam();

  void HandleSlotSelected();
  void HandOver(BossRewardingCaptainSlotView& from);
  void EndSelection();
  void ShareByChance();
  void Reset();

  void Ask();
  /// Only what the player has seen when he was asked.
  void Apply(const Ref<TeamAndRewardsData>& asked);
  void HandleShared() { RequestTeam(); }

  std::vector<uint64_t> _teamIds;
  size_t _currentTeamIndex = 0;
  /// None until the first one has come.
  Ref<TeamAndRewardsData> _teamAndRewardsData;
};

}  // namespace boss
