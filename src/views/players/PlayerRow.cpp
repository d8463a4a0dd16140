/*
 * Fills a list row with a player and keeps it up to date while he is in it. SetUser moves the
 * listeners to the new player and draws everything once; later events redraw just the nick, the
 * level or the cult. Place and value are set apart from the player and stay when he changes.
 */
#include "views/players/PlayerRow.h"

#include "data/rows/DicPlayerExt.h"
#include "engine/text/EscapeMarkup.h"
#include "engine/ui/RectTransform.h"
#include "framework/text/StringUtils.h"
#include "protocol/Common.pb.h"
#include "protocol/DicPlayer.pb.h"

COMPONENT(PlaceDecor);
COMPONENT(PlayerRow);

void PlaceDecor::Show(uint32_t place, bool isOwn) {
  _place->SetText(std::to_string(place));
  const bool isBest = place >= 1 && place <= _placesDecors->size();
  // Place 1 takes entry 0. With three decors place 3 takes the last, and place 4 falls to the own
  // or the default look. A best place wins over `isOwn`, and 0 must not get as far as `place - 1`,
  // which would wrap round.
  GetRect().SetLook(isBest ? (*_placesDecors)[place - 1] : isOwn ? *_myDecor : *_defaultDecor);
}

void PlayerRow::SetUser(const Ref<UserData>& user) {
  if (user == User()) {
    return;
  }
  // Lets go of the former player before the new one is listened to, so that a reused row doesn't
  // follow both.
  ForgetData();
  // The row has no reference of its own: User() reads it from this view, so the Show methods must
  // come later.
  _userView->SetUserData(user);
  if (user) {
    ListenToData(user, &UserData::OnUserNickChangedEvent, {this, &PlayerRow::ShowNick});
    ListenToData(user, &UserData::OnUserLevelChangedEvent, {this, &PlayerRow::ShowLevel});
    ListenToData(user, &UserData::OnUserCultChangedEvent, {this, &PlayerRow::ShowCult});
  }
  ShowNick();
  ShowLevel();
  ShowCult();
  // No event is listened to for the clan, so it is read only here, when another player is set.
  const std::string clan = user ? user->UserInfo()->clan_info().clan_name() : "";
  _clan->SetText(EscapeMarkup(clan));
  _clan->GetObject().SetActive(!clan.empty());
}

void PlayerRow::ShowNick() { _nick->SetText(User() ? EscapeMarkup(User()->Nick()) : ""); }
void PlayerRow::ShowLevel() { _level->SetText(User() ? std::to_string(User()->Level()) : ""); }
void PlayerRow::ShowCult() {
  const auto cult = User() ? User()->CultDic() : Row<protocol::dic::CultDic>();
  _cult->GetObject().SetActive(static_cast<bool>(cult));
  // An empty cult would leave the old sign in place, which is why the object is hidden above.
  _cult->SetCultDic(cult);
}

void PlayerRow::SetPlace(std::optional<uint32_t> place, bool isOwn) {
  _place->GetObject().SetActive(place.has_value());
  if (place) {
    _place->Show(*place, isOwn);
  }
}

void PlayerRow::SetValue(int64_t value, const std::string& iconAssetId) {
  SetValueText(StringUtils::GetNumberStringWithSpaces(static_cast<double>(value)), iconAssetId);
}

void PlayerRow::SetValueText(const std::string& text, const std::string& iconAssetId) {
  _value->SetText(text);
  _value->GetObject().SetActive(!text.empty());
  _valueIcon->SetAssetId(iconAssetId);
  _valueIcon->GetObject().SetActive(!iconAssetId.empty());
}
