/*
 * Opens a dialog with arguments prepared by the caller and fills its list with their artifacts,
 * however many there are.
 */
#include "views/dialogs/GeneralArtifactsDialogWindow.h"

#include "data/player/UserData.h"
#include "framework/app/IApp.h"
#include "ui/windows/PopupController.h"

GeneralArtifactsDialogWindowArgs::GeneralArtifactsDialogWindowArgs(Ref<UserData> user,
                                                                   std::vector<Ref<ArtifactData>> artifacts)
    : User(std::move(user)), Artifacts(std::move(artifacts)) {}
// Defined where UserData.h is included, so the user reference is released with the full type
// known.
GeneralArtifactsDialogWindowArgs::~GeneralArtifactsDialogWindowArgs() = default;

Ref<GeneralArtifactsDialogWindow> GeneralArtifactsDialogWindow::Show(
    Ref<GeneralArtifactsDialogWindowArgs> args) {
  return IApp::Instance().PopupController().Show<GeneralArtifactsDialogWindow>(std::move(args));
}

void GeneralArtifactsDialogWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  _items->Show(WindowArgs()->Artifacts);
}

COMPONENT(GeneralArtifactsDialogWindow);
