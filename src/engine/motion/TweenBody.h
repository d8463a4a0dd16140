#pragma once

#include <array>
#include <cstdint>

#include "engine/Callback.h"
#include "engine/Geometry.h"
#include "engine/motion/Ease.h"

class SceneObject;

/// Whether each loop starts at the beginning again, or every second one runs backwards.
enum class LoopKind : uint8_t { RESTART, BACK_AND_FORTH };

namespace detail {

/// What a tween changes, or what else ends it: a scene object, a component or any other object.
class TweenTarget {
 public:
  TweenTarget() = default;
  explicit TweenTarget(const Object* target);

  bool IsSet() const { return _target; }
  /// There was one, and it has ended.
  bool IsGone() const;
  bool Is(const Object* target) const { return _target == target && _counted; }
  Ref<Object> Lock() const { return _counted.Lock(); }

 private:
  const Object* _target = nullptr;
  Weak<Object> _counted;
  const SceneObject* _sceneObject = nullptr;
};

/// The running part of a tween: its times, its calls and, in derived classes, what it changes.
class TweenBody : public Object {
 public:
  // Times in microseconds.
  int64_t delay = 0;
  int64_t duration = 0;
  /// Below 0: endless.
  int32_t loops = 1;
  LoopKind loopKind = LoopKind::RESTART;
  Ease ease = DEFAULT_EASE;
  float overshoot = DEFAULT_OVERSHOOT;
  TweenTarget link;
  Callback<void()> onStart;
  Callback<void()> onComplete;
  Callback<void()> onEnd;

  /// At the end of each loop; several that end in one frame count once.
  Callback<void()> onLoop;

  /// Joins the running tweens.
  void Start();
  /// Counts real time from now on.
  void SetRealTime();
  /// Sets the end value of a tween without any length at once.
  void ApplyIfInstant();
  /// Once a frame.
  void Step();
  void Kill();
  void Complete();
  bool IsEnded() const { return _isEnded; }

  /// Ends what changes this target.
  virtual void KillFor(const Object* target);
  /// Ends without any call.
  virtual void Drop();

  // As a part of a sequence, which then moves it instead of the frames.

  void BecomePart() { _isPart = true; }
  bool IsPart() const { return _isPart; }
  /// With delay and all loops; an endless one counts once.
  int64_t Length() const;
  /// Goes on to this time since its start. True if that is its end.
  bool GoTo(int64_t elapsed);
  /// Goes back to it, without any call.
  void GoBackTo(int64_t elapsed);
  bool HasCompleted() const { return _hasCompleted; }
  virtual bool HasTarget() const { return _target.IsSet(); }
  virtual bool IsTargetGone() const { return _target.IsGone(); }

 protected:
  TweenBody() = default;
  explicit TweenBody(const Object* target) : _target(target) {}

  /// The delay is over: reads the start value.
  virtual void Begin() {}
  /// Shows this time of a loop; one that runs backwards counts down to 0.
  virtual void Show(int64_t at, int64_t loop) = 0;
  /// It won't be shown again.
  virtual void HandleEnded() {}

  bool RunsBackwards(int64_t loop) const { return loopKind == LoopKind::BACK_AND_FORTH && loop % 2 == 1; }
  /// The eased share of the way at a time of one loop.
  float ShareAt(int64_t at) const;
  bool HasBegun() const { return _hasBegun; }

 private:
  bool IsOver(int64_t played) const;
  int64_t LoopAt(int64_t played) const;
  void ShowPlayed(int64_t played);
  void End();

  TweenTarget _target;
  int64_t _startedAt = 0;
  int64_t _loopsDone = 0;
  bool _isReal = false;
  bool _hasBegun = false;
  bool _hasCompleted = false;
  bool _isEnded = false;
  bool _isPart = false;
  bool _isFaulty = false;
  bool _isStartCalled = false;
  /// Set at once; nobody's later change is overwritten.
  bool _isApplied = false;
  bool _isRewound = false;
};

/// A value of up to four numbers.
using TweenValue = std::array<float, 4>;

inline TweenValue ToTweenValue(float v) { return {v}; }
inline TweenValue ToTweenValue(Vector2 v) { return {v.x, v.y}; }
inline TweenValue ToTweenValue(Vector3 v) { return {v.x, v.y, v.z}; }
inline TweenValue ToTweenValue(Color v) { return {v.r, v.g, v.b, v.a}; }
inline void FromTweenValue(const TweenValue& from, float& v) { v = from[0]; }
inline void FromTweenValue(const TweenValue& from, Vector2& v) { v = {from[0], from[1]}; }
inline void FromTweenValue(const TweenValue& from, Vector3& v) { v = {from[0], from[1], from[2]}; }
inline void FromTweenValue(const TweenValue& from, Color& v) { v = {from[0], from[1], from[2], from[3]}; }

/// The `Object` that a class or an interface belongs to.
template <class T>
const Object* ObjectOf(T& target) {
  if constexpr (std::derived_from<T, Object>) {
    return &target;
  } else {
    return dynamic_cast<const Object*>(&target);
  }
}

/// Leads a value from where it stands to its end.
class ValueTween : public TweenBody {
 protected:
  ValueTween(const Object* target, TweenValue to) : TweenBody(target), _to(to) {}

  virtual TweenValue Read() = 0;
  virtual void Write(const TweenValue& value) = 0;
  void Begin() override { _from = Read(); }
  void Show(int64_t at, int64_t loop) override;

  TweenValue _from{};
  TweenValue _to;
};

/// A property of any object by its getter and setter.
template <class T, class Get, class Set, class V>
class PropertyTween final : public ValueTween {
 public:
  PropertyTween(T& target, Get get, Set set, V to)
      : ValueTween(ObjectOf(target), ToTweenValue(to)), _object(target), _get(get), _set(set) {}

 private:
  TweenValue Read() override { return ToTweenValue(V(std::invoke(_get, _object))); }
  void Write(const TweenValue& value) override {
    V v;
    FromTweenValue(value, v);
    std::invoke(_set, _object, v);
  }

  T& _object;
  Get _get;
  Set _set;
};

/// A number that is kept nowhere, handed to its owner at each step.
template <class T, class F>
class NumberTween final : public ValueTween {
 public:
  NumberTween(T& owner, float from, float to, F set)
      : ValueTween(ObjectOf(owner), {to}), _owner(owner), _start(from), _set(std::move(set)) {}

 private:
  TweenValue Read() override { return {_start}; }
  void Write(const TweenValue& value) override {
    if constexpr (std::invocable<F&, T&, float>) {
      std::invoke(_set, _owner, value[0]);
    } else {
      std::invoke(_set, value[0]);
    }
  }

  T& _owner;
  float _start;
  F _set;
};

}  // namespace detail
