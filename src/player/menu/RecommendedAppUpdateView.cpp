/*
 * Animates the update marker according to its state and writes the download's progress as a
 * percentage.
 */
#include "player/menu/RecommendedAppUpdateView.h"

#include <cmath>

#include "engine/ui/Text.h"

COMPONENT(MarkerView);
COMPONENT(RecommendedAppUpdateView);

void MarkerView::HandleCurrentStateChanged(RecommendedAppUpdateViewState fromState,
                                           RecommendedAppUpdateViewState toState) {
  ComponentWithStates::HandleCurrentStateChanged(fromState, toState);
  // The old pulse is ended and the scale put back in each state, or a marker stopped halfway would
  // stay small.
  _scaleTween.Kill();
  GetObject().SetLocalScale(1);
  if (toState == RecommendedAppUpdateViewState::ReadyToInstall) {
    _scaleTween = Tween::Scale(*this, 0.6f, 0.7f).Loops(Tween::ENDLESS, LoopKind::BACK_AND_FORTH);
  }
}

void RecommendedAppUpdateView::SetValue(float value) {
  _value = value;
  if (_progressTextFiled) {
    _progressTextFiled->GetObject().SetActive(value > 0);
    // Rounded up, so a download that has just begun reads 1% and not 0%: 0.001 gives 1, 0.421
    // gives 43. At zero the text is hidden.
    _progressTextFiled->SetText(std::to_string(static_cast<int>(std::ceil(value * 100))) + "%");
  }
}
