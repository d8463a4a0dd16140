/*
 * Fills one row of a player list with face, nick, level and cult icon, and reports a press
 * together with the row's player.
 */
#include "clans/bosses/teams/BossUserListItemView.h"

#include "data/rows/DicPlayerExt.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicPlayer.pb.h"

COMPONENT(boss::BossUserListItemView);

namespace boss {

void BossUserListItemView::Awake() {
  Listen(_clickHandler, &ComponentPointerClickHandler::OnClickEvent,
         {this, &BossUserListItemView::HandleClicked});
}

void BossUserListItemView::SetUserData(const Ref<::UserData>& value) {
  // An empty row has none here, and a press on it would hand none to the listeners.
  _userData = value;
  _userView->SetUserData(value);
  _label->SetText(value ? value->Nick() : "");
  _levelCounter->GetObject().SetActive(static_cast<bool>(value));
  if (value) {
    _levelCounter->SetLevel(value->Level());
  }
  const auto& cult = value ? value->CultDic() : Row<protocol::dic::CultDic>();
  _cultIcon->SetAssetId(cult ? CultDicExt::GetIcon64AssetId(*cult) : "");
}

}  // namespace boss
