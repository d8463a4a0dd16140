/*
 * Connects a reward view with the drop events of its type and with the controller.
 */
#pragma once

#include "framework/AbstractViewMediator.h"
#include "items/loot/ArtifactDropController.h"
#include "views/rewards/ArtifactRewardRender.h"

/// Shows one drop in a list of rewards, until its last item has left.
class ArtifactDropViewMediator final
    : public AbstractCozyViewMediator<ArtifactDropModel, ArtifactDropEvents, ArtifactDropController,
                                      ArtifactRewardRender> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  using DropTypes = protocol::main::DropTypes;

  void SetupView(const Ref<ArtifactRewardRender>& view) override;
  void HandleReady(DropTypes dropType);
  void HandleRemoved(DropTypes dropType);
  void HandleArtifactRemoved(DropTypes dropType, const Ref<ArtifactData>& artifact);

  DropTypes _dropType{};
  // Set once a drop with items is shown, cleared when the drop goes as a whole. While it is set,
  // further ready events are ignored.
  bool _isShown = false;
};
