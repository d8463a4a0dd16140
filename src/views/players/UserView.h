#pragma once

#include "data/player/UserData.h"
#include "engine/ui/PointerHandlers.h"
#include "ui/assets/GameAssetView.h"
#include "ui/tooltips/ToolTipData.h"

class UserMenuContext;

namespace players {

/// A player's face, in rows and wherever he is shown small. A press opens his menu, a long one tells who he
/// is.
class UserView final : public Component, public IToolTipDataProvider, public IPointerClickHandler {
 public:
  const Ref<::UserData>& UserData() const { return _userData; }
  /// It follows the player's looks. None clears the face.
  void SetUserData(const Ref<::UserData>& value);
  void SetApr(const Ref<AprDicWrapper>& apr);
  void ShowContextMenu();

  /// Makes the menu's context where a place has actions of its own, such as the chat.
  Callback<Ref<UserMenuContext>()> MakeContext;

  Ref<BaseToolTipData> GetData() override;
  void OnPointerClick(PointerData& data) override;
  void OnDestroy() override {
    _userData = nullptr;
    MakeContext = {};
  }

 private:
  Authored<GameAssetViewRawImage> _avatar{"_avatar"};
  /// From head to foot in place of the face.
  Authored<bool> _isWhole{"_isWhole"};
  Ref<::UserData> _userData;
};

}  // namespace players
