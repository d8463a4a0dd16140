/*
 * Shows the leading users of a rating in a fixed set of places and lets the player vote for them.
 * The mediator reads the model, sorts the users and hands them to the view, which deals one to
 * each place. A click on a like button travels from the place through the mediator to the
 * controller. The heart and the new number appear when the model's events report the vote, and the
 * mediator then finds the place again by user id.
 */
#include "competition/vortex/GreatOnesView.h"

#include <algorithm>

#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "engine/motion/Tween.h"
#include "engine/text/EscapeMarkup.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/StringUtils.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModRating.pb.h"
#include "ui/assets/GameAssetView.h"
#include "ui/elements/LevelCounter.h"
#include "views/rewards/RewardsRender.h"

COMPONENT(GreatUserView);
COMPONENT(GreatOnesView);

using StringUtils::GetNumberStringWithSpaces;

void GreatUserView::Awake() {
  Listen(_likeButton, &Button::ClickedEvent, {this, &GreatUserView::HandleLiked});
}

void GreatUserView::Init(const Ref<GreatUserData>& data, const Dicts& dicts) {
  _userData = data;
  // A place without a user hides as a whole and keeps a null _userData. ShowRewards and ShowLikes
  // read that data unchecked, so they may be called for filled places only.
  GetObject().SetActive(static_cast<bool>(data));
  if (!data) {
    return;
  }
  const auto& user = data->UserTopInfo->user_info();
  const auto apr = DictExt::GetApr(dicts, user.apr_id());
  _avatarView->SetAssetId(apr ? AprDicExt::Get1024AssetId(*apr) : "");
  // Players choose their own nicknames, so markup in one must be shown as text and not be obeyed.
  _nickname->SetText(EscapeMarkup(user.nick()));
  _level->SetLevel(user.level());
  _vortexRating->SetText(GetNumberStringWithSpaces(data->UserTopInfo->victory_points()));
  _likesRating->SetText(GetNumberStringWithSpaces(data->UserTopInfo->rating_value()));
  SetCanBeLiked(!data->Voted);
  ShowRewards();
}

void GreatUserView::ShowRewards() { _rewardsView->SetRewards(_userData->Rewards).Render(); }
void GreatUserView::SetCanBeLiked(bool canBe) { _likeButton->SetInteractable(canBe); }

void GreatUserView::ShowLikes() {
  _likesRating->SetText(GetNumberStringWithSpaces(_userData->UserTopInfo->rating_value()));
  _heart->SetActive(true);
  _heart->SetLocalScale(0.5f);
  // The heart rises by 110 from here and is put back at the end, so that the next vote starts at
  // the same height.
  const float start = _heart->GetRect().AnchoredPosition().y;
  Tween::Scale(*_heart, 1.5f, 0.9f).Ease(Ease::OUT_BACK);
  Tween::AnchoredMoveY(*_heart, start + 110, 0.9f).OnComplete([heart = Ref<SceneObject>(_heart), start] {
    heart->SetActive(false);
    heart->GetRect().SetAnchoredPosition({heart->GetRect().AnchoredPosition().x, start});
  });
}

void GreatOnesView::Init(const std::vector<Ref<GreatUserData>>& users, const Dicts& dicts) {
  // Runs over the places and not the users: with three places and two users the third gets a null
  // Ref and hides, while a fourth user would be dropped.
  for (size_t i = 0; i < _greatUsers.All().size(); ++i) {
    _greatUsers.All()[i]->Init(i < users.size() ? users[i] : Ref<GreatUserData>(), dicts);
  }
}
void GreatOnesView::SetIsLoaded(bool isLoaded) {
  _content->SetActive(isLoaded);
  _awaiting->SetActive(!isLoaded);
}

void GreatOnesViewMediator::SetupView(const Ref<GreatOnesView>& view) {
  using Mediator = GreatOnesViewMediator;
  Listen(Events(), &VortexRatingEvents::GreatTopRequestedEvent, {this, &Mediator::RenderUsers});
  Listen(Events(), &VortexRatingEvents::UsersTopChangedEvent, {this, &Mediator::RenderUsers});
  Listen(Events(), &VortexRatingEvents::VotedEvent, {this, &Mediator::HandleVoted});
  Listen(Events(), &VortexRatingEvents::GreatUserSetChangedEvent, {this, &Mediator::HandleSetChanged});
  for (const auto& user : view->GreatUsers().All()) {
    Listen(user, &GreatUserView::LikeButtonClickedEvent, {this, &Mediator::HandleLiked});
  }
  // The model may hold the top already, in which case no event need come to draw it.
  RenderUsers();
}

void GreatOnesViewMediator::RenderUsers() {
  View()->SetIsLoaded(static_cast<bool>(Model()->GreatTop()));
  if (!Model()->GreatTop()) {
    return;
  }
  auto users = Model()->GreatUsers();
  // Most points first, and equal ones keep the model's order: 50, 70, 70 become 70, 70, 50. The
  // sort works on a local copy, so the model's list stays as it is.
  std::ranges::stable_sort(users, std::greater(),
                           [](const auto& user) { return user->UserTopInfo->victory_points(); });
  View()->Init(users, Model()->Dict());
  // Must follow Init, which sets each button by its own user's Voted flag and would switch buttons
  // on again after the last vote is spent.
  ShowVotes();
}

void GreatOnesViewMediator::ShowVotes() {
  const uint32_t left = Model()->VotesLeft();
  View()->RatingPointsText().SetText(
      StringExt::Replacer(GameLocalization::GetValue("VORTEX/VOTING_POINTS_FOR_TODAY"),
                          {{"current", std::to_string(left)}, {"max", std::to_string(Model()->MaxVotes())}}));
  if (left == 0) {
    for (const auto& user : View()->GreatUsers().All()) {
      user->SetCanBeLiked(false);
    }
  }
}

Ref<GreatUserView> GreatOnesViewMediator::ViewOf(uint64_t userId) const {
  const auto& views = View()->GreatUsers().All();
  // Empty places have no data and are passed over, so the id is compared for filled ones only.
  const auto found = std::ranges::find_if(
      views, [&](const auto& view) { return view->UserData() && view->UserData()->UserId() == userId; });
  return found == views.end() ? Ref<GreatUserView>() : Ref<GreatUserView>(*found);
}

void GreatOnesViewMediator::HandleLiked(GreatUserView& user) {
  Controller()->VoteGreatRating(user.UserData()->UserId());
}

void GreatOnesViewMediator::HandleVoted(uint64_t userId) {
  if (const auto view = ViewOf(userId)) {
    // Reads the rating anew from the data that the place already holds. Nothing is sorted or dealt
    // out again, so the heart flies in the place where the vote was given.
    view->ShowLikes();
    view->SetCanBeLiked(false);
  }
  ShowVotes();
}

void GreatOnesViewMediator::HandleSetChanged(uint64_t userId) {
  if (const auto view = ViewOf(userId)) {
    view->ShowRewards();
  }
}
