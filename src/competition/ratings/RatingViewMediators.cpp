/*
 * Fills one tab of the rating view: it offers rankings, periods and cults, asks for the chosen
 * list and shows it once it comes. The view's events change the request in _shown, RequestRatings
 * sends it through the controller, and an answer equal to _shown ends in ShowRating. A change of
 * cult sends nothing, as it only narrows the rows already in the model. The subclasses below
 * supply the kind of ranking, the cult of a row and the way a leader is shown.
 */
#include "competition/ratings/RatingViewMediators.h"

#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "data/rewards/RewardInfoExt.h"
#include "data/rows/RowContent.h"
#include "data/tables/DictExt.h"
#include "engine/text/Format.h"
#include "framework/app/Game.h"
#include "framework/text/StringExt.h"
#include "framework/text/TimeUtils.h"
#include "protocol/DicContests.pb.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/ModRating.pb.h"
#include "session/managers/ClansManager.h"

using protocol::dic::RatingKindTypeDic;
using protocol::dic::RatingTypesDic;

// What all kinds share

void BaseRatingViewMediator::SetupView(const Ref<RatingView>& view) {
  using Mediator = BaseRatingViewMediator;
  Listen(Events(), &RatingEvents::RatingsDataReceivingCompleteEvent, {this, &Mediator::HandleReceived});
  // The filters are filled before they are listened to, so a selection made by Init would send no
  // request; ShowPeriod reads it afterwards.
  view->PeriodFilter().Init(Periods());
  const auto cults = Cults();
  view->ExtraFilter().Init(cults);
  view->ExtraFilter().GetObject().SetActive(!cults.empty());
  Listen(view->PeriodFilter(), &GenericFilterView::SelectedEvent, {this, &Mediator::HandlePeriod});
  Listen(view->ExtraFilter(), &GenericFilterView::SelectedEvent, {this, &Mediator::HandleCult});
  Listen(view->ExtraFilter(), &DeselectableGenericFilterView::DeselectedEvent,
         {this, &Mediator::HandleAllCults});
  Listen(view->RewardsToggle(), &Toggle::ChangedEvent, {this, &Mediator::ShowRewards});
  // The cult goes back to all on each setup, while _shown keeps the ranking chosen before.
  _cultId = 0;
  Ranking().SetActive(true);
  // The period has to be in _shown before SetupSubRatings, because selecting a ranking there sends
  // the request.
  ShowPeriod();
  SetupSubRatings();
  ShowRewards(view->RewardsToggle().IsOn());
}

// The tabs share one view, so each has to hide its own ranking again.
void BaseRatingViewMediator::ResetView(const Ref<RatingView>&) { Ranking().SetActive(false); }

void BaseRatingViewMediator::SetupSubRatings() {
  const auto list = View()->SubRatings();
  Listen(list, &SubRatingsList::onClick, {this, &BaseRatingViewMediator::HandleSubRating});
  auto ratings = SubRatings();
  // A type that isn't offered matches nothing and leaves the index that SubRatings gave.
  for (size_t i = 0; i < ratings.list.size(); ++i) {
    if (ratings.list[i]->info.KindId == _shown.Type) {
      ratings.selectedIndex = static_cast<int>(i);
    }
  }
  // Selects one, which asks for its list.
  list->SetData(std::move(ratings));
}

void BaseRatingViewMediator::HandleSubRating(const Ref<SubRatingListElementArgs>& args) {
  _shown.Type = args->info.KindId;
  View()->Description().SetTitle(args->info.Title);
  View()->Description().SetDescription(args->info.Description);
  RequestRatings();
}

void BaseRatingViewMediator::HandlePeriod() {
  ShowPeriod();
  RequestRatings();
}

void BaseRatingViewMediator::ShowPeriod() {
  const auto period = View()->PeriodFilter().SelectedValue<Row<RatingTypesDic>>();
  // With no period selected, the former one stays in the request and in the description.
  if (!period) {
    return;
  }
  _shown.Period = static_cast<RatingModel::Period>(period->type_id());
  const auto& dicts = Model()->Dict();
  // Doubles keep fractions in the division below: 300000 becomes 5, and 90000 becomes 1.5 instead
  // of 1.
  const auto interval = static_cast<double>(DictExt::GetLongParameter(dicts, "today_rating_update_interval"));
  const auto time = static_cast<double>(DictExt::GetLongParameter(dicts, "rating_flush_time"));
  View()->Description().SetDescription2(
      StringExt::Replacer(TextOf(*period, period->HINT),
                          {{"interval", ToText(interval / 1000 / 60, {}, CultureInfo::Invariant())},
                           {"time", TimeUtils::TimerFormat(time)}}));
}

