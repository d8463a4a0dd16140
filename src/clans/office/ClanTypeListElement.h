#pragma once

#include "engine/ui/Text.h"
#include "session/managers/ClansManager.h"
#include "ui/assets/GameImage.h"

/// Whom a new clan takes in: the player's own cult. Its object is a button.
class ClanTypeListElement : public Component {
 public:
  void Init(const protocol::dic::CultDic& cult);
  void SetSelected(bool selected);

  Event<ClanTypeListElement&> ClickedEvent;

  void Awake() override;

 protected:
  void Show(const std::string& name, const std::string& assetId);

 private:
  void HandleClicked() { ClickedEvent(*this); }

  Authored<Text> _name{"_name"};
  Authored<GameImage> _image{"_image"};
  AuthoredList<SceneObject> _selectedMarkers{"_selectedMarkers"};
};

/// Or all cults of his hand.
class FractionClanTypeListElement final : public ClanTypeListElement {
 public:
  void Init(const Row<protocol::dic::ClanCultDic>& fraction,
            const std::vector<Row<protocol::dic::CultDic>>& cults);
  /// The hand of this cult.
  void Init(const ClansManager& clans, const protocol::dic::CultDic& cult);

 private:
  AuthoredList<GameImage> _cults{"_cults"};
};
