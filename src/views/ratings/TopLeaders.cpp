/*
 * Fills the steps of a ranking's best and animates them. Each Init of TopLeader prepares its
 * emblem, title and rating and hands them to Show, which resets the clan callback and switches
 * between the player's view and the emblem. TopLeaders then starts the hops of the active steps
 * one after another.
 */
#include "views/ratings/TopLeaders.h"

#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/text/StringUtils.h"
#include "protocol/Common.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "views/ratings/RatingsDescription.h"

COMPONENT(RatingsDescription);
COMPONENT(TopLeader);
COMPONENT(TopLeaders);

void TopLeader::Awake() { _emblem->ClickedEvent += {this, &TopLeader::HandleClicked}; }

void TopLeader::Init(const Ref<UserData>& user, int64_t rating) {
  const auto& cult = user->CultDic();
  Show("", cult ? CultDicExt::GetIcon64AssetId(*cult) : "", EscapeMarkup(user->Nick()), rating);
  _userView->SetUserData(user);
}

void TopLeader::Init(const Row<protocol::dic::CultDic>& cult, int64_t rating) {
  // Lets go of a player shown here before, so that his changes no longer reach the hidden view.
  _userView->SetUserData({});
  Show(cult ? CultDicExt::GetIcon128AssetId(*cult) : "", "", cult ? CultDicExt::GetTitle(*cult) : "", rating);
}

void TopLeader::Init(const Ref<world::ClanData>& clan, int64_t rating,
                     Callback<void(const Ref<world::ClanData>&)> clicked) {
  _userView->SetUserData({});
  const auto& cult = clan->CultDic();
  Show(cult ? CultDicExt::GetIcon128AssetId(*cult) : clan->GetClanCultIconAssetId(), "",
       EscapeMarkup(clan->ClanInfo()->title()), rating);
  // Set after Show, which clears both; set earlier, they would be lost and a press would do
  // nothing.
  _clan = clan;
  _clanClicked = std::move(clicked);
}

void TopLeader::Show(const std::string& emblemAssetId, const std::string& cultAssetId,
                     const std::string& title, int64_t rating) {
  _clan = nullptr;
  _clanClicked = {};
  // An empty emblem id is the sign for a player, which is why the player's Init passes "" first.
  const bool isPlayer = emblemAssetId.empty();
  _userView->GetObject().SetActive(isPlayer);
  _emblem->GetObject().SetActive(!isPlayer);
  _gameImage->SetAssetId(emblemAssetId);
  _cult->SetAssetId(cultAssetId);
  _cult->GetObject().SetActive(!cultAssetId.empty());
  _title->SetText(title);
  _rating->SetText(StringUtils::GetNumberStringWithSpaces(static_cast<double>(rating)));
}

void TopLeader::HandleClicked() {
  if (_clanClicked) {
    _clanClicked(_clan);
  }
}

void TopLeader::Hop(float delay) {
  constexpr float DEPTH = 70;
  // A hop still running would move the same figure as the new one.
  _hop.Kill();
  // Hidden and 70 units low during the delay. The rise then takes 0.4 s, while the joined fade is
  // done after 0.15 s.
  _figure->SetAlpha(0);
  _figure->GetRect().SetAnchoredPosition({0, -DEPTH});
  _hop = TweenSequence()
             .Wait(delay)
             .Append(Tween::AnchoredMoveY(_figure, 0, 0.4f).Ease(Ease::OUT_BACK))
             .Join(Tween::Alpha(_figure, 1, 0.15f));
}

void TopLeaders::Hop() {
  constexpr float PAUSE = 0.15f;
  float delay = 0;
  // Counts down by testing before the decrement, so an empty list ends at once instead of wrapping
  // around. With three active steps the third starts at 0 s, the second at 0.15 s and the first at
  // 0.3 s; inactive ones add no pause.
  for (size_t place = _leaders.Count(); place-- > 0;) {
    TopLeader& leader = *_leaders[place];
    if (leader.GetObject().IsActiveSelf()) {
      leader.Hop(delay);
      delay += PAUSE;
    }
  }
}
