/*
 * Opens a clan fight in one of two ways: a handler registered for the clan combat type starts it
 * with the player as a fighter, and a developer menu call starts it with him as a spectator. Both
 * build the same combat object, which differs only in a flag that `InitMVC` passes on to the
 * model, where the controller reads it.
 */
#include "clans/fight/ClanCombat.h"

#include "clans/fight/ClanCombatViewMediator.h"
#include "combat/core/MakeParts.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "net/services/ClanWarsService.h"
#include "net/services/CombatService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModCombat.pb.h"
#include "session/combat/CombatManager.h"
#include "session/state/ClientStateHandlers.h"
#include "session/user/UserManager.h"
#include "ui/dev/DevMenuCalls.h"
#include "ui/windows/PopupController.h"

namespace {

const bool IS_KNOWN = ClientStateHandlers::AddFight(
    protocol::combat::CLAN_COMBAT, [](const Ref<IGame>& game, const ClientStateHandlers::Params&) {
      RunOrLeave(Make<ClanCombat>(game, game->Get<UserManager>()->User(), false));
    });

const bool IS_DONE(DevMenuCalls::Get().RunViewModeClanCombat = [] {
  // `TryRunViewMode` uses the `UserManager` without a check, so its presence is tested first.
  // Windows are closed after a successful start only.
  if (Game::Find<UserManager>() && ClanCombat::TryRunViewMode(Game::Instance())) {
    IApp::Instance().PopupController().CloseAllForce();
  }
});

}  // namespace

ClanCombat::ClanCombat(Ref<IGame> game, Ref<UserData> user, bool isViewMode)
    : AbstractCombat(std::move(game), user, user, {}), _isViewMode(isViewMode) {}

bool ClanCombat::TryRunViewMode(const Ref<IGame>& game) {
  // One that is still being opened is enough.
  return !game->Get<CombatManager>()->ShownCombat() &&
         RunOrLeave(Make<ClanCombat>(game, game->Get<UserManager>()->User(), true));
}

void ClanCombat::InitMVC() {
  const auto model =
      MakeParts<ClanCombatModel, ClanCombatEvents, ClanCombatController, ClanCombatViewMediator>(
          {{Scenes::ClanCombatScene}},
          MakeDependencies(Make<CombatPlayerFactoryOf<ClanCombatPlayer>>(),
                           Make<CombatSpellDataFactoryOf<ClanCombatSpellData>>()),
          ServiceFactory::GetService<CombatService>(), ServiceFactory::GetService<ClanWarsService>());
  // Must be set before the fight is requested, because `RequestFight` chooses between fighting and
  // watching by it.
  model->IsViewMode = _isViewMode;
}
