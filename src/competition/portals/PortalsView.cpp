/*
 * Turns plain numbers and texts into what the portal window's screens show: progress bars,
 * countdowns, tooltips and the monster's level. It asks for no data itself; the caller decides
 * when to fill what.
 */
#include "competition/portals/PortalsView.h"

#include "competition/portals/PortalsMyBets.h"
#include "competition/portals/PortalsRating.h"
#include "competition/portals/PortalsShop.h"
#include "competition/portals/PortalsTotalizator.h"
#include "data/player/UserData.h"
#include "engine/text/Format.h"
#include "framework/locale/GameLocalization.h"
#include "ui/tooltips/TextToolTip.h"

using GameLocalization::GetValue;

void PortalsRewardView::Start() {
  _progressToolTip->SetText(GetValue("PORTALS/HINT/STAGE_WIN"));
  _rewardToolTip->SetText(GetValue("PORTALS/HINT/STAGE_REWARD"));
}

void PortalsRewardView::SetProgress(uint32_t current, uint32_t total) {
  _winBar->SetProgress(static_cast<float>(current), static_cast<float>(total));
  _winBar->SetText(Compose("{0}/{1}", {current, total}));
}

void StageProgressView::SetToolTip(const std::string& text) { _currencyToolTip->SetText(text); }

// A float holds whole numbers exactly only up to 16777216, so the bar may be slightly rounded,
// while the text is made from the integers.
void StageProgressView::SetProgress(uint64_t current, uint64_t total) {
  _stageProgress->SetProgress(static_cast<float>(current), static_cast<float>(total));
  _stageProgress->SetText(Compose("{0}/{1}", {current, total}));
}

void StageCountdown::Show(const Ref<BackTime>& backTime, const std::string& caption) {
  // Decided once, at the call: to hide a countdown that has run out later, this must be called
  // again.
  GetObject().SetActive(backTime->Backtime() > 0);
  _caption->SetText(caption);
  _countdown->SetBackTime(backTime);
}

void PortalsMonsterInfoView::SetLevel(uint32_t level) {
  DifficultyAndLevel().SetText(Compose("{0}: {1}", {GetValue("ARTIFACT/LEVEL"), level}));
}

// NAVIGATION doesn't count, so new stage info leaves a player there where he is.
bool PortalsView::IsAtMonster() const {
  const PortalsState state = CurrentState();
  return state == PortalsState::MONSTER || state == PortalsState::STAGE_WAIT ||
         state == PortalsState::STAGE_NOT_AVAIL;
}

COMPONENT(PortalsRewardView);
COMPONENT(StageProgressView);
COMPONENT(StageCountdown);
COMPONENT(PortalsMonsterInfoView);
COMPONENT(PortalsView);
