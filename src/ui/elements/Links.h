#pragma once

#include <optional>
#include <string>

#include "engine/scene/Authored.h"
#include "engine/text/Uri.h"
#include "engine/ui/PointerHandlers.h"

class Text;

/// Tells which link of the text on the same object was clicked.
class TextLinkHandler : public Component, public IPointerClickHandler {
 public:
  /// With the link's id, as `<link="id">` names it.
  Event<TextLinkHandler&, const std::string&> LinkClickEvent;

  void OnPointerClick(PointerData& data) override;

 protected:
  virtual void Handle(const std::string& linkId) { LinkClickEvent(*this, linkId); }
};

/// Its links are addresses that open in the player's browser.
class HyperLinksHandler final : public TextLinkHandler {
  void Handle(const std::string& linkId) override;
};

/// A click opens the game's encyclopedia, at the page of an item or a monster and in the player's language.
class WikiUriRouter final : public Component, public IPointerClickHandler {
 public:
  /// By its id. The encyclopedia's address stands in the static data; without one a click does nothing.
  void SetData(uint64_t id);
  void SetData(std::optional<Uri> uri, uint64_t id);

  void OnPointerClick(PointerData& data) override;

 private:
  /// "items/{0}"
  Authored<std::string> _relativePathTpl{"_relativePathTpl"};
  std::optional<Uri> _uri;
  uint64_t _id = 0;
};
