/*
 * Starts a vortex fight, either anew at the player's wish or when the client state says that one
 * is under way. Both ways build a VortexCombat and pass it to RunOrLeave. The fight itself checks
 * the player's level and names the model, events, controller and view that it is made of.
 */
#include "competition/vortex/VortexCombat.h"

#include "combat/core/MakeParts.h"
#include "competition/vortex/VortexCombatViewMediator.h"
#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/time/BackTime.h"
#include "net/errors/CombatErrors.h"
#include "net/services/PartyCombatService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModMain.pb.h"
#include "session/accounts/AccountsModel.h"
#include "session/combat/CombatManager.h"
#include "session/managers/AccountsManager.h"
#include "session/state/ClientStateHandlers.h"
#include "session/user/UserManager.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/PopupController.h"

namespace {

const bool IS_KNOWN = ClientStateHandlers::Add(
    protocol::main::PARTY_COMBAT, 1, [](const Ref<IGame>& game, const ClientStateHandlers::Params& params) {
      const auto user = game->Get<UserManager>()->User();
      // Turned into a float before the division, so that fractions survive: 1500 gives 1.5.
      const auto await = Make<BackTime>(static_cast<float>(params[0]) / 1000);
      RunOrLeave(Make<VortexCombat>(game, user, user, await));
    });

}  // namespace

// The game is copied to the base and not moved, because the level range, set after the base, still
// needs it.
VortexCombat::VortexCombat(Ref<IGame> game, Ref<UserData> loggedUser, Ref<UserData> user, Ref<BackTime> await)
    : AbstractCombat(game, std::move(loggedUser), std::move(user), std::move(await)),
      _levelRangeForAvail(VortexCombatModel::LevelRangeForAvail(game->Get<IDictProvider>()->D())) {}

bool VortexCombat::TryRunNew(const Ref<IGame>& game) {
  const auto user = game->Get<UserManager>()->User();
  const auto price = game->Get<AccountsManager>()->Model()->BattleAccount->GetPartyCombatCost(*user);
  // One that is still being opened is enough.
  if (!price || game->Get<CombatManager>()->ShownCombat() ||
      !RunOrLeave(Make<VortexCombat>(game, user, user, Ref<BackTime>()), price.get())) {
    return false;
  }
  // Comes after the start has succeeded, so a refused fight leaves the player's windows open.
  IApp::Instance().PopupController().CloseAll(WindowCloseReason::button);
  return true;
}

bool VortexCombat::Avail() const {
  const int64_t level = User()->Level();
  // Both ends belong to the range: with 10 to 20, levels 10 and 20 may enter and 21 may not.
  return level >= _levelRangeForAvail.Lowest && level <= _levelRangeForAvail.Highest;
}

bool VortexCombat::CheckRunRestrictions() {
  if (Avail()) {
    return true;
  }
  // Made for its text alone, which names the lowest level. There is nothing to leave yet, so the
  // callback is empty.
  const ExpectedVortexCombatErrors errors({}, static_cast<uint32_t>(_levelRangeForAvail.Lowest));
  IApp::Instance().ToastController().Show(ToastTheme::Error, errors.GetInsufficientConditionsText());
  return false;
}

void VortexCombat::InitMVC() {
  // The player factory must make VortexCombatPlayer, since the controller casts the model's
  // players to it when the turn switches.
  MakeParts<VortexCombatModel, VortexCombatEvents, VortexCombatController, VortexCombatViewMediator>(
      {{Scenes::VortexCombatScene}},
      MakeDependencies(Make<CombatPlayerFactoryOf<VortexCombatPlayer>>(),
                       Make<CombatSpellDataFactoryOf<VortexCombatSpellData>>()),
      ServiceFactory::GetService<PartyCombatService>());
}
