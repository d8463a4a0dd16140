#pragma once

#include "data/tables/Row.h"
#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

class Button;
class GameRawImage;
class Text;
namespace protocol::dic {
class OptionsMenuButton;
}

/// A link out of the game; a press opens it in the browser.
class ExternalLinkButtonView final : public Component {
 public:
  void SetData(Row<protocol::dic::OptionsMenuButton> data);

  void Start() override;

 private:
  void HandleClick();

  Authored<GameRawImage> _gameImageLoader{"_gameImageLoader"};
  Authored<Text> _title{"_title"};
  Row<protocol::dic::OptionsMenuButton> _data;
};

/// The menu's section of links that lead out of the game.
class ExternalLinksView final : public Component {
 public:
  void Awake() override;

 private:
  Authored<SceneObject> _buttonsContainer{"_buttonsContainer"};
  Template<ExternalLinkButtonView> _buttonTemplate{"_buttonTemplate"};
};
