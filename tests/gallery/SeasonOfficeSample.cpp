/*
 * Shows one page of the season's office, chosen by _page, with made-up clans, battles and ratings.
 * Start builds the practice game and a player in clan 3, wakes the view of the page and fills it
 * through the matching Show method. After that it sets the countdowns and the window's tab bar,
 * which the pages have in common. The practice game lives from Start to OnDestroy, and the helpers
 * read its tables, so they can't run outside that time.
 */
#include <optional>

#include "competition/season/SeasonCountdown.h"
#include "competition/season/WorldAxisOfficeWindow.h"
#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "data/rows/DicColossusExt.h"
#include "data/tables/DictExt.h"
#include "framework/time/BackTime.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModColossus.pb.h"
#include "session/season/WorldAxisModel.h"
#include "tests/gallery/PracticeGame.h"

namespace samples {

using namespace protocol::colossus;

/// A page of the season's office.
class SeasonOfficeSample final : public Component {
 public:
  // The order is that of the tabs in Start, where the page's number is used as the tab's index:
  // HISTORY is 2, and so is "History".
  enum class Page { SEASON, BATTLES, HISTORY, REWARDS };

  void Start() override {
    _practice.emplace();
    const auto info = std::make_shared<protocol::UserInfo>();
    info->set_apr_id(1);
    info->mutable_clan_info()->set_clan_id(3);
    const auto user = UserData::Create(info, *_practice->dicts);
    user->ClanData = ClanData(3);
    switch (*_page) {
      case Page::SEASON:
        // The sample's player already has a clan.
        Wake<FrontPageView>().CreateClanButton().GetObject().SetActive(false);
        break;
      case Page::BATTLES:
        ShowBattles(Wake<WorldAxisScheduleView>(), user);
        break;
      case Page::HISTORY:
        ShowHistory(Wake<HistoryView>(), user);
        break;
      case Page::REWARDS:
        ShowRewards(Wake<SeasonRewardsView>(), {user, _practice->dicts->D()});
        break;
    }
    const auto season = Make<WorldAxisModel>(nullptr, user, _practice->dicts);
    season->SeasonActive = true;
    season->SeasonBacktime = Make<BackTime>(1'051'800.0f);
    // Comes after the switch, when the chosen page has been activated.
    for (const auto& countdown : GetObject().AllBelow<SeasonCountdown>()) {
      countdown->Show(*season);
    }
    // The window's own bar is its last one.
    const auto tabs = GetObject().AllBelow<TabBar>(true).back();
    tabs->Init<int>({{"Season", 0}, {"Battles", 1}, {"History", 2}, {"Rewards", 3}});
    tabs->SelectByIndex(static_cast<int>(*_page));
  }
  void OnDestroy() override { _practice.reset(); }

 private:
  // A clan's id is its index here plus one, so the helpers take ids from 1 to 4: clan 3, the
  // player's, is "Ember Wardens".
  static constexpr const char* CLANS[] = {"Crimson Hand", "Hollow Lanterns", "Ember Wardens", "Frost Tide"};

  template <class View>
  View& Wake() const {
    // The view is looked up with `true` while its object may still be off. The reference stays
    // valid after the local Ref is gone, as the scene holds the view.
    const auto view = GetObject().GetBelow<View>(true);
    view->GetObject().SetActive(true);
    return *view;
  }
  static void FillClan(uint32_t id, protocol::ClanInfo& clan) {
    clan.set_clan_id(id);
    clan.set_title(CLANS[id - 1]);
    // Multiplies first, then takes the remainder: clans 1 to 4 get the cults 5, 3, 1 and 5.
    clan.set_cult_id(1 + id * 4 % 6);
  }
  // Has the name of the type it returns, which is why that type is written with its namespace
  // here.
  Ref<world::ClanData> ClanData(uint32_t id) const {
    const auto clan = std::make_shared<protocol::ClanInfo>();
    FillClan(id, *clan);
    return world::ClanData::Create(clan, _practice->dicts->D());
  }

