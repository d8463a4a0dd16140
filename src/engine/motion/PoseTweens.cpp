/*
 * Builds the tweens that change a scene object's place, size, scale and angle, and the Tween
 * functions that start them. PoseTween and RotationTween read and write through ReadPose and
 * WritePose and leave the steps between to ValueTween, while PunchTween and PathTween work out the
 * value themselves in Show. The start is taken from the object in Begin, not when the tween is
 * made, so a delayed one sets out from where the object then stands.
 */
#include <algorithm>
#include <cmath>

#include "engine/motion/Tween.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/RectTransform.h"

// What moves, turns and resizes scene objects.

namespace {

using detail::TweenBody;
using detail::TweenValue;

enum class Pose { POSITION, LOCAL_POSITION, ANCHORED_POSITION, SIZE, SCALE, ROTATION, LOCAL_ROTATION };

// Rotations use only the first number, the other poses up to three. ANCHORED_POSITION and SIZE
// live in the object's rectangle, the rest in the object itself.
TweenValue ReadPose(SceneObject& object, Pose pose) {
  switch (pose) {
    case Pose::POSITION:
      return detail::ToTweenValue(object.Position());
    case Pose::LOCAL_POSITION:
      return detail::ToTweenValue(object.LocalPosition());
    case Pose::ANCHORED_POSITION:
      return detail::ToTweenValue(object.GetRect().AnchoredPosition());
    case Pose::SIZE:
      return detail::ToTweenValue(object.GetRect().SizeDelta());
    case Pose::SCALE:
      return detail::ToTweenValue(object.LocalScale());
    case Pose::ROTATION:
      return {object.Rotation()};
    case Pose::LOCAL_ROTATION:
      return {object.LocalRotation()};
  }
  return {};
}

void WritePose(SceneObject& object, Pose pose, const TweenValue& value) {
  const Vector3 vector{value[0], value[1], value[2]};
  switch (pose) {
    case Pose::POSITION:
      return object.SetPosition(vector);
    case Pose::LOCAL_POSITION:
      return object.SetLocalPosition(vector);
    case Pose::ANCHORED_POSITION:
      return object.GetRect().SetAnchoredPosition(vector);
    case Pose::SIZE:
      return object.GetRect().SetSizeDelta(vector);
    case Pose::SCALE:
      return object.SetLocalScale(vector);
    case Pose::ROTATION:
      return object.SetRotation(value[0]);
    case Pose::LOCAL_ROTATION:
      return object.SetLocalRotation(value[0]);
  }
}

// X, Y and Z double as indices into a TweenValue, so their order counts; ALL must never be used as
// one.
enum class Axis { X, Y, Z, ALL };

/// One axis leaves the others to whoever else moves the object.
class PoseTween final : public detail::ValueTween {
 public:
  PoseTween(SceneObject& object, Pose pose, Axis axis, TweenValue to)
      : ValueTween(&object, to), _object(object), _pose(pose), _axis(axis) {}

 private:
  TweenValue Read() override { return ReadPose(_object, _pose); }
  void Write(const TweenValue& value) override {
    if (_axis == Axis::ALL) {
      return WritePose(_object, _pose, value);
    }
    // Reads the pose anew at each step instead of keeping it, so a MoveX and a MoveY can run on
    // one object without undoing each other.
    TweenValue whole = Read();
    whole[static_cast<size_t>(_axis)] = value[static_cast<size_t>(_axis)];
    WritePose(_object, _pose, whole);
  }

  SceneObject& _object;
  Pose _pose;
  Axis _axis;
};

TweenBody* MovePose(SceneObject& object, Pose pose, TweenValue to) {
  return new PoseTween(object, pose, Axis::ALL, to);
}

TweenBody* MoveAxis(SceneObject& object, Pose pose, Axis axis, float to) {
  return new PoseTween(object, pose, axis, {to, to, to});
}

// Interpolates one angle. Begin settles the turn by shifting the start or the end, after which
// plain interpolation goes the wanted way. ABSOLUTE shifts nothing, so from 0 to 720 it goes round
// twice.
class RotationTween final : public detail::ValueTween {
 public:
  RotationTween(SceneObject& object, Pose pose, float degrees, Turn turn)
      : ValueTween(&object, {degrees}), _object(object), _pose(pose), _turn(turn) {}

 private:
  TweenValue Read() override { return ReadPose(_object, _pose); }
  void Write(const TweenValue& value) override { WritePose(_object, _pose, value); }
  void Begin() override {
    ValueTween::Begin();
    // From 350 to 10 the difference is -340, whose remainder is 20, so it starts from -10 and
    // turns 20 forward instead of 340 back.
    if (_turn == Turn::SHORTEST) {
      // The same angle, counted so that it lies at most half a turn from the end.
      _from[0] = _to[0] - std::remainder(_to[0] - _from[0], 360.0f);
    } else if (_turn == Turn::ADDED) {
      _to[0] += _from[0];
    }
  }

