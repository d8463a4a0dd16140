#include "world/sky/CloudsWorldObjectEngine.h"

#include <algorithm>
#include <cmath>

#include "engine/Random.h"
#include "engine/Time.h"
#include "framework/Debug.h"
#include "world/sky/CloudObjectsEngineController.h"
#include "world/sky/WorldView.h"

COMPONENT(world::CloudsWorldObjectEngine);

namespace world {

void CloudsWorldObjectEngine::OnInit() {
  if (_tiledSprites->empty() || !(_cloudStepDistance > 0)) {
    Debug::LogError("The sky has no clouds: they need a picture, and a step above 0");
    return;
  }
  _pool = Make<SceneObjectPool<SpriteRenderer>>(_tiledCloud, *_tiledCloudsContainer);
  SpawnClouds();
}

void CloudsWorldObjectEngine::SpawnClouds() {
  const float camera = Sky().Camera().GetObject().Position().z;
  const auto depth = [](const Ref<SpriteRenderer>& strip) { return strip->GetObject().Position().z; };
  if (_strips.empty()) {
    _strips.push_back(SpawnCloud(camera));
  }
  while (depth(_strips.front()) > camera - _cloudStepDistance) {
    _strips.insert(_strips.begin(), SpawnCloud(depth(_strips.front()) - _cloudStepDistance));
  }
  while (depth(_strips.back()) < camera + Sky().CloudDistance() - _cloudStepDistance) {
    _strips.push_back(SpawnCloud(depth(_strips.back()) + _cloudStepDistance));
  }
}

Ref<SpriteRenderer> CloudsWorldObjectEngine::SpawnCloud(float depth) {
  const auto count = static_cast<int>(_tiledSprites->size());
  if (count > 1) {
    // Never the same twice in a row.
    const int index = Random::Below(count - 1);
    _lastIndex = index < _lastIndex ? index : index + 1;
  }
  const Ref<Sprite> sprite = StyledPicture(_atlas, (*_tiledSprites)[static_cast<size_t>(_lastIndex)]);
  Ref<SpriteRenderer> strip = _pool->Get();
  const Vector3 container = _tiledCloudsContainer->Position();
  const Vector2 size = sprite->Size();
  strip->SetSprite(sprite);
  strip->SetSize({2 * Sky().WidthCamera() + 2 * size.x, size.y});
  strip->GetObject().SetPosition({container.x, container.y + size.y, depth});
  Place(*strip, static_cast<float>(Random::Below(static_cast<int>(size.x))));
  strip->GetObject().SetActive(true);
  return strip;
}

void CloudsWorldObjectEngine::Place(SpriteRenderer& strip, float x) const {
  // The strip repeats its picture, so nobody sees it go further by a whole one to stay before the camera.
  const float width = strip.GetSprite()->Size().x;
  const float camera = Sky().Camera().GetObject().Position().x;
  const Vector3 place = strip.GetObject().Position();
  strip.GetObject().SetPosition({x - width * std::round((x - camera) / width), place.y, place.z});
}

void CloudsWorldObjectEngine::OnLateUpdate() {
  if (_strips.empty()) {
    return;
  }
  const float camera = Sky().Camera().GetObject().Position().z;
  std::erase_if(_strips, [&](const Ref<SpriteRenderer>& strip) {
    const float distance = strip->GetObject().Position().z - camera;
    const bool isOut = distance < -2 * _cloudStepDistance || distance > Sky().CloudDistance();
    if (isOut) {
      strip->GetObject().SetActive(false);
      _pool->Release(strip);
    }
    return isOut;
  });
  SpawnClouds();
  const float drift = _wind * Time::Delta();
  for (const auto& strip : _strips) {
    Place(*strip, strip->GetObject().Position().x - drift);
  }
}

void CloudsWorldObjectEngine::OnResetPositions(Vector3 shift) {
  for (const auto& strip : _strips) {
    strip->GetObject().SetPosition(strip->GetObject().Position() + shift);
  }
}

void CloudsWorldObjectEngine::UpdateSprites(const Ref<SpriteAtlas>& atlas) {
  _atlas = atlas;
  for (const auto& strip : _strips) {
    strip->SetSprite(StyledPicture(atlas, strip->GetSprite()));
  }
}

}  // namespace world
