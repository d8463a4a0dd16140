/*
 * Small moving parts for the scene of a fight: a line that slides in, a queue of chat texts, an
 * endless pulse and a bar with a second one behind it. Each holds on to its running tweens so that
 * they can be stopped.
 */
#include "combat/scene/CombatViews.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/FillBar.h"
#include "engine/ui/Text.h"
#include "ui/layout/LayoutUpdater.h"

namespace {

/// How long a text of a fighter is seen.
constexpr float DISPLAY_DURATION = 4.5f;

}  // namespace

void CombatEventsToast::SetText(std::string text) { _textField->SetText(text); }

void CombatEventsToast::Play() {
  _tweenContainer.StopAllTweens();
  // One that is played again while it moves still ends in its place.
  if (!_rest) {
    _rest = GetRect().AnchoredPosition();
  }
  // With the default offset it starts 220 below its place.
  GetRect().SetAnchoredPosition(*_rest - *_offset);
  _canvasGroup->SetAlpha(0);
  _tweenContainer.AddTween(Tween::AnchoredMove(*this, *_rest, _duration).Ease(Ease::OUT_QUINT));
  _tweenContainer.AddTween(Tween::Alpha(_canvasGroup, 1, _duration));
}

void PlayerChatBubble::AddText(std::string text) {
  _textQueue.push_back(std::move(text));
  if (!_isPlay) {
    ShowNext();
  }
}

// Calls itself through the delayed call until the queue is empty: three texts take 13.5 seconds.
// The last call hides the bubble and clears the flag, without which AddText would only queue.
void PlayerChatBubble::ShowNext() {
  _isPlay = !_textQueue.empty();
  GetObject().SetActive(_isPlay);
  if (!_isPlay) {
    return;
  }
  _textField->SetText(_textQueue.front());
  _textQueue.pop_front();
  _layoutUpdater->Rebuild();
  _delayedTween = DelayedCall(DISPLAY_DURATION, {this, &PlayerChatBubble::ShowNext}).RealTime();
}

// The flag stays set if a text was showing, so later ones are queued but never start the bubble
// again.
void PlayerChatBubble::Stop() {
  GetObject().SetActive(false);
  _delayedTween.Kill();
}

void PulsatingTweener::OnEnable() {
  _scaleTween = Tween::Scale(*this, {_to->x, _to->y, 1}, _period)
                    .Ease(_ease)
                    .Loops(Tween::ENDLESS, LoopKind::BACK_AND_FORTH);
}

// From 0.8 to 0.5 the bar itself takes the short master duration and the second one the longer
// slave duration; from 0.5 to 0.8 they swap.
void CombatProgressBar::SetValue(float value) {
  _currentTweens.StopAllTweens();
  const bool isGain = value > Value();
  _currentTweens.AddTween(Tween::Number(this, Value(), value, isGain ? _slaveDuration : _masterDuration,
                                        &CombatProgressBar::Fill));
  _currentTweens.AddTween(Tween::Value(_scrollbarSeccond, value, isGain ? _masterDuration : _slaveDuration));
}

COMPONENT(CombatEventsToast);
COMPONENT(PlayerChatBubble);
COMPONENT(PulsatingTweener);
COMPONENT(CombatProgressBar);
