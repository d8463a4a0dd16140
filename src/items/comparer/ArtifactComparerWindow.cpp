/*
 * Keeps a single comparer window: Show opens it, reuses it or replaces it, and OnShow gives each
 * one its own mediator.
 */
#include "items/comparer/ArtifactComparerWindow.h"

#include "framework/app/IApp.h"
#include "items/comparer/ArtifactComparerWindowMediator.h"
#include "ui/windows/PopupController.h"

void ArtifactComparerWindow::Show(const Ref<ArtifactComparerWindowArgs>& args) {
  PopupController& popup = IApp::Instance().PopupController();
  auto open = popup.GetWindows<ArtifactComparerWindow>();
  // Its mediator is tied to the model it was opened with, so another model needs a new window.
  // Clearing the local list leads into the branch that opens one.
  if (!open.empty() && open.front()->WindowArgs()->Model != args->Model) {
    popup.Close<ArtifactComparerWindow>(WindowCloseReason::unknown);
    open.clear();
  }
  if (open.empty()) {
    popup.Show<ArtifactComparerWindow>(args);
  } else {
    open.front()->BringToFront();
    open.front()->WindowArgs()->Controller->SetTargetArtifact(args->ArtifactData);
  }
}

void ArtifactComparerWindow::OnShow(ArtifactComparerWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  Own(Make<ArtifactComparerWindowMediator>(args.Model, args.Events, args.Controller))->SetView(this);
}

COMPONENT(ArtifactComparerWindow);
