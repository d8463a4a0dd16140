#pragma once

#include "engine/scene/Component.h"

class Sprite;
class SpriteRenderer;

/// A tiled picture in the world, as wide as the screen in whole tiles, always a multiple of three.
class GameBgWorldOrthographic final : public Component {
 public:
  Ref<Sprite> GetSprite() const;
  void SetSprite(const Ref<Sprite>& sprite);

  void Start() override;

 private:
  void Fit();
};
