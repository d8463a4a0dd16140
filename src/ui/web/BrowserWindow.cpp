#include "ui/web/BrowserWindow.h"

#include "engine/device/Device.h"
#include "ui/web/WebView.h"

COMPONENT(BrowserWindow);

namespace {

/// Of the strip, on a screen that is so wide.
constexpr int STRIP_WIDTH = 105;
constexpr int SCREEN_WIDTH = 1280;

}  // namespace

void BrowserWindow::OnShow(BrowserWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  _webView->SetMargins(0, 0, Device::Get().Screen().width * STRIP_WIDTH / SCREEN_WIDTH, 0);
  _webView->LoadUrl(args.Uri);
}
