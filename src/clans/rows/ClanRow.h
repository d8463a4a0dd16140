#pragma once

#include <optional>

#include "data/clans/ClanData.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"
#include "views/players/PlayerRow.h"

/// A clan in a list: place, league, cult, title, a lock if it is cursed, a value, and how it stands to wars.
/// Lists put it into a row of their own: `<Clan field="_clan"/>`.
class ClanRow final : public Component {
 public:
  /// None leaves the row empty.
  void SetClan(const Ref<world::ClanData>& clan);

  /// None takes it away. `isOwn`: the row is that of the player's clan.
  void SetPlace(std::optional<uint32_t> place, bool isOwn = false);
  PlaceDecor& Place() const { return *_place; }
  /// With spaces between thousands.
  void SetValue(double value);
  /// "" takes it away.
  void SetValueText(const std::string& text);

 private:
  Authored<PlaceDecor> _place{"_place"};
  Authored<GameImage> _league{"_league"};
  Authored<GameImage> _cult{"_cult"};
  Authored<Text> _title{"_title"};
  Authored<SceneObject> _restrictions{"_restrictions"};
  Authored<Text> _value{"_value"};
  Authored<SceneObject> _valueIcon{"_valueIcon"};
};
