/*
 * Fills one clan row for the lists that embed it. Clan, place and value are set apart from each
 * other, so a row that is used again needs all three set anew.
 */
#include "clans/rows/ClanRow.h"

#include "data/rows/DicContestsExt.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/text/StringUtils.h"
#include "protocol/Common.pb.h"
#include "protocol/DicContests.pb.h"

COMPONENT(ClanRow);

void ClanRow::SetClan(const Ref<world::ClanData>& clan) {
  // Without a clan the league is an empty row as well, so the images and the title get "" and the
  // lock is hidden.
  const auto league = clan ? clan->ClanLeagueDic() : Row<protocol::dic::ClanLeagueDic>();
  _league->SetAssetId(league ? ClanLeagueDicExt::GetIconAssetId(*league) : "");
  _cult->SetAssetId(clan ? clan->GetClanCultIconAssetId() : "");
  _title->SetText(clan ? EscapeMarkup(clan->ClanInfo()->title()) : "");
  _restrictions->SetActive(clan && !clan->Restrictions().empty());
}

void ClanRow::SetPlace(std::optional<uint32_t> place, bool isOwn) {
  _place->GetObject().SetActive(place.has_value());
  if (place) {
    _place->Show(*place, isOwn);
  }
}

void ClanRow::SetValue(double value) { SetValueText(StringUtils::GetNumberStringWithSpaces(value)); }

void ClanRow::SetValueText(const std::string& text) {
  _value->SetText(text);
  // The icon goes with the text, so it doesn't stand there alone.
  _value->GetObject().SetActive(!text.empty());
  _valueIcon->SetActive(!text.empty());
}
