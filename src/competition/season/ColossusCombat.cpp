/*
 * Sets up a colossus fight from the vortex combat's player and spell factories and the colossus
 * parts, and tells the launcher when it is disposed of, so that a call kept meanwhile can be
 * followed.
 */
#include "competition/season/ColossusCombat.h"

#include "combat/core/MakeParts.h"
#include "competition/season/ColossusCombatLauncher.h"
#include "competition/season/ColossusCombatViewMediator.h"
#include "data/player/UserData.h"
#include "framework/app/IGame.h"
#include "framework/time/BackTime.h"
#include "net/services/PartyCombatService.h"
#include "net/services/ServiceFactory.h"

ColossusCombat::ColossusCombat(Ref<IGame> game, Ref<UserData> user, Ref<BackTime> await,
                               Row<protocol::dic::ColossusDic> colossus, Ref<ColossusCombatLauncher> launcher)
    : AbstractCombat(std::move(game), user, user, std::move(await)),
      _colossus(std::move(colossus)),
      _launcher(std::move(launcher)) {}
ColossusCombat::~ColossusCombat() = default;

void ColossusCombat::Dispose() {
  // Holds the object until the end of the method, even if the steps below drop the last other
  // reference to it.
  const Ref<Object> alive(this);
  AbstractCombat::Dispose();
  // Taken out before the call, so a second Dispose doesn't notify again.
  if (const auto launcher = std::exchange(_launcher, {})) {
    launcher->NotifyAboutStop();
  }
}

void ColossusCombat::InitMVC() {
  const auto model = MakeParts<ColossusCombatModel, ColossusCombatEvents, ColossusCombatController,
                               ColossusCombatViewMediator>(
      {{Scenes::ColossusCombatScene}},
      MakeDependencies(Make<CombatPlayerFactoryOf<VortexCombatPlayer>>(),
                       Make<CombatSpellDataFactoryOf<VortexCombatSpellData>>()),
      ServiceFactory::GetService<PartyCombatService>());
  // The view mediator reads this in its SetupView, so it has to be set before then.
  model->Colossus = _colossus;
}
