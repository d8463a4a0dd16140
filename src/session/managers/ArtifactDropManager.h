#pragma once

#include "framework/app/GameManager.h"
#include "session/managers/IArtifactDrop.h"

class ArtifactRewardRender;

class ArtifactDropManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// The view shows a drop; to be told again when it shows another one.
  virtual void AddView(const Ref<ArtifactRewardRender>&) {}
  virtual void RemoveView(const Ref<ArtifactRewardRender>&) {}

  /// None until there are drops.
  virtual Ref<IArtifactDrop> Controller() const { return {}; }
  /// Always there.
  const Ref<ArtifactDropEvents>& Events() const { return _events; }
  /// Reminds the player of what he has not taken.
  virtual void ShowForgotArtifactWindow(protocol::main::DropTypes) { NotBuilt(__func__); }

 private:
  const Ref<ArtifactDropEvents> _events = Make<ArtifactDropEvents>();
};
