/*
 * Runs the season of the colossi: makes its model and controller at the start and drops them at
 * the end, while the events live as long as the manager. Windows and the combat launcher are
 * reached through `SeasonCalls`, so this code doesn't depend on the classes behind them.
 */
#include "session/managers/WorldAxisManager.h"

#include "data/tables/IDictProvider.h"
#include "framework/app/GameManagers.h"
#include "session/managers/ClansManager.h"
#include "session/season/WorldAxisController.h"
#include "session/user/UserManager.h"

namespace {

const bool IS_KNOWN = GameManagers::Add<WorldAxisManager>("WorldAxisManager");

}  // namespace

// Made on first use, so that it can be filled before a game exists.
SeasonCalls& SeasonCalls::Get() {
  static SeasonCalls calls;
  return calls;
}

WorldAxisManager::~WorldAxisManager() = default;

void WorldAxisManager::Start() {
  _model = Make<WorldAxisModel>(SeasonCalls::Get().MakeCombatLauncher(Game()),
                                Game()->Get<UserManager>()->User(), Game()->Get<IDictProvider>());
  _controller = Make<WorldAxisController>(_model, _events, Game()->Get<ClansManager>()->Events());
  ReadyAt(_events, &WorldAxisEvents::InitEvent);
  _controller->Run();
}

void WorldAxisManager::End() {
  // Fetched while the model is still there; none if there was no start or no launcher.
  const auto launcher = _model ? _model->CombatLauncher() : Ref<IColossusCombatLauncher>();
  if (launcher) {
    launcher->Dispose();
  }
  if (const auto controller = std::exchange(_controller, {})) {
    controller->End();
  }
  _model = nullptr;
}

void WorldAxisManager::ShowColossusInfoWindow(Ref<ColossusBattleData> battle) {
  SeasonCalls::Get().ShowColossusInfoWindow(std::move(battle));
}
void WorldAxisManager::ShowWorldAxisWindow() { SeasonCalls::Get().ShowWorldAxisWindow(); }
void WorldAxisManager::ShowClanEquipmentWindow(uint64_t memberId) {
  SeasonCalls::Get().ShowClanEquipmentWindow(memberId);
}
