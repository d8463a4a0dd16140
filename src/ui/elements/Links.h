#pragma once

#include <concepts>
#include <optional>
#include <string>
#include <vector>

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
  /// With the numbers in the page's path, two at most: `SetData(monsterId, bossType)`. Without any it is the
  /// first page. The encyclopedia's address stands in the static data; without one a click does nothing.
  template <std::integral... Numbers>
  void SetData(Numbers... numbers) {
    SetNumbers({std::to_string(numbers)...});
  }

  void OnPointerClick(PointerData& data) override;

 private:
  void SetNumbers(std::vector<std::string> numbers);

  /// "items/{0}"
  Authored<std::string> _relativePathTpl{"_relativePathTpl"};
  std::optional<Uri> _uri;
  std::vector<std::string> _numbers;
};
