/*
 * Between StartMove and StopMove, slides the background against the camera's sideways movement,
 * measured from the places noted at the start, and afterwards eases it back to 0.
 */
#include "world/sky/CloudBGParallax.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/motion/Tween.h"
#include "engine/ui/RectTransform.h"

COMPONENT(world::CloudBGParallax);

namespace world {

void CloudBGParallax::StartMove() {
  // A return still running would pull at the place that LateUpdate sets.
  _return.Kill();
  _isMoving = true;
  _startCamera = _camera->GetObject().Position().x;
  _startBackground = _background->GetRect().AnchoredPosition().x;
}

void CloudBGParallax::StopMove() {
  if (std::exchange(_isMoving, false) && IsAlive()) {
    _return = Tween::AnchoredMoveX(*_background, 0, 6).Ease(Ease::IN_OUT_SINE);
  }
}

void CloudBGParallax::OnDestroy() {
  _isMoving = false;
  _return.Kill();
}

void CloudBGParallax::LateUpdate() {
  if (_isMoving) {
    const float way = _camera->GetObject().Position().x - _startCamera;
    // From 0, with a multiplier of 0.01, a camera 500 further right puts it at -5, if the margin
    // allows.
    const float place = std::clamp<float>(_startBackground - way * _multiplier, -_margin, _margin);
    _background->GetRect().SetAnchoredPosition({place, 0});
  }
}

}  // namespace world
