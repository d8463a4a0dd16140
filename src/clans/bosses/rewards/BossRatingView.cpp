/*
 * Shows a boss's captains with their scores: the leaders on top, a list below and the player's own
 * row. The mediator asks for the rating at setup and after a new login, and keeps the answer in
 * _currentRatings. The toggle redraws from that copy without a new request. A captain's user may
 * arrive later than his score, so the views listen to his LateUser and fill in the user then.
 */
#include "clans/bosses/rewards/BossRatingView.h"

#include <algorithm>

#include "clans/bosses/Bosses.h"
#include "data/player/UserData.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModBoss.pb.h"

COMPONENT(boss::BossRatingListItemView);
COMPONENT(boss::BossRatingListAdapter);
COMPONENT(boss::BossTopLeaderView);
COMPONENT(boss::BossRatingView);

using GameLocalization::GetValue;

namespace boss {

// A captain

void BossRatingListItemView::ApplyArgs() {
  const auto& rating = *Record();
  ListenToData(rating.Captain, &LateUser::ChangedEvent, {this, &BossRatingListItemView::ShowCaptain});
  // Drawn at once as well, since a user who is already cached may never raise the event.
  ShowCaptain();
  _captain->SetPlace(static_cast<uint32_t>(rating.Place()), rating.IsOwn);
  _captain->SetValue(static_cast<int64_t>(rating.Score()));
  _myCaptainMarker->SetActive(rating.IsMyCaptain());
  Get<Button>()->SetEnabled(!rating.IsAlive && rating.IsMyCaptain());
}

void BossTopLeaderView::SetCaptainRating(const Ref<BossCaptainRatingData>& value) {
  // Ends the subscription to the former captain first. Otherwise his late data would call
  // ShowCaptain when another captain, or none, is set.
  ForgetData();
  _captainRating = value;
  GetObject().SetActive(static_cast<bool>(value));
  if (value) {
    ListenToData(value->Captain, &LateUser::ChangedEvent, {this, &BossTopLeaderView::ShowCaptain});
    ShowCaptain();
    _place->SetText(std::to_string(value->Place()));
  }
}

// May run before the user has arrived: the nickname is then blank and the cult hidden, until
// ChangedEvent calls it again.
void BossTopLeaderView::ShowCaptain() {
  const auto user = _captainRating->Captain->User();
  const auto cult = user ? user->CultDic() : Row<protocol::dic::CultDic>();
  _userView->SetUserData(user);
  // A nickname is free text, so markup in it is escaped and shown as it was typed.
  _nickname->SetText(user ? EscapeMarkup(user->Nick()) : "");
  _cult->GetObject().SetActive(static_cast<bool>(cult));
  _cult->SetCultDic(cult);
}

// The page

Ref<IViewMediator<>> BossRatingView::CreateMediator(const BossInstance& instance) {
  return Make<BossRatingViewMediator>(instance.Model(), instance.Events(), instance.Controller());
}

// The leaders, the titles and the empty state follow `ratings`, so the filter behind `shown`
// doesn't touch them. The best captain must come first.
void BossRatingView::Show(const std::vector<Ref<BossCaptainRatingData>>& ratings,
                          const std::vector<Ref<BossCaptainRatingData>>& shown,
                          const Ref<BossCaptainRatingData>& own) {
  _stateController->SetCurrentState(ratings.empty() ? WindowStates::EMPTY_STATE
                                                    : WindowStates::DEFAULT_STATE);
  if (ratings.empty()) {
    return;
  }
  // With 2 ratings and 3 views, index 2 gets none and its view is hidden.
  for (size_t i = 0; i < _topLeaders.Count(); ++i) {
    _topLeaders[i]->SetCaptainRating(i < ratings.size() ? ratings[i] : Ref<BossCaptainRatingData>());
  }
  _listAdapter->SetRecords(shown);
  _ownRatingListItemView->GetObject().SetActive(static_cast<bool>(own));
  _ownRatingLabel->SetActive(!own);
  if (own) {
    _ownRatingListItemView->SetData(Make<RecordArgs<Ref<BossCaptainRatingData>>>(own));
  }
  // The first rating speaks for all, as they concern the same boss; the early return above makes
  // sure there is one.
  const bool isAlive = ratings.front()->IsAlive;
  _title->SetText(GetValue(isAlive ? "BOSS/RATING/TITLE_ALIVE" : "BOSS/RATING/TITLE_DEAD"));
  _description->SetText(GetValue(isAlive ? "BOSS/RATING/DESC_ALIVE" : "BOSS/RATING/DESC_DEAD"));
}

void BossRatingViewMediator::SetupView(const Ref<BossRatingView>& view) {
  using Self = BossRatingViewMediator;
  Listen(Events(), &BossInstanceEvents::RatingReceivedEvent, {this, &Self::HandleRating});
  Listen(Events(), &BossInstanceEvents::LoggedInAgainEvent, {this, &Self::Request});
  Listen(view->ListAdapter(), &BossRatingListAdapter::SelectedEvent, {this, &Self::ShowRewards});
  Listen(view->OnlyMyCaptains(), &GreenToggle::ChangedEvent, {this, &Self::Show});
  Request();
}

void BossRatingViewMediator::HandleRating(const std::vector<Ref<BossCaptainRatingData>>& ratings) {
  _currentRatings = ratings;
  Show();
}

void BossRatingViewMediator::Show() {
  // Filters a copy, so turning the toggle off brings the whole list back.
  auto shown = _currentRatings;
  if (View()->OnlyMyCaptains().IsEnabled()) {
    std::erase_if(shown, [](const auto& rating) { return !rating->IsMyCaptain(); });
  }
  // Searched in the unfiltered ratings, so the player's own row stays even when the filter drops
  // it from the list.
  const auto own = std::ranges::find_if(_currentRatings, [](const auto& rating) { return rating->IsOwn; });
  View()->Show(_currentRatings, shown, own == _currentRatings.end() ? Ref<BossCaptainRatingData>() : *own);
}

void BossRatingViewMediator::ShowRewards(const Ref<BossCaptainRatingData>& rating) {
  Game::Instance()->Get<Bosses>()->ShowBossRewardingWindow(Model()->Id(), rating->MyTeamIds, 0);
}

}  // namespace boss
