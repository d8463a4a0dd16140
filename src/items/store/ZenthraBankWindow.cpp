/*
 * Shows a web page in a closable window, inside margins that grow with the screen.
 */
#include "items/store/ZenthraBankWindow.h"

#include "engine/device/Device.h"
#include "ui/web/WebView.h"

COMPONENT(bank::ZenthraBankWindow);

namespace bank {

void ZenthraBankWindow::OnShow(ZenthraBankWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  // Of a screen of 1280 x 720.
  const ScreenSize screen = Device::Get().Screen();
  // At a width of 1920 the first margin is 1920 * 120 / 1280 = 180.
  _webView->SetMargins(screen.width * 120 / 1280, screen.height * 110 / 720, screen.width * 105 / 1280,
                       screen.height * 30 / 720);
  _webView->LoadUrl(args.Uri);
}

}  // namespace bank
