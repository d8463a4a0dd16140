#include "player/linking/CodeDisplayViewWindow.h"

#include "framework/app/ExternAppMethods.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "ui/toasts/ToastController.h"

COMPONENT(CodeDisplayViewWindow);

void CodeDisplayViewWindow::OnShow(CodeDisplayWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  _codeTextField->SetText(args.Code);
  _codeButton->ClickedEvent += {this, &CodeDisplayViewWindow::HandleClick};
}

void CodeDisplayViewWindow::HandleClick() {
  ExternAppMethods::CopyToClipboard(WindowArgs()->Code);
  IApp::Instance().ToastController().Show(ToastTheme::Info,
                                          GameLocalization::GetValue("COPY_TO_CLIPBOARD_SUCCESS"));
}
