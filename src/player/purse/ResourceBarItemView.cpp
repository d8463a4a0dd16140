/*
 * Keeps one resource's counter, its animated changes, its pointer reactions and its tooltip. A
 * change goes into a queue; HandleQueue takes one out, starts the number rolling and floats a
 * pooled delta view, then blocks itself for a short while before the next. Several views can thus
 * be afloat at once, while there is a single roll. Completed views return to the pool, and the
 * counter's width is held from the first view until the last is gone.
 */
#include "player/purse/ResourceBarItemView.h"

#include <algorithm>

#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rows/DicAssetsExt.h"
#include "data/tables/DictExt.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/StringUtils.h"
#include "framework/text/TimeUtils.h"
#include "framework/time/BackTime.h"
#include "protocol/DicAssets.pb.h"
#include "session/accounts/AccountsModel.h"
#include "session/managers/AccountsManager.h"
#include "session/user/UserManager.h"

COMPONENT(ResourceBarItemView);
COMPONENT(EnergyBarItemView);

void ResourceBarItemView::Awake() {
  _deltaViewPool = Make<SceneObjectPool<ResourceBarDeltaView>>(_deltaTemplate, *_animationContainer);
}

void ResourceBarItemView::Init(const Ref<IGame>& game) {
  _game = game;
  _resourcesDic = DictExt::GetResourcesDic(game->Get<IDictProvider>()->D(), _resource);
  if (_resourcesDic) {
    _iconValueView->SetIconAssetId(ResourcesDicExt::GetIconForResourceBar64AssetId(*_resourcesDic));
  }
}

void ResourceBarItemView::SetValue(double value) {
  _value = value;
  _iconValueView->SetValue(StringUtils::GetShortNumberString2(value));
}

// Changes

void ResourceBarItemView::ShowDeltaAnimation(double delta, double newAmount) {
  _deltaQueue.push_back({.TargetAmount = newAmount, .DeltaAmount = delta});
  HandleQueue();
}

void ResourceBarItemView::HandleQueue() {
  // A change that comes during the pause stays queued, and HandleNextMayCome picks it up.
  if (_blockTween.IsRunning() || _deltaQueue.empty()) {
    return;
  }
  const ResourceDeltaData data = _deltaQueue.front();
  _deltaQueue.pop_front();
  const float duration = _defaultDuration + 1;
  ChangeValueSmooth(data.TargetAmount, duration);

  const auto view = _deltaViewPool->Get();
  view->SetLook(_iconValueView->TextColor(), _iconValueView->ShowCloud());
  view->SetIconAssetId(_iconValueView->IconAssetId());
  view->GetObject().SetActive(true);
  view->CompletedEvent += {this, &ResourceBarItemView::HandleDeltaCompleted};
  view->Show(data.DeltaAmount, duration);
  // Tested before the new view is added, so the width is held once per run of changes and not
  // again for views that overlap.
  if (_currentViews.empty()) {
    HoldWidth(true);
  }
  _currentViews.push_back(view);
  _blockTween = DelayedCall(_minTimeBetweenGenerateDeltaView, {this, &ResourceBarItemView::HandleNextMayCome})
                    .RealTime()
                    .Link(*this);
}

void ResourceBarItemView::HandleNextMayCome() {
  // Cleared first, so that HandleQueue's check doesn't find the very call that is now ending.
  _blockTween = {};
  HandleQueue();
}

void ResourceBarItemView::HandleDeltaCompleted(ResourceBarDeltaView& view) {
  // A reference of its own, as the view is about to be erased from the list that holds it.
  const Ref<ResourceBarDeltaView> shown(&view);
  // HandleQueue subscribes again each time it takes a view from the pool, so a handler left here
  // would make a reused view complete twice.
  shown->CompletedEvent.Clear();
  shown->Stop();
  shown->GetObject().SetActive(false);
  std::erase(_currentViews, shown);
  _deltaViewPool->Release(shown);
  if (_currentViews.empty()) {
    HoldWidth(false);
  }
}

void ResourceBarItemView::DisposeAnimations() {
  _changeValueSmoothTweener.Kill();
  _blockTween.Kill();
  _deltaQueue.clear();
  // Goes through a copy because HandleDeltaCompleted erases from _currentViews.
  for (const auto& view : std::vector(_currentViews)) {
    HandleDeltaCompleted(*view);
  }
}

