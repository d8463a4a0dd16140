#pragma once

#include "framework/app/GameManager.h"

class ArtifactRewardRender;

class ArtifactDropManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// The view shows an item that the player may take or leave; to be told again when that changes.
  virtual void AddView(const Ref<ArtifactRewardRender>&) {}
  virtual void RemoveView(const Ref<ArtifactRewardRender>&) {}
};
