#pragma once

#include <any>
#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/Event.h"
#include "engine/Task.h"

/// The scenes of the game; assets/Scenes has a file for each, of the same name.
enum class Scenes : int32_t {
  Preloader,
  AppLoader,
  WorldScene,
  ArenaCombatScene,
  TutorialSceneV2,
  BlitzTournamentCombatScene,
  TournamentCombatScene,
  BossCombatScene,
  GuideScene,
  BossMinionCombatScene,
  DuelCombatScene,
  VortexCombatScene,
  ClanCombatScene,
  ColossusCombatScene,
  ThemeDuelCombatScene,
  PortalCombatScene
};

/// Loads and unloads all scenes after the first, one after the other in the order in which they were asked
/// for. A scene can be given something to start with:
/// `SceneAppManager::Instance().LoadScene<Ref<ICombat>>(Scenes::DuelCombatScene, combat)`, which code in that
/// scene reads by `TryGetSceneArgs<Ref<ICombat>>`.
///
/// A load that can't be carried out is logged and told like any other: ask `CurrentScenes` if it matters.
class SceneAppManager final : public Object {
 public:
  static SceneAppManager& Instance();

  void LoadScene(Scenes scene) { Add({.scene = scene, .isLoad = true}); }
  void LoadScene(const std::vector<Scenes>& scenes);
  template <class T>
  void LoadScene(Scenes scene, std::type_identity_t<T> data) {
    Add({.scene = scene, .isLoad = true, .args = std::make_any<T>(std::move(data))});
  }
  void UnloadScene(Scenes scene) { Add({.scene = scene}); }
  void UnloadScene(const std::vector<Scenes>& scenes);

  /// The next request waits until this is true, as while something hides how the scenes change.
  void Hold(std::function<bool()> isOver) { _isHoldOver = std::move(isOver); }
  /// Something that was asked for isn't there yet.
  bool IsBusy() const { return _isBusy || !_requestQueue.empty(); }

  /// What the scene was given; null if nothing or if it isn't loaded. Throws `std::bad_any_cast` if it is of
  /// another type.
  template <class T>
  const T* TryGetSceneArgs(Scenes scene) const {
    const auto args = _sceneArgs.find(scene);
    return args == _sceneArgs.end() ? nullptr : &std::any_cast<const T&>(args->second);
  }

  /// In the order in which they were loaded; without the first scene, which the engine opens.
  const std::vector<Scenes>& CurrentScenes() const { return _currentScenes; }
  /// Switched off, loads are skipped; unloads are not.
  bool EnableLoad() const { return _enableLoad; }
  void SetEnableLoad(bool enable) { _enableLoad = enable; }

  /// With the scene's name, also for a request that was skipped.
  Event<const std::string&> SceneLoadedEvent;
  Event<const std::string&> SceneUnloadedEvent;

 private:
  struct SceneRequestData {
    Scenes scene;
    bool isLoad = false;
    std::any args;
  };

  void Add(SceneRequestData request);
  void HandleQueue();
  Task<> Run(SceneRequestData request);
  Task<> Load(Scenes scene, std::any args);
  Task<> Unload(Scenes scene);
  bool IsLoaded(Scenes scene) const;
  /// Somebody has changed his mind before it was his turn, as when a fight is taken up again.
  bool IsUnloadedNext(Scenes scene) const;

  std::vector<Scenes> _currentScenes;
  std::deque<SceneRequestData> _requestQueue;
  std::map<Scenes, std::any> _sceneArgs;
  std::function<bool()> _isHoldOver;
  bool _isBusy = false;
  bool _enableLoad = true;
};
