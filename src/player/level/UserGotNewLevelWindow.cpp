/*
 * Shows a new level with its rewards and plays the ending once they are taken. OnShow makes the
 * mediator, which fills the window through Show and calls CloseWithReward when the reward was
 * given. Star and confetti loop on their own from OnEnable, whereas the ending runs as a free
 * routine that holds a reference to the window.
 */
#include "player/level/UserGotNewLevelWindow.h"

#include "engine/motion/Motions.h"
#include "engine/motion/ParticleGraphic.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "framework/text/StringUtils.h"
#include "player/level/UserGotNewLevelWindowViewMediator.h"
#include "player/purse/CoinFlight.h"

COMPONENT(RewardItem);
COMPONENT(UserGotNewLevelWindow);

void RewardItem::ShowGetReward() {
  CoinFlight::Start(_resource, _content->GetRect().WorldRect().Center());
  Tween::Alpha(_content, 0.35f, 0.3f);
  // The mark must be opaque and at scale 0 before the tween, so that it pops up; OUT_BACK
  // overshoots a little before it settles at 1.
  _marker->SetAlpha(1);
  _marker->GetObject().SetLocalScale(0);
  Tween::Scale(_marker, 1, 0.35f).Ease(Ease::OUT_BACK);
}

void RewardItem::FadeOut(float duration) { Tween::Alpha(_marker, 0, duration); }

UserGotNewLevelWindowArgs::UserGotNewLevelWindowArgs(Ref<UserInterfaceController> controller)
    : Controller(std::move(controller)) {
  IsResourceBarInteractive = false;
}

// Defined here, where the types that the header merely declares are complete.
UserGotNewLevelWindow::~UserGotNewLevelWindow() = default;

void UserGotNewLevelWindow::OnShow(UserGotNewLevelWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  const auto& controller = args.Controller;
  Own(Make<UserGotNewLevelWindowViewMediator>(Ref<UserGotNewLevelWindow>(this), controller->Model(),
                                              controller->Events(), controller));
}

void UserGotNewLevelWindow::Show(uint32_t level, const std::vector<ResourceRewardData>& rewards) {
  _levelValueField->SetText(std::to_string(level));
  // Rows of a level shown before are removed first, or the new ones would pile up behind them.
  for (const auto& row : std::exchange(_rewards, {})) {
    row->GetObject().Destroy();
  }
  for (const auto& reward : rewards) {
    const auto row = _rewardTemplate.Make(_rewardOwner.Get());
    row->SetResource(reward.Resource);
    row->SetIconAssetId(reward.AssetId);
    row->SetValue(StringUtils::GetShortNumberString2(reward.Value));
    _rewards.push_back(row);
  }
  _scrollAnimation->Trigger("Open");
  _scrollContent->SetAlpha(0);
  // The content waits for the scroll to open: it is fully seen 0.4 + 0.3 = 0.7 s after the
  // trigger.
  Tween::Alpha(_scrollContent, 1, 0.3f).Delay(0.4f);
}

void UserGotNewLevelWindow::OnEnable() {
  StartRoutine(PlayStar());
  StartRoutine(PlayConfetti());
}

Task<> UserGotNewLevelWindow::PlayStar() {
  while (true) {
    _starAnimation->Trigger("Play");
    co_await Seconds(4);
  }
}

Task<> UserGotNewLevelWindow::PlayConfetti() {
  co_await Seconds(0.1f);
  while (true) {
    for (const auto& confetti : _confetti.All()) {
      confetti->Stop();
      confetti->Play();
      co_await Seconds(_confettiItemStartDelay);
    }
    // With three pieces and the default delay a round takes 3 * 0.35 + 4 = 5.05 s. This wait also
    // keeps the loop from spinning if there are no pieces.
    co_await Seconds(4);
  }
}

// Not a routine of the window: another one may cover it meanwhile.
void UserGotNewLevelWindow::CloseWithReward() {
  Routine::Start(TakeReward(Ref<UserGotNewLevelWindow>(this)));
}

Task<> UserGotNewLevelWindow::TakeReward(Ref<UserGotNewLevelWindow> window) {
  // Show must not run during these waits, since it replaces the list being walked. The mediator
  // holds back level changes once the reward was asked for.
  for (const auto& reward : window->_rewards) {
    reward->ShowGetReward();
    co_await RealSeconds(window->_getRewardItemDelay);
  }
  co_await Seconds(window->_scrollAfterClosingDelay);
  window->_scrollAnimation->Trigger("Close");
  Tween::Alpha(window->_scrollContent, 0, 0.25f).Delay(0.1f);
  for (const auto& reward : window->_rewards) {
    reward->FadeOut(0.35f);
  }
  co_await Seconds(1);
  Tween::Alpha(window->_stage, 0, 0.2f);
  co_await Seconds(0.5f);
  // The stage has faded by now, 0.2 s of the 0.5 s wait. Four rewards with the default delays take
  // 4 * 0.25 + 0.4 + 1 + 0.5 = 2.9 s in all.
  window->Close(WindowCloseReason::button);
}
