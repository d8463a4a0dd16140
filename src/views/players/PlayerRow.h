#pragma once

#include "engine/ui/Text.h"
#include "views/players/CultViews.h"
#include "views/players/UserView.h"

/// The sign of a place in a rating.
class PlaceDecor final : public Component {
 public:
  /// `isOwn`: of whoever plays. 0 is no place yet.
  void Show(uint32_t place, bool isOwn);
  /// In place of the number, such as "100+".
  void SetText(const std::string& text) { _place->SetText(text); }

 private:
  Authored<Text> _place{"_place"};
  // Looks.
  Authored<std::vector<std::string>> _placesDecors{"_placesDecors"};
  Authored<std::string> _defaultDecor{"_defaultDecor"};
  Authored<std::string> _myDecor{"_myDecor"};
};

/// A player in a list: face with level and menu, nick, cult and clan, and where they are given a place and a
/// value with its icon. Lists put it into a row of their own: `<Player field="_player"/>`.
class PlayerRow final : public Component {
 public:
  /// It follows the player. None leaves the row empty.
  void SetUser(const Ref<UserData>& user);
  const Ref<UserData>& User() const { return _userView->UserData(); }

  /// None takes it away. `isOwn`: the row is that of whoever plays.
  void SetPlace(std::optional<uint32_t> place, bool isOwn = false);
  PlaceDecor& Place() const { return *_place; }
  /// With spaces between thousands.
  void SetValue(int64_t value, const std::string& iconAssetId = {});
  /// "" takes it away.
  void SetValueText(const std::string& text, const std::string& iconAssetId = {});

 private:
  void ShowNick();
  void ShowLevel();
  void ShowCult();

  Authored<players::UserView> _userView{"_userView"};
  Authored<Text> _level{"_level"};
  Authored<CultView> _cult{"_cult"};
  Authored<Text> _nick{"_nick"};
  Authored<Text> _clan{"_clan"};
  Authored<PlaceDecor> _place{"_place"};
  Authored<Text> _value{"_value"};
  Authored<GameImage> _valueIcon{"_valueIcon"};
};
