/*
 * Fills the panel of one clan member from his user record: nick, level, cult, picture and ratings.
 * The two button captions come separately through SetLabels, since they depend on who is looking.
 */
#include "clans/info/ClanMemberView.h"

#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "engine/text/EscapeMarkup.h"
#include "protocol/DicPlayer.pb.h"

COMPONENT(ClanMemberView);

void ClanMemberView::UpdateView(const Ref<UserData>& user, const Dicts& dicts) {
  _userNick->SetText(EscapeMarkup(user->Nick()));
  _level->SetText(std::to_string(user->Level()));
  const auto cult = user->CultDic();
  // A user without a cult hides the whole widget.
  _cult->GetObject().SetActive(static_cast<bool>(cult));
  _cult->SetCultDic(cult);
  _apr->SetAssetId(user->Apr() ? AprDicExt::Get1024AssetId(*user->Apr()->Data()) : "");
  _userRatingsRender->RenderRatings(user, dicts);
}

void ClanMemberView::SetLabels(const std::string& left, const std::string& right) {
  _leftLabel->SetText(left);
  _rightLabel->SetText(right);
}
