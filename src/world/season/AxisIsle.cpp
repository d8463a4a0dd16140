/*
 * Builds the isle's model, events and controller, and has the controller pass each change of the
 * season's schedule on as a change of the isle's information. The user and the game are held only
 * from the constructor until OnMade.
 */
#include "world/season/AxisIsle.h"

#include "data/player/UserData.h"
#include "framework/app/IGame.h"
#include "protocol/ConstsRecords.pb.h"
#include "session/managers/WorldAxisManager.h"

namespace world {

void AxisIsleController::HandleRun() {
  Listen(Model()->Game()->Get<WorldAxisManager>()->Events(), &WorldAxisEvents::ScheduleChangedEvent,
         {this, &AxisIsleController::HandleScheduleChanged});
}

AxisIsle::AxisIsle(Ref<UserData> loggedUser, Ref<IGame> game)
    : IsleOf(0), _loggedUser(std::move(loggedUser)), _game(std::move(game)) {}
AxisIsle::~AxisIsle() = default;

void AxisIsle::OnMade() {
  // Both fields are emptied, so the isle keeps no reference of its own.
  const auto game = std::exchange(_game, {});
  const auto user = std::exchange(_loggedUser, {});
  const auto events = Make<AxisIsleEvents>();
  const auto model = Make<AxisIsleModel>(user, user, Id(), game->Get<IDictProvider>(), game);
  Build(model, events, Make<AxisIsleController>(model, events));
}

protocol::consts::LocationTypes AxisIsle::LocationType() const { return protocol::consts::COLOSSUS_ISLE; }

}  // namespace world
