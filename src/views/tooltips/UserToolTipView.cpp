#include "views/tooltips/UserToolTipView.h"

#include "data/rows/DicPlayerExt.h"
#include "engine/text/EscapeMarkup.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicPlayer.pb.h"

COMPONENT(UserToolTipView);

void UserToolTipView::HandleDataChanged() {
  const auto& user = Data();
  if (!user) {
    return;
  }
  _nick->SetText(EscapeMarkup(user->Nick()));
  _level->SetText(std::to_string(user->Level()));
  const auto apr = user->Apr() ? user->Apr()->Data() : nullptr;
  _apr->SetAssetId(apr ? AprDicExt::GetImageIsleAssetId(*apr) : "");
  const auto& cult = user->CultDic();
  _cultTitle->SetText(cult ? CultDicExt::GetTitle(*cult) : "");
  _cult->SetAssetId(cult ? CultDicExt::GetIcon64AssetId(*cult) : "");
}
