#pragma once

#include <type_traits>
#include <vector>

#include "engine/motion/TweenBody.h"

class Component;
class RectTransform;
class SceneObject;
class TweenSequence;

/// Which way a rotation takes: at most half a turn, through all given degrees, or that much further.
enum class Turn : uint8_t { SHORTEST, ABSOLUTE, ADDED };

/// One curve of a path: it leaves towards the first control point and arrives from the second.
struct BezierCurve {
  Vector3 to;
  Vector3 firstControl;
  Vector3 secondControl;
};

/// A change of something over time, started by one of the functions below and then described further:
///
///     Tween::Alpha(_group, 0, 0.3f).Ease(Ease::IN_OUT_QUAD).OnComplete({this, &Toast::HandleHidden});
///     _pulse = Tween::Scale(*this, 1.2f, 0.7f).Loops(Tween::ENDLESS, LoopKind::BACK_AND_FORTH);
///     _pulse.Kill();
///
/// This is only a handle: a tween runs on when nobody keeps it, and an empty or ended one takes any call. It
/// ends silently with its target. All tweens step once a frame in the order of their start, before routines;
/// of several on one target the latest has the last word. A duration of 0 sets the end value at once, and
/// completes with the next step.
class Tween {
 public:
  static constexpr int ENDLESS = -1;

  class Setup;
  class Place;

  Tween() = default;
  // Copied, never moved: a Setup that is kept as a Tween still has its own end to see to.
  Tween(const Tween&) = default;
  Tween& operator=(const Tween&) = default;

  // What moves a scene object takes it, one of its components, its rectangle or a reference to one of these.

  static Setup Move(const Place& object, Vector3 to, float duration);
  static Setup MoveX(const Place& object, float to, float duration);
  static Setup MoveY(const Place& object, float to, float duration);
  static Setup MoveZ(const Place& object, float to, float duration);
  static Setup LocalMove(const Place& object, Vector3 to, float duration);
  static Setup LocalMoveX(const Place& object, float to, float duration);
  static Setup LocalMoveY(const Place& object, float to, float duration);
  /// Along curves that begin where the object stands, at an even speed.
  static Setup MoveAlong(const Place& object, std::vector<BezierCurve> path, float duration);
  static Setup Scale(const Place& object, Vector3 to, float duration);
  static Setup Scale(const Place& object, float to, float duration);
  static Setup ScaleX(const Place& object, float to, float duration);
  static Setup ScaleY(const Place& object, float to, float duration);
  static Setup Rotate(const Place& object, float degrees, float duration, Turn turn = Turn::SHORTEST);
  static Setup LocalRotate(const Place& object, float degrees, float duration, Turn turn = Turn::SHORTEST);
  /// The anchored position on the canvas.
  static Setup AnchoredMove(const Place& object, Vector2 to, float duration);
  static Setup AnchoredMoveX(const Place& object, float to, float duration);
  static Setup AnchoredMoveY(const Place& object, float to, float duration);
  /// The size delta on the canvas.
  static Setup Size(const Place& object, Vector2 to, float duration);
  static Setup Width(const Place& object, float to, float duration);
  static Setup Height(const Place& object, float to, float duration);
  /// Swings the local pose out by this much and back to rest, changing sides about `vibrato` times a second;
  /// `elasticity` (0 to 1) is how far it swings to the other side.
  static Setup PunchPosition(const Place& object, Vector3 by, float duration, int vibrato = 10,
                             float elasticity = 1);
  static Setup PunchRotation(const Place& object, float degrees, float duration, int vibrato = 10,
                             float elasticity = 1);

  // These take an object or a reference to one.

  /// Whatever has an alpha, or a colour with one.
  template <class T>
  static Setup Alpha(T&& target, float to, float duration);
  template <class T>
  static Setup Color(T&& target, ::Color to, float duration);
  /// How much of an image is shown.
  template <class T>
  static Setup Fill(T&& target, float to, float duration);
  /// Of a scrollbar, slider or bar.
  template <class T>
  static Setup Value(T&& target, float to, float duration);
  /// A number, vector or colour by its getter and setter:
  /// `Tween::To(camera, &Camera::FieldOfView, &Camera::SetFieldOfView, 30, 2)`.
  template <class T, class Get, class Set, class V>
  static Setup To(T&& target, Get get, Set set, V to, float duration);
  /// Hands a number to `set`, a member function of the owner or a lambda, with which it lives:
  /// `Tween::Number(this, 0, 1, 0.5f, &Flight::ShowProgress)`.
  template <class T, class F>
  static Setup Number(T&& owner, float from, float to, float duration, F set);

  // How it runs.

