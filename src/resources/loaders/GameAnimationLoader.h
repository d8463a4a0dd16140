#pragma once

#include "engine/scene/SceneObject.h"
#include "resources/animations/IGameAnimation.h"
#include "resources/loaders/GameResourceLoader.h"

/// Gives each requester a copy of its own of the bundle's first animation template.
class GameAnimationLoader final : public GameResourceLoader<SceneObject, IGameAnimation> {
 public:
  using GameResourceLoader::GameResourceLoader;

 private:
  bool TakeAsset(const AssetBundle& bundle) override;
  Ref<IGameAnimation> HandOut(const Ref<SceneObject>& original) override;
};
