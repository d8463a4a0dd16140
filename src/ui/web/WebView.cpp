/*
 * Shows the host and path of a page and hands its full address to the device when the button is
 * pressed. An address that can't be parsed leaves the text empty and the button disabled.
 */
#include "ui/web/WebView.h"

#include "engine/device/Device.h"
#include "engine/text/Uri.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "framework/Debug.h"

COMPONENT(WebView);

void WebView::Awake() { _openButton->ClickedEvent += {this, &WebView::HandleOpen}; }

void WebView::SetMargins(int left, int top, int right, int bottom) {
  const auto units = [scale = Canvas::Of(GetObject())->ScaleFactor()](int pixels) {
    return static_cast<float>(pixels) / scale;
  };
  // Right and top count inwards from the far corner, hence the minus: at a scale of 2, a right
  // margin of 210 pixels becomes an offset of -105.
  GetRect().SetAnchors({0, 0}, {1, 1});
  GetRect().SetOffsets({units(left), units(bottom)}, {-units(right), -units(top)});
}

void WebView::LoadUrl(const std::string& url) {
  const auto uri = Uri::Parse(url);
  _url = uri ? uri->ToString() : std::string();
  _address->SetText(uri ? uri->host + uri->path : std::string());
  _openButton->SetInteractable(uri.has_value());
  if (!uri) {
    Debug::Log("WebView.err: no address of a page");
  }
}

void WebView::HandleOpen() {
  const bool isOpen = Device::Get().OpenUrl(_url);
  Debug::Log("{}{}", isOpen ? "webView.started: " : "WebView.err: ", _address->GetText());
}
