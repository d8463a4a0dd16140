#pragma once

#include <string>

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

class Button;
class Text;

/// A place for a web page over the game. This platform can't show one there: the view names the page, and
/// opens it in the player's browser if the player wants that. Its log leaves out the address's query, which
/// may say who the player is.
class WebView final : public Component {
 public:
  /// How far it stays off the edges of the parent, in pixels of the screen.
  void SetMargins(int left, int top, int right, int bottom);
  void LoadUrl(const std::string& url);

  void Awake() override;

 private:
  void HandleOpen();

  Authored<Text> _address{"_address"};
  Authored<Button> _openButton{"_openButton"};
  std::string _url;
};
