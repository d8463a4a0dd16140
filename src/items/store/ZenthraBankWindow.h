#pragma once

#include "ui/windows/ClosableBaseWindow.h"

class WebView;

namespace bank {

class ZenthraBankWindowArgs final : public BaseWindowArgs {
 public:
  std::string Uri;
};

/// The web bank's page for a payment. It tells the game nothing: the server does, once it is paid.
class ZenthraBankWindow final : public ClosableBaseWindow<ZenthraBankWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Bank/ZenthraBankWindow";

  /// The game is seen round it.
  bool IsFullscreenWindow() const override { return false; }

 protected:
  void OnShow(ZenthraBankWindowArgs& args) override;
  /// Only this window, unlike that of others.
  void HandleCloseButton() override { Close(WindowCloseReason::close); }

 private:
  Authored<WebView> _webView{"_webView"};
};

}  // namespace bank
