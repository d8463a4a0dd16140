/*
 * Fills three tooltips from the data each one holds. HandleDataChanged does the work in each view
 * and leaves what is shown untouched while there is no data. The clan's tooltip builds one table
 * from two sources: ShowRatings makes a row for each rating that may be shown, then ShowMembers
 * numbers its three ready-made rows after them. Both draw on _rowCount, so their order decides the
 * numbering.
 */
#include "player/clan/ClanToolTipViews.h"

#include "data/rows/DicContestsExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/app/Game.h"
#include "framework/Collections.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/users/ClanInfoExt.h"
#include "protocol/Common.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/ModRating.pb.h"

COMPONENT(ClanToolTipView);
COMPONENT(ClanCurseToolTipView);
COMPONENT(ClanIsleGolemToolTipView);

using GameLocalization::GetValue;

void ClanToolTipView::HandleDataChanged() {
  const auto& clan = Data();
  if (!clan) {
    return;
  }
  // Escaped so that characters in a clan's title aren't taken for text markup.
  _title->SetText(EscapeMarkup(clan->ClanInfo()->title()));
  _clanLeagueBannerView->SetClanData(clan);
  _cultView->SetIconAssetId(clan->GetClanCultIconAssetId());
  _ratingTableTitle->SetText(GetValue("TOOL_TIP/USER/DEFAULT_RATING_PERIOD_DESCRIPTION"));
  ShowRatings();
  ShowMembers();
  const size_t curses = clan->Restrictions().size();
  _restrictionsCount->SetText(std::to_string(curses));
  // The count is written even when it is 0; these objects are active only with at least one curse.
  for (const auto& object : _restrictionsObjects.All()) {
    object->SetActive(curses > 0);
  }
}

void ClanToolTipView::ShowRatings() {
  const Dicts dicts = Game::Instance()->Get<IDictProvider>()->D();
  const auto& info = *Data()->ClanInfo();
  for (int type = protocol::rating::TREASURY; type <= protocol::rating::COLOSSUS_FRAGMENTS; ++type) {
    const auto kind = DictExt::GetClanRatingKindDic(dicts, static_cast<uint32_t>(type));
    // A kind stands where its number says, whatever isn't shown before it.
    const int place = type - 1;
    // Rating number 3 needs index 2, so a clan with only two totals gets no row for it. A skipped
    // kind uses up no row index, which keeps the visible rows numbered without gaps.
    if (!kind || !kind->show() || place >= info.total_ratings_size()) {
      continue;
    }
    const auto row = _ratingRowTemplate.Make(_ratingRowsContainer.Get());
    row->SetIndex(_rowCount++);
    row->SetTitle(ClanRatingKindDicExt::GetTitle(*kind));
    row->SetIconAssetId(ClanRatingKindDicExt::GetIcon32AssetId(*kind));
    row->SetValue(info.total_ratings(place));
    row->SetPlace(ValueAt(info.rating_places(), place));
  }
}

void ClanToolTipView::ShowMembers() {
  const auto& info = *Data()->ClanInfo();
  // Goes on from the last rating row: after three ratings, numbered 0 to 2, the members' rows get
  // 3, 4 and 5.
  const auto show = [&](TitleIconValueBackground& row, int count) {
    row.SetIndex(_rowCount++);
    row.SetValue(count);
  };
  show(*_totalMembers, ClanInfoExt::GetTotalMembersNum(info));
  show(*_generalMembers, ClanInfoExt::GetGeneralMembersNum(info));
  show(*_legendMembers, ClanInfoExt::GetLegendMembersNum(info));
}

void ClanCurseToolTipView::HandleDataChanged() {
  if (const auto& curse = Data()) {
    _title->SetText(ClanRestrictionDicExt::GetTitle(*curse));
    _description->SetText(ClanRestrictionDicExt::GetDescription(*curse));
    _icon->SetAssetId(ClanRestrictionDicExt::GetIcon(*curse));
  }
}

void ClanIsleGolemToolTipView::HandleDataChanged() {
  if (const auto& golem = Data()) {
    _title->SetText(golem->Title());
    // The localized text holds a placeholder named "value", which the level replaces.
    _subTitle->SetText(
        StringExt::Replacer(GetValue("LEVEL_WHIT_VALUE"), {{"value", std::to_string(golem->Level())}}));
    _description->SetText(golem->Description());
  }
}
