#pragma once

#include "engine/Task.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/elements/Labels.h"
#include "ui/windows/ClosableBaseWindow.h"

class Motions;
class ParticleGraphic;
class UserInterfaceController;
namespace protocol::consts {
enum Resources : int;
}

/// One resource that comes with the level: when it is taken, it flies into the purse and leaves a mark.
class RewardItem final : public SimpleIconValue {
 public:
  void SetResource(protocol::consts::Resources resource) { _resource = resource; }
  /// It flies into the purse.
  void ShowGetReward();
  void FadeOut(float duration);

 private:
  Authored<CanvasGroup> _content{"_content"};
  Authored<CanvasGroup> _marker{"_marker"};
  protocol::consts::Resources _resource{};
};

class UserGotNewLevelWindowArgs final : public BaseWindowArgs {
 public:
  explicit UserGotNewLevelWindowArgs(Ref<UserInterfaceController> controller);

  Ref<UserInterfaceController> Controller;
};

/// A new level, and what it brings. It can be closed once that is taken.
class UserGotNewLevelWindow final : public WindowWhitCloseButton<UserGotNewLevelWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/UserInfo/UserGotNewLevelWindow";

  struct ResourceRewardData {
    protocol::consts::Resources Resource;
    std::string AssetId;
    double Value;
  };

  ~UserGotNewLevelWindow() override;
  bool IsFullscreenWindow() const override { return false; }

  Button& GetRewardButton() const { return *_getRewardButton; }
  /// Takes the place of a level that it has shown.
  void Show(uint32_t level, const std::vector<ResourceRewardData>& rewards);
  /// One resource after the other is marked and flies into the purse; then the scroll rolls up, and the
  /// window closes.
  void CloseWithReward();

  void OnEnable() override;

 private:
  void OnShow(UserGotNewLevelWindowArgs& args) override;

  Task<> PlayStar();
  Task<> PlayConfetti();
  static Task<> TakeReward(Ref<UserGotNewLevelWindow> window);

  Authored<Text> _levelValueField{"_levelValueField"};
  Authored<Button> _getRewardButton{"_getRewardButton"};
  Template<RewardItem> _rewardTemplate{"_rewardTemplate"};
  Authored<SceneObject> _rewardOwner{"_rewardOwner"};
  /// Moves at the words "Open" and "Close".
  Authored<Motions> _scrollAnimation{"_scrollAnimation"};
  /// At the word "Play".
  Authored<Motions> _starAnimation{"_starAnimation"};
  Authored<CanvasGroup> _scrollContent{"_scrollContent"};
  /// All that is seen.
  Authored<CanvasGroup> _stage{"_stage"};
  AuthoredList<ParticleGraphic> _confetti{"_confetti"};
  Authored<float> _confettiItemStartDelay{"_confettiItemStartDelay", 0.35f};
  Authored<float> _getRewardItemDelay{"_getRewardItemDelay", 0.25f};
  Authored<float> _scrollAfterClosingDelay{"_scrollAfterClosingDelay", 0.4f};
  std::vector<Ref<RewardItem>> _rewards;
};
