/*
 * Moves one tween through time. Each frame Step takes the microseconds since the start and hands
 * them to GoTo, which subtracts the delay, works out the loop and has the derived class show that
 * moment, then makes the calls that are due. A part of a sequence gets GoTo and GoBackTo from
 * there instead of Step. Every way of ending leads to End, which does its work only once.
 */
#include "engine/motion/TweenBody.h"

#include <algorithm>
#include <cmath>

#include "engine/Log.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/Time.h"

namespace detail {

TweenTarget::TweenTarget(const Object* target)
    : _target(target),
      _counted(const_cast<Object*>(target)),
      _sceneObject(target ? dynamic_cast<const SceneObject*>(target->Counted()) : nullptr) {}

bool TweenTarget::IsGone() const {
  // Without a target nothing can be gone. The weak reference is asked first, so the plain scene
  // object pointer is only followed while the object still exists.
  return _target && (!_counted || (_sceneObject && !_sceneObject->IsAlive()));
}

void TweenBody::Start() {
  _startedAt = Time::GameMicros();
  Tweens::Get().Add(this);
}

void TweenBody::SetRealTime() {
  _isReal = true;
  // The two clocks have different readings, so the start has to be taken again from the new one.
  _startedAt = Time::FrameRealMicros();
}

void TweenBody::ApplyIfInstant() {
  if (duration == 0 && delay == 0 && !_hasBegun && !_isPart && !_isEnded && !IsTargetGone()) {
    Ref<Object> alive = _target.Lock();
    // Both flags are for GoTo: it neither begins nor shows again, but still makes the calls.
    _hasBegun = _isApplied = true;
    Guarded([this] {
      Begin();
      Show(0, 0);
    });
  }
}

void TweenBody::Step() {
  if (IsTargetGone() || link.IsGone()) {
    Drop();
    return;
  }
  if (GoTo((_isReal ? Time::FrameRealMicros() : Time::GameMicros()) - _startedAt)) {
    End();
  }
}

int64_t TweenBody::Length() const {
  // A product beyond 64 bits is as good as endless.
  const double played = static_cast<double>(duration) * std::max(loops, 1);
  // The cap of 4e18 stays below the 64-bit limit of about 9.2e18 and leaves room for the delay.
  // With a delay of 100, a duration of 300 and 3 loops the length is 1000.
  return delay + static_cast<int64_t>(std::min(played, 4e18));
}

bool TweenBody::IsOver(int64_t played) const {
  return loops >= 0 && (duration == 0 || played / duration >= std::max(loops, 1));
}

int64_t TweenBody::LoopAt(int64_t played) const {
  // At the very end the division would name a loop too many: 3 loops of 1000 at 3000 give 3, but
  // the last one is 2.
  return IsOver(played) ? std::max(loops, 1) - 1 : played / std::max<int64_t>(duration, 1);
}

void TweenBody::ShowPlayed(int64_t played) {
  const int64_t loop = LoopAt(played);
  // A late frame may overshoot the end, hence the limit. Back and forth with a duration of 1000, a
  // played time of 1300 is loop 1 at 300, shown as 700.
  const int64_t at = std::min(played - loop * duration, duration);
  Show(RunsBackwards(loop) ? duration - at : at, loop);
}

bool TweenBody::GoTo(int64_t elapsed) {
  const int64_t played = elapsed - delay;
  if (_isEnded || played < 0) {
    return false;
  }
  // The calls below may release the target, so it is held until they are through. They may also
  // end this tween, which is why `_isEnded` is asked again before each step.
  Ref<Object> alive = _target.Lock();
  _isRewound = false;
  const bool isOver = IsOver(played);
  // After a fault nothing more is shown, but who waits for the end is told in time.
  if (!_isFaulty) {
    try {
      if (!std::exchange(_hasBegun, true)) {
        Begin();
      }
      if (!std::exchange(_isStartCalled, true)) {
        Guarded([this] { onStart(); });
      }
      if (!_isEnded && !_isApplied) {
        ShowPlayed(played);
      }
    } catch (...) {
      _isFaulty = true;
      Log::Exception(std::current_exception());
    }
  }
  const int64_t loopsDone = LoopAt(played) + (isOver ? 1 : 0);
  if (loopsDone > _loopsDone && !_isEnded) {
    _loopsDone = loopsDone;
    Guarded([this] { onLoop(); });
  }
  if (isOver && !_isEnded && !std::exchange(_hasCompleted, true)) {
    Guarded([this] { onComplete(); });
  }
  return isOver;
}

void TweenBody::GoBackTo(int64_t elapsed) {
  if (_isEnded || !_hasBegun) {
    return;
  }
  const int64_t played = std::max<int64_t>(elapsed - delay, 0);
  // Cleared so that going forward again plays and completes it anew. The start value stays the one
  // read at first, since `_hasBegun` is kept.
  _hasCompleted = false;
  _isRewound = played == 0;
  _loopsDone = played == 0 ? 0 : LoopAt(played);
  Ref<Object> alive = _target.Lock();
  if (!_isFaulty) {
    ShowPlayed(played);
  }
}

void TweenBody::Kill() { End(); }

void TweenBody::Complete() {
  Ref<TweenBody> alive(this);
  if (loops >= 0 && !IsTargetGone() && !link.IsGone()) {
    // The length includes the delay, so GoTo lands exactly on the end of the last loop. An endless
    // tween has no such end and stops where it stands.
    GoTo(Length());
  }
  End();
}

void TweenBody::KillFor(const Object* target) {
  if (_target.Is(target)) {
    Kill();
  }
}

void TweenBody::Drop() {
  onEnd = nullptr;
  End();
}

void TweenBody::End() {
  // Set before anything is called, so a Kill from within HandleEnded or a call returns here at
  // once.
  if (std::exchange(_isEnded, true)) {
    return;
  }
  Ref<TweenBody> alive(this);
  HandleEnded();
  Guarded([this] { onEnd(); });
  // Whoever keeps the handle must not keep alive what the calls belong to.
  for (auto* callback : {&onStart, &onLoop, &onComplete, &onEnd}) {
    *callback = nullptr;
  }
}

float TweenBody::ShareAt(int64_t at) const {
  // Without a length there is nothing to divide by: it stands at its end, or at its start after a
  // sequence went back to before it.
  const double share =
      duration == 0 ? (_isRewound ? 0 : 1) : static_cast<double>(at) / static_cast<double>(duration);
  return ApplyEase(ease, static_cast<float>(share), overshoot);
}

void ValueTween::Show(int64_t at, int64_t) {
  const float share = ShareAt(at);
  TweenValue value;
  for (size_t i = 0; i < value.size(); ++i) {
    value[i] = std::lerp(_from[i], _to[i], share);
  }
  Write(value);
}

}  // namespace detail