void BaseRatingViewMediator::RequestRatings() {
  // Waiting begins before the request, so that even an immediate answer would replace it. The
  // prizes need no answer; they are read from the model.
  AwaitList();
  Controller()->Request(_shown);
  UpdateRewards();
}

void BaseRatingViewMediator::HandleReceived(const RatingRequestDto& request) {
  // After a quick change from one period to another, the first answer differs from _shown and
  // leaves the waiting list alone.
  if (request == _shown) {
    ShowRating();
  }
}

void BaseRatingViewMediator::HandleCult(const std::any& cultId) {
  // The value must have been stored as exactly uint32_t; for another type the cast gives null,
  // which counts as all cults.
  const auto* id = std::any_cast<uint32_t>(&cultId);
  _cultId = id ? *id : 0;
  ShowList();
}
void BaseRatingViewMediator::HandleAllCults() {
  _cultId = 0;
  ShowList();
}

void BaseRatingViewMediator::ShowRewards(bool isShown) {
  View()->ShowRewards(isShown);
  UpdateRewards();
}

void BaseRatingViewMediator::UpdateRewards() {
  // Hidden rewards aren't built; ShowRewards calls this again when the toggle goes on.
  if (!View()->RewardsToggle().IsOn()) {
    return;
  }
  std::vector<RatingRewardsView::RatingRewardArgs> rewards;
  for (const auto& prize : Model()->GetPrizes(_shown)) {
    rewards.push_back(
        {.Rewards = RewardInfoExt::ToRewardDataArray(prize->rewards()),
         .Title = RatingModel::GetPlacesText(prize->place_lower_bound(), prize->place_upper_bound())});
  }
  View()->RatingRewards().SetRewards(rewards);
}

// Players

UsersRatingViewMediator::UsersRatingViewMediator(Ref<RatingModel> model, Ref<RatingEvents> events,
                                                 Ref<RatingController> controller, uint32_t type)
    : RankingViewMediator(std::move(model), std::move(events), std::move(controller), RatingKindTypeDic::USER,
                          type) {}

uint32_t UsersRatingViewMediator::CultOf(const UserInRatingListElementArgs& row) const {
  return row.UserData->CultId();
}
void UsersRatingViewMediator::ShowLeader(TopLeader& leader, const UserInRatingListElementArgs& row) {
  leader.Init(row.UserData, static_cast<int64_t>(row.Rating));
}

// Clans

ClansRatingViewMediator::ClansRatingViewMediator(Ref<RatingModel> model, Ref<RatingEvents> events,
                                                 Ref<RatingController> controller, uint32_t type)
    : RankingViewMediator(std::move(model), std::move(events), std::move(controller), RatingKindTypeDic::CLAN,
                          type) {}

// Clicks and the notice for players without a clan are ready before the base setup, which already
// asks for a list.
void ClansRatingViewMediator::SetupView(const Ref<RatingView>& view) {
  Listen(view->Clans(), &ClansRanking::onClick, {this, &ClansRatingViewMediator::HandleRowClicked});
  view->Clans()->ShowNoClan(!Model()->User()->ClanData);
  RankingViewMediator::SetupView(view);
}

uint32_t ClansRatingViewMediator::CultOf(const ClanInRatingListElementArgs& row) const {
  const auto& cult = row.ClanData->ClanCultDic();
  // A clan without a cult gives 0, which no chosen cult equals, so it appears only in the
  // unfiltered list.
  return cult ? cult->clan_cult_id() : 0;
}
void ClansRatingViewMediator::ShowLeader(TopLeader& leader, const ClanInRatingListElementArgs& row) {
  leader.Init(row.ClanData, static_cast<int64_t>(row.ExtraClanInfo->rating_value()),
              {this, &ClansRatingViewMediator::ShowClan});
}
void ClansRatingViewMediator::ShowClan(const Ref<world::ClanData>& clan) {
  Game::Instance()->Get<ClansManager>()->ShowClanInfoPopupWindow(clan);
}

// Cults

CultsRatingViewMediator::CultsRatingViewMediator(Ref<RatingModel> model, Ref<RatingEvents> events,
                                                 Ref<RatingController> controller, uint32_t type)
    : RankingViewMediator(std::move(model), std::move(events), std::move(controller), RatingKindTypeDic::CULT,
                          type) {}

void CultsRatingViewMediator::ShowLeader(TopLeader& leader, const CultInRatingListElementArgs& row) {
  leader.Init(row.CultDic, row.Rating);
}
