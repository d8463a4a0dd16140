/*
 * Moves, turns or shines an object over time in four independent ways. The wave and the shine
 * compute their state in each Update, while the two rotations hand the work to tweens and kill the
 * old one before it could run on.
 */
#include "ui/elements/Effects.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/TweenSequence.h"
#include "engine/Time.h"
#include "engine/ui/Graphic.h"

void AnimateRotation::Rotate(bool isEnabled) {
  _rotationTween.Kill();
  _rotationTween =
      Tween::LocalRotate(*this, isEnabled ? _enabledRotation : _disabledRotation, _rotationDuration);
}

void WaveAnimation::Awake() {
  // The height at rest, read once; the wave swings about it by the amount to either side, so a
  // later change of height from outside is overwritten.
  _initHeight = GetObject().HasRect() ? GetRect().AnchoredPosition().y : GetObject().LocalPosition().y;
}
void WaveAnimation::Update() {
  const float height = _initHeight + _amount * static_cast<float>(std::sin(Time::Game() * _speed));
  if (GetObject().HasRect()) {
    // On its anchors, since layout may move what it hangs on.
    GetRect().SetAnchoredPosition({GetRect().AnchoredPosition().x, height});
  } else {
    const Vector3 position = GetObject().LocalPosition();
    GetObject().SetLocalPosition({position.x, height, position.z});
  }
}

void AwaitingReceiveDataTween::OnEnable() {
  // A sequence killed half way leaves the object turned, so each start begins from 0.
  GetObject().SetLocalRotation(0);
  _sequence = TweenSequence()
                  .Wait(0.7f)
                  .Append(Tween::LocalRotate(*this, -180, 0.3f))
                  .Append(Tween::LocalRotate(*this, -361, 0.3f, Turn::ABSOLUTE))
                  .Loops(Tween::ENDLESS);
}
void AwaitingReceiveDataTween::OnDisable() { _sequence.Kill(); }

void ShineEffect::Update() {
  _timer += Time::Delta() * _speed;
  // Wraps the timer into 0 to 2: 5.5 gives 5.5 - 2 * 2 = 1.5. Rounding down makes this hold for a
  // negative speed too, where -0.5 also gives 1.5.
  const float location = std::clamp(_timer - 2 * std::floor(_timer / 2), 0.0f, 2.0f);
  _image->SetProperty("_ShineLocation", location);
}

COMPONENT(AnimateRotation);
COMPONENT(WaveAnimation);
COMPONENT(AwaitingReceiveDataTween);
COMPONENT(ShineEffect);
