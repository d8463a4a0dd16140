#include "world/sky/CloudBGParallax.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/motion/Tween.h"
#include "engine/ui/RectTransform.h"

COMPONENT(world::CloudBGParallax);

namespace world {

void CloudBGParallax::StartMove() {
  Tween::KillAll(*_background);
  _isMoving = true;
  _startCamera = _camera->GetObject().Position().x;
  _startBackground = _background->GetRect().AnchoredPosition().x;
}

void CloudBGParallax::StopMove() {
  if (std::exchange(_isMoving, false)) {
    Tween::AnchoredMoveX(*_background, 0, 6).Ease(Ease::IN_OUT_SINE);
  }
}

void CloudBGParallax::LateUpdate() {
  if (_isMoving) {
    const float way = _camera->GetObject().Position().x - _startCamera;
    const float place = std::clamp<float>(_startBackground - way * _multiplier, -_margin, _margin);
    _background->GetRect().SetAnchoredPosition({place, 0});
  }
}

}  // namespace world