  void ShowBattles(WorldAxisScheduleView& view, const Ref<UserData>& user) const {
    const auto season = Make<WorldAxisModel>(nullptr, user, _practice->dicts);
    season->SeasonActive = true;
    GenericListArgs<ColossusBattleListElementArgs> battles;
    // Battles 1 and 2 are going on, 3 and 4 are scheduled, each starting later than the one
    // before.
    for (uint32_t id = 1; id <= 4; ++id) {
      const auto event = std::make_shared<ScheduleEvent>();
      event->set_type_id(id < 3 ? ONGOING_BATTLE : SCHEDULE_ATTACK);
      event->add_params(id);
      event->set_duration(2'480'000);
      event->set_start_time(5'480'000 * id);
      // Battle 2 gets clan 3, so the player's own clan is in battles 2 and 3. Battle 4 has no clan
      // at all.
      if (id < 4) {
        FillClan(id == 2 ? 3 : id, *event->mutable_clan_info());
      }
      battles.list.push_back(Make<ColossusBattleListElementArgs>(
          ColossusBattleData::Create(event, ColossusBattleData::State::NEUTRAL, *season)));
    }
    // The battle marked in the list must be the one shown beside it, so both lines take the first.
    battles.list.front()->SetSelected(true);
    view.Battles().Init(battles);
    view.ShowBattle(*battles.list.front()->ColossusData);
    ProtoGetColossusRatingAns rating;
    for (uint32_t id = 1; id <= 4; ++id) {
      FillClan(id, *rating.add_rating()->mutable_clan_info());
      // rbegin is the entry added on the line above. The scores fall with the id: 44,915, 41,630,
      // 38,345 and 35,060, so the entries are already in order, with the player's clan third.
      rating.mutable_rating()->rbegin()->add_scores(48'200 - 3'285 * id);
    }
    view.ShowRating(ReadColossusRating(rating, *user, season->Dict()));
    view.ShowParticipation("To fight for a colossus, take a place in your clan's squad.", "Join a squad");
  }

  void ShowHistory(HistoryView& view, const Ref<UserData>& user) const {
    const Dicts& dicts = _practice->dicts->D();
    // One list, shared by the twelve battles below.
    const auto scores = std::make_shared<std::vector<Row<protocol::dic::ColossusRatingDic>>>();
    for (const auto& row : dicts->colossus_battle_history_scores()) {
      scores->push_back(PartOf(dicts, row));
    }
    HistoryModel::Battles battles;
    for (uint32_t i = 0; i < 12; ++i) {
      const auto battle = std::make_shared<ProtoGetColossusBattlesAns::ColossusBattle>();
      // Newest first: each battle is 9,800,000 earlier than the one before.
      battle->set_battle_date(1'790'000'000'000 - i * 9'800'000ull);
      // `side` is generic, so one lambda fills both the winner and the loser. The scores are told
      // apart by position alone: points first, then the felled.
      const auto fill = [](uint32_t id, int64_t points, int64_t felled, auto& side) {
        side.mutable_clan_info()->set_clan_id(id);
        side.mutable_clan_info()->set_clan_name(CLANS[id - 1]);
        side.add_scores(points);
        side.add_scores(felled);
      };
      // The winners are clans 3, 4, 1 and 2 in turn, and the winner's icon below is chosen by the
      // same formula. The points fall from 1240 to 580 at i = 11, so the unsigned sum doesn't drop
      // below zero.
      fill(1 + (i + 2) % 4, 1240 - 60 * i, 7, *battle->mutable_clan_winner());
      // The cast keeps the sum signed. With the unsigned i, -620 would wrap to 4,294,966,676; this
      // way the points run from -620 to -290.
      fill(1 + (i + 1 + i / 4) % 4 % 4, -620 + 30 * static_cast<int64_t>(i), i % 5,
           *battle->mutable_clan_loser());
      const auto args = Make<BattleHistoryListElementArgs>();
      args->Battle = battle;
      args->ColossusDic = DictExt::GetColossusDic(dicts, 1 + i % 4);
      args->WinnerClanCultAssetId = ClanData(1 + (i + 2) % 4)->GetClanCultIconAssetId();
      args->LoserClanCultAssetId = ClanData(1 + (i + 1) % 4)->GetClanCultIconAssetId();
      args->ValidRatings = scores;
      args->User = user;
      battles.push_back(args);
    }
    view.SetCurrentState(HistoryViewState::LIST);
    std::vector<FilterListElement::FilterData> filters;
    for (const auto& row : dicts->colossus()) {
      filters.push_back({.AssetId = ColossusDicExt::GetIconFilter(row)});
    }
    view.ColossusFilter().Init(filters);
    view.List().SetItems(battles);
  }

  // The model is a temporary of the call in Start, so it is read here and not kept.
  static void ShowRewards(SeasonRewardsView& view, const SeasonRewardsModel& model) {
    view.SetCurrentState(SeasonRewardsTab::USERS);
    view.TabBar().Init<int>({{"Heroes", 0}, {"Clans", 1}});
    // The first tab, "Heroes", goes with the USERS state set above; change one and the other has
    // to follow.
    view.TabBar().SelectByIndex(0);
    view.PeriodFilter().Init(model.FilterDatas());
    view.Prizes().Show(model.UserPrizes(), "This season");
  }

  Authored<Page> _page{"_page"};
  std::optional<PracticeGame> _practice;
};

}  // namespace samples

COMPONENT(samples::SeasonOfficeSample);