  SceneObject& _object;
  Pose _pose;
  Turn _turn;
};

// Swings a pose around its rest by a sine that gets smaller. Each step writes rest plus offset,
// not a change to the current pose, so errors do not add up, but whatever else moves the same pose
// is overwritten meanwhile.
class PunchTween final : public TweenBody {
 public:
  PunchTween(SceneObject& object, Pose pose, TweenValue by, int vibrato, float elasticity)
      : TweenBody(&object),
        _object(object),
        _pose(pose),
        _by(by),
        _vibrato(vibrato),
        _elasticity(elasticity) {}

 private:
  void Begin() override {
    _rest = ReadPose(_object, _pose);
    // While another punch swings the object it stands anywhere: both end where it rested before.
    for (const auto& tween : Tweens::Get().Running()) {
      auto* other = dynamic_cast<PunchTween*>(tween.Get());
      // Only one that has begun knows its rest; a delayed one has not read it yet. Since a punch
      // takes over the rest of an earlier one, a chain of them still ends at the first rest.
      if (other && other != this && &other->_object == &_object && other->_pose == _pose &&
          other->HasBegun() && !other->IsEnded()) {
        _rest = other->_rest;
        break;
      }
    }
  }
  void Show(int64_t at, int64_t) override {
    const double share = duration == 0 ? 1 : static_cast<double>(at) / static_cast<double>(duration);
    // `duration` is in microseconds: vibrato 10 over 0.5 seconds gives 5 - 1 = 4 swings, and short
    // ones get at least one.
    const int swings = std::max(1, static_cast<int>(_vibrato * static_cast<double>(duration) / 1e6) - 1);
    // The first swing goes all the way out, each further one less.
    const double passed = share * swings;
    // With 4 swings the heights are 1, 0.8, 0.6 and 0.4.
    const double left = 1 - std::floor(passed) / (swings + 1);
    // Set to exactly 0 at the end, where the sine could miss it by a rounding error and leave the
    // object beside its rest.
    const double wave = share >= 1 ? 0 : std::sin(passed * std::numbers::pi) * left;
    // Every second swing is negative and goes to the other side; with an elasticity of 0 the
    // object waits at rest meanwhile.
    const auto swing = static_cast<float>(wave < 0 ? wave * _elasticity : wave);
    TweenValue value = _rest;
    for (size_t i = 0; i < value.size(); ++i) {
      value[i] += _by[i] * swing;
    }
    WritePose(_object, _pose, value);
  }

  SceneObject& _object;
  Pose _pose;
  TweenValue _by;
  TweenValue _rest{};
  int _vibrato;
  float _elasticity;
};

// Follows curves by way of a table: Begin cuts them into stops with their distance from the start,
// and Show looks up the place for a distance.
class PathTween final : public TweenBody {
 public:
  PathTween(SceneObject& object, std::vector<BezierCurve> path)
      : TweenBody(&object), _object(object), _path(std::move(path)) {}

 private:
  struct Stop {
    Vector3 place;
    float distance;
  };

  void Begin() override {
    // Short straight pieces of known length give an even speed whatever the control points are.
    constexpr int PIECES = 100;
    Vector3 from = _object.Position();
    // The first stop is there even for an empty path, so `_stops.back()` in Show has something to
    // return.
    _stops = {{from, 0}};
    for (const BezierCurve& curve : _path) {
      for (int i = 1; i <= PIECES; ++i) {
        const float t = static_cast<float>(i) / PIECES;
        const float s = 1 - t;
        // The cubic Bezier formula, with control points as places, not offsets. At t = 0.5 the
        // weights are 0.125, 0.375, 0.375 and 0.125.
        const Vector3 place = from * (s * s * s) + curve.firstControl * (3 * s * s * t) +
                              curve.secondControl * (3 * s * t * t) + curve.to * (t * t * t);
        const Vector3 step = place - _stops.back().place;
        _stops.push_back({place, _stops.back().distance + std::hypot(step.x, step.y, step.z)});
      }
      from = _stops.back().place = curve.to;
    }
  }
  void Show(int64_t at, int64_t) override {
    const float distance = ShareAt(at) * _stops.back().distance;
    // Finds the first stop at or beyond the distance. An ease that overshoots leaves the table,
    // and the object then waits at the first or last place.
    auto next = std::lower_bound(_stops.begin(), _stops.end(), distance,
                                 [](const Stop& stop, float value) { return stop.distance < value; });
    if (next == _stops.begin() || next == _stops.end()) {
      return _object.SetPosition(next == _stops.begin() ? next->place : _stops.back().place);
    }
    const Stop& last = next[-1];
    // The stop before lies strictly nearer than `distance`, so the divisor is above 0 even where
    // stops coincide. Between 30 and 40, a distance of 35 gives 0.5.
    const float share = (distance - last.distance) / (next->distance - last.distance);
    _object.SetPosition(last.place + (next->place - last.place) * share);
  }

