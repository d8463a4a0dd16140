/*
 * Declares the menu's offer of a game update. `AppUpdateRecommended` drives the view through
 * `IAppUpdateView` and `IProgress`; the view passes states on to its marker, keeps the progress,
 * and reports presses through `ClickedEvent`. It decides nothing about the update itself.
 */
#pragma once

#include "app/update/AppUpdateRecommended.h"
#include "engine/motion/Tween.h"
#include "engine/ui/PointerHandlers.h"
#include "ui/progress/ProgressBar.h"
#include "ui/states/ComponentWithStates.h"

// Only `ReadyToInstall` pulses; in the other two the marker rests at full scale.
enum class RecommendedAppUpdateViewState { Idle, ReadyToInstall, InProgress };

/// Pulses while the player can install what was downloaded.
class MarkerView final : public ComponentWithStates<RecommendedAppUpdateViewState> {
 public:
  // The pulse repeats endlessly, so it must be ended before its target is gone.
  void OnDestroy() override { _scaleTween.Kill(); }

 private:
  void HandleCurrentStateChanged(RecommendedAppUpdateViewState fromState,
                                 RecommendedAppUpdateViewState toState) override;

  // Holds the running pulse, so that the next state or the destruction can stop it.
  Tween _scaleTween;
};

/// Where the menu offers an update of the game, and shows how far its download is.
class RecommendedAppUpdateView final : public Component,
                                       public IAppUpdateView,
                                       public IProgress,
                                       public IPointerClickHandler {
 public:
  void SetShown(bool isShown) override { GetObject().SetActive(isShown); }
  void ShowIdle() override { _marker->SetCurrentState(RecommendedAppUpdateViewState::Idle); }
  void ShowReadyToInstall() override {
    _marker->SetCurrentState(RecommendedAppUpdateViewState::ReadyToInstall);
  }
  void ShowInProgress() override { _marker->SetCurrentState(RecommendedAppUpdateViewState::InProgress); }

  float Value() const override { return _value; }
  void SetValue(float value) override;

  // A press is reported in any state; what it means is up to the listener.
  void OnPointerClick(PointerData&) override { ClickedEvent(); }

 private:
  // May be absent from the prefab, which is why `SetValue` checks it.
  Authored<Text> _progressTextFiled{"_progressTextFiled", Field::MAY_MISS};
  Authored<MarkerView> _marker{"_marker"};
  // Kept here and not read back from the text, which may be absent and holds a rounded number.
  float _value = 0;
};
