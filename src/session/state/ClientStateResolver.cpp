#include "session/state/ClientStateResolver.h"

#include "app/SceneAppManager.h"
#include "engine/EnumNames.h"
#include "engine/Log.h"
#include "framework/app/GameManagers.h"
#include "protocol/ModMain.pb.h"
#include "session/combat/CombatManager.h"
#include "session/state/ClientStateHandlers.h"
#include "session/state/ClientStateManager.h"
#include "session/state/ScenePictures.h"

using namespace protocol::main;

namespace {

const bool IS_KNOWN = GameManagers::Add<ClientStateResolver>("ClientStateResolver");

bool IsFight(const ProtoGetClientStateAns& state) {
  switch (state.state()) {
    case COMBAT:
    case PARTY_COMBAT:
    case RT_COMBAT:
    case COLOSSUS_COMBAT:
    case THEMEDUEL_COMBAT:
    case PORTAL_COMBAT:
      return true;
    default:
      return false;
  }
}

/// A fight that still looks for its opponent is taken up on the isle, like all other states.
bool IsFightRunning(const ProtoGetClientStateAns& state) {
  return IsFight(state) && (state.params().empty() || !state.params(0));
}

}  // namespace

void ClientStateResolver::Start() {
  Listen(SceneAppManager::Instance(), &SceneAppManager::SceneLoadedEvent,
         {this, &ClientStateResolver::HandleSceneLoaded});
  Listen(Game()->Get<ClientStateManager>(), &ClientStateManager::OnClientStateChangedEvent,
         {this, &ClientStateResolver::HandleChange});
  _showing = Routine::Start(ShowFirstScene());
}

Task<> ClientStateResolver::ShowFirstScene() {
  const Shared<ProtoGetClientStateAns> state = Game()->Get<ClientStateManager>()->CurrentState();
  if (state && IsFightRunning(*state)) {
    Guarded([&] { ClientStateHandlers::Handle(Game(), *state); });
    // It brings its own scene, unless nothing comes of it.
    co_await Until(
        [this] { return !_loadedScene.empty() || !Game()->Get<CombatManager>()->CurrentCombat(); });
  } else {
    SceneAppManager::Instance().LoadScene(Scenes::WorldScene);
    co_await Until([this] { return !_loadedScene.empty(); });
    if (state) {
      Guarded([&] { ClientStateHandlers::Handle(Game(), *state); });
    }
  }
  if (_loadedScene.empty()) {
    SceneAppManager::Instance().LoadScene(Scenes::WorldScene);
    co_await Until([this] { return !_loadedScene.empty(); });
  }
  co_await PicturesOf(_loadedScene);
  ReportReady();
}

void ClientStateResolver::HandleChange(const ProtoGetClientStateAns&, const ProtoGetClientStateAns& state) {
  ClientStateHandlers::Handle(Game(), state);
}

void ClientStateResolver::ResumeFight() {
  const auto combat = Game()->Get<CombatManager>()->CurrentCombat();
  const auto& state = *Game()->Get<ClientStateManager>()->CurrentState();
  // Whoever was attacked meanwhile knows nothing of it, yet the server lets him into no other fight. Nor does
  // it let a gladiator who has closed the cup's window before it could tell him of the next round.
  if (IsFight(state) || state.state() == WAITING_MINION_BATTLE ||
      (combat ? combat->GetState() != CombatStates::Complete : state.state() == GLADIATORS_TOURNAMENT)) {
    ClientStateHandlers::Handle(Game(), state);
  }
}

void ClientStateResolver::End() {
  if (const auto showing = std::exchange(_showing, {})) {
    showing->Stop();
  }
  // Only then is the place free for the next game.
  EndLater();
  SceneAppManager::Instance().SceneUnloadedEvent += {this, &ClientStateResolver::HandleSceneUnloaded};
  SceneAppManager::Instance().UnloadScene(Scenes::WorldScene);
}

void ClientStateResolver::HandleSceneUnloaded(const std::string& scene) {
  if (scene == EnumName(Scenes::WorldScene)) {
    SceneAppManager::Instance().SceneUnloadedEvent -= {this, &ClientStateResolver::HandleSceneUnloaded};
    ReportEnded();
  }
}
