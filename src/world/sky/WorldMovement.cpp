/*
 * Moves the camera to a target with a set of tweens chosen by the kind of flight. `Start` first
 * kills what still runs, then either jumps and reports at once or hands `arrived` to the last
 * tween of the list. `Cancel` drops the list, and with it the report.
 */
#include "world/sky/WorldMovement.h"

#include <utility>

#include "engine/draw/Camera.h"

namespace world {

void WorldMovement::Start(WorldMovementTypes type, Camera& camera, Vector3 target, bool isAnimated,
                          Callback<void()> arrived) {
  Cancel();
  SceneObject& object = camera.GetObject();
  if (!isAnimated) {
    object.SetPosition(target);
    arrived();
    return;
  }
  const Vector3 from = object.Position();
  // The last one ends the flight.
  switch (type) {
    case WorldMovementTypes::TO_ISLE_NEXT_VISIBLE:
      // Height waits 1/3 s and then takes 2/3 s, so all three axes end together after 1 s.
      _runningTweens = {Tween::MoveX(object, target.x, 1).Ease(Ease::OUT_QUART),
                        Tween::MoveY(object, target.y, 2 / 3.0f).Ease(Ease::IN_QUAD).Delay(1 / 3.0f),
                        Tween::MoveZ(object, target.z, 1).Ease(Ease::OUT_QUAD)};
      break;
    case WorldMovementTypes::TO_ISLE_HOME:
    case WorldMovementTypes::TO_ISLE_FAR: {
      // The curve bulges towards the target's side. Flying from x 0 to x -4000 gives side -0.1, so
      // the control points lie at `from` + {-100, 100, -1000} and `target` + {-50, 50, -500}.
      const float side = target.x > from.x ? 0.1f : -0.1f;
      const BezierCurve curve{target, from + Vector3{side * 1000, 100, -1000},
                              target + Vector3{side * 500, 50, -500}};
      _runningTweens = {Tween::MoveAlong(object, {curve}, 1.5f).Ease(Ease::IN_OUT_QUAD)};
      break;
    }
    case WorldMovementTypes::TO_ISLE_AFTER_LEVEL_CHANGES:
      _runningTweens = {Tween::Move(object, target, 0.8f).Ease(Ease::OUT_QUAD)};
      break;
    case WorldMovementTypes::TO_LEVEL:
      _runningTweens = {Tween::Move(object, target, 0.8f).Ease(Ease::IN_QUAD)};
      break;
    case WorldMovementTypes::TO_ISLE_HOME_INITIAL:
    default: {
      object.SetPosition({from.x, -300, from.z});
      // Read before it is halved, as it is the goal of the tween below: 60 would drop to 30 and
      // widen to 60 again within 2 s.
      const float view = camera.FieldOfView();
      camera.SetFieldOfView(view / 2);
      _runningTweens = {Tween::MoveX(object, target.x, 1).Ease(Ease::OUT_QUAD),
                        Tween::MoveY(object, target.y, 2).Ease(Ease::IN_OUT_QUAD),
                        Tween::To(camera, &Camera::FieldOfView, &Camera::SetFieldOfView, view, 2)
                            .Ease(Ease::IN_QUAD)
                            .OnEnd({&camera, &Camera::SetFieldOfView, view}),
                        Tween::MoveZ(object, target.z, 2).Ease(Ease::OUT_QUAD)};
      break;
    }
  }
  // The last tween must be one of the longest. In the initial flight X ends after 1 s but Z after
  // 2 s, so Z stands last.
  _runningTweens.back().OnComplete(std::move(arrived));
}

void WorldMovement::Cancel() {
  for (const Tween& tween : std::exchange(_runningTweens, {})) {
    tween.Kill();
  }
}

}  // namespace world
