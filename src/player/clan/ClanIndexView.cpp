/*
 * Shows the name, cult, league banner and curses of the clan whose isle is seen, and hides itself
 * if there is none. SetClanIsle takes the clan from the isle and redraws whenever the isle's
 * information changes.
 */
#include "player/clan/ClanIndexView.h"

#include "data/rows/DicIslesExt.h"
#include "engine/text/EscapeMarkup.h"
#include "player/clan/ClanToolTipViews.h"
#include "protocol/Common.pb.h"
#include "protocol/DicIsles.pb.h"
#include "ui/tooltips/ToolTip.h"
#include "world/clan/ClanIsle.h"

COMPONENT(ClanIndexView);

void ClanIndexView::SetClanIsle(const Ref<world::ClanIsle>& isle) {
  ForgetData();
  // A disposed isle counts as none.
  _clan = isle && !isle->IsDisposed() ? isle->Model()->ClanData() : nullptr;
  GetObject().SetActive(bool(_clan));
  if (_clan) {
    // It may get another name while one looks.
    ListenToData(isle->Events(), &world::ClanIsleEvents::IsleInformationChangedEvent,
                 {this, &ClanIndexView::ShowClan});
    ShowClan();
  }
}

void ClanIndexView::ShowClan() {
  _nickField->SetText(EscapeMarkup(_clan->ClanInfo()->title()));
  const auto& cult = _clan->ClanCultDic();
  _clanCultView->SetIconAssetId(cult ? ClanCultDicExt::GetClanCultWhitBgAssetId(*cult) : "");
  // The banner ignores a clan that it already has. After a change it is the same object with new
  // content, so it must be emptied first to redraw.
  _clanLeagueBannerView->SetClanData({});
  _clanLeagueBannerView->SetClanData(_clan);
  _restrictionsIndicator->SetClanData(_clan);
}

Ref<BaseToolTipData> ClanIndexView::GetData() {
  return Make<ToolTipData<Ref<world::ClanData>>>(ClanToolTipView::TOOL_TIP_ID, _clan);
}
