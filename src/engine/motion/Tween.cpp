/*
 * Implements the tween handle. A Setup takes over a new body, sets its length and starts it; the
 * chained calls then change that same body, and the Setup's destructor lets one without length
 * take effect. Calls on an empty handle do nothing.
 */
#include "engine/motion/Tween.h"

#include <algorithm>

#include "engine/motion/Tweens.h"
#include "engine/scene/Component.h"
#include "engine/Time.h"
#include "engine/ui/RectTransform.h"

namespace {

using detail::TweenBody;

/// A span of time and nothing more.
class EmptyTween final : public TweenBody {
 private:
  void Show(int64_t, int64_t) override {}
};

}  // namespace

Tween::Setup::Setup(TweenBody* body, float duration) : Tween(body) {
  _body->duration = std::max<int64_t>(Time::ToMicros(duration), 0);
  _body->Start();
}
// Runs at the end of the full statement, so ApplyIfInstant sees a chained Delay.
Tween::Setup::~Setup() { _body->ApplyIfInstant(); }

Tween::Place::Place(const Component& component) : _object(component.GetObject()) {}
Tween::Place::Place(const RectTransform& rect) : _object(rect.GetObject()) {}

const Tween& Tween::Ease(::Ease ease, float overshoot) const {
  if (_body) {
    _body->ease = ease;
    _body->overshoot = overshoot;
  }
  return *this;
}

const Tween& Tween::Delay(float seconds) const {
  if (_body) {
    _body->delay = std::max<int64_t>(Time::ToMicros(seconds), 0);
  }
  return *this;
}

const Tween& Tween::Loops(int count, LoopKind kind) const {
  if (_body) {
    _body->loops = count;
    _body->loopKind = kind;
  }
  return *this;
}

const Tween& Tween::RealTime() const {
  if (_body) {
    _body->SetRealTime();
  }
  return *this;
}

const Tween& Tween::Link(const Object& object) const {
  if (_body) {
    _body->link = detail::TweenTarget(&object);
  }
  return *this;
}

namespace {

void SetCall(const Ref<TweenBody>& body, Callback<void()> TweenBody::*call, Callback<void()> callback) {
  // An ended tween takes no callback, so what it captured is not stored.
  if (body && !body->IsEnded()) {
    body.Get()->*call = std::move(callback);
  }
}

}  // namespace

const Tween& Tween::OnStart(Callback<void()> callback) const {
  SetCall(_body, &TweenBody::onStart, std::move(callback));
  return *this;
}
const Tween& Tween::OnComplete(Callback<void()> callback) const {
  SetCall(_body, &TweenBody::onComplete, std::move(callback));
  return *this;
}
const Tween& Tween::OnEnd(Callback<void()> callback) const {
  SetCall(_body, &TweenBody::onEnd, std::move(callback));
  return *this;
}

void Tween::Kill() const {
  if (IsRunning()) {
    // A second Ref holds the body during the call, since a callback may overwrite the very handle
    // this runs on.
    Ref<TweenBody>(_body)->Kill();
  }
}

void Tween::Complete() const {
  if (IsRunning()) {
    Ref<TweenBody>(_body)->Complete();
  }
}

void Tween::KillAll(const Object& target) { Tweens::Get().KillAll(target); }

Tween DelayedCall(float seconds, Callback<void()> callback) {
  // The temporary Setup is gone before the callback is set, so 0 seconds cannot call it in here.
  // Using onLoop leaves onComplete free for the caller.
  const Tween call = Tween::Setup(new EmptyTween, seconds);
  call._body->onLoop = std::move(callback);
  return call;
}
