/*
 * Draws a clan's league and cult on a banner, with empty asset ids where the clan has neither.
 */
#include "player/clan/ClanLeagueBannerView.h"

#include "data/clans/ClanData.h"
#include "data/rows/DicContestsExt.h"
#include "data/rows/DicIslesExt.h"
#include "protocol/DicContests.pb.h"
#include "protocol/DicIsles.pb.h"

COMPONENT(ClanLeagueBannerView);

void ClanLeagueBannerView::SetClanData(const Ref<world::ClanData>& value) {
  // The same object is not drawn again, even if its content changed; pass an empty Ref first to
  // force it.
  if (value == _clanData) {
    return;
  }
  _clanData = value;
  // An empty value only forgets the clan and leaves the images as they are.
  if (value) {
    const auto& league = value->ClanLeagueDic();
    _bg->SetAssetId(league ? ClanLeagueDicExt::GetBanner2AssetId(*league) : "");
    _icon->SetAssetId(league ? ClanLeagueDicExt::GetIconAssetId(*league) : "");
    const auto& cult = value->ClanCultDic();
    _decor->SetAssetId(cult ? ClanCultDicExt::GetDecorDotForBannerAssetId(*cult) : "");
  }
}
