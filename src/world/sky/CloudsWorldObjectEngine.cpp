/*
 * Keeps rows of cloud strips from just behind the camera to the cloud distance. Each frame, strips
 * out of range go back to the pool, SpawnClouds fills up both ends, and the strips drift with the
 * wind and are coloured by distance. They stay sorted by depth, nearest first, and spawning relies
 * on this, as it looks only at the first and the last.
 */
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
  // With a step of 0 the loops in SpawnClouds would never end. After this return there are no
  // strips, so OnLateUpdate stops before it needs the pool.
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
    // At a whole step, also if a long frame has left all of them behind: isles stand there too, and none may
    // lie just before them.
    _strips.push_back(SpawnCloud(std::round(camera / _cloudStepDistance) * _cloudStepDistance, {}));
  }
  // With a step of 500, a cloud distance of 10000 and the camera at 1300, the first strip stands
  // at 1500; this loop adds 1000 and 500, and the next one goes on to 11000.
  while (depth(_strips.front()) > camera - _cloudStepDistance) {
    const auto next = _strips.front();
    _strips.insert(_strips.begin(), SpawnCloud(depth(next) - _cloudStepDistance, next));
  }
  while (depth(_strips.back()) < camera + Sky().CloudDistance() - _cloudStepDistance) {
    const auto next = _strips.back();
    _strips.push_back(SpawnCloud(depth(next) + _cloudStepDistance, next));
  }
}

Ref<SpriteRenderer> CloudsWorldObjectEngine::SpawnCloud(float depth, const Ref<SpriteRenderer>& next) {
  // Another picture than that of the strip beside it, if there is one.
  auto index = static_cast<size_t>(Random::Below(static_cast<int>(_tiledSprites->size())));
  if (next && (*_tiledSprites)[index]->Name() == next->GetSprite()->Name()) {
    index = (index + 1) % _tiledSprites->size();
  }
  const Ref<Sprite> sprite = StyledPicture(_atlas, (*_tiledSprites)[index]);
  Ref<SpriteRenderer> strip = _pool->Get();
  const Vector3 container = _tiledCloudsContainer->Position();
  const Vector2 size = sprite->Size();
  strip->SetSprite(sprite);
  // Place leaves the strip at most half a picture off the camera, so one more picture on each side
  // is enough to cover the view.
  strip->SetSize({2 * Sky().WidthCamera() + 2 * size.x, size.y});
  // However flat, their tops are at the same height.
  strip->GetObject().SetLocalScale({1, _flatness, 1});
  // For a height of 100, flatness 1 puts the middle at 100 and flatness 0.5 at 125; both tops are
  // 150 above the container.
  strip->GetObject().SetPosition({container.x, container.y + size.y * (1.5f - _flatness / 2), depth});
  Place(*strip, static_cast<float>(Random::Below(static_cast<int>(size.x))));
  strip->GetObject().SetActive(true);
  return strip;
}

void CloudsWorldObjectEngine::Place(SpriteRenderer& strip, float x) const {
  // The strip repeats its picture, so nobody sees it go further by a whole one to stay before the camera.
  const float width = strip.GetSprite()->Size().x;
  const float camera = Sky().Camera().GetObject().Position().x;
  const Vector3 place = strip.GetObject().Position();
  // With a width of 100 and the camera at 0, x 370 becomes -30.
  strip.GetObject().SetPosition({x - width * std::round((x - camera) / width), place.y, place.z});
}

void CloudsWorldObjectEngine::Shade(SpriteRenderer& strip) const {
  const float distance = strip.GetObject().Position().z - Sky().Camera().GetObject().Position().z;
  const Color near = _atlas && _atlas->Count() > 0 ? _nearStyledColor : _nearColor;
  const float share = std::clamp(distance / _nearEnd, 0.0f, 1.0f);
  // The farthest come out of the haze.
  const float haze = std::clamp(3 - 3 * distance / Sky().CloudDistance(), 0.0f, 1.0f);
  // At a cloud distance of 9000, the alpha is 0 at 9000, 0.5 at 7500 and full from 6000 inwards.
  strip.SetColor(
      {std::lerp(near.r, 1.0f, share), std::lerp(near.g, 1.0f, share), std::lerp(near.b, 1.0f, share), haze});
}

void CloudsWorldObjectEngine::OnLateUpdate() {
  if (_strips.empty()) {
    return;
  }
  const float camera = Sky().Camera().GetObject().Position().z;
  std::erase_if(_strips, [&](const Ref<SpriteRenderer>& strip) {
    const float distance = strip->GetObject().Position().z - camera;
    // SpawnClouds adds strips less than two steps behind and nearer than the cloud distance, so a
    // new one does not go straight back to the pool.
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
    Shade(*strip);
  }
}

void CloudsWorldObjectEngine::OnResetPositions(Vector3 shift) {
  for (const auto& strip : _strips) {
    strip->GetObject().SetPosition(strip->GetObject().Position() + shift);
  }
}

void CloudsWorldObjectEngine::UpdateSprites(const Ref<SpriteAtlas>& atlas) {
  // Kept for the strips spawned later; Shade also chooses the near colour by it.
  _atlas = atlas;
  for (const auto& strip : _strips) {
    strip->SetSprite(StyledPicture(atlas, strip->GetSprite()));
  }
}

}  // namespace world
