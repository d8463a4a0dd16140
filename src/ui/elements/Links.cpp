/*
 * Turns clicks into opened addresses. TextLinkHandler looks for a link under the pointer and
 * passes its id to Handle, which HyperLinksHandler overrides to open it. WikiUriRouter builds its
 * address at the click, from what SetNumbers stored before.
 */
#include "ui/elements/Links.h"

#include <algorithm>
#include <cctype>

#include "engine/device/Device.h"
#include "engine/text/Format.h"
#include "engine/ui/PointerData.h"
#include "engine/ui/Text.h"
#include "framework/Collections.h"
#include "framework/Debug.h"
#include "framework/locale/Culture.h"
#include "framework/text/UriQuery.h"
#include "ui/GameTable.h"

void TextLinkHandler::OnPointerClick(PointerData& data) {
  if (const auto link = Get<Text>()->LinkAt(data.position)) {
    Handle(*link);
  }
}

void HyperLinksHandler::Handle(const std::string& linkId) { Device::Get().OpenUrl(linkId); }

void WikiUriRouter::SetNumbers(std::vector<std::string> numbers) {
  _uri = Uri::Parse(GameTable::Get().GetStringParameter("portal_url").value_or(""));
  _numbers = std::move(numbers);
}

void WikiUriRouter::OnPointerClick(PointerData&) {
  if (!_uri) {
    return;
  }
  std::string language = Culture::Provider()->GetCulture().Name();
  std::ranges::transform(language, language.begin(),
                         [](unsigned char letter) { return std::tolower(letter); });
  // Changes a copy, so that _uri stays as it was for the next click.
  Uri uri = *_uri;
  uri.query = UriQuery(uri.query).Add("language", language).ToString();
  if (!_numbers.empty()) {
    // Replaces the portal's own path: "items/{0}" with the number 15 gives "items/15", and the
    // next step makes it "/items/15".
    uri.path = Compose(*_relativePathTpl, {ValueAt(_numbers, 0), ValueAt(_numbers, 1)});
    // In a URI with a host, the path must begin with a slash.
    if (!uri.path.starts_with('/')) {
      uri.path.insert(0, 1, '/');
    }
  }
  const std::string address = uri.ToString();
  Debug::Log("Wiki Router GoTo: {}", address);
  Device::Get().OpenUrl(address);
}

COMPONENT(TextLinkHandler);
COMPONENT(HyperLinksHandler);
COMPONENT(WikiUriRouter);
