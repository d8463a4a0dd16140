/*
 * Keeps the corner of the main screen in step with the isle on view. Each change of location runs
 * `ShowOwner`, which works out the owner and sets the portrait, the clan's view and the gift
 * button together. Presses on the buttons go to the feature router.
 */
#include "player/owner/LocationOwnerIndexView.h"

#include "data/player/UserData.h"
#include "protocol/ConstsRecords.pb.h"
#include "session/isles/WorldModel.h"
#include "session/managers/GameFeatureRouterManager.h"
#include "session/managers/WorldManager.h"
#include "ui/IGuideTarget.h"
#include "world/clan/ClanIsle.h"

COMPONENT(LocationOwnerIndexView);

void LocationOwnerIndexViewMediator::SetupView(const Ref<LocationOwnerIndexView>& view) {
  using Mediator = LocationOwnerIndexViewMediator;
  Listen(view->GiftButton(), &Button::ClickedEvent, {this, &Mediator::ShowGifts});
  Listen(view->RatingButton(), &Button::ClickedEvent, {this, &Mediator::ShowRatings});
  Listen(Events(), &UserInterfaceEvents::LocationChangedEvent, {this, &Mediator::ShowOwner});
  // The event only tells of later changes, so the present location is shown by hand.
  ShowOwner();
}

void LocationOwnerIndexViewMediator::ShowOwner() {
  const auto& world = *Model()->Game()->Get<WorldManager>()->Model();
  const auto player = Model()->User();
  Ref<UserData> owner;
  switch (world.CurrentLocationType()) {
    case protocol::consts::USER_ISLE:
      owner = world.CurrentUserIsle()->Model()->User();
      break;
    case protocol::consts::COLOSSUS_ISLE:
      // The player stands as owner here, which also hides the gift button.
      owner = player;
      break;
    case protocol::consts::CLAN_ISLE:
      // No user owns a clan's isle. The empty owner hides the portrait, and the clan's view gets
      // the isle below.
      break;
    default:
      // Other locations leave the corner as it was.
      return;
  }
  auto& view = View()->GetUserView();
  view.SetUserData(owner);
  view.GetObject().SetActive(bool(owner));
  // Set on each change, so that leaving a clan's isle takes it out of the view again.
  View()->GetClanIndexView().SetClanIsle(As<world::ClanIsle>(world.CurrentIsle()));
  View()->GiftButton().GetObject().SetActive(owner && owner != player);
  if (const auto target = view.Get<IGuideTarget>()) {
    // The portrait is a target for the guide only while the player is at home.
    target->GetComponent().SetEnabled(world.IsAtHome());
  }
}

void LocationOwnerIndexViewMediator::ShowGifts() {
  // The owner is read from the view at the press, so it is the one the player sees.
  Model()->Game()->Get<GameFeatureRouterManager>()->ShowGifts(View()->GetUserView().UserData());
}

void LocationOwnerIndexViewMediator::ShowRatings() {
  Model()->Game()->Get<GameFeatureRouterManager>()->ShowRatingWindow();
}
