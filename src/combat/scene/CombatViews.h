#pragma once

#include <deque>

#include "engine/motion/Tween.h"
#include "framework/TweenContainer.h"
#include "ui/progress/ProgressBar.h"

class CanvasGroup;
class GameFieldComponent;
class Image;
class LayoutUpdater;
class Picture;
namespace protocol::combat {
enum StonesTypes : int;
}

/// A line under an animation.
class CombatEventsToast final : public Component {
 public:
  void SetText(std::string text);
  void Show() { GetObject().SetActive(true); }
  void Hide() { GetObject().SetActive(false); }
  /// Slides in.
  void Play();
  float Duration() const { return _duration; }

 private:
  Authored<Text> _textField{"_textField"};
  Authored<CanvasGroup> _canvasGroup{"_canvasGroup"};
  /// How far it comes, with y upward.
  Authored<Vector2> _offset{"_offset", Vector2{0, 220}};
  Authored<float> _duration{"Duration", 1.2f};
  std::optional<Vector2> _rest;
  TweenContainer _tweenContainer;
};

/// Shows what a fighter says, one text after the other.
class PlayerChatBubble final : public Component {
 public:
  /// May have marks.
  void AddText(std::string text);
  /// For good, if it has something to say.
  void Stop();

  void OnDestroy() override { _delayedTween.Kill(); }

 private:
  void ShowNext();

  Authored<Text> _textField{"_textField"};
  Authored<LayoutUpdater> _layoutUpdater{"_layoutUpdater"};
  std::deque<std::string> _textQueue;
  Tween _delayedTween;
  bool _isPlay = false;
};

/// Grows and shrinks without end while it is active.
class PulsatingTweener final : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override { _scaleTween.Kill(); }

 private:
  Authored<Vector2> _to{"_to"};
  /// Seconds for one way.
  Authored<float> _period{"_period", 2};
  Authored<::Ease> _ease{"_ease", ::Ease::LINEAR};
  Tween _scaleTween;
};

/// Shows a loss: the bar falls at once, and what it had lies behind it for a moment. What is won comes the
/// other way round.
class CombatProgressBar : public ProgressBarWithText {
 public:
  void SetValue(float value) override;

 private:
  Authored<FillBar> _scrollbarSeccond{"_scrollbarSeccond"};
  Authored<float> _masterDuration{"_masterDuration", 0.15f};
  Authored<float> _slaveDuration{"_slaveDuration", 0.5f};
  TweenContainer _currentTweens;
};
