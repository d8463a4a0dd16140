/*
 * Turns the player's votes and choice of gift into requests to the rating service, and brings
 * answers and pushed news back into the model. HandleRun subscribes to the news and asks for the
 * top; a new login asks for it again. The handlers change the model first and raise the event
 * afterwards, so that a listener who reads the model finds the new state. Votes under way are kept
 * in _votes until they are answered or dropped.
 */
#include "competition/vortex/VortexRatingController.h"

#include "data/player/UserData.h"
#include "data/SharedRecords.h"
#include "data/tables/DictExt.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "net/services/RatingService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModRating.pb.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/DialogWindow.h"

using namespace protocol::rating;
using GameLocalization::GetValue;

namespace {

void ShowLowLevelWindow(int32_t minLevel) {
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("VORTEX/LOW_LEVEL_TITLE");
  args->Description = StringExt::Replacer(GetValue("VORTEX/LOW_LEVEL_DESCRIPTION"),
                                          {{"min_level", std::to_string(minLevel)}});
  args->Buttons = {{.Label = GetValue("UNDERSTANDABLY")}};
  DialogWindow::Show(args);
}

}  // namespace

VortexRatingController::VortexRatingController(Ref<VortexRatingModel> model, Ref<VortexRatingEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _ratingService(ServiceFactory::GetService<RatingService>()) {}

VortexRatingController::~VortexRatingController() = default;

void VortexRatingController::HandleRun() {
  Listen(_ratingService, &RatingService::GreatRatingTopChangedEvent,
         {this, &VortexRatingController::HandleTopChanged});
  Listen(_ratingService, &RatingService::GreatRatingSetChangedEvent,
         {this, &VortexRatingController::HandleSetChanged});
  GetGreatTop();
}

void VortexRatingController::HandleStop() { _ratingService->ExitGreatRating(); }

// The great ones

void VortexRatingController::GetGreatTop() {
  AddRequestToken(_ratingService->GetGreatTop())
      ->AddResultHandler({this, &VortexRatingController::HandleGreatTop});
}

void VortexRatingController::HandleGreatTop(AnswerToken<ProtoGetGreatTopAns>& token) {
  Model()->PopulateGreatTop(token.Result());
  Events()->GreatTopRequestedEvent();
}

void VortexRatingController::HandleTopChanged(const Shared<ProtoGreatRatingTopChangedEvt>& news) {
  // Before the first answer nobody knows for whom the player has voted, and the answer brings the same.
  if (Model()->GreatTop()) {
    // The shared records keep the whole news message alive, so the model may hold them after this
    // handler returns. The votes aren't part of the news: PopulateUsers takes them from the stored
    // top.
    Model()->PopulateUsers(ShareRecords(news, *news->mutable_users()));
    Events()->UsersTopChangedEvent();
  }
}

void VortexRatingController::HandleSetChanged(const Shared<ProtoGreatRatingSetChangedEvt>& news) {
  // Someone who isn't in the list has no record to change, so no event is raised for him either.
  if (const auto user = Model()->TryGetGreatUser(news->user_id())) {
    Model()->ChangeSet(*user, news->great_set_id());
    Events()->GreatUserSetChangedEvent(user->UserId());
  }
}

// Votes

void VortexRatingController::VoteGreatRating(uint64_t userId) {
  const int32_t minLevel = DictExt::GetIntParameter(Model()->Dict(), "great_rating_vote_min_level");
  // With a parameter of 10, level 9 gets the window and level 10 goes on to the vote.
  if (static_cast<int64_t>(Model()->User()->Level()) < minLevel) {
    ShowLowLevelWindow(minLevel);
  } else if (_votes.size() < Model()->VotesLeft() && _votes.insert(userId).second) {
    // Votes under way aren't in the model yet, so they are held against VotesLeft here: with 3
    // left and 2 waiting one more may go, with 3 waiting the press does nothing. A second press
    // for the same user is stopped by insert, which comes last so that a refused press leaves no
    // entry.
    AddRequestToken(_ratingService->VoteGreatRating(userId))
        ->AddResultHandler({this, &VortexRatingController::HandleVoted, userId});
  }
}

void VortexRatingController::HandleVoted(AnswerToken<ProtoVoteGreatRatingAns>& token, uint64_t userId) {
  // Comes before the check of the code, so that a refused vote frees its place and can be tried
  // again.
  _votes.erase(userId);
  if (const int32_t code = token.Result()->error_code(); code < 0) {
    IApp::Instance().ToastController().Show(ToastTheme::Error, "Error code: " + std::to_string(code));
    return;
  }
  Model()->AddVote(userId);
  Events()->VotedEvent(userId);
}

// The player's gift

void VortexRatingController::SetGreatSetId(uint32_t greatSetId) {
  // The id is bound to the handler, which reads nothing from the answer.
  AddRequestToken(_ratingService->SetGreatSetId(greatSetId))
      ->AddResultHandler({this, &VortexRatingController::HandleSetAssigned, greatSetId});
}

void VortexRatingController::HandleSetAssigned(AnswerToken<protocol::ProtoEmptyAns>&, uint32_t greatSetId) {
  // Kept in the stored top as well, because a tab that is set up later marks the assigned gift
  // from there.
  if (Model()->GreatTop()) {
    Model()->GreatTop()->set_great_set_id(greatSetId);
  }
  Events()->GreatSetAssignedEvent(greatSetId);
}
