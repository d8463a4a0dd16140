/*
 * Starts arena fights and wires their parts. The static entry points settle price and eligibility
 * first, then Create makes the fight, the request is stored on it, and RunOrLeave takes it from
 * there. InitMVC later copies that request into the model, so it has to be set before the fight is
 * run. Resume, registered for the arena combat type, rebuilds a fight that the server runs
 * already.
 */
#include "combat/arena/ArenaCombat.h"

#include "combat/arena/ArenaCombatEventStatisticsObserver.h"
#include "combat/arena/ArenaCombatViewMediator.h"
#include "combat/core/MakeParts.h"
#include "framework/app/IGame.h"
#include "framework/time/BackTime.h"
#include "net/services/CombatService.h"
#include "net/services/ServiceFactory.h"
#include "net/services/WorldService.h"
#include "protocol/ModCombat.pb.h"
#include "session/accounts/AccountsModel.h"
#include "session/combat/CombatManager.h"
#include "session/managers/AccountsManager.h"
#include "session/state/ClientStateHandlers.h"
#include "session/user/UserManager.h"

using protocol::combat::ProtoRequestCombatCmd;

namespace {

// Needs at least one parameter, the remaining time; dividing by 1000 turns 2500 into 2.5. A third
// one is the kind of search. Without it nothing is known of the request, so the fight runs with
// neither a monster nor a search set.
void Resume(const Ref<IGame>& game, const ClientStateHandlers::Params& params) {
  const auto await = Make<BackTime>(static_cast<float>(params[0]) / 1000);
  if (params.size() > 2) {
    ArenaCombat::TryRun(game, static_cast<ArenaCombat::ArenaCombatTypes>(params[2]), false, await);
  } else {
    RunOrLeave(ArenaCombat::Run(game, await));
  }
}

const bool IS_KNOWN = ClientStateHandlers::AddFight(protocol::combat::ARENA_COMBAT, Resume);

}  // namespace

ArenaCombat::~ArenaCombat() = default;

void ArenaCombat::Dispose() {
  // The exchange empties the field before the call, so a second Dispose finds nothing to dispose
  // of here.
  if (const auto observer = std::exchange(_eventStatisticsObserver, {})) {
    observer->Dispose();
  }
  AbstractCombat::Dispose();
}

ArenaCombat::Price ArenaCombat::PriceOf(ArenaCombatTypes type, const BattleAccount& account,
                                        const UserData& user) {
  switch (type) {
    case ProtoRequestCombatCmd::ARENA_LEVEL_COMBAT:
      return account.GetArenaLevelCost(user);
    case ProtoRequestCombatCmd::ARENA_EQUAL_COMBAT:
      return account.GetArenaEqualCost(user);
    default:
      return {};
  }
}

Ref<ArenaCombat> ArenaCombat::Create(const Ref<IGame>& game, Ref<BackTime> await) {
  const Ref<UserData> user = game->Get<UserManager>()->User();
  return Make<ArenaCombat>(game, user, user, std::move(await));
}

bool ArenaCombat::TryRun(const Ref<IGame>& game, const Ref<arena::AttackRequestedMonster>& monster) {
  const auto price =
      monster->GetStartMonsterAttackCost(*game->Get<AccountsManager>()->Model()->BattleAccount);
  // No price means that the monster can't be attacked, and a second arena fight may not stand
  // beside the first.
  if (!price || game->Get<CombatManager>()->Has<ArenaCombat>()) {
    return false;
  }
  const auto combat = Create(game, {});
  combat->_monsterRequest = monster;
  return RunOrLeave(combat, price.get());
}

bool ArenaCombat::TryRun(const Ref<IGame>& game, ArenaCombatTypes type, bool fromArena, Ref<BackTime> await) {
  const auto price =
      PriceOf(type, *game->Get<AccountsManager>()->Model()->BattleAccount, *game->Get<UserManager>()->User());
  // Taken before `await` is moved into Create, because the price handed over below depends on it
  // too. A paid fight passes even without a price.
  const bool isPaid = static_cast<bool>(await);
  if ((!price && !isPaid) || game->Get<CombatManager>()->Has<ArenaCombat>()) {
    return false;
  }
  const auto combat = Create(game, std::move(await));
  combat->_arenaRequest = Make<arena::ArenaCombatRequested>();
  combat->_arenaRequest->RequestedCombatType = type;
  combat->_arenaRequest->FromArena = fromArena;
  return RunOrLeave(combat, isPaid ? nullptr : price.get());
}

Ref<ICombat> ArenaCombat::Run(const Ref<IGame>& game, Ref<BackTime> await) {
  return Create(game, std::move(await));
}

void ArenaCombat::InitMVC() {
  const auto model =
      MakeParts<ArenaCombatModel, ::CombatEvents, ArenaCombatController, ArenaCombatViewMediator>(
          {{Scenes::ArenaCombatScene}}, MakeDependencies(), ServiceFactory::GetService<CombatService>(),
          ServiceFactory::GetService<WorldService>());
  model->RequestedMonster = _monsterRequest;
  // Without a search, as against a monster or in a fight from Run, the model keeps its own default
  // request, which others read without a null check.
  if (_arenaRequest) {
    model->RequestedArena = _arenaRequest;
  }
  // Comes after MakeParts, since it listens to the events of the controller made there.
  _eventStatisticsObserver = Make<ArenaCombatEventStatisticsObserver>(Controller()->Events());
}
