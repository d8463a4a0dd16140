#pragma once

#include "engine/ui/Text.h"
#include "framework/components/ComponentPointerClickHandler.h"
#include "ui/assets/GameImage.h"
#include "ui/elements/LevelCounter.h"
#include "views/players/UserView.h"

namespace boss {

/// A player in a list from which somebody is chosen. A press on his face opens his menu, if the template lets
/// the face take presses.
class BossUserListItemView final : public Component {
 public:
  const Ref<::UserData>& UserData() const { return _userData; }
  /// None leaves the row empty.
  void SetUserData(const Ref<::UserData>& value);

  Event<const Ref<::UserData>&> ClickedEvent;

  void Awake() override;

 private:
  void HandleClicked() { ClickedEvent(_userData); }

  Authored<ComponentPointerClickHandler> _clickHandler{"_clickHandler"};
  Authored<Text> _label{"_label"};
  Authored<players::UserView> _userView{"_userView"};
  Authored<GameRawImage> _cultIcon{"_cultIcon"};
  Authored<LevelCounter> _levelCounter{"_levelCounter"};
  Ref<::UserData> _userData;
};

}  // namespace boss
