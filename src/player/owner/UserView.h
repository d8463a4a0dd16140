#pragma once

#include "data/tables/DictWrappers.h"
#include "engine/ui/PointerHandlers.h"
#include "ui/assets/GameImage.h"
#include "ui/tooltips/ToolTipData.h"

class UserData;
class UserNickCultLevelExpView;

/// A player's portrait, with who he is beside it. A press opens his profile.
class UserView final : public Component, public IToolTipDataProvider, public IPointerClickHandler {
 public:
  const Ref<::UserData>& UserData() const { return _userData; }
  /// None hides what stands beside the portrait.
  void SetUserData(const Ref<::UserData>& value);

  Ref<BaseToolTipData> GetData() override;
  void OnPointerClick(PointerData& data) override;
  void OnDestroy() override { SetUserData({}); }

 private:
  void SetApr(const Ref<AprDicWrapper>& apr);

  Authored<GameRawImage> _avatar{"_avatar"};
  /// Of the collection to which the look belongs.
  Authored<GameRawImageLoader> _ribbon{"_ribbon"};
  Authored<UserNickCultLevelExpView> _userInfoBar{"_userInfoBar", Field::MAY_MISS};
  Ref<::UserData> _userData;
};
