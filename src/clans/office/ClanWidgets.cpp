/*
 * Fills small views with a clan's or a player's figures. The two rating groups build rows from a
 * template and destroy their old ones first, so they can be filled again. ClanRatingsGroup works
 * in two steps: Init makes the rows and UpdateRatings fills them by position, so both need the
 * same dictionary. The other views write into texts and rows that the layout already holds.
 */
#include "clans/office/ClanWidgets.h"

#include "clans/office/ClanOfficeData.h"
#include "data/player/UserData.h"
#include "data/rows/DicContestsExt.h"
#include "engine/text/EscapeMarkup.h"
#include "engine/text/Format.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringUtils.h"
#include "framework/users/ClanInfoExt.h"
#include "protocol/Common.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "protocol/ModRating.pb.h"

COMPONENT(office::ClanTitle);
COMPONENT(ClanRatingsGroup);
COMPONENT(UserRatingsRender);
COMPONENT(ClanVacanciesBasicInfo);
COMPONENT(ClanLeagueBaseInfoView);

using GameLocalization::GetValue;

namespace {

void Clear(std::vector<Ref<TitleIconValueBackground>>& rows) {
  // The exchange empties the list before the first object is destroyed, so the caller's list does
  // not hold rows that are gone.
  for (const auto& row : std::exchange(rows, {})) {
    row->GetObject().Destroy();
  }
}

}  // namespace

void office::ClanTitle::SetTitle(const std::string& title) {
  // The bound text comes first; without one, the object needs a Text of its own.
  const Ref<Text> label = _label ? Ref<Text>(_label) : Get<Text>();
  // The title is escaped, so that markup in a clan's name is shown as plain letters.
  label->SetText(GetValue("CLANS/CLAN") + " \"" + EscapeMarkup(title) + "\"");
}

void ClanRatingsGroup::Init(const Dicts& dicts) {
  Clear(_rows);
  for (const auto& kind : dicts->clan_rating_kinds()) {
    const auto row = _rowTemplate.Make(_content.Get());
    row->SetTitle(ClanRatingKindDicExt::GetTitle(kind));
    // The size before the row is added serves as its index: 0, 1, 2 and so on.
    row->SetIndex(static_cast<int32_t>(_rows.size()));
    _rows.push_back(row);
  }
}

void ClanRatingsGroup::UpdateRatings(const Dicts& dicts, const protocol::ClanInfo& clan) {
  // Row i belongs to rating kind i, as Init made them in that order. The loop ends at the shorter
  // of the two, and before Init it does nothing.
  for (size_t i = 0; i < _rows.size() && static_cast<int>(i) < dicts->clan_rating_kinds_size(); ++i) {
    const auto& kind = dicts->clan_rating_kinds(static_cast<int>(i));
    _rows[i]->SetValue(
        ClanInfoExt::GetClanRating(clan, static_cast<protocol::rating::ClanRatingTypes>(kind.kind_id())));
    _rows[i]->SetIconAssetId(ClanRatingKindDicExt::GetIcon32AssetId(kind));
  }
}

void UserRatingsRender::RenderRatings(const Ref<UserData>& user, const Dicts& dicts) {
  Clear(_rows);
  const auto& ratings = user->UserInfo()->common_ratings();
  for (const auto& kind : dicts->user_rating_kinds()) {
    // Hidden kinds are passed over before the check below, so a missing value for one of them is
    // not logged.
    if (!kind.show()) {
      continue;
    }
    // Ids count from 1 and the ratings from 0: kind 1 reads ratings[0]. With 2 ratings, kind 3
    // gives place 2, which is out of range, so it is logged and gets no row.
    const int place = static_cast<int>(kind.kind_id()) - 1;
    if (place < 0 || place >= ratings.size()) {
      Debug::LogError("There is no data for the rating {0} of the Clan found.", kind.kind_id());
      continue;
    }
    const auto row = _rowTemplate.Make(_container.Get());
    // Counts the rows made so far and not the kinds, so skipped kinds leave no gap in the indices.
    row->SetIndex(static_cast<int32_t>(_rows.size()));
    row->SetVisible(true);
    row->SetTextValue(StringUtils::GetNumberStringWithSpaces(static_cast<double>(ratings[place])));
    row->SetTitle(UserRatingKindDicExt::GetTitle(kind));
    row->SetIconAssetId(UserRatingKindDicExt::GetIcon32AssetId(kind));
    _rows.push_back(row);
  }
}

void ClanVacanciesBasicInfo::Init(const ClanOfficeData& clan) {
  _title->SetTitle(clan.ClanData->ClanInfo()->title());
  _members->SetText(Compose("{0}: {1}", {GetValue("CLANS/OFFICE/MEMBERS_COUNT"), clan.MembersCount}));
  // May show a number below 0 when the clan has more members than places.
  _vacancies->SetText(Compose("{0}: {1}", {GetValue("CLANS/OFFICE/VACANCIES_COUNT"), clan.FreePlaces()}));
}

void ClanLeagueBaseInfoView::Awake() {
  // The titles stay the same for all clans, so they are set once here, and UpdateInfo writes just
  // values and pictures.
  _leagueName->SetTitle(GetValue("CLANS/OFFICE/LEAGUE"));
  _honor->SetTitle(GetValue("CLANS/OFFICE/HONOR_RATING"));
  _place->SetTitle(GetValue("CLANS/OFFICE/PLACE_IN_LEAGUE"));
}

void ClanLeagueBaseInfoView::UpdateInfo(const world::ClanData& clan, const std::string& honorAssetId) {
  const auto& league = clan.ClanLeagueDic();
  // A clan without a league gets empty text and picture, which also clears those of the clan shown
  // before. Its place and honour are written all the same.
  _leagueName->SetTextValue(league ? ClanLeagueDicExt::GetTitle(*league) : "");
  _leagueName->SetIconAssetId(league ? ClanLeagueDicExt::GetIconAssetId(*league) : "");
  const auto& info = *clan.ClanInfo();
  _place->SetValue(info.league_info().place_number());
  _honor->SetValue(ClanInfoExt::GetClanRating(info, protocol::rating::HONOR));
  _honor->SetIconAssetId(honorAssetId);
}