  const Tween& Ease(::Ease ease, float overshoot = DEFAULT_OVERSHOOT) const;
  /// The start value is read when the delay is over.
  const Tween& Delay(float seconds) const;
  const Tween& Loops(int count, LoopKind kind = LoopKind::RESTART) const;
  /// Real time instead of game time.
  const Tween& RealTime() const;
  /// Ends it silently with this scene object or component too.
  const Tween& Link(const Object& object) const;

  const Tween& OnStart(Callback<void()> callback) const;
  const Tween& OnComplete(Callback<void()> callback) const;
  /// Comes last, after completion as well as when it was killed.
  const Tween& OnEnd(Callback<void()> callback) const;

  // How it ends.

  bool IsRunning() const { return _body && !_body->IsEnded(); }
  /// Leaves the value as it is and completes nothing.
  void Kill() const;
  /// Jumps to the end and completes inside the call; an endless one is just killed.
  void Complete() const;
  /// All that change this very component. Position, rotation, scale and size belong to the scene object.
  static void KillAll(const Object& target);

 protected:
  explicit Tween(detail::TweenBody* body) : _body(Ref<detail::TweenBody>::Adopt(body)) {}

  friend class TweenSequence;
  friend Tween DelayedCall(float seconds, Callback<void()> callback);

  Ref<detail::TweenBody> _body;
};

/// A tween that is just being described. At the end of the statement one of length 0 takes effect, unless a
/// delay was added or a sequence took it.
class Tween::Setup final : public Tween {
 public:
  Setup(detail::TweenBody* body, float duration);
  Setup(const Setup&) = delete;
  ~Setup();
};

/// The scene object behind whatever a caller has at hand.
class Tween::Place {
 public:
  Place(SceneObject& object) : _object(object) {}
  Place(const Component& component);
  Place(const RectTransform& rect);
  template <class P>
  requires requires(const P& pointer) { *pointer; }
  Place(const P& pointer) : Place(*pointer) {}

  SceneObject& Object() const { return _object; }

 private:
  SceneObject& _object;
};

/// Calls once, so many seconds from now: for 0 with the next step of the tweens, never inside this call. It
/// is a tween without a value, so it can be killed, counted in real time, linked to an object, or repeated:
/// `_timeout = DelayedCall(5, {this, &Queue::HandleTimeout}).RealTime();`
Tween DelayedCall(float seconds, Callback<void()> callback);

namespace detail {

template <class T>
auto& Pointee(T& target) {
  if constexpr (requires { *target; }) {
    return *target;
  } else {
    return target;
  }
}

}  // namespace detail

template <class T, class Get, class Set, class V>
Tween::Setup Tween::To(T&& target, Get get, Set set, V to, float duration) {
  auto& object = detail::Pointee(target);
  using Object = std::remove_reference_t<decltype(object)>;
  using Value = std::remove_cvref_t<std::invoke_result_t<Get, Object&>>;
  return {new detail::PropertyTween<Object, Get, Set, Value>(object, get, set, Value(to)), duration};
}

template <class T, class F>
Tween::Setup Tween::Number(T&& owner, float from, float to, float duration, F set) {
  auto& object = detail::Pointee(owner);
  using Object = std::remove_reference_t<decltype(object)>;
  return {new detail::NumberTween<Object, F>(object, from, to, std::move(set)), duration};
}

template <class T>
Tween::Setup Tween::Alpha(T&& target, float to, float duration) {
  using Object = std::remove_reference_t<decltype(detail::Pointee(target))>;
  if constexpr (requires(Object & object) { object.SetAlpha(to); }) {
    return To(
        target, [](Object& object) { return object.Alpha(); },
        [](Object& object, float alpha) { object.SetAlpha(alpha); }, to, duration);
  } else {
    return To(
        target, [](Object& object) { return object.GetColor().a; },
        [](Object& object, float alpha) { object.SetColor(object.GetColor().WithAlpha(alpha)); }, to,
        duration);
  }
}

template <class T>
Tween::Setup Tween::Color(T&& target, ::Color to, float duration) {
  using Object = std::remove_reference_t<decltype(detail::Pointee(target))>;
  return To(
      target, [](Object& object) { return object.GetColor(); },
      [](Object& object, ::Color color) { object.SetColor(color); }, to, duration);
}

template <class T>
Tween::Setup Tween::Fill(T&& target, float to, float duration) {
  using Object = std::remove_reference_t<decltype(detail::Pointee(target))>;
  return To(target, &Object::FillAmount, &Object::SetFillAmount, to, duration);
}

template <class T>
Tween::Setup Tween::Value(T&& target, float to, float duration) {
  using Object = std::remove_reference_t<decltype(detail::Pointee(target))>;
  return To(target, &Object::Value, &Object::SetValue, to, duration);
}
