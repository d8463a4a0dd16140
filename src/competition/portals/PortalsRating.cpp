/*
 * Loads the portal's rating in two requests, first the player's own and then everybody's, and
 * turns both into rows. The controller keeps the first answer until the second one arrives, and
 * the model builds its rows from the two together. A countdown in the model decides whether a
 * later showing reuses the rows or asks again. Either way the mediator learns of them through the
 * same event.
 */
#include "competition/portals/PortalsRating.h"

#include <algorithm>

#include "competition/portals/PortalsModel.h"
#include "data/caches/UserCacheBasicInfo.h"
#include "data/player/UserData.h"
#include "framework/time/BackTime.h"
#include "net/services/RatingService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/ModRating.pb.h"

using namespace protocol::rating;

namespace {

Ref<RatingService> Ratings() { return ServiceFactory::GetService<RatingService>(); }

}  // namespace

// The countdown starts at zero, so the model isn't fresh and the first request does go to the
// server.
PortalsRatingModel::PortalsRatingModel(float cacheTtl, Ref<PortalsModel> portal, Ref<IUserInfoWrapper> users)
    : AbstractModel(portal->User()),
      _cacheTtl(cacheTtl),
      _portal(std::move(portal)),
      _users(std::move(users)),
      _cacheBackTime(Make<BackTime>(0.0f)) {}
PortalsRatingModel::~PortalsRatingModel() = default;

bool PortalsRatingModel::IsFresh() const { return _cacheBackTime->Backtime() > 0; }

void PortalsRatingModel::PopulateUsers(const ProtoGetUserPortalRatingAns& own,
                                       const Shared<ProtoGetAllUsersPortalRatingAns>& all) {
  const std::string icon = _portal->CurrencyIcon();
  const auto rowOf = [&](const UserInPortalRating& rating, Ref<UserData> user, int32_t place) {
    const auto row = Make<UserInPortalRatingListElementArgs>();
    row->UserData = std::move(user);
    row->Rating = rating.rating_value();
    row->Participant = rating.participant_num();
    row->Place = place;
    row->MyPlayer = row->UserData->UserId() == User()->UserId();
    row->IconAssetID = icon;
    return row;
  };

  _rows.clear();
  for (auto& rating : *all->mutable_ratings()) {
    const auto user = _users->GetData(Shared<protocol::UserInfo>(all, rating.mutable_user_info()));
    // The size is read before the row is added, so the first row gets place 1 and the third place
    // 3.
    _rows.push_back(rowOf(rating, user, static_cast<int32_t>(_rows.size()) + 1));
  }
  // Place 0 means that the player has no rating. The row is still built then, from the message's
  // default values.
  int32_t place = 0;
  if (own.has_rating()) {
    const auto found = std::ranges::find(_rows, own.rating().user_info().user_id(),
                                         [](const Row& row) { return row->UserData->UserId(); });
    place = static_cast<int32_t>(found - _rows.begin()) + 1;
  }
  // This is a row of its own, apart from the player's row in the list, so selecting it leaves the
  // list as it is.
  _myRow = rowOf(own.rating(), User(), place);
  _myRow->SetSelected(true);
  _cacheBackTime->SetBacktime(_cacheTtl);
}

// While the two requests run, further calls do nothing; their callers get the event of the running
// ones.
void PortalsRatingController::RequestAllUsersRating() {
  if (Model()->IsAwaitReceivingData) {
    return;
  }
  if (Model()->IsFresh()) {
    Events()->PortalRatingReceivedEvent();
    return;
  }
  Model()->IsAwaitReceivingData = true;
  Events()->StartRequestEvent();
  AddRequestToken(Ratings()->GetUserPortalRating(), {this, &PortalsRatingController::RequestAllUsersRating})
      ->AddResultHandler({this, &PortalsRatingController::HandleUserRating});
}

void PortalsRatingController::HandleUserRating(AnswerToken<ProtoGetUserPortalRatingAns>& token) {
  _own = token.Result();
  AddRequestToken(Ratings()->GetAllUsersPortalRating(),
                  {this, &PortalsRatingController::RequestAllUsersRating})
      ->AddResultHandler({this, &PortalsRatingController::HandleAllUsersRating});
}

void PortalsRatingController::HandleAllUsersRating(AnswerToken<ProtoGetAllUsersPortalRatingAns>& token) {
  // The events are held in a local, so the second call doesn't go through the controller after
  // listeners of the first have run. The waiting flag is cleared before both, or a listener that
  // asks again would be turned away.
  const auto events = Events();
  Model()->PopulateUsers(*_own, token.Result());
  Model()->IsAwaitReceivingData = false;
  events->StopRequestEvent();
  events->PortalRatingReceivedEvent();
}

void PortalsRatingViewMediator::SetupView(const Ref<PortalsRatingView>& view) {
  Listen(Events(), &PortalsEvents::PortalRatingReceivedEvent,
         {this, &PortalsRatingViewMediator::HandleRating});
  view->SetMyRow({});
  // An earlier showing may still wait.
  if (Model()->IsAwaitReceivingData) {
    view->ShowReceiving();
  } else {
    // This has to precede the request: fresh rows are announced within that very call, and waiting
    // afterwards would cover them.
    view->AwaitRows();
    Controller()->RequestAllUsersRating();
  }
}

void PortalsRatingViewMediator::HandleRating() {
  View()->SetRows(Model()->Users());
  View()->SetMyRow(Model()->MyUser());
}

COMPONENT(PortalsRatingView);
