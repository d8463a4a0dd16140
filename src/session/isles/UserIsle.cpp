/*
 * Joins the model, events and controller of a player's isle, and keeps track of how long the
 * server's information about it counts as fresh. The constructor only stores what it is given;
 * OnMade hands it on to the parts and then lets go of it. Information goes through the controller,
 * both at the start and in Renew, so that listeners hear of it. Presses are passed to IsleOpeners
 * together with the isle.
 */
#include "session/isles/UserIsle.h"

#include "framework/app/IGame.h"
#include "framework/text/TimeUtils.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsRecords.pb.h"
#include "session/accounts/AccountsModel.h"
#include "session/isles/IsleOpeners.h"
#include "session/managers/AccountsManager.h"
#include "session/managers/DiscountsManager.h"

namespace world {

// The base is initialised before the members, so `owner` is still there to be asked for its id
// before it is moved. The lifetime is cut to whole seconds: 1500 ms count as 1.
UserIsle::UserIsle(Ref<UserData> owner, Ref<UserData> loggedUser,
                   Shared<UserIsleModel::Information> information, int32_t cacheLifetime, Ref<IGame> game)
    : IsleOf(owner->UserId()),
      _owner(std::move(owner)),
      _loggedUser(std::move(loggedUser)),
      _information(std::move(information)),
      _game(std::move(game)),
      _lifetimeEndTimestamp(TimeUtils::UnixTimestamp() + cacheLifetime / 1000) {}

UserIsle::~UserIsle() = default;

void UserIsle::OnMade() {
  const auto events = Make<UserIsleEvents>();
  std::vector<Ref<AccountDataDecorator>> accounts;
  if (const auto manager = _game->Get<AccountsManager>(); manager && manager->Model()) {
    accounts = {manager->Model()->BattleAccount, manager->Model()->TradeAccount};
  }
  // Exchanged for empty references, so the isle itself no longer keeps the users alive; from here
  // on they are reached through the model.
  const auto model = Make<UserIsleModel>(std::exchange(_owner, {}), std::exchange(_loggedUser, {}), accounts,
                                         _game->Get<IDictProvider>(), _game);
  if (model->IsOwn()) {
    model->DiscountHandler = _game->Get<DiscountsManager>();
  }
  _game = nullptr;
  Build(model, events, Make<UserIsleController>(model, events));
  // Has to follow Build, which provides the controller. An isle without information skips this and
  // stays without it until Renew.
  if (const auto information = std::exchange(_information, {})) {
    Controller()->SetIsleInformation(information);
  }
}

void UserIsle::Renew(Shared<UserIsleModel::Information> information, int32_t cacheLifetime) {
  _lifetimeEndTimestamp = TimeUtils::UnixTimestamp() + cacheLifetime / 1000;
  Controller()->SetIsleInformation(std::move(information));
}

protocol::consts::LocationTypes UserIsle::LocationType() const { return protocol::consts::USER_ISLE; }

// The last second itself still counts as fresh.
bool UserIsle::IsDeprecated() const { return TimeUtils::UnixTimestamp() > _lifetimeEndTimestamp; }

bool UserIsle::TryOpenBuildingByType(uint32_t type) {
  // Open stands last because it is the step with an effect: the checks before it must all pass
  // first.
  return !IsDisposed() && Model()->TryGetConstructedBuilding(type) &&
         type != protocol::consts::BUILDING_ARENA &&
         (type != protocol::consts::BUILDING_CAVE || Model()->IsOwn()) &&
         IsleOpeners::Open(static_cast<int>(type), this);
}

bool UserIsle::ShowMonsterWindow() { return IsleOpeners::Open(ISLE_MONSTER, this); }

bool UserIsle::ShowPortalWindow() { return IsleOpeners::Open(ISLE_PORTAL, this); }

std::string UserIsle::ToString() const {
  return IsDisposed() ? "[Isle disposed]" : "[Isle " + std::to_string(Id()) + "]";
}

}  // namespace world
