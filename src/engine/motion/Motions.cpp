/*
 * Plays a component's steps as tweens. A trigger ends what still runs, then starts every step of
 * that name together, each with its own delay, ease and loops. Moves are measured from where the
 * target stood when it was first moved, so that repeated triggers don't make it drift.
 */
#include "engine/motion/Motions.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"

namespace {

/// A group fades everything below it, so it comes first.
template <class F>
void WithFadable(const SceneObject& object, F act) {
  if (auto group = object.Get<CanvasGroup>()) {
    act(*group);
  } else if (auto graphic = object.Get<Graphic>()) {
    act(*graphic);
  } else if (auto sprite = object.Get<SpriteRenderer>()) {
    act(*sprite);
  }
}

}  // namespace

bool Motions::Trigger(std::string_view trigger) {
  StopAll();
  bool isKnown = false;
  for (size_t i = 0; i < _steps.Count(); ++i) {
    const Step& step = _steps[i];
    if (*step.trigger == trigger) {
      isKnown = true;
      const Tween tween = Begin(step);
      tween.Ease(step.ease)
          .Delay(step.delay)
          .Loops(step.loops, LoopKind::BACK_AND_FORTH)
          .Link(*this)
          .OnComplete([this, i] { _steps[i].doneEvent(); });
      _running.push_back(tween);
    }
  }
  return isKnown;
}

void Motions::Start() {
  if (!_starts->empty()) {
    Trigger(*_starts);
  }
}

void Motions::StopAll() {
  // The list is emptied before the first kill, so whatever that sets off can't disturb the loop.
  for (const Tween& tween : std::exchange(_running, {})) {
    tween.Kill();
  }
}

// Remembers the position at the first call and returns it ever after. From a rest at x = 10, a
// move from -50 to 0 runs from -40 to 10, even if it is triggered again halfway.
Vector2 Motions::RestOf(SceneObject& target) {
  const auto known =
      std::find_if(_rests.begin(), _rests.end(), [&](const auto& rest) { return rest.first == &target; });
  return known != _rests.end() ? known->second : _rests.emplace_back(&target, target.LocalPosition()).second;
}

Tween Motions::Begin(const Step& step) {
  SceneObject* target = step.target.Get();
  const Vector2 from = step.from;
  const Vector2 to = step.to;
  // NaN in x means that the step sets out from the target's present state; y isn't looked at.
  const bool hasFrom = !std::isnan(from.x);
  Tween tween;
  if (target) {
    switch (*step.change) {
      case MotionKind::NONE:
        break;
      case MotionKind::MOVE: {
        const Vector2 rest = RestOf(*target);
        const float z = target->LocalPosition().z;
        if (hasFrom) {
          // Set at once, not after the step's delay, so the target already waits where it will set
          // out.
          target->SetLocalPosition({rest + from, z});
        }
        return Tween::LocalMove(target, {rest + to, z}, step.seconds);
      }
      case MotionKind::SCALE:
        if (hasFrom) {
          target->SetLocalScale({from, 1});
        }
        return Tween::Scale(target, {to, 1}, step.seconds);
      // Only x of both values counts, as the angle.
      case MotionKind::ROTATE:
        if (hasFrom) {
          target->SetLocalRotation(from.x);
        }
        return Tween::LocalRotate(target, to.x, step.seconds, Turn::ABSOLUTE);
      case MotionKind::ALPHA:
        WithFadable(*target, [&](auto& fadable) {
          if (hasFrom) {
            // At once, so that nothing is left to end.
            Tween::Alpha(fadable, from.x, 0);
          }
          // Handed out through the capture; if nothing on the target can fade, the tween stays
          // empty.
          tween = Tween::Alpha(fadable, to.x, step.seconds);
        });
        break;
    }
  }
  // A step with no target, no change or nothing to fade becomes a mere delay of the same length,
  // so its event still has something to follow.
  return tween.IsRunning() ? tween : DelayedCall(step.seconds, {});
}

COMPONENT(Motions);
OPERATION(Motions, Trigger);
