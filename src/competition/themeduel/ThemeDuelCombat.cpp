/*
 * Starts a fight of the theme duel, either because the player wants one or because the server
 * already runs it. Both ways meet in TryRun, where the countdown given as `await` tells them apart
 * and decides whether a price is due. InitMVC then builds the parts of the fight and ties the
 * statistics observer to the controller.
 */
#include "competition/themeduel/ThemeDuelCombat.h"

#include "combat/core/MakeParts.h"
#include "competition/themeduel/ThemeDuelCombatParts.h"
#include "framework/app/IGame.h"
#include "framework/time/BackTime.h"
#include "net/services/CombatService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/accounts/AccountsModel.h"
#include "session/combat/CombatManager.h"
#include "session/managers/AccountsManager.h"
#include "session/managers/ThemeDuelStateManager.h"
#include "session/state/ClientStateHandlers.h"
#include "session/user/UserManager.h"

namespace {

/// Its countdown, its kind, and by what the opponent was chosen.
void Resume(const Ref<IGame>& game, const ClientStateHandlers::Params& params) {
  // With fewer than three parameters, the way is the enum's zero value. The first one has to be
  // there: 45000 becomes a countdown of 45.
  const auto way = params.size() > 2 ? static_cast<ThemeDuelCombat::Way>(params[2]) : ThemeDuelCombat::Way{};
  ThemeDuelCombat::TryRun(game, way, Make<BackTime>(static_cast<float>(params[0]) / 1000));
}

// The array is there so that Resume gets registered for both states during static initialisation.
const bool ARE_KNOWN[] = {ClientStateHandlers::Add(protocol::main::THEMEDUEL_COMBAT, 1, Resume),
                          ClientStateHandlers::AddFight(protocol::combat::THEMEDUEL_COMBAT, Resume)};

}  // namespace

ThemeDuelCombat::ThemeDuelCombat(const Ref<IGame>& game, const Ref<UserData>& user, Ref<BackTime> await,
                                 Way matchmakingWay)
    : AbstractCombat(game, user, user, std::move(await)), _matchmakingWay(matchmakingWay) {}
ThemeDuelCombat::~ThemeDuelCombat() = default;

void ThemeDuelCombat::Dispose() {
  // The exchange empties the field first, so a second Dispose doesn't reach the observer again.
  if (const auto observer = std::exchange(_eventStatisticsObserver, {})) {
    observer->Dispose();
  }
  AbstractCombat::Dispose();
}

Shared<const protocol::ResourceSet> ThemeDuelCombat::PriceOf(const IGame& game) {
  return game.Get<AccountsManager>()->Model()->BattleAccount->GetThemeDuelCombatPrice(
      *game.Get<ThemeDuelStateManager>());
}

bool ThemeDuelCombat::TryRun(const Ref<IGame>& game, Way matchmakingWay, Ref<BackTime> await) {
  const bool isPaid = static_cast<bool>(await);
  const auto price = PriceOf(*game);
  // A new fight needs a price, while one that is already paid goes on even if the price is gone. A
  // second fight of this kind is turned down in both cases.
  if ((!price && !isPaid) || game->Get<CombatManager>()->Has<ThemeDuelCombat>()) {
    return false;
  }
  return RunOrLeave(
      Make<ThemeDuelCombat>(game, game->Get<UserManager>()->User(), std::move(await), matchmakingWay),
      isPaid ? nullptr : price.get());
}

void ThemeDuelCombat::InitMVC() {
  const auto model = MakeParts<ThemeDuelCombatModel, ThemeDuelCombatEvents, ThemeDuelCombatController,
                               ThemeDuelCombatViewMediator>(
      {{Scenes::ThemeDuelCombatScene}}, MakeDependencies(), ServiceFactory::GetService<CombatService>());
  // RequestFight sends this along and the waiting window describes it, so it has to be set before
  // either of them runs.
  model->MatchmakingWay = _matchmakingWay;
  const auto controller = As<ThemeDuelCombatController>(Controller());
  _eventStatisticsObserver = Make<ThemeDuelCombatEventStatisticsObserver>(controller->Events());
  controller->Count(*_eventStatisticsObserver);
}
