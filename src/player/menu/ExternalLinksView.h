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

/// A link that has no tab in the menu.
class ExternalLinkButtonView final : public Component {
 public:
  Event<const Row<protocol::dic::OptionsMenuButton>&> onClick;

  void SetData(Row<protocol::dic::OptionsMenuButton> data);

  void Start() override;

 private:
  void HandleClick() { onClick(_data); }

  Authored<GameRawImage> _gameImageLoader{"_gameImageLoader"};
  Authored<Text> _title{"_title"};
  Row<protocol::dic::OptionsMenuButton> _data;
};

/// The menu's section of links that have no tab, most of which lead out of the game.
class ExternalLinksView final : public Component {
 public:
  Event<const Row<protocol::dic::OptionsMenuButton>&> ClickExternalLinkEvent;

  void Awake() override;

 private:
  void OnButtonClick(const Row<protocol::dic::OptionsMenuButton>& button) { ClickExternalLinkEvent(button); }

  Authored<SceneObject> _buttonsContainer{"_buttonsContainer"};
  Template<ExternalLinkButtonView> _buttonTemplate{"_buttonTemplate"};
};
