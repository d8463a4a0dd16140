/*
 * Makes portal fights in two ways: one that the server already runs comes from the PORTAL_COMBAT
 * state with a wait time, and a new one comes through TryRun with its price. Both are made by Run,
 * and InitMVC supplies the portal's own model, events, controller and mediator.
 */
#include "competition/portals/PortalCombat.h"

#include "combat/core/MakeParts.h"
#include "competition/portals/PortalCombatParts.h"
#include "data/player/UserData.h"
#include "framework/app/IGame.h"
#include "framework/time/BackTime.h"
#include "net/services/CombatService.h"
#include "net/services/PortalsService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModMain.pb.h"
#include "session/combat/CombatManager.h"
#include "session/state/ClientStateHandlers.h"
#include "session/user/UserManager.h"

namespace {

const bool IS_KNOWN = ClientStateHandlers::Add(
    protocol::main::PORTAL_COMBAT, 1, [](const Ref<IGame>& game, const ClientStateHandlers::Params& params) {
      // The parameter is divided by 1000, so 2500 gives a BackTime of 2.5.
      RunOrLeave(PortalCombat::Run(game, Make<BackTime>(static_cast<float>(params[0]) / 1000)));
    });

}  // namespace

Ref<ICombat> PortalCombat::Run(const Ref<IGame>& game, Ref<BackTime> await) {
  const Ref<UserData> user = game->Get<UserManager>()->User();
  return Make<PortalCombat>(game, user, user, std::move(await));
}

bool PortalCombat::TryRun(const Ref<IGame>& game, const protocol::ResourceSet& price) {
  // The check comes first, so no second fight is even made while one is there.
  return !game->Get<CombatManager>()->Has<PortalCombat>() && RunOrLeave(Run(game, {}), &price);
}

void PortalCombat::InitMVC() {
  MakeParts<PortalCombatModel, PortalCombatEvents, PortalCombatController, PortalCombatViewMediator>(
      {{Scenes::PortalCombatScene}}, MakeDependencies(), ServiceFactory::GetService<CombatService>(),
      ServiceFactory::GetService<PortalsService>());
}
