/*
 * Shows a player's picture and opens his context menu on a press. SetUserData moves the
 * subscription from the former player to the new one and shows the present picture through SetApr,
 * which later change events call too.
 */
#include "views/players/UserView.h"

#include "data/rows/DicPlayerExt.h"
#include "framework/app/IApp.h"
#include "protocol/DicPlayer.pb.h"
#include "ui/canvas/ContextMenu.h"
#include "views/players/UserMenu.h"
#include "views/tooltips/UserToolTipView.h"

COMPONENT(players::UserView);

namespace players {

void UserView::SetUserData(const Ref<::UserData>& value) {
  if (value == _userData) {
    return;
  }
  ForgetData();
  _userData = value;
  if (value) {
    ListenToData(value, &::UserData::OnUserAprChangedEvent, {this, &UserView::SetApr});
  }
  // Also runs without a player: the empty wrapper makes SetApr set an empty asset id.
  SetApr(value ? value->Apr() : Ref<AprDicWrapper>());
}

void UserView::SetApr(const Ref<AprDicWrapper>& apr) {
  const auto row = apr ? apr->Data() : nullptr;
  _avatar->SetAssetId(!row        ? ""
                      : *_isWhole ? AprDicExt::Get1024AssetId(*row)
                                  : AprDicExt::Get128AssetId(*row));
}

void UserView::OnPointerClick(PointerData&) {
  if (_userData) {
    ShowContextMenu();
  }
}

void UserView::ShowContextMenu() {
  const Vector3 position = GetObject().Position();
  // MakeContext, if set, is asked anew at each opening and replaces the plain context of
  // _userData.
  IApp::Instance().ContextMenuController().Show<IContextMenu<Ref<UserMenuContext>>>(
      ContextMenuId::Users, MakeContext ? MakeContext() : Make<UserMenuContext>(_userData),
      {position.x, position.y});
}

Ref<BaseToolTipData> UserView::GetData() {
  return Make<ToolTipData<Ref<::UserData>>>(UserToolTipView::TOOL_TIP_ID, _userData);
}

}  // namespace players
