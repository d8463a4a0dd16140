#pragma once

#include "engine/motion/Motions.h"
#include "engine/motion/ParticleGraphic.h"
#include "engine/Task.h"
#include "framework/components/ComponentPointerClickHandler.h"
#include "liveops/rating/RateGame.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/windows/BaseDialogWindow.h"

/// One of the stars that the player gives.
class RateGameStar final : public Component {
 public:
  void SetId(uint32_t id) { _id = id; }
  void SetLit(bool isLit) { _star->SetActive(isLit); }
  void PlayEffects();

  // With its place, from 1.

  Event<uint32_t> RollOverEvent;
  Event<uint32_t> RollOutEvent;
  Event<uint32_t> ClickEvent;

  void Start() override;

 private:
  void HandleEnter() { RollOverEvent(_id); }
  void HandleExit() { RollOutEvent(_id); }
  void HandleClick() { ClickEvent(_id); }

  Authored<ComponentPointerClickHandler> _bg{"_bg"};
  Authored<SceneObject> _star{"_star"};
  Authored<ParticleGraphic> _particleFx{"_particleFx"};
  Authored<ParticleGraphic> _particleFx2{"_particleFx2"};
  uint32_t _id = 0;
};

/// A row of stars, of which the player chooses one. First they show what they can do.
class RateGameComponent final : public Component {
 public:
  /// 0 for none.
  uint32_t Value() const { return _value; }

  void Start() override;

 private:
  void Light(uint32_t value);
  void HandleRollOver(uint32_t id);
  void HandleRollOut();
  void HandleClick(uint32_t id);
  void StopDemo();
  Task<> Demonstrate();

  AuthoredList<RateGameStar> _stars{"_stars"};
  Ref<Routine> _demoRoutine;
  uint32_t _value = 0;
};

enum class RateGameWindowState { UNKNOWN_STATE, DEFAULT, NEGATIVE_FEEDBACK, POSITIVE_FEEDBACK };

class RateWindowStateController final : public ComponentWithStates<RateGameWindowState> {};

class RateGameWindowArgs final : public BaseDialogWindowArgs {
 public:
  Ref<RateGameController> Controller;
};

/// Asks how the player likes the game. Who doesn't can say why, who does can tell the store.
class RateGameWindow final : public BaseDialogWindow<RateGameWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/RateGameWindow";

 private:
  void OnShow(RateGameWindowArgs& args) override;
  void HandleCloseButton() override;
  void SetState(RateGameWindowState state);
  void SetBusy(bool isBusy) { _rateGameButton->SetInteractable(!isBusy); }
  void HandleRate();
  void HandleRated(uint32_t rate);
  void OpenStore();
  void OpenFeedbackForm();

  /// Of those who want to know, too.
  Authored<Motions> _motions{"_motions"};
  Authored<RateGameComponent> _rateGameComponent{"_rateGameComponent"};
  Authored<RateWindowStateController> _stateController{"_stateController"};
  Authored<Button> _rateGameButton{"_rateGameButton"};
  Authored<Button> _negativeRateButton{"_negativeRateButton"};
  Authored<Button> _positiveRateButton{"_positiveRateButton"};
};
