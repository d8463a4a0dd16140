/*
 * Sends a container of clouds once past the camera's level, from one side to the other, and hides
 * it again at the end. A new call of Animate stops the sweep still running.
 */
#include "world/sky/CloudsVerticalMovementAnimation.h"

#include "engine/draw/SpriteRenderer.h"
#include "world/sky/WorldView.h"

COMPONENT(world::CloudsVerticalMovementAnimation);

namespace world {

void CloudsVerticalMovementAnimation::Awake() { _cloudsContainer->SetActive(false); }

void CloudsVerticalMovementAnimation::Animate(bool toUp) {
  _sweep.Kill();
  _cloudsContainer->SetActive(true);
  const Vector3 place = _cloudsContainer->LocalPosition();
  const auto reach = static_cast<float>(toUp ? -_distance : +_distance);
  // With a distance of 100, going up starts at y 100 and ends at -100: the clouds sink while the
  // camera rises.
  _cloudsContainer->SetLocalPosition({place.x, -reach, place.z});
  _sweep = Tween::LocalMove(_cloudsContainer, {place.x, reach, place.z}, _duration);
  _sweep.Delay(_delay).Ease(_ease).OnComplete({_cloudsContainer.Get(), &SceneObject::SetActive, false});
}

void CloudsVerticalMovementAnimation::SetAtlas(const Ref<SpriteAtlas>& atlas) {
  for (const auto& cloud : _cloudsContainer->AllBelow<SpriteRenderer>(true)) {
    cloud->SetSprite(StyledPicture(atlas, cloud->GetSprite()));
  }
}

}  // namespace world
