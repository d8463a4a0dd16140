/*
 * Sends a scene object to the chest on a curved path with a particle trail, then lets the chest
 * image pop up. StartAnimation makes the object its child and starts two motions side by side: a
 * tween that feeds a Flight with the path's progress, and a sequence that changes the scale. The
 * end of the path tween leads to HandleLanded, which shows the image and retires object and trail,
 * and HideImage closes the pop. Each Flight keeps its own curve, but all flights share the one
 * image.
 */
#include "resources/animated/ChestAnimationTarget.h"

#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/motion/TweenSequence.h"
#include "engine/ui/Image.h"

namespace {

constexpr float CURVE = 100;
constexpr float DURATION = 0.6f;
constexpr float WAIT = 0.6f;
constexpr float SHORTEST_DISTANCE = 0.00001f;

// The reference is taken by value, so the waiting routine itself keeps hold of the object.
Task<> DestroyLater(Ref<SceneObject> object) {
  co_await Seconds(1);
  object->Destroy();
}

}  // namespace

AnimationTargets& AnimationTargets::Get() {
  static AnimationTargets targets;
  return targets;
}

/// What one flight needs, so that a second one doesn't disturb the first.
class ChestAnimationTarget::Flight final : public Object {
 public:
  Flight(Vector2 from, Vector2 to, Ref<SceneObject> movable, Ref<SceneObject> trail)
      : _a(from), _c(to), _movable(std::move(movable)), _trail(std::move(trail)) {
    const Vector2 way = to - from;
    const float length = way.Length();
    // The way turned by a right angle, with length 1. If both ends nearly coincide it is zero,
    // which avoids a division by zero. From (0, 0) to (200, 0) it is (0, -1), so _b becomes (100,
    // -100).
    const Vector2 side = length > SHORTEST_DISTANCE ? Vector2{way.y, -way.x} / length : Vector2();
    _b = (from + to) / 2 + side * CURVE;
  }

  void ModifyPosition(float t) {
    // A quadratic Bezier curve with _b as its control point. The path passes beside _b, not
    // through it: at t = 0.5 the weights are 0.25, 0.5 and 0.25, which gives (100, -50) in the
    // example above. Both objects keep their own z.
    const Vector2 position = _a * ((1 - t) * (1 - t)) + _b * (2 * (1 - t) * t) + _c * (t * t);
    _movable->SetPosition({position.x, position.y, _movable->Position().z});
    _trail->SetPosition({position.x, position.y, _trail->Position().z});
  }

 private:
  Vector2 _a, _b, _c;
  Ref<SceneObject> _movable;
  Ref<SceneObject> _trail;
};

float ChestAnimationTarget::StartAnimation(SceneObject& movable) {
  SceneObject& self = GetObject();
  movable.SetParent(&self, SceneObject::Keep::WORLD);
  const Ref<SceneObject> trail = _particleSystem.Make(&self);
  trail->SetPosition(self.Position());
  trail->SetRotation(0);
  trail->Get<Particles>()->Play();

  auto flight = Make<Flight>(movable.Position(), self.Position(), Ref<SceneObject>(&movable), trail);
  // It ends with the chest only: an icon that is destroyed early would leave its trail behind for ever.
  Tween::Number(this, 0, 1, DURATION, [flight](float t) { flight->ModifyPosition(t); })
      .Ease(Ease::IN_SINE)
      .OnComplete({this, &ChestAnimationTarget::HandleLanded, Ref<SceneObject>(&movable), trail});

  movable.SetLocalScale(1);
  // Three steps of 0.2 seconds add up to DURATION, so the object reaches its smallest size as it
  // lands.
  TweenSequence()
      .Append(Tween::Scale(movable, 0.7f, 0.2f))
      .Append(Tween::Scale(movable, 0.9f, 0.2f))
      .Append(Tween::Scale(movable, 0.4f, 0.2f).Ease(Ease::IN_BACK))
      .Link(movable);
  return WAIT;
}

// Flights may land in quick succession, so the old pop's tween has to go first. Left running, it
// could call HideImage in the middle of the new pop.
void ChestAnimationTarget::HandleLanded(Ref<SceneObject> movable, Ref<SceneObject> trail) {
  SceneObject& image = _image->GetObject();
  // That of an icon which landed just before.
  Tween::KillAll(image);
  image.SetActive(true);
  image.SetLocalScale(0.1f);
  Tween::Scale(image, 1, 0.2f).OnComplete({this, &ChestAnimationTarget::HideImage});
  movable->SetActive(false);
  trail->Get<Particles>()->Stop();
  // The delayed destruction is a routine of this component and is used only while the chest is
  // active. Otherwise the trail goes at once.
  if (GetObject().IsActive()) {
    StartRoutine(DestroyLater(trail));
  } else {
    trail->Destroy();
  }
}

void ChestAnimationTarget::HideImage() { _image->GetObject().SetActive(false); }

COMPONENT(ChestAnimationTarget);
