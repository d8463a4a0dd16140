#pragma once

#include "framework/app/GameManager.h"
#include "session/managers/IArtifactDrop.h"

class ArtifactRewardRender;

class ArtifactDropManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// The view shows an item that the player may take or leave; to be told again when that changes.
  virtual void AddView(const Ref<ArtifactRewardRender>&) {}
  virtual void RemoveView(const Ref<ArtifactRewardRender>&) {}

  /// None until there are drops.
  virtual Ref<IArtifactDrop> Controller() const { return {}; }
  /// Reminds the player of what he has not taken.
  virtual void ShowForgotArtifactWindow(protocol::main::DropTypes) { NotBuilt(__func__); }
};
