#pragma once

#include "engine/motion/Tween.h"
#include "framework/AbstractViewMediator.h"
#include "player/tutorial/TutorialController.h"
#include "player/tutorial/TutorialView.h"
#include "ui/guide/ShapePointer.h"

/// Prepares all that the script shows, and tells the controller when the player has seen a step.
class TutorialViewMediator final
    : public AbstractCozyViewMediator<TutorialModel, TutorialEvents, TutorialController, TutorialView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 protected:
  void OnMade() override;
  void SetupView(const Ref<TutorialView>& view) override;
  void ResetView(const Ref<TutorialView>& view) override;

 private:
  void ShowFighters();
  void PrepareSteps();
  /// While stones fall and somebody strikes, the whole fight is seen.
  void LiftShade();
  /// All but the holes, as soon as that has been seen.
  void Shade(const std::vector<Hole>& holes);
  void PlaceHoles();
  Tween::Setup FadeShade(float from, float to);
  void ShowState(TutorialViewStates state);
  void Begin();

  void GotoNextState() { Controller()->GotoNextState(); }
  void HandleStartCombatClicked();
  void HandleCombatView();
  void HandleGuideView();
  void HandleCombatComplete();
  void HandleShadeGone();

  Tween _delay;
  Tween _shading;
  /// What the present step lights, as on the usual screen.
  std::vector<Hole> _holes;
  double _calmAt = 0;
};
