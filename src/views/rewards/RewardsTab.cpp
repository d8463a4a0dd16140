/*
 * Animates a tab between its three states. The pointer and SetSelected only change the state;
 * HandleCurrentStateChanged then starts the tweens for the line, the selector and the slide. Each
 * of these has one tween field, and its old tween is killed before a new one is stored, so that no
 * two work on the same value. Init has to come before the first selection, since the slide needs
 * the start position and both parents.
 */
#include "views/rewards/RewardsTab.h"

#include "engine/motion/TweenSequence.h"
#include "engine/ui/RectTransform.h"

COMPONENT(RewardsTab);

namespace {

constexpr float TRANSITION_TIME = 0.5f;
constexpr float GLOW_TIME = 1;
constexpr float X_SHIFT = -90;

}  // namespace

void RewardsTab::Init(Ref<SceneObject> activeParent, Ref<SceneObject> inactiveParent) {
  _startX = GetRect().AnchoredPosition().x;
  _activeParent = activeParent;
  _inactiveParent = inactiveParent;
}

void RewardsTab::SetSelected(bool selected) {
  // _selected changes before the state does, because ChangeParent reads it in the middle of the
  // slide. Setting the same value again starts nothing.
  if (std::exchange(_selected, selected) != selected) {
    SetCurrentState(selected ? RewardsTabState::SELECTED : RewardsTabState::INACTIVE);
  }
}

void RewardsTab::TurnOff() { FadeLine(0); }

void RewardsTab::OnPointerEnter(PointerData&) {
  if (CurrentState() != RewardsTabState::SELECTED) {
    SetCurrentState(RewardsTabState::HIGHLIGHTED);
  }
}

void RewardsTab::OnPointerExit(PointerData&) {
  if (CurrentState() != RewardsTabState::SELECTED) {
    SetCurrentState(RewardsTabState::INACTIVE);
  }
}

void RewardsTab::OnDestroy() {
  for (const Tween& tween : {_lineTweener, _selectorTweener, _moveSequence}) {
    tween.Kill();
  }
}

void RewardsTab::HandleCurrentStateChanged(RewardsTabState from, RewardsTabState to) {
  ComponentWithStates::HandleCurrentStateChanged(from, to);
  switch (to) {
    case RewardsTabState::HIGHLIGHTED:
      // The glow waits for the line to be fully lit.
      FadeLine(1).OnComplete({this, &RewardsTab::StartGlowing});
      break;
    case RewardsTabState::INACTIVE:
      FadeLine(0);
      // Only a selected tab has slid out; one that was merely highlighted has just its line to put
      // out.
      if (from == RewardsTabState::SELECTED) {
        FadeSelector(0);
        Slide(false);
      }
      break;
    case RewardsTabState::SELECTED:
      FadeSelector(1);
      // No glow is chained here, as Slide starts it at its end.
      FadeLine(1);
      Slide(true);
      break;
  }
}

Tween RewardsTab::FadeLine(float alpha) {
  _lineTweener.Kill();
  _lineTweener = Tween::Alpha(_lineSelector, alpha, TRANSITION_TIME);
  return _lineTweener;
}

void RewardsTab::FadeSelector(float alpha) {
  _selectorTweener.Kill();
  _selectorTweener = Tween::Alpha(_selector, alpha, TRANSITION_TIME);
}

void RewardsTab::StartGlowing() {
  _lineTweener.Kill();
  // Swings between the present alpha and 0.5 until FadeLine or OnDestroy kills it.
  _lineTweener = Tween::Alpha(_lineSelector, 0.5f, GLOW_TIME).Loops(Tween::ENDLESS, LoopKind::BACK_AND_FORTH);
}

void RewardsTab::Slide(bool isSelected) {
  _moveSequence.Kill();
  const auto move = [&](float x, bool swings) {
    // The swinging curve goes with the way out when the tab is selected and with the way back when
    // it isn't; the other half is linear.
    return Tween::AnchoredMoveX(*this, x, TRANSITION_TIME).Ease(swings ? Ease::IN_OUT_BACK : Ease::LINEAR);
  };
  TweenSequence sequence;
  // From a start of 200 the tab moves to 110 in half a second, changes its parent there and is
  // back at 200 after another half.
  sequence.Append(move(_startX + X_SHIFT, isSelected));
  sequence.Call({this, &RewardsTab::ChangeParent});
  sequence.Append(move(_startX, !isSelected));
  if (isSelected) {
    sequence.Call({this, &RewardsTab::StartGlowing});
  }
  _moveSequence = sequence;
}

void RewardsTab::ChangeParent() {
  // Decides by the selection at this moment. If that parent is gone, the tab stays under the one
  // it has; keeping the world position avoids a jump.
  if (const auto parent = (_selected ? _activeParent : _inactiveParent).Lock()) {
    GetObject().SetParent(parent.Get(), SceneObject::Keep::WORLD);
  }
}
