/*
 * Registers the manager of drops during static initialization and runs it. `Start` builds the
 * model and then the controller, `AddView` gives a reward view with drop parameters its mediator,
 * and `End` lets go of mediators, controller and model in that order. The list of animation
 * targets is shared by the whole process, and the manager hands itself to the model as the
 * provider of flights to them.
 */
#include "items/loot/ArtifactDrops.h"

#include <algorithm>

#include "framework/app/GameManagers.h"
#include "items/loot/ArtifactDropViewMediator.h"
#include "protocol/ModMain.pb.h"
#include "session/inventory/DismantleMiddleware.h"
#include "session/inventory/InventoryController.h"
#include "session/managers/GameFeatureRouterManager.h"
#include "session/managers/InventoryManager.h"
#include "session/user/UserManager.h"
#include "views/dialogs/ForgotArtifactWindow.h"

namespace {

const bool IS_KNOWN = GameManagers::Add<ArtifactDropManager, ArtifactDrops>("ArtifactDropManager");

/// Those that can be seen, whichever game runs.
std::vector<IAnimationTarget*>& Targets() {
  // Made at the first call, so it exists whichever static initializer needs it first.
  static std::vector<IAnimationTarget*> targets;
  return targets;
}

// Initializing the array is what installs both hooks; the values in it are a by-product.
const bool ARE_DONE[] = {
    bool(AnimationTargets::Get().Add = [](IAnimationTarget& target) { Targets().push_back(&target); }),
    bool(AnimationTargets::Get().Remove =
             [](IAnimationTarget& target) {
               const auto found = std::ranges::find(Targets(), &target);
               if (found != Targets().end()) {
                 Targets().erase(found);
               }
             }),
};

}  // namespace

ArtifactDrops::ArtifactDrops(Ref<IGame> game) : ArtifactDropManager(std::move(game)) {}
ArtifactDrops::~ArtifactDrops() = default;

void ArtifactDrops::Start() {
  _model = Make<ArtifactDropModel>(Game()->Get<UserManager>()->User(), Ref<IAnimationProvider>(this));
  // No kind of item teaches recipes from here.
  const auto dismantle =
      Make<DismantleMiddleware>(Game()->Get<IDictProvider>(), Game()->Get<GameFeatureRouterManager>(), 0);
  _controller = Make<ArtifactDropController>(_model, Events(), Game()->Get<InventoryManager>()->Controller(),
                                             dismantle);
  _controller->Run();
  ReportReady();
}

void ArtifactDrops::End() {
  // Empties the map first, so a `RemoveView` that comes while a mediator is disposed finds nothing
  // and can't upset the loop.
  for (const auto& [view, mediator] : std::exchange(_mediators, {})) {
    mediator->Dispose();
  }
  if (const auto controller = std::exchange(_controller, {})) {
    controller->End();
  }
  _model = nullptr;
}

void ArtifactDrops::AddView(const Ref<ArtifactRewardRender>& view) {
  // A view that is added again starts afresh. Otherwise its old mediator would be overwritten
  // without being disposed.
  RemoveView(view);
  // There is no controller before `Start` and after `End`, and the mediator reads `CustomParams`
  // without a check.
  if (_controller && view->Reward().CustomParams) {
    _mediators[view] = Make<ArtifactDropViewMediator>(view, _model, Events(), _controller);
  }
}
void ArtifactDrops::RemoveView(const Ref<ArtifactRewardRender>& view) {
  if (const auto found = _mediators.find(view); found != _mediators.end()) {
    // Holds the mediator beyond the erasing, which would otherwise drop the map's reference before
    // `Dispose` is called.
    const auto mediator = found->second;
    _mediators.erase(found);
    mediator->Dispose();
  }
}

std::optional<float> ArtifactDrops::TryStartAnimation(SceneObject& target) {
  // The target that was added first and is still there gets the flight; without targets there is
  // no duration to return.
  return Targets().empty() ? std::nullopt : std::optional(Targets().front()->StartAnimation(target));
}

void ArtifactDrops::ShowForgotArtifactWindow(protocol::main::DropTypes dropType) {
  ForgotArtifactWindow::Show(dropType, _controller->GetDrop(dropType));
}
