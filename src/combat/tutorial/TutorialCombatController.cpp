/*
 * Steers the first fight from its request to its reported end. It asks the tutorial server for the
 * battle, lets the player act only when the story expects a swap, and reports completion after a
 * delay. A failed join leads to a fresh start.
 */
#include "combat/tutorial/TutorialCombatController.h"

#include "combat/tutorial/EmulateCombatForTutorialGameService.h"
#include "framework/Debug.h"
#include "net/services/TutorialService.h"
#include "session/login/SilentServer.h"

namespace {
constexpr float COMBAT_COMPLETE_DELAY = 2.5f;
}

TutorialCombatController::TutorialCombatController(Ref<TutorialCombatModel> model,
                                                   Ref<TutorialCombatEvents> events,
                                                   Ref<EmulateCombatForTutorialGameService> service,
                                                   Ref<TutorialService> server)
    : ModeController(std::move(model), std::move(events), service),
      _story(std::move(service)),
      _server(std::move(server)) {}

TutorialCombatController::~TutorialCombatController() = default;

// A waiting end is stopped first, so CombatComplete isn't raised after disposal.
void TutorialCombatController::Dispose() {
  if (const auto routine = std::exchange(_runCompleteRoutine, {})) {
    routine->Stop();
  }
  ModeController::Dispose();
}

void TutorialCombatController::RequestFight() {
  // Listening begins before the request, so that a quick jump event isn't missed.
  StartAwaitJumpToCombatEvent();
  _server->StartTutorialBattle();
}

bool TutorialCombatController::TryHandleJoinError(int32_t errorCode) {
  if (errorCode >= 0) {
    return false;
  }
  Debug::LogError("The first fight can't be joined: {0}", errorCode);
  // The routine isn't kept, so disposing of this controller doesn't stop it.
  Routine::Start(SilentServer::Instance().BeginAnew());
  return true;
}

bool TutorialCombatController::IsPlayerAwaited() const {
  return IsFieldOpen() && !Model()->CombatOnPause && !Model()->CurrentSelectedSpell && _story->ExpectedSwap();
}

void TutorialCombatController::RunComplete() {
  _runCompleteRoutine = Routine::Start(CombatCompleteRoutine(COMBAT_COMPLETE_DELAY));
}

Task<> TutorialCombatController::CombatCompleteRoutine(float delay) {
  co_await Seconds(delay);
  // Cleared before the event: a listener may dispose of this controller, which would otherwise
  // stop the routine it is being called from.
  _runCompleteRoutine = nullptr;
  Events()->CombatComplete();
}
