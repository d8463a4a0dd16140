#pragma once

#include "engine/scene/Authored.h"

class RawImage;
class Texture;

/// A picture behind a screen, one pixel for each unit and centred; where the screen is taller, two plain
/// bands fill the room above and below.
class GameBgCanvas final : public Component {
 public:
  Ref<Texture> GetTexture() const;
  void SetTexture(const Ref<Texture>& texture);

  void Start() override;

 private:
  void Fit();

  Authored<RawImage> _bgImage{"_bgImage"};
  Authored<SceneObject> _topSolid{"_topSolid"};
  Authored<SceneObject> _bottomSolid{"_bottomSolid"};
};
