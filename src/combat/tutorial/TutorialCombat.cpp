/*
 * Puts the parts of the first fight together and takes them down again. The scripted service wraps
 * the real combat service and stands in its place for the model, events, controller and view
 * mediator. It is kept here as well, because this class ends it.
 */
#include "combat/tutorial/TutorialCombat.h"

#include "combat/core/MakeParts.h"
#include "combat/tutorial/EmulateCombatForTutorialGameService.h"
#include "combat/tutorial/TutorialCombatViewMediator.h"
#include "data/player/UserData.h"
#include "data/player/UserSettings.h"
#include "framework/time/BackTime.h"
#include "net/services/CombatService.h"
#include "net/services/ServiceFactory.h"
#include "net/services/TutorialService.h"
#include "ui/guide/TutorialStepsConveyor.h"

TutorialCombat::TutorialCombat(Ref<TutorialStepsConveyor> steps, Ref<IGame> game, Ref<UserData> user)
    : AbstractCombat(std::move(game), user, user, {}), _guideStepsConveyor(std::move(steps)) {}

TutorialCombat::~TutorialCombat() = default;

Ref<TutorialCombatModel> TutorialCombat::Model() const {
  return As<TutorialCombatModel>(AbstractCombat::Model());
}

// The order matters: the stub settings must be in the dependencies and the service must exist
// before the parts are made, and the events can be fetched only from the finished controller.
void TutorialCombat::InitMVC() {
  const auto dependencies = MakeDependencies();
  dependencies->Settings = Make<UserSettingsStub>();
  _service = Make<EmulateCombatForTutorialGameService>(ServiceFactory::GetService<CombatService>(),
                                                       _guideStepsConveyor, User()->UserId());
  // It plays in the scene that is there.
  MakeParts<TutorialCombatModel, TutorialCombatEvents, TutorialCombatController, TutorialCombatViewMediator>(
      {.TargetScenes = {}, .ScenesForUnload = {}}, dependencies, _service,
      ServiceFactory::GetService<TutorialService>());
  _events = As<TutorialCombatEvents>(Controller()->Events());
}

// The base goes first, and the service that its parts were given ends after it. Emptying the field
// makes a second call harmless for the service.
void TutorialCombat::Dispose() {
  AbstractCombat::Dispose();
  if (const auto service = std::exchange(_service, {})) {
    service->Dispose();
  }
}
