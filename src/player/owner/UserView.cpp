/*
 * Shows one player's portrait, the ribbon of his look's collection and, where the prefab has it,
 * an info bar. `SetUserData` swaps the player and his listeners, and each change of his look comes
 * back through `SetApr`. The tooltip and the press use the same stored player.
 */
#include "player/owner/UserView.h"

#include "data/player/UserData.h"
#include "data/rows/DicCollectionsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "framework/app/Game.h"
#include "protocol/DicCollections.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/managers/GameFeatureRouterManager.h"
#include "session/user/UserManager.h"
#include "views/players/UserNickCultLevelExpView.h"
#include "views/tooltips/UserToolTipView.h"

COMPONENT(UserView);

void UserView::SetUserData(const Ref<::UserData>& value) {
  if (value == _userData) {
    return;
  }
  // Listeners of the former player go first, or a change of his look would repaint the portrait of
  // the new one.
  ForgetData();
  _userData = value;
  if (_userInfoBar) {
    _userInfoBar->GetObject().SetActive(bool(value));
  }
  // The portrait and ribbon keep their last pictures; only the info bar has been hidden.
  if (!value) {
    return;
  }
  ListenToData(value, &UserData::OnUserAprChangedEvent, {this, &UserView::SetApr});
  // The event brings later changes only, so the present look is set here.
  SetApr(value->Apr());
  if (_userInfoBar) {
    _userInfoBar->Init(value, Game::Instance()->Get<UserManager>());
  }
}

void UserView::SetApr(const Ref<AprDicWrapper>& apr) {
  // Without a look the row is empty, which clears the portrait's asset and hides the ribbon.
  const auto row = apr ? apr->Data() : Row<protocol::dic::AprDic>();
  _avatar->SetAssetId(row ? AprDicExt::Get128AssetId(*row) : "");
  // A collection id of 0 means that the look belongs to no collection, so no rank is looked up and
  // there is no ribbon.
  const auto rank = row && row->collection_id() != 0
                        ? DictExt::GetCollectionRankInfoDic(Game::Instance()->Get<IDictProvider>()->D(),
                                                            row->collection_rank())
                        : Row<protocol::dic::CollectionRanksInfoDic>();
  _ribbon->GetObject().SetActive(bool(rank));
  _ribbon->SetAssetId(rank ? CollectionRankInfoDicExt::GetAvatarRibbonAssetId(*rank) : "");
}

Ref<BaseToolTipData> UserView::GetData() {
  return Make<ToolTipData<Ref<::UserData>>>(UserToolTipView::TOOL_TIP_ID, _userData);
}

void UserView::OnPointerClick(PointerData&) {
  if (_userData) {
    Game::Instance()->Get<GameFeatureRouterManager>()->ShowUserWindow(_userData);
  }
}
