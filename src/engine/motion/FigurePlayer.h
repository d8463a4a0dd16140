#pragma once

#include "engine/motion/Figure.h"
#include "engine/scene/Authored.h"

class Painter;

/// Plays what a figure can do. `FigureRenderer` shows it in the world, `FigureGraphic` on the canvas; either
/// is found as a `FigurePlayer`.
///
/// Something new takes the place of what plays, and is seen in the same frame; the parts of a cut-out figure
/// glide there from where they were left, unless it was stopped. On an inactive object the animation waits.
class FigurePlayer {
 public:
  const Ref<Figure>& GetFigure() const { return _figure; }
  /// It rests in its first pose.
  void SetFigure(Ref<Figure> figure);

  /// The first animation.
  void Play(bool loops);
  /// False, and what plays goes on, if the figure has none of this name.
  bool Play(std::string_view name, bool loops);
  /// Back to the first pose, at rest.
  void Stop();
  /// At rest as it is.
  void Pause() { _isPlaying = false; }
  /// Goes on from there; what has reached its end stays there.
  void Resume();
  bool IsPlaying() const { return _isPlaying; }
  /// What plays or has played last; none without a figure.
  const Figure::Animation* Current() const { return _animation; }
  /// How far it is, in seconds.
  float Elapsed() const { return static_cast<float>(static_cast<double>(_at) / 1e6); }

  float Speed() const { return _speed; }
  void SetSpeed(float speed) { _speed = speed; }

  /// An animation that was to play once has reached its end; never comes for one that was replaced or
  /// stopped.
  Event<> CompletedEvent;

 protected:
  FigurePlayer() = default;
  ~FigurePlayer() = default;

  /// When its object wakes: starts what the template says.
  void Wake();
  /// Now its object is active: the pose that it has is seen in this frame.
  void Appear();
  /// Once a frame.
  void Advance();
  void PaintPose(Painter& painter, const Rect& rect, Color color) const;

  virtual void HandlePoseChanged() {}

 private:
  void Start(const Figure::Animation& animation, bool loops);
  Figure::Moment Now() const;

  Authored<Ref<Figure>> _figure{"_figure"};
  /// What it plays over and over until it is told something else.
  Authored<std::string> _idle{"_plays"};
  Authored<float> _speed{"_speed", 1};
  const Figure::Animation* _animation = nullptr;
  int64_t _at = 0;
  /// Where its parts stood when something new began, and for how long they still glide there.
  Figure::Pose _before;
  int64_t _glide = 0;
  int32_t _appearedIn = -1;
  bool _loops = false;
  bool _isPlaying = false;
  /// Stopped, or not yet played: what begins next begins at once.
  bool _isAtStart = true;
};