void ResourceBarItemView::ChangeValueSmooth(double target, float duration) {
  _changeValueSmoothTweener.Kill();
  _rollTarget = target;
  // Measured from the number shown now, not from the previous target, so a roll that interrupts
  // another goes on without a jump.
  _rollDelta = target - _value;
  _changeValueSmoothTweener =
      Tween::Number(this, 1, 0, duration, &ResourceBarItemView::ShowRoll).Ease(Ease::OUT_QUAD);
}

// The share runs from 1 down to 0. From 100 to 150 the delta is 50: share 1 shows 100, 0.5 shows
// 125 and 0 shows exactly 150.
void ResourceBarItemView::ShowRoll(float share) { SetValue(_rollTarget - _rollDelta * share); }

// Fixes the width at its present size so that the rolling digits don't resize the item, and later
// puts the authored style back. Calls must alternate: holding twice in a row would save the held
// width as the free one.
void ResourceBarItemView::HoldWidth(bool isHeld) {
  BoxStyle& style = GetRect().Style();
  if (isHeld) {
    _freeWidth = style.width;
  }
  style.width = isHeld ? GetRect().Size().x : _freeWidth;
  GetRect().MarkForRebuild();
}

// The finger

void ResourceBarItemView::SetIsInteractive(bool isInteractive) {
  _isInteractive = isInteractive;
  if (!isInteractive) {
    _iconTween.Kill();
    // Reset at once, since ScaleIcon ignores the pointer's exit from now on and the icon would
    // stay enlarged.
    Icon().SetLocalScale(1);
  }
}

void ResourceBarItemView::OnPointerClick(PointerData&) {
  if (_isInteractive) {
    ClickEvent(_resource);
  }
}
void ResourceBarItemView::OnPointerEnter(PointerData&) { ScaleIcon(1.15f, 0.1f, Ease::IN_QUAD, 0); }
void ResourceBarItemView::OnPointerExit(PointerData&) { ScaleIcon(1, 0.4f, Ease::OUT_QUAD, 0.1f); }

void ResourceBarItemView::ScaleIcon(float scale, float seconds, Ease ease, float delay) {
  if (_isInteractive) {
    _iconTween.Kill();
    _iconTween = Tween::Scale(Icon(), scale, seconds).Ease(ease).Delay(delay);
  }
}

// The tooltip

Ref<BaseToolTipData> ResourceBarItemView::GetData() {
  // Without a row there is no description to show, so the tooltip is the full number, which the
  // counter itself shortens.
  if (!_resourcesDic) {
    return Make<ToolTipData<std::string>>(BaseToolTipData::DEFAULT_ID,
                                          StringUtils::GetNumberStringWithSpaces(_value));
  }
  const auto user = _game->Get<UserManager>()->User();
  const auto limit = _game->Get<AccountsManager>()->Model()->TradeAccount->GetBalanceLimit(*user);
  const std::string text = limit ? ResourcesDicExt::GetLimitToolTipText(*_resourcesDic)
                                 : ResourcesDicExt::GetUnlimitToolTipText(*_resourcesDic);
  return Make<ToolTipData<std::string>>(
      BaseToolTipData::DEFAULT_ID,
      ResourcesDicExt::GetDescription(*_resourcesDic) + "<br>" +
          FillToolTip(text, limit ? ResourceSetExt::GetValue(*limit, _resource) : 0));
}

std::string ResourceBarItemView::FillToolTip(std::string text, double limit) const {
  return StringExt::Replacer(std::move(text), {{"current", StringUtils::GetNumberStringWithSpaces(_value)},
                                               {"total", StringUtils::GetNumberStringWithSpaces(limit)}});
}

std::string EnergyBarItemView::FillToolTip(std::string text, double limit) const {
  const auto status = GetGame()->Get<UserManager>()->Model()->CurrentEnergyRegenStatus();
  const float seconds = status->EnergyRecoveryBacktime()->Backtime();
  // Left empty when no time remains, so the placeholder below vanishes from the text instead of
  // showing a zero time.
  const std::string next =
      seconds > 0
          ? StringExt::ReplaceTag(GameLocalization::GetTranslation("TOOL_TIP/ENERGY_RECOVERY_BACKTIME"),
                                  "backtime", TimeUtils::Format(seconds))
          : "";
  return StringExt::Replacer(std::move(text),
                             {{"curEnergy", StringUtils::GetNumberStringWithSpaces(Value())},
                              {"maxEnergy", StringUtils::GetNumberStringWithSpaces(status->MaxEnergy())},
                              {"limit", StringUtils::GetNumberStringWithSpaces(limit)},
                              {"energy_recover_backtime_row", next}});
}
