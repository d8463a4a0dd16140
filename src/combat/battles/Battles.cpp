/*
 * Builds the battles feature when the manager starts and takes it down when it ends. The entry
 * point is made from the feature's parts, so it comes after Build and goes before End.
 */
#include "combat/battles/Battles.h"

#include "framework/app/GameManagers.h"
#include "session/user/UserManager.h"

namespace {

const bool IS_KNOWN = GameManagers::Add<BattlesManager, Battles>("BattlesManager");

/// Levels that open something in the battles window.
const std::vector<uint32_t> LEVELS = {2, 3, 4, 5};

}  // namespace

void Battles::Start() {
  _feature.Build(Make<BattlesModel>(Game(), Game()->Get<UserManager>()->User(), LEVELS));
  _entryPoint = Make<BattlesEntryPointViewMediator>(Model(), Events(), Controller());
  Controller()->Run();
  ReportReady();
}

void Battles::End() {
  if (const auto entryPoint = std::exchange(_entryPoint, {})) {
    entryPoint->Dispose();
  }
  _feature.End();
}

void Battles::SetView(const Ref<IndexButtonBasic>& combatButton) {
  // Before Start and after End there is no entry point, and the button is ignored.
  if (_entryPoint) {
    _entryPoint->SetView(combatButton);
  }
}
