/*
 * Shows medals as bonuses in two windows that share one renderer: the first offers a single bonus
 * for a film, the second lists several. Data reaches the renderer through SetData, and
 * HandleDataChanged turns it into rewards and a time. The offer window also listens to the
 * placement's events and asks the controller again whether a film is left.
 */
#include "liveops/ads/BattleBonusesAdWindow.h"

#include "data/medals/MedalData.h"
#include "data/rewards/RewardInfoExt.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/TimeUtils.h"
#include "protocol/DicPlayer.pb.h"
#include "ui/progress/BacktimeView.h"
#include "views/rewards/RewardsRender.h"

using GameLocalization::GetValue;

void BattleBonusesBonusRenderer::HandleDataChanged() {
  if (Data()) {
    const auto& medal = Data()->FirstRankMedal()->Data();
    _rewardsRender->SetRewards(RewardInfoExt::ToRewardDataArray(medal->rewards())).Render();
  }
  RenderDuration();
}

void BattleBonusesBonusRenderer::RenderDuration() {
  // A running time wins over the medal's fixed duration. Without data the time is null and the
  // duration 0, so the time view is hidden.
  const auto left = Data() ? Data()->Backtime() : Ref<BackTime>();
  const uint64_t duration = Data() ? Data()->FirstRankMedal()->Data()->duration() : 0;
  _backtimeView->GetObject().SetActive(left || duration);
  _backtimePrefix->SetText(GetValue(left ? "AD/ATTACK_MONSTER_BONUS/ACTIVE_BONUS_PREFIX"
                                         : "AD/ATTACK_MONSTER_BONUS/INACTIVE_BONUS_PREFIX"));
  if (left) {
    _backtimeView->SetBackTime(left);
  } else {
    // The duration is in milliseconds: 90000 is formatted as 90 seconds, and as fixed text it
    // doesn't count down.
    _backtimeView->SetCustomStaticText(TimeUtils::Format(TimeUtils::MsToSec(duration)));
  }
}

void BattleBonusesAdWindow::OnShow(BattleBonusesAdWindowArgs& args) {
  BaseDialogWindow::OnShow(args);
  Listen(_watchButton, &Button::ClickedEvent, {this, &BattleBonusesAdWindow::HandleWatch});
  Listen(args.Events, &ads::BattleBonusesAdEvents::AdAvailabilityPossiblyChangedEvent,
         {this, &BattleBonusesAdWindow::HandleMayHaveChanged});
}

void BattleBonusesAdWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  _battleBonusesBonusRenderer->SetData(WindowArgs()->BonusMedalData);
}

void BattleBonusesAdWindow::HandleWatch() { WindowArgs()->Controller->ShowAd(0); }

// The event says merely that something may have changed, so the answer is asked for anew before
// anything closes.
void BattleBonusesAdWindow::HandleMayHaveChanged() { Routine::Start(CloseWithoutAd(this)); }

// Static, with the window as a parameter: the coroutine keeps its own reference across the wait
// instead of leaning on `this`.
Task<> BattleBonusesAdWindow::CloseWithoutAd(Ref<BattleBonusesAdWindow> window) {
  if (!co_await window->WindowArgs()->Controller->IsAdAvailable()) {
    window->Close(WindowCloseReason::unknown);
  }
}

void BattleBonusesAdBonusWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  for (const auto& bonus : WindowArgs()->BonusMedalsData) {
    _bonusRendererTemplate.Make(_bonusesContainer.Get())->SetData(bonus);
  }
}

COMPONENT(BattleBonusesBonusRenderer);
COMPONENT(BattleBonusesAdWindow);
COMPONENT(BattleBonusesAdBonusWindow);
