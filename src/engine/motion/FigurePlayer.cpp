/*
 * Moves a position in microseconds through one animation of a figure. Starting and stopping set
 * the position and flags, advancing moves it on and reports a new pose only where the figure looks
 * different, and painting gets it all as a moment. The current animation is a pointer into the
 * figure, so the two have to change together.
 */
#include "engine/motion/FigurePlayer.h"

#include <algorithm>
#include <cmath>

#include "engine/Clock.h"
#include "engine/draw/Painter.h"
#include "engine/Log.h"
#include "engine/Time.h"

namespace {

constexpr int64_t GLIDE = 120'000;

}  // namespace

void FigurePlayer::Wake() {
  // Whoever made the object may have had it play something already.
  if (!_animation) {
    Stop();
    if (*_figure && !_idle->empty()) {
      Play(*_idle, true);
    }
  }
}

void FigurePlayer::SetFigure(Ref<Figure> figure) {
  _figure = std::move(figure);
  // Points into the figure just replaced. Once cleared, Stop picks the first animation of the new
  // one.
  _animation = nullptr;
  Stop();
}

void FigurePlayer::Play(bool loops) {
  if (*_figure) {
    Start((*_figure)->Animations().front(), loops);
  }
}

bool FigurePlayer::Play(std::string_view name, bool loops) {
  const Figure::Animation* animation = *_figure ? (*_figure)->Find(name) : nullptr;
  if (!animation) {
    Log::Warning("There is no animation '" + std::string(name) + "' in the figure '" +
                 (*_figure ? (*_figure)->Name() : "") + "'");
    return false;
  }
  Start(*animation, loops);
  return true;
}

void FigurePlayer::Start(const Figure::Animation& animation, bool loops) {
  // Has to come before the fields below are overwritten, as Now() still describes what played
  // until here, including a glide that isn't over.
  _before = _isAtStart ? Figure::Pose() : (*_figure)->PoseAt(Now());
  _glide = _before.empty() ? 0 : GLIDE;
  _isAtStart = false;
  _animation = &animation;
  _loops = loops;
  _isPlaying = true;
  _at = 0;
  Appear();
}

void FigurePlayer::Stop() {
  if (*_figure && !_animation) {
    _animation = &(*_figure)->Animations().front();
  }
  _isPlaying = false;
  _isAtStart = true;
  _at = _glide = 0;
  HandlePoseChanged();
}

// What was to play once and has ended stands exactly at its length, so it stays at rest.
void FigurePlayer::Resume() { _isPlaying = _animation && (_loops || _at < _animation->micros); }

void FigurePlayer::Appear() {
  _appearedIn = Time::Frame();
  HandlePoseChanged();
}

void FigurePlayer::Advance() {
  // In the frame in which it appears no time passes, so the first pose is really seen.
  if (!_isPlaying || _appearedIn == Time::Frame()) {
    return;
  }
  const int64_t before = _at;
  // A negative speed counts as standing still, not as running backwards.
  const int64_t passed =
      std::llround(static_cast<double>(Clock::Get().DeltaMicros()) * std::max(_speed.Get(), 0.0f));
  _at += passed;
  _glide = std::max<int64_t>(_glide - passed, 0);
  const bool isOver = _at >= _animation->micros;
  if (isOver) {
    // Keeps what went beyond the end, so loops don't lose time: at 513,333 of 500,000 it goes on
    // from 13,333.
    _at = _loops ? _at % _animation->micros : _animation->micros;
    _isPlaying = _loops;
  }
  if (!(*_figure)->IsSame(*_animation, before, _at)) {
    HandlePoseChanged();
  }
  // Comes last, because a handler may start something new, which nothing here must overwrite
  // afterwards.
  if (isOver && !_loops) {
    CompletedEvent();
  }
}

Figure::Moment FigurePlayer::Now() const {
  constexpr int64_t SOON = 2'000'000 / 60;
  const int64_t next = _at + std::llround(static_cast<double>(SOON) * std::max(_speed.Get(), 0.0f));
  // If it is paused, or would pass the end without looping, it counts as resting and `next` equals
  // `at`.
  const bool goesOn = _isPlaying && (_loops || next < _animation->micros);
  return {.animation = _animation,
          .at = _at,
          .next = goesOn ? next % _animation->micros : _at,
          .before = &_before,
          .isLeft = static_cast<float>(_glide) / GLIDE};
}

void FigurePlayer::PaintPose(Painter& painter, const Rect& rect, Color color) const {
  if (_animation) {
    const Painter::Saved saved(painter);
    painter.Tint(color);
    (*_figure)->Paint(painter, rect, Now());
  }
}

COMPONENT_INTERFACE(FigurePlayer);
