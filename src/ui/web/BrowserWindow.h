#pragma once

#include "ui/windows/ClosableBaseWindow.h"

class WebView;

class BrowserWindowArgs final : public BaseWindowArgs {
 public:
  std::string Uri;
};

/// A web page inside the game, with a strip for the window's own buttons at its right.
class BrowserWindow final : public ClosableBaseWindow<BrowserWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/BrowserWindow";

 protected:
  void OnShow(BrowserWindowArgs& args) override;
  /// Only this window, unlike that of others.
  void HandleCloseButton() override { Close(WindowCloseReason::close); }

 private:
  Authored<WebView> _webView{"_webView"};
};
