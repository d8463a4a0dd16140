#pragma once

#include <string>

#include "engine/Task.h"
#include "framework/app/GameManager.h"

namespace protocol::main {
class ProtoGetClientStateAns;
}

/// Takes up what the player was doing, when the game starts and whenever that has changed. With its first
/// scene and the pictures in it the player sees the game.
class ClientStateResolver final : public GameManager {
 public:
  using GameManager::GameManager;

  /// After a lost line: what happened to a fight meanwhile is known to the server alone.
  void ResumeFight();

 private:
  void Start() override;
  void End() override;
  Task<> ShowFirstScene();
  void HandleSceneLoaded(const std::string& scene) { _loadedScene = scene; }
  void HandleSceneUnloaded(const std::string& scene);
  void HandleChange(const protocol::main::ProtoGetClientStateAns&,
                    const protocol::main::ProtoGetClientStateAns& state);

  /// The latest one since the start.
  std::string _loadedScene;
  Ref<Routine> _showing;
};
