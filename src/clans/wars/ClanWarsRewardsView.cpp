/*
 * Shows what a season of clan wars brings to the places in a league. Choosing a league fills the
 * list of places from the reward tables, and the chosen league and places together fill the panel.
 * The mediator keeps the league in `_league` but reads the places from the view, and `ShowPlaces`
 * is where both meet. The bank is asked for at the end of the setup, and its answer draws the
 * panel again.
 */
#include "clans/wars/ClanWarsRewardsView.h"

#include "data/cost/ResourceSetExt.h"
#include "data/rows/DicContestsExt.h"
#include "data/tables/DictExt.h"
#include "engine/text/Format.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/Common.pb.h"
#include "protocol/DicContests.pb.h"
#include "views/rewards/RewardsRender.h"

COMPONENT(CurrentLeagueInfo);
COMPONENT(ClanWarsRewardsView);

using GameLocalization::GetValue;
using League = Row<protocol::dic::ClanLeagueDic>;
using Places = Row<protocol::dic::SeasonLeagueRewardsDic>;

namespace {

/// `upper` itself doesn't belong to them; 0: all that follow do.
std::string TextOfPlaces(const protocol::dic::SeasonLeagueRewardsDic& places) {
  // The bounds 4 and 11 give "4-10", 1 and 2 give "1", and 11 and 0 give "11+".
  const uint32_t lower = places.place_lower_bound();
  const uint32_t upper = places.place_upper_bound();
  if (upper == 0) {
    return Compose("{0}+", {lower});
  }
  return upper <= lower + 1 ? std::to_string(lower) : Compose("{0}-{1}", {lower, upper - 1});
}

// The list's titles and the panel's headline both come from here, so they write a range the same
// way.
std::string AboutPlaces(std::string_view key, const protocol::dic::SeasonLeagueRewardsDic& places) {
  return StringExt::Replacer(GetValue(key), {{"place", TextOfPlaces(places)}});
}

}  // namespace

void CurrentLeagueInfo::Init(const world::ClanData& clan, const std::string& honorAssetId) {
  _clanLeague->UpdateInfo(clan, honorAssetId);
  _honorRange->SetTitle(GetValue("CLANS/OFFICE/HONOR_RATING"));
  _honorRange->SetIconAssetId(honorAssetId);
}

void CurrentLeagueInfo::UpdateLeagueInfo(const protocol::dic::ClanLeagueDic& league,
                                         const protocol::dic::SeasonLeagueRewardsDic& places,
                                         const protocol::ResourceSet& bank) {
  _leagueName->SetText(ClanLeagueDicExt::GetTitle(league));
  _leagueIcon->SetAssetId(ClanLeagueDicExt::GetIconAssetId(league));
  _description->SetText(ClanLeagueDicExt::GetDescription(league));
  // Unlike that of the places, the upper bound is shown as it stands: 100 and 200 give "100-200",
  // 100 and 0 give "100+".
  _honorRange->SetTextValue(league.upper_rating_bound() ? Compose("{0}-{1}", {league.lower_rating_bound(),
                                                                              league.upper_rating_bound()})
                                                        : Compose("{0}+", {league.lower_rating_bound()}));
  _title->SetText(AboutPlaces("CLANS/OFFICE/REWARDS_FOR_PLACE", places));
  std::vector<RewardData> rewards;
  for (const auto& reward : places.rewards()) {
    rewards.emplace_back(RewardInfoDecorator(reward));
  }
  // The bank's share comes last, behind the fixed rewards, and is added even while it is all zero.
  rewards.push_back(ResourceSetExt::ToRewardData(bank));
  _rewards->SetRewards(std::move(rewards)).Render();
}

void ClanWarsRewardsView::SetSeason(std::string_view key, const Ref<BackTime>& backtime) {
  _seasonText->SetText(GetValue(key));
  _season->SetBackTime(backtime);
}

void ClanWarsRewardsViewMediator::SetupView(const Ref<ClanWarsRewardsView>& view) {
  using Mediator = ClanWarsRewardsViewMediator;
  Listen(Events()->ClanWarsEvents, &ClanWarsEvents::SeasonChangedEvent, {this, &Mediator::ShowSeason});
  Listen(Events(), &ClanWarsOfficeEvents::BankDistributionChangedEvent, {this, &Mediator::ShowPlaces});
  Listen(view->Leagues(), &GenericSubFilterView::ClickedEvent, {this, &Mediator::HandleLeague});
  Listen(view->Places(), &GenericFilterView::SelectedEvent, {this, &Mediator::ShowPlaces});
  ShowSeason();
  view->LeagueInfo().Init(*Model()->ClanData, Model()->HonorAssetId());
  view->Leagues().Init(Model()->SubRatingsData());
  // A row kept from an earlier setup must not be unselected by `HandleLeague`.
  _league = nullptr;
  if (!Model()->SubRatingsData().empty()) {
    HandleLeague(view->Leagues().GetElementByIndex(0));
  }
  Controller()->GetSeasonBankDistribution();
}

void ClanWarsRewardsViewMediator::ShowSeason() {
  const auto& wars = *Model()->ClanWarsModel();
  if (wars.CurrentSeasonBacktime()) {
    View()->SetSeason("CLANS/CLAN_WARS/SEASON_ENDS_IN", wars.CurrentSeasonBacktime());
  } else {
    View()->SetSeason("CLANS/CLAN_WARS/NEXT_SEASON_STARTS_IN", wars.NextSeasonBacktime());
  }
}

// The row before is unselected first, so pressing the chosen league again leaves it selected.
void ClanWarsRewardsViewMediator::HandleLeague(SubFilterListElement& league) {
  if (_league && _league->IsAlive()) {
    _league->SetSelected(false);
  }
  _league = Ref<SubFilterListElement>(&league);
  league.SetSelected(true);
  // The row's data has to hold a `League`: for any other type this cast gives null.
  const League* row = std::any_cast<League>(&league.Data());
  std::vector<FilterListElement::FilterData> places;
  for (const auto& reward : DictExt::GetSeasonLeagueRewardsSorted(Model()->Dict(), (*row)->league_id())) {
    places.push_back({.Title = AboutPlaces("CLANS/OFFICE/PLACE", *reward), .Data = reward});
  }
  View()->Places().Init(places);
  // `ShowPlaces` reads both `_league` and the list, so they have to be renewed by now.
  ShowPlaces();
}

void ClanWarsRewardsViewMediator::ShowPlaces() {
  const auto places = View()->Places().SelectedValue<Places>();
  const League* league = _league ? std::any_cast<League>(&_league->Data()) : nullptr;
  // The bank may be told while no league or place is chosen; the panel is hidden then.
  View()->LeagueInfo().GetObject().SetActive(places && league);
  if (places && league) {
    View()->LeagueInfo().UpdateLeagueInfo(
        **league, *places, Model()->GetBankDistribution(places->league_id(), places->place_lower_bound()));
  }
}
