#pragma once

#include "combat/scene/ITurnStatePointer.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"

class BackTime;
class Image;
class Text;

/// A dial that empties, with the seconds in its middle. Near its end the number turns red and jumps, and in
/// the player's own turn it ticks.
class TurnClock final : public Component {
 public:
  /// Starts it, in whole seconds. For 0 it stands still.
  void SetDuration(int32_t seconds);
  /// It stands still as it is.
  void Stop();

  Ref<IGameAudio> GameAudio;
  protocol::combat::TurnStates TurnState{};

  /// The time is up.
  Event<> TimeOutEvent;

 private:
  Task<> CountSeconds(Ref<BackTime> backTime);
  Task<> Empty(Ref<BackTime> backTime);
  void Show(float seconds);
  void SetWarningEnabled(bool value);

  Authored<Image> _mask{"_mask"};
  /// Turns with the end of the fill.
  Authored<SceneObject> _edge{"_edge"};
  Authored<Text> _backtimeField{"_backtimeField"};
  Authored<Color> _defaultColor{"_defaultColor", WHITE};
  Authored<Color> _thresholdWarningColor{"_thresholdWarningColor", Color{1, 0, 0, 1}};
  Authored<float> _thresholdWarningValue{"_thresholdWarningValue", 5};
  /// How large a number of the last seconds begins, and how long it takes to rest.
  Authored<float> _displayedValueScale{"_displayedValueScale", 1};
  Authored<float> _scaleDuration{"_scaleDuration", 0.3f};
  Tween _scaleTween;
  Ref<Routine> _timerRoutine;
  Ref<Routine> _edgeRoutine;
  bool _warningEnabled = false;
};

/// A clock between two plates, one for each side.
class TurnStatePointerDefault final : public Component, public ITurnStatePointer {
 public:
  protocol::combat::TurnStates TurnState() const override { return _clock->TurnState; }
  void SetGameAudio(Ref<IGameAudio> audio) override;
  void SetTurnState(protocol::combat::TurnStates state, float timeout) override;
  void Stop() override { _clock->Stop(); }

  void Awake() override;

 private:
  void HandleTimeOut() { TimeOutEvent(); }
  void ShowSides();

  Authored<TurnClock> _clock{"_clock"};
  // Shown while it is the turn of that side.
  Authored<SceneObject> _leftTurnView{"_leftTurnView"};
  Authored<SceneObject> _rightTurnView{"_rightTurnView"};
};