  SceneObject& _object;
  std::vector<BezierCurve> _path;
  std::vector<Stop> _stops;
};

}  // namespace

// Here and below, the body and the seconds go into a Setup, which takes over the body and starts
// it.
Tween::Setup Tween::Move(const Place& object, Vector3 to, float duration) {
  return {MovePose(object.Object(), Pose::POSITION, detail::ToTweenValue(to)), duration};
}
Tween::Setup Tween::MoveX(const Place& object, float to, float duration) {
  return {MoveAxis(object.Object(), Pose::POSITION, Axis::X, to), duration};
}
Tween::Setup Tween::MoveY(const Place& object, float to, float duration) {
  return {MoveAxis(object.Object(), Pose::POSITION, Axis::Y, to), duration};
}
Tween::Setup Tween::MoveZ(const Place& object, float to, float duration) {
  return {MoveAxis(object.Object(), Pose::POSITION, Axis::Z, to), duration};
}
Tween::Setup Tween::LocalMove(const Place& object, Vector3 to, float duration) {
  return {MovePose(object.Object(), Pose::LOCAL_POSITION, detail::ToTweenValue(to)), duration};
}
Tween::Setup Tween::LocalMoveX(const Place& object, float to, float duration) {
  return {MoveAxis(object.Object(), Pose::LOCAL_POSITION, Axis::X, to), duration};
}
Tween::Setup Tween::LocalMoveY(const Place& object, float to, float duration) {
  return {MoveAxis(object.Object(), Pose::LOCAL_POSITION, Axis::Y, to), duration};
}
Tween::Setup Tween::MoveAlong(const Place& object, std::vector<BezierCurve> path, float duration) {
  return {new PathTween(object.Object(), std::move(path)), duration};
}
Tween::Setup Tween::Scale(const Place& object, Vector3 to, float duration) {
  return {MovePose(object.Object(), Pose::SCALE, detail::ToTweenValue(to)), duration};
}
Tween::Setup Tween::Scale(const Place& object, float to, float duration) {
  return Scale(object, {to, to, to}, duration);
}
Tween::Setup Tween::ScaleX(const Place& object, float to, float duration) {
  return {MoveAxis(object.Object(), Pose::SCALE, Axis::X, to), duration};
}
Tween::Setup Tween::ScaleY(const Place& object, float to, float duration) {
  return {MoveAxis(object.Object(), Pose::SCALE, Axis::Y, to), duration};
}
Tween::Setup Tween::Rotate(const Place& object, float degrees, float duration, Turn turn) {
  return {new RotationTween(object.Object(), Pose::ROTATION, degrees, turn), duration};
}
Tween::Setup Tween::LocalRotate(const Place& object, float degrees, float duration, Turn turn) {
  return {new RotationTween(object.Object(), Pose::LOCAL_ROTATION, degrees, turn), duration};
}
Tween::Setup Tween::AnchoredMove(const Place& object, Vector2 to, float duration) {
  return {MovePose(object.Object(), Pose::ANCHORED_POSITION, detail::ToTweenValue(to)), duration};
}
Tween::Setup Tween::AnchoredMoveX(const Place& object, float to, float duration) {
  return {MoveAxis(object.Object(), Pose::ANCHORED_POSITION, Axis::X, to), duration};
}
Tween::Setup Tween::AnchoredMoveY(const Place& object, float to, float duration) {
  return {MoveAxis(object.Object(), Pose::ANCHORED_POSITION, Axis::Y, to), duration};
}
Tween::Setup Tween::Size(const Place& object, Vector2 to, float duration) {
  return {MovePose(object.Object(), Pose::SIZE, detail::ToTweenValue(to)), duration};
}
Tween::Setup Tween::Width(const Place& object, float to, float duration) {
  return {MoveAxis(object.Object(), Pose::SIZE, Axis::X, to), duration};
}
Tween::Setup Tween::Height(const Place& object, float to, float duration) {
  return {MoveAxis(object.Object(), Pose::SIZE, Axis::Y, to), duration};
}
// Works on the local position, so the parent may move meanwhile.
Tween::Setup Tween::PunchPosition(const Place& object, Vector3 by, float duration, int vibrato,
                                  float elasticity) {
  return {
      new PunchTween(object.Object(), Pose::LOCAL_POSITION, detail::ToTweenValue(by), vibrato, elasticity),
      duration};
}
Tween::Setup Tween::PunchRotation(const Place& object, float degrees, float duration, int vibrato,
                                  float elasticity) {
  return {new PunchTween(object.Object(), Pose::LOCAL_ROTATION, {degrees}, vibrato, elasticity), duration};
}
