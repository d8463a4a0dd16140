/*
 * Holds what lives between `Start` and `End`: the model, the controller and the mediators of the
 * views, and offers flights to whatever leaves a drop.
 */
#pragma once

#include <unordered_map>

#include "items/loot/ArtifactDropController.h"
#include "resources/animated/AnimationTarget.h"
#include "session/managers/ArtifactDropManager.h"

class ArtifactDropViewMediator;

/// The body of `ArtifactDropManager`.
class ArtifactDrops final : public ArtifactDropManager, public IAnimationProvider {
 public:
  explicit ArtifactDrops(Ref<IGame> game);
  ~ArtifactDrops() override;

  void AddView(const Ref<ArtifactRewardRender>& view) override;
  void RemoveView(const Ref<ArtifactRewardRender>& view) override;
  // None before `Start` and after `End`.
  Ref<IArtifactDrop> Controller() const override { return _controller; }
  void ShowForgotArtifactWindow(protocol::main::DropTypes dropType) override;

  std::optional<float> TryStartAnimation(SceneObject& target) override;

 private:
  void Start() override;
  void End() override;

  Ref<ArtifactDropModel> _model;
  Ref<ArtifactDropController> _controller;
  // By view, so that each has one mediator at most; a view without drop parameters gets no entry.
  std::unordered_map<Ref<ArtifactRewardRender>, Ref<ArtifactDropViewMediator>> _mediators;
};
