/*
 * Hands a request to close all windows to the app's PopupController.
 */
#include "ui/windows/ClosableBaseWindow.h"

#include "framework/app/IApp.h"
#include "ui/windows/PopupController.h"

void detail::CloseAllWindows(WindowCloseReason reason) {
  IApp::Instance().PopupController().CloseAll(reason);
}
