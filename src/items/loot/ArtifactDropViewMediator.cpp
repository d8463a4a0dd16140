/*
 * Ties one reward view to the drop of its type. `SetupView` listens to the events, wires the
 * buttons and then asks for the drop, whose items reach the view in `HandleReady`. The events
 * carry a drop type, so each handler compares it with its own before it touches the view.
 */
#include "items/loot/ArtifactDropViewMediator.h"

#include "protocol/Common.pb.h"
#include "protocol/ModMain.pb.h"
#include "resources/animated/AnimationTarget.h"

void ArtifactDropViewMediator::SetupView(const Ref<ArtifactRewardRender>& view) {
  const RewardDropParams& params = *view->Reward().CustomParams;
  _dropType = params.DropType;
  // Listens before it asks below, or an answer given within the request itself would be missed.
  Listen(Events(), &ArtifactDropEvents::OnReadyDropEvent, {this, &ArtifactDropViewMediator::HandleReady});
  Listen(Events(), &ArtifactDropEvents::OnDropRemoveEvent, {this, &ArtifactDropViewMediator::HandleRemoved});
  Listen(Events(), &ArtifactDropEvents::OnArtifactDropRemoveEvent,
         {this, &ArtifactDropViewMediator::HandleArtifactRemoved});
  if (const auto buttons = view->Buttons()) {
    Listen(buttons->TakeAllBtn(), &Button::ClickedEvent,
           {Controller(), &ArtifactDropController::TakeAllDrop, _dropType});
    Listen(buttons->SellAllBtn(), &Button::ClickedEvent,
           {Controller(), &ArtifactDropController::SellAllDrop, _dropType});
  }
  if (params.Artifacts.empty()) {
    Controller()->RequestDrop(_dropType);
    return;
  }
  ArtifactDropController::Infos infos;
  for (const auto& info : params.Artifacts) {
    // Copies each record, so that the controller gets infos apart from those of the reward.
    infos.push_back(std::make_shared<protocol::ArtifactInfo>(*info));
  }
  Controller()->RequestDrop(_dropType, infos);
}

void ArtifactDropViewMediator::HandleReady(DropTypes dropType) {
  // It is told again when another view asks for the same drop.
  if (dropType == _dropType && !_isShown) {
    const auto artifacts = Controller()->GetDrop(dropType);
    // An empty drop doesn't count as shown, so a later announcement can still fill the view.
    _isShown = !artifacts.empty();
    View()->SetArtifacts(artifacts);
  }
}

void ArtifactDropViewMediator::HandleRemoved(DropTypes dropType) {
  if (dropType == _dropType) {
    // Lets a later drop of this type appear in the same view.
    _isShown = false;
    View()->RemoveAll(Model()->AnimationProvider());
  }
}

void ArtifactDropViewMediator::HandleArtifactRemoved(DropTypes dropType, const Ref<ArtifactData>& artifact) {
  if (dropType == _dropType) {
    View()->Remove(artifact, Model()->AnimationProvider());
  }
}
