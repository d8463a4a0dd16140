#pragma once

#include <vector>

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

class GameRawImage;

/// Loads and drops pictures of players at random for a while; the log tells whether textures are left over.
class AssetsTest final : public Component {
 public:
  void Start() override;

 private:
  Task<> ChangePictures();

  Template<GameRawImage> _template{"_template"};
  Authored<SceneObject> _container{"_container"};
  std::vector<Ref<GameRawImage>> _images;
};
