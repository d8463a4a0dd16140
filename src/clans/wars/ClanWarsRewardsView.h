#pragma once

#include "clans/office/ClanWidgets.h"
#include "clans/wars/ClanWarsOffice.h"
#include "ui/filters/GenericFilterView.h"
#include "ui/progress/BacktimeView.h"
#include "ui/tabs/TabPages.h"

class RewardsRender;
namespace protocol::dic {
class ClanLeagueDic;
}

/// A league, and what some places in it bring.
class CurrentLeagueInfo final : public Component {
 public:
  void Init(const world::ClanData& clan, const std::string& honorAssetId);
  /// `bank`: the places' share of the season's bank.
  void UpdateLeagueInfo(const protocol::dic::ClanLeagueDic& league,
                        const protocol::dic::SeasonLeagueRewardsDic& places,
                        const protocol::ResourceSet& bank);

 private:
  Authored<Text> _title{"_title"};
  Authored<RewardsRender> _rewards{"_rewards"};
  Authored<ClanLeagueBaseInfoView> _clanLeague{"_clanLeague"};
  Authored<Text> _leagueName{"_leagueName"};
  Authored<GameImage> _leagueIcon{"_leagueIcon"};
  Authored<TitleIconValueBackground> _honorRange{"_honorRange"};
  Authored<Text> _description{"_description"};
};

/// What a clan gets at the end of the season, by its league and its place there.
class ClanWarsRewardsView final : public Component {
 public:
  GenericSubFilterView& Leagues() const { return *_leagues; }
  /// The places that share a reward.
  GenericFilterView& Places() const { return *_places; }
  CurrentLeagueInfo& LeagueInfo() const { return *_leagueInfo; }
  void SetSeason(std::string_view key, const Ref<BackTime>& backtime);

 private:
  Authored<GenericSubFilterView> _leagues{"_leagues"};
  Authored<GenericFilterView> _places{"_places"};
  Authored<CurrentLeagueInfo> _leagueInfo{"_leagueInfo"};
  Authored<Text> _seasonText{"_seasonText"};
  Authored<AbstractBacktimeView> _season{"_season"};
};

class ClanWarsRewardsViewMediator final : public TabMediator<ClanWarsOfficeModel, ClanWarsOfficeEvents,
                                                             ClanWarsOfficeController, ClanWarsRewardsView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<ClanWarsRewardsView>& view) override;
  void ShowSeason();
  void HandleLeague(SubFilterListElement& league);
  void ShowPlaces();

  Ref<SubFilterListElement> _league;
};
